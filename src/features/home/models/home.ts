/*
 * Loads what the home page shows and writes the park to sessionStorage and the company's name to
 * localStorage. initPage starts the independent parts side by side, while handleMenus asks for the
 * rights, passes them to menuOf and keeps the result when it is whole. The effects built with load
 * name the state fields they fill; the others answer their caller or write to storage.
 */
import { currentUser } from '@/api/account/currentUser';
import { firmAddressBookService } from '@/api/contacts/services';
import { type Banner, type ParkNotice, TerminalType } from '@/api/home/records';
import {
  bannerPictureService,
  noticeAnnouncementService,
  parkService,
  processCenterService,
} from '@/api/home/services';
import { warehouseService } from '@/api/stock/services';
import { type OrderRow, workOrderCatalogueIdsText } from '@/api/workorder/records';
import { workOrderService } from '@/api/workorder/services';
import { defineModel } from '@/framework/defineModel';
import { load } from '@/framework/load';
import { toastError } from '@/framework/toastError';
import { rowsWith } from '@/framework/utils/lists';
import { loadProcessWaitNum } from '@/shared/counters';
import { loadRoleCodes } from '@/shared/currentUser';
import { firmSettings } from '@/shared/firmSettings';
import { type Authority, type HomeMenu, keepMenu, menuOf, readKeptMenu } from '../menu';

export interface HomeState {
  menus?: HomeMenu[];
  isMenuPartial?: boolean;
  showMoreMenu?: boolean;
  authority?: Authority;
  banners?: Banner[];
  /** The banner in front. */
  islideIndex?: number;
  informations?: ParkNotice[];
  timeoutOrders?: OrderRow[];
}

/** The entries, and whether some of them may be missing: not all rights could be asked for. */
type ShownMenu = Required<Pick<HomeState, 'menus' | 'isMenuPartial'>>;

/**
 * Turns a failed question into undefined, which handleMenus can tell apart from the answer false.
 */
const unanswered = () => undefined;

export const home = defineModel<HomeState>('home')({
  /** What the page shows, and what other pages read from the device. Each part fails by itself. */
  initPage: async (_: {}, { call, put }): Promise<void> => {
    // The first two results are taken out by position, so the park and the company have to stay at
    // the head of the list.
    const [park, company, ...shown] = await Promise.allSettled([
      put(home.getPics()),
      put(home.getCustomerName()),
      put(home.getBanners()),
      put(home.getInformations()),
      put(home.getTimeoutOrder()),
      call(loadProcessWaitNum),
    ]);
    // The page has no place to tell that these two failed. A toast does, unless the page tells of others anyway.
    const silent = [park, company].find(({ status }) => status === 'rejected') as PromiseRejectedResult;
    // If the park and the company both fail, find gives the park, so one toast tells one reason.
    // If the banners fail as well, no toast appears.
    if (silent && shown.every(({ status }) => status === 'fulfilled')) toastError(silent.reason, 'initPage');
  },

  getTimeoutOrder: load('timeoutOrders', async () => {
    const { Items } = await workOrderService.getPaged({
      PrincipalUserID: currentUser.id,
      CatalogueIDs: workOrderCatalogueIdsText,
      PageSize: 3,
      IsDue: true,
    });
    return rowsWith('Order', Items);
  }),

  getInformations: load('informations', async () => {
    const { Items } = await noticeAnnouncementService.getPaged({
      PageSize: 3,
      Status: 1,
      TerminalTypeID: TerminalType.OA,
    });
    return Items;
  }),

  getBanners: load('banners', async () => {
    const { Items } = await bannerPictureService.getPaged({
      PageSize: 5,
      IsValid: true,
      TerminalTypeID: TerminalType.OA,
      OrderBy: 'Sort',
    });
    return Items;
  }),

  /** Finds the park of the user: the name is fixed from outside. */
  getPics: async (_: {}, { call }) => {
    const { Items } = await call(parkService.getPaged, { PageSize: 1 });
    // An empty list counts as a failure, because the next step reads Items[0].
    if (!Items.length) throw { errmsg: '没有可用的园区' };
    await call(() => {
      sessionStorage.setItem('parkID', String(Items[0].ID));
      sessionStorage.setItem('parkName', Items[0].ParkName);
    });
  },

  getCustomerName: async (_: {}, { call }) => {
    const name = await call(processCenterService.getCustomerName);
    await call(() => localStorage.setItem('CompanyName', name || firmSettings.qcName));
  },

  getControlMenuList: load('authority', async (): Promise<Authority> => {
    const switches = await processCenterService.getControlMenuList();
    // Becomes a lookup by name: [{ Key: 'Equipment', Value: true }] gives { Equipment: true }. If
    // a Key comes twice, the later Value counts.
    return Object.fromEntries(switches.map(({ Key, Value }) => [Key, Value]));
  }),

  getStockWareHouse: async (_: {}, { call }) => {
    const houses = await call(warehouseService.getStockWareHouse);
    return houses.length > 0;
  },

  // A reply of undefined has to become false, since handleMenus reads undefined as unanswered and
  // would call the menu partial.
  isInAddressbook: async (_: {}, { call }) => !!(await call(firmAddressBookService.isInAddressbook)),

  /** Finding out what the user may do takes several requests, so the menu is kept for this run. */
  handleMenus: load(['menus', 'isMenuPartial'], async (_: {}, { call, put }): Promise<ShownMenu> => {
    const kept = readKeptMenu();
    // Restores the menu and its showMoreMenu without waiting for the network. The authority is not
    // part of what was kept, so it is asked for again alongside.
    if (kept) {
      void put(home.input(kept));
      void put(home.getControlMenuList());
      return { menus: kept.menus, isMenuPartial: false };
    }
    // Stock and address book may go unanswered, but a failure of either of the last two fails the
    // whole effect. The role codes are awaited although their result is not used, because menuOf
    // calls hasRole right after.
    const [hasStock, isInAddressbook, authority] = await Promise.all([
      put(home.getStockWareHouse()).catch(unanswered),
      put(home.isInAddressbook()).catch(unanswered),
      put(home.getControlMenuList()),
      call(loadRoleCodes),
    ]);
    const menus = menuOf({ authority, hasStock, isInAddressbook });
    const isMenuPartial = hasStock === undefined || isInAddressbook === undefined;
    // A partial menu is not kept, so the next visit asks again: a failed warehouse request leaves
    // hasStock undefined, hides wpkc and writes nothing.
    if (!isMenuPartial) await call(keepMenu, { menus });
    return { menus, isMenuPartial };
  }),

  showMore: ({ data: showMoreMenu }: { data: boolean }, { put }) => {
    // After a partial menu there is nothing kept to update, and the choice lives in the state
    // alone.
    const kept = readKeptMenu();
    if (kept) keepMenu({ ...kept, showMoreMenu });
    void put(home.input({ showMoreMenu }));
  },
});
