/*
 * Fills the start page of the work orders: counters by filter, up to three due orders and the menu
 * of lists. Opening it first settles the filters in the state, then reads them back and starts
 * three loads without waiting for them. Each load names the state key that its result goes to, and
 * the menu load in turn runs the one that asks whether the user is a principal.
 */
import { processCenterService } from '@/api/home/services';
import { type OrderRow, type WorkOrderCount, workOrderCatalogueIdsText } from '@/api/workorder/records';
import { workOrderExtensionService, workOrderService } from '@/api/workorder/services';
import { defineModel } from '@/framework/defineModel';
import { load } from '@/framework/load';
import { formatToday } from '@/framework/utils/dates';
import { rowsWith } from '@/framework/utils/lists';
import { dayAfter } from './orderLists';

/** What the counters of the overview count. */
export interface OverviewFilters {
  /** The kind of orders; empty for all. */
  OrderTypeID?: number | '';
  Year?: number;
  /**
   * Counted from 1, unlike the months of a Date: "2026-12" gives 12.
   */
  Month?: number;
  StartDate?: string;
  EndDate?: string;
}

export interface CenterMenu {
  text: string;
  link: string;
}

export interface WorkorderCenterState extends OverviewFilters {
  /** The month in which the overview was last opened: "2026-12". */
  currentMonth?: string;
  /** The user answers for work orders, and may act on them. */
  isViewPrincipal?: boolean;
  countList?: WorkOrderCount[];
  timeoutOrders?: OrderRow[];
  /** The lists that the user has. */
  menus?: CenterMenu[];
}

const grab: CenterMenu = { text: '抢单池', link: 'workorderGrab' };
const accepted: CenterMenu = { text: '我受理的', link: 'workorderMy' };
const submitted: CenterMenu = { text: '我提交的', link: 'workorderMySubmit' };
const all: CenterMenu = { text: '全部工单', link: 'workorderAll' };

export const workorderCenter = defineModel<WorkorderCenterState>('workorderCenter')({
  /** Counts this month, until another is chosen or the next one begins. The parts come each by themselves, and fail so. */
  initPage: (_, { put, getState }) => {
    const currentMonth = formatToday('yyyy-MM');
    // Compares with the month of the last opening, not with the chosen Month, so a choice survives
    // as long as the calendar month does. On the first opening nothing is stored, and the filters
    // are set as well.
    if (getState().get('currentMonth') !== currentMonth) {
      const [year, month] = currentMonth.split('-').map(Number);
      put(
        workorderCenter.input({
          currentMonth,
          Year: year,
          Month: month,
          StartDate: undefined,
          EndDate: undefined,
        }),
      );
    }
    // Read after the input above, so that a new month is already in the count request.
    const { OrderTypeID, Year, Month, StartDate, EndDate } = getState().toObject();
    put(workorderCenter.getWorkOrderCountList({ OrderTypeID, Year, Month, StartDate, EndDate }));
    put(workorderCenter.getTimeoutOrder());
    put(workorderCenter.getControlMenuList());
  },

  getIsViewPrincipal: load('isViewPrincipal', async () => !!(await workOrderService.getIsViewPrincipal())),

  getWorkOrderCountList: load(
    'countList',
    ({ data: { OrderTypeID, EndDate, ...filters } }: { data: OverviewFilters }) =>
      workOrderExtensionService.getWorkOrderCountListNew({
        ...filters,
        OrderTypeID: OrderTypeID || undefined,
        EndDate: dayAfter(EndDate),
      }),
  ),

  getTimeoutOrder: load('timeoutOrders', async () => {
    const { Items } = await workOrderService.getPaged({
      IsDue: true,
      PageSize: 3,
      CatalogueIDs: workOrderCatalogueIdsText,
    });
    return rowsWith('Order', Items);
  }),

  getControlMenuList: load('menus', async (_, { call, put }): Promise<CenterMenu[]> => {
    // The answer about the principal is used here as well as stored under its own key. If either
    // promise rejects, Promise.all does too, and no menus are returned.
    const [isViewPrincipal, switches] = await Promise.all([
      put(workorderCenter.getIsViewPrincipal()),
      call(processCenterService.getControlMenuList),
    ]);
    if (!isViewPrincipal) return [submitted, all];
    // Both parts must hold: an entry with the key MyReceiver but a falsy Value leaves the accepted
    // list out, and the principal gets three menus instead of four.
    const isReceiver = switches.some(({ Key, Value }) => Key === 'MyReceiver' && Value);
    return [grab, ...(isReceiver ? [accepted] : []), submitted, all];
  }),
});
