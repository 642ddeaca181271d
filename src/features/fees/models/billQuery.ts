/*
 * Keeps the results of a customer search and the words searched for before. pagedList asks for the
 * customers by Key. The history effects work through the functions of searchHistory and copy the
 * list they return into the state, where pages can read it.
 */
import type { CustomerSelectItem } from '@/api/fees/records';
import { billService } from '@/api/fees/services';
import { defineModel } from '@/framework/defineModel';
import { type ListState, pagedList } from '@/framework/pagedList';
import { addWord, readHistory, removeWord, type SearchHistoryEntry } from '../searchHistory';
import { BillNamespace } from './namespaces';

export interface BillQueryState extends ListState<CustomerSelectItem> {
  Key: string;
  searchHistory: readonly SearchHistoryEntry[];
}

const list = pagedList<CustomerSelectItem, BillQueryState>(billService.getCustomerSelect, ['Key'], {
  // The service takes its parameters in lower camel case. An empty Key is passed as undefined, so
  // no search word is given.
  query: ({ PageIndex, Key }) => ({ pageIndex: PageIndex, key: Key || undefined }),
  id: ({ CustomerID }) => CustomerID,
});

/** Finds a customer by name. The words stay on the device until the user signs out. */
export const billQuery = defineModel<BillQueryState>(BillNamespace.billQuery, { Key: '', searchHistory: [] })(
  {
    getList: list.load,
    // Can name billQuery inside its own definition because the effect runs later, when the
    // constant has been assigned.
    getSearchHistory: (_: {}, { put }) => put(billQuery.input({ searchHistory: readHistory() })),
    // addWord returns the whole new history, which replaces the one in the state.
    addSearchHistory: ({ data: key }: { data: string }, { put }) =>
      put(billQuery.input({ searchHistory: addWord(key) })),
    removeSearchHistory: ({ data: key }: { data: string }, { put }) =>
      put(billQuery.input({ searchHistory: removeWord(key) })),
  },
  list.reducers,
);
