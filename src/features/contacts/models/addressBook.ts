/*
 * Keeps the searchable address book list and the one entry on show in a single state, shared by
 * the list page and the detail page. The list goes through the paged list with Key as its search
 * field, and getDetail fills detail.
 */
import { ContactNamespace, type FirmAddressBookEntry, type FirmAddressBookRow } from '@/api/contacts/records';
import { firmAddressBookEntryService, firmAddressBookService } from '@/api/contacts/services';
import { defineModel } from '@/framework/defineModel';
import type { Id } from '@/framework/http/HttpService';
import { load } from '@/framework/load';
import { type ListState, pagedList } from '@/framework/pagedList';

export interface AddressBookState extends ListState<FirmAddressBookRow> {
  /** The entry on show. */
  detail?: FirmAddressBookEntry;
}

const list = pagedList<FirmAddressBookRow, AddressBookState>(
  query => firmAddressBookService.getPaged(query),
  ['Key'],
);

export const addressBook = defineModel<AddressBookState>(ContactNamespace.addressBook)(
  {
    getList: list.load,
    getDetail: load('detail', ({ data }: { data: Id }) => firmAddressBookEntryService.get(data)),
    // Nothing is written to the state here: the page that sends this decides what follows.
    delete: ({ data }: { data: Id }, { call }) => call(() => firmAddressBookEntryService.delete(data)),
  },
  list.reducers,
);
