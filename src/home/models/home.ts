/*
 * Loads and holds what the home page shows, one part of the state for each section. `initPage`
 * starts the effects in `loads` side by side, while the menu has its own way: `getMenus` takes the
 * kept one or lets `handleMenus` work it out from the answers to several questions. The park and
 * the company's name go to the browser's storage instead of the state.
 */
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
import { application } from '@/framework/application';
import { type Action, type Effect, standardReducers } from '@/framework/models';
import { commonEffects, telling } from '@/shared/commonEffects';
import { loadProcessWaitNum } from '@/shared/counters';
import { loadRoleCodes } from '@/shared/currentUser';
import { firmSettings } from '@/shared/firmSettings';
import { loadPart } from '@/shared/loadPart';
import { type Authority, type HomeMenu, keepMenu, menuOf, readKeptMenu } from '../menu';

export interface HomeState {
  /** Null, as for the lists below, when they could not be loaded. */
  menus?: HomeMenu[] | null;
  showMoreMenu?: boolean;
  /**
   * The server's switches by key, undefined until `getControlMenuList` has answered.
   */
  authority?: Authority;
  banners?: Banner[] | null;
  /** The banner in front. */
  islideIndex?: number;
  informations?: ParkNotice[] | null;
  timeoutOrders?: OrderRow[] | null;
}

/**
 * `initPage` starts each entry by its key, so an effect added here also runs at each start of the
 * page.
 */
const loads: Record<string, Effect> = {
  getTimeoutOrder: loadPart('timeoutOrders', 'getTimeoutOrder', async () => {
    const { Items } = await workOrderService.getPaged({
      PrincipalUserID: localStorage.getItem('userID'),
      CatalogueIDs: workOrderCatalogueIdsText,
      PageSize: 3,
      IsDue: true,
    });
    return Items;
  }),

  getInformations: loadPart('informations', 'getInformations', async () => {
    const { Items } = await noticeAnnouncementService.getPaged({
      PageSize: 3,
      Status: 1,
      TerminalTypeID: TerminalType.OA,
    });
    return Items;
  }),

  getBanners: loadPart('banners', 'getBanners', async () => {
    const { Items } = await bannerPictureService.getPaged({
      PageSize: 5,
      IsValid: true,
      TerminalTypeID: TerminalType.OA,
      OrderBy: 'Sort',
    });
    return Items;
  }),

  getPics: telling(async (_, { call }) => {
    const { Items } = await call(parkService.getPaged, { PageSize: 1 });
    // A missing list counts like an empty one. The throw comes before the writes, so a park stored
    // earlier stays.
    if (!Items?.length) throw { errmsg: '没有可用的园区' };
    sessionStorage.setItem('parkID', String(Items[0].ID));
    sessionStorage.setItem('parkName', Items[0].ParkName);
  }, 'getPics'),

  getCustomerName: telling(async (_, { call }) => {
    const name = await call(processCenterService.getCustomerName);
    // An empty name falls back to the one in the settings. A name that arrives after a sign-out
    // must not be stored, or the next person would find it.
    await call(() => localStorage.setItem('CompanyName', name || firmSettings.qcName));
  }),

  getProcessWaitNum: telling(async (_, { call, put }) => {
    await call(loadProcessWaitNum);
    // A new Symbol equals no earlier one, so the state changes after each count even if nothing
    // else in it does.
    put({ type: 'input', data: { tgx: Symbol('count') } });
  }, 'initPage'),
};

// Later entries win over earlier ones of the same name: `loads` over `commonEffects`, and the
// effects written out here over both.
application.model<HomeState>({
  namespace: 'home',
  state: {},
  reducers: standardReducers,
  effects: {
    ...commonEffects,
    ...loads,

    initPage: async (_, { put }) => {
      // `hideLoading` waits for the slowest of them, and a rejection that gets this far would skip
      // it.
      await Promise.all(Object.keys(loads).map(type => put({ type })));
      put({ type: 'hideLoading' });
    },

    getControlMenuList: telling(async (_, { call, put }) => {
      const switches = await call(processCenterService.getControlMenuList);
      // Turns a list of pairs into a record: an entry with the Key "GoodsApply" becomes
      // `authority.GoodsApply`. Of two entries with the same Key the last counts.
      const authority: Authority = Object.fromEntries(switches.map(({ Key, Value }) => [Key, Value]));
      put({ type: 'input', data: { authority } });
      // Also answered, since `handleMenus` and the page wait for it instead of reading the state.
      return authority;
    }, 'getControlMenuList'),

    getStockWareHouse: telling(async (_, { call }) => {
      const houses = await call(warehouseService.getStockWareHouse);
      // False means that there are no warehouses; `handleMenus` tells this from undefined, a
      // question without an answer.
      return houses.length > 0;
    }),

    isInAddressbook: telling((_, { call }) => call(firmAddressBookService.isInAddressbook)),

    /** Asks what the user may do, and answers the entries of the menu that this leaves. */
    handleMenus: telling(async (_, { call, put }) => {
      // The questions run at the same time. The result of `loadRoleCodes` is not taken, but the
      // menu is worked out only after it has finished.
      const [hasStock, isInAddressbook, authority] = await Promise.all([
        put({ type: 'getStockWareHouse' }),
        put({ type: 'isInAddressbook' }),
        put({ type: 'getControlMenuList' }),
        call(loadRoleCodes),
      ]);
      // Without the switches there is no menu to work out; `getMenus` then falls back to what it
      // held.
      if (!authority) return;
      const menus = menuOf({ authority, hasStock, isInAddressbook });
      // After a question that stayed without an answer, the next visit asks again.
      if (hasStock !== undefined && isInAddressbook !== undefined) await call(keepMenu, { menus });
      return menus;
    }),

    // A kept menu is shown at once, and only the switches are asked for anew, without waiting for
    // them. Otherwise the menu is worked out from all questions.
    getMenus: async (_, { put, getState }) => {
      const kept = readKeptMenu();
      if (kept) {
        put({ type: 'input', data: kept });
        put({ type: 'getControlMenuList' });
        return;
      }
      // Turns the null of a failed load into undefined, so the page shows that it is loading
      // again. A menu already on show stays.
      const held = getState().get('menus') ?? undefined;
      put({ type: 'input', data: { menus: held } });
      const menus = await put({ type: 'handleMenus' });
      // The new menu goes first, then the one held before. Null, which brings the button to try
      // again, is left for when there is neither.
      put({ type: 'input', data: { menus: menus ?? held ?? null } });
    },

    showMore: ({ data: showMoreMenu }: Action, { put }) => {
      const kept = readKeptMenu();
      // `getMenus` puts the whole kept record into the state, so without this the old choice would
      // come back. Where nothing is kept, nothing is written, as a record without menus would pass
      // for a kept menu.
      if (kept) keepMenu({ ...kept, showMoreMenu });
      put({ type: 'input', data: { showMoreMenu } });
    },
  },
});
