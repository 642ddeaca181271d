import { currentUser } from '@/api/account/currentUser';
import { ContactNamespace } from '@/api/contacts/records';
import { addressBookService } from '@/api/contacts/services';
import { defineModel } from '@/framework/defineModel';
import { load } from '@/framework/load';
import type { ContactListState } from './contactMember';

/** Whom the user often turns to. */
export const contactUse = defineModel<ContactListState>(ContactNamespace.contactUse)({
  getContacts: load('contactList', () =>
    addressBookService.getInnerContactList({ unitID: currentUser.unitID }),
  ),
});
