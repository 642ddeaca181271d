import {
  ProcessItemType,
  RepairCategoryKind,
  type WorkOrderCount,
  workOrderCatalogueIdsText,
} from '@/api/workorder/records';
import type { ModelState } from '@/framework/models';
import { dateAfterDays } from '@/framework/utils/dateSteps';

/** What lists of all kinds of orders can be narrowed to. */
export interface OrderFilters {
  /** The kind; absent for all. */
  CatalogueID?: number;
  CustomKey?: string;
  InputTimeStart?: string;
  InputTimeEnd?: string;
  RepairType?: string;
  RepairCategory?: RepairCategoryKind;
  RepairDeptID?: number;
  CustomerName?: string;
}

export const orderFilters: readonly (keyof OrderFilters)[] = [
  'CatalogueID',
  'CustomKey',
  'InputTimeStart',
  'InputTimeEnd',
  'RepairType',
  'RepairCategory',
  'RepairDeptID',
  'CustomerName',
];

/** Empties the month of the counters when days are chosen in its place. */
export const noMonth = { Year: undefined, Month: undefined };

/** The server takes the last day as the first that doesn't count. */
export const dayAfter = (day?: string) => (day ? dateAfterDays(day, 1) : undefined);

/**
 * Other kinds of orders have no repair type, and only one category has tenants. What doesn't count is named as
 * undefined: it may still be held from the kind that was chosen before.
 */
export function repairFilters(filters: OrderFilters): OrderFilters {
  const isRepair = filters.CatalogueID === ProcessItemType.wxgd;
  const { RepairType, RepairCategory, RepairDeptID, CustomerName }: OrderFilters = isRepair ? filters : {};
  return {
    RepairType,
    RepairCategory,
    RepairDeptID: RepairCategory === RepairCategoryKind.gq ? RepairDeptID : undefined,
    CustomerName: RepairCategory === RepairCategoryKind.zh ? CustomerName : undefined,
  };
}

/** The filters as the server takes them. */
export const orderQuery = (filters: OrderFilters) => ({
  CatalogueID: filters.CatalogueID || undefined,
  CatalogueIDs: filters.CatalogueID ? undefined : workOrderCatalogueIdsText,
  CustomKey: filters.CustomKey,
  InputTimeStart: filters.InputTimeStart,
  InputTimeEnd: dayAfter(filters.InputTimeEnd),
  ...repairFilters(filters),
});

export interface StatusTabs {
  /** The statuses in which there are orders. */
  tabs?: WorkOrderCount[];
  /** That of the open tab. */
  FlowStateStatuses?: string;
}

/** The tabs of these counts. The one that is open stays so, as long as there are orders in it. */
export function statusTabs(counts: readonly WorkOrderCount[], open?: string): StatusTabs {
  // Some servers number them, from 0. A tab that is tapped names itself by a text.
  const tabs = counts
    .filter(({ Count }) => Count)
    .map(count => ({ ...count, QueryStatus: count.QueryStatus?.toString() }));
  const tab = tabs.find(({ QueryStatus }) => QueryStatus === open) ?? tabs[0];
  return { tabs, FlowStateStatuses: tab?.QueryStatus };
}

/** The tabs come first: they say which status the list is asked for. Where there are none newer, the last ones do. */
export async function tabsThenList(
  getTabs: (callback: () => unknown) => Promise<unknown>,
  getList: () => Promise<unknown>,
  getState: () => ModelState<StatusTabs>,
): Promise<void> {
  try {
    await getTabs(getList);
  } catch {
    if (getState().get('tabs')) await getList();
  }
}
