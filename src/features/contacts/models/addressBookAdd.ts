/*
 * Backs the form for an address book entry: getDetail loads an existing entry into the state, and
 * submit saves what was typed, as a new entry or over the old one.
 */
import { ContactNamespace, type FirmAddressBookEntry } from '@/api/contacts/records';
import { firmAddressBookEntryService } from '@/api/contacts/services';
import { defineModel } from '@/framework/defineModel';
import type { Id } from '@/framework/http/HttpService';
import { load } from '@/framework/load';

export interface AddressBookAddState {
  /** The entry to change. */
  entry?: FirmAddressBookEntry;
  openDept?: boolean;
}

export const addressBookAdd = defineModel<AddressBookAddState>(ContactNamespace.addressBookAdd)({
  getDetail: load('entry', ({ data }: { data: Id }) => firmAddressBookEntryService.get(data)),

  // The ID decides: data with ID 7 is put to entry 7, data without one is posted.
  submit: ({ data }: { data: Partial<FirmAddressBookEntry> }, { call }) =>
    call(() =>
      data.ID ? firmAddressBookEntryService.put(data.ID, data) : firmAddressBookEntryService.post(data),
    ),
});
