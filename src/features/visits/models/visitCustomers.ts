import { CustomerType, ParkStatus, type SimpleCustomer } from '@/api/customers/records';
import { customerService } from '@/api/customers/services';
import { defineModel } from '@/framework/defineModel';
import { type ListState, pagedList } from '@/framework/pagedList';

export interface VisitCustomersState extends ListState<SimpleCustomer> {
  Key?: string;
  /** The one that is marked. */
  item?: SimpleCustomer;
}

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
export const visitCustomers = defineModel<VisitCustomersState>('visitCustomers')(
  { getList: list.load },
  list.reducers,
);
