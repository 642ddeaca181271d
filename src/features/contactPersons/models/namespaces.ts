/**
 * Keeps the namespaces of the contact person models distinct.
 */
export enum PersonalContactNamespace {
  contact = 'contact',
  contactDetail = 'contactDetail',
  contactEdit = 'contactEdit',
}
