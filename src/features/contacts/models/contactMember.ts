/*
 * Loads the people of one department into contactList. The department's ID arrives as the action's
 * data and goes out as DirID, together with the user's unit, which is read when the request is
 * made.
 */
import { currentUser } from '@/api/account/currentUser';
import { ContactNamespace, type InnerContact } from '@/api/contacts/records';
import { addressBookService } from '@/api/contacts/services';
import { defineModel } from '@/framework/defineModel';
import type { Id } from '@/framework/http/HttpService';
import { load } from '@/framework/load';

export interface ContactListState {
  contactList?: InnerContact[];
}

/** The people of one department. */
export const contactMember = defineModel<ContactListState>(ContactNamespace.contactMember)({
  getContacts: load('contactList', ({ data: DirID }: { data: Id }) =>
    addressBookService.getInnerContactList({
      isValid: true,
      unitID: currentUser.unitID,
      DirID,
    }),
  ),
});
