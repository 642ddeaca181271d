/*
 * Keeps the state of a paged customer list together with the filters that narrow it. A page
 * changes the filters in the state, and one function turns those names into the names that the
 * request uses before the service is asked. Two further loaders stand beside the list and fill the
 * tag counts and the registered capital choices, each into the state field that its load call
 * names.
 */
import {
  type CompanyCustomer,
  CustomerNamespace,
  type CustomerTagCount,
  type ParkStatus,
  shownTagCounts,
} from '@/api/customers/records';
import { enterpriseCustomerService } from '@/api/customers/services';
import { defineModel } from '@/framework/defineModel';
import type { PagedQuery } from '@/framework/http/HttpService';
import { load } from '@/framework/load';
import { type ListState, pagedList } from '@/framework/pagedList';

export interface CustomerListState extends ListState<CompanyCustomer> {
  /** The mark whose customers are listed. */
  tabTag?: string;
  customerTagNumber?: CustomerTagCount[];
  RegisteredCapital?: { label: string; value: unknown }[];
  selectedCustomerType?: string;
  /** Really there; false for those who are only registered. */
  selectedVirtualRegister?: boolean;
  selectedCustomerSubStatus?: ParkStatus;
  selectedIndustryCategoryValue?: string;
}

/**
 * A filter that has not been chosen stays undefined here, while IsSelf goes out as true with every
 * query.
 */
const customerQuery = ({ PageIndex, PageSize, Key, ...chosen }: PagedQuery): PagedQuery => ({
  pageIndex: PageIndex,
  PageSize,
  key: Key,
  CustomerSubStatus: chosen.selectedCustomerSubStatus,
  IdentifyingValue: chosen.tabTag,
  IsVirtualRegister: chosen.selectedVirtualRegister,
  IndustryCategoryValue: chosen.selectedIndustryCategoryValue,
  CustomerType: chosen.selectedCustomerType,
  IsSelf: true,
});

/**
 * These names are the ones customerQuery reads, apart from PageIndex and PageSize, so a filter
 * renamed in one place has to be renamed in the other.
 */
const list = pagedList<CompanyCustomer, CustomerListState>(
  query => enterpriseCustomerService.getCustomerPage(customerQuery(query)),
  [
    'Key',
    'tabTag',
    'selectedCustomerType',
    'selectedVirtualRegister',
    'selectedCustomerSubStatus',
    'selectedIndustryCategoryValue',
  ],
);

export const customerList = defineModel<CustomerListState>(CustomerNamespace.customerList)(
  {
    getList: list.load,

    getCustomerTagNumber: load('customerTagNumber', async () =>
      shownTagCounts(await enterpriseCustomerService.getCustomerTagNumber()),
    ),

    /** No page offers them yet. */
    getEnumRegisteredCapitalSection: load('RegisteredCapital', async () => {
      // Key becomes what is shown and Value what is chosen: { Key: 'x', Value: 3 } turns into {
      // label: 'x', value: 3 }.
      const sections = await enterpriseCustomerService.getEnumRegisteredCapitalSection();
      return sections.map(({ Key, Value }) => ({ label: Key, value: Value }));
    }),
  },
  list.reducers,
);
