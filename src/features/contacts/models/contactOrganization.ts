/*
 * Loads the departments and people below a department and files them under its ID, so that several
 * opened levels can stand side by side in the state.
 */
import { currentUser } from '@/api/account/currentUser';
import { ContactNamespace, type FirmAddressBookItem } from '@/api/contacts/records';
import { firmAddressBookService } from '@/api/contacts/services';
import { defineModel } from '@/framework/defineModel';
import type { Id } from '@/framework/http/HttpService';
import { load } from '@/framework/load';

/** The departments and people of each level that was opened, by the ID of its department. */
export type ContactOrganizationState = Record<string, FirmAddressBookItem[]>;

/**
 * The key given to load and the key of the result have to agree: for ID 12 both are "12", as a
 * computed object key becomes a string.
 */
export const contactOrganization = defineModel<ContactOrganizationState>(
  ContactNamespace.contactOrganization,
)({
  getDept: load(
    ({ data }: { data: Id }) => [String(data)],
    async ({ data }) => ({
      [data]: await firmAddressBookService.getAddressBook({
        UnitID: currentUser.unitID,
        IsValid: true,
        Flag: false,
        DeptID: data,
      }),
    }),
  ),
});
