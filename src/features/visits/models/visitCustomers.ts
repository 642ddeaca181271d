/*
 * Keeps the paged list behind the customer chooser, with the loading effect and the reducers both
 * taken from one `pagedList`.
 */
import { CustomerType, ParkStatus, type SimpleCustomer } from '@/api/customers/records';
import { customerService } from '@/api/customers/services';
import { defineModel } from '@/framework/defineModel';
import { pagedList } from '@/framework/pagedList';
import type { ChooserState } from '@/shared/choosers/Chooser';

/**
 * Only the page and the search key vary; the other filters are fixed. The service spells
 * `pageIndex` and `key` differently from the list, hence the renaming.
 */
const list = pagedList<SimpleCustomer>(
  ({ PageIndex, PageSize, Key }) =>
    customerService.getSimple({
      pageIndex: PageIndex,
      PageSize,
      key: Key,
      IsSelf: true,
      CustomerSubStatus: ParkStatus.InPark,
      CustomerType: CustomerType.Enterprise,
    }),
  ['Key'],
);

/** The enterprises that the user looks after. */
export const visitCustomers = defineModel<ChooserState<SimpleCustomer>>('visitCustomers')(
  { getList: list.load },
  list.reducers,
);
