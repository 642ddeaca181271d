import { firmAddressBookService } from '@/contacts/services';
import { application } from '@/framework/application';
import { type Action, type Effect, standardReducers } from '@/framework/models';
import { loadProcessWaitNum } from '@/shared/counters';
import { loadRoleCodes } from '@/shared/currentUser';
import { firmSettings } from '@/shared/firmSettings';
import { commonEffects } from '@/shared/helpers';
import { warehouseService } from '@/stock/services';
import { type OrderRow, workOrderCatalogueIdsText } from '@/workorder/records';
import { workOrderService } from '@/workorder/services';
import { type Authority, type HomeMenu, keepMenu, menuOf, readKeptMenu } from '../menu';
import { type Banner, type ParkNotice, TerminalType } from '../records';
import {
  bannerPictureService,
  noticeAnnouncementService,
  parkService,
  processCenterService,
} from '../services';
import { telling } from './telling';

export interface HomeState {
  isLoading?: boolean;
  menus?: HomeMenu[];
  menusFailed?: boolean;
  showMoreMenu?: boolean;
  authority?: Authority;
  showProcessCenter?: boolean;
  showGoodsApply?: boolean;
  banners?: Banner[];
  /** The banner in front. */
  islideIndex?: number;
  informations?: ParkNotice[];
  timeoutOrders?: OrderRow[];
}

const loads: Record<string, Effect> = {
  getPics: telling('getPics', async (_, { call }) => {
    const { Items } = await call(parkService.getPaged, { PageSize: 1 });
    if (!Items?.length) throw new Error('没有可用的园区');
    sessionStorage.setItem('parkID', String(Items[0].ID));
    sessionStorage.setItem('parkName', Items[0].ParkName);
  }),

  getTimeoutOrder: telling('getTimeoutOrder', async (_, { call, put }) => {
    const { Items } = await call(workOrderService.getPaged, {
      PrincipalUserID: localStorage.getItem('userID'),
      CatalogueIDs: workOrderCatalogueIdsText,
      PageSize: 3,
      IsDue: true,
    });
    put({ type: 'input', data: { timeoutOrders: Items } });
  }),

  getInformations: telling('getInformations', async (_, { call, put }) => {
    const { Items } = await call(noticeAnnouncementService.getPaged, {
      PageSize: 3,
      Status: 1,
      TerminalTypeID: TerminalType.OA,
    });
    put({ type: 'input', data: { informations: Items } });
  }),

  getBanners: telling('getBanners', async (_, { call, put }) => {
    const { Items } = await call(bannerPictureService.getPaged, {
      PageSize: 5,
      IsValid: true,
      TerminalTypeID: TerminalType.OA,
      OrderBy: 'Sort',
    });
    put({ type: 'input', data: { banners: Items } });
  }),

  getCustomerName: telling('', async (_, { call }) => {
    const name = await call(processCenterService.getCustomerName);
    localStorage.setItem('CompanyName', name || firmSettings.qcName);
  }),

  getControlMenuList: telling('getControlMenuList', async (_, { call, put }) => {
    const switches = await call(processCenterService.getControlMenuList);
    const authority: Authority = Object.fromEntries(switches.map(({ Key, Value }) => [Key, Value]));
    const { ProcessCenter: showProcessCenter, GoodsApply: showGoodsApply } = authority;
    put({ type: 'input', data: { authority, showProcessCenter, showGoodsApply } });
    return authority;
  }),

  getProcessWaitNum: telling('initPage', async (_, { call, put }) => {
    await call(loadProcessWaitNum);
    put({ type: 'input', data: { tgx: Symbol('count') } });
  }),
};

application.model<HomeState>({
  namespace: 'home',
  state: {},
  reducers: { ...standardReducers },
  effects: {
    ...commonEffects,
    ...loads,

    initPage: async (_, { put }) => {
      await Promise.all(Object.keys(loads).map(type => put({ type })));
      put({ type: 'hideLoading' });
    },

    getStockWareHouse: telling('', async (_, { call }) => {
      const houses = await call(warehouseService.getStockWareHouse);
      return houses.length > 0;
    }),

    isInAddressbook: telling('', (_, { call }) => call(firmAddressBookService.isInAddressbook)),

    /** Asks what the user may do, and answers the entries of the menu that this leaves. */
    handleMenus: telling('', async (_, { call, put }) => {
      const [hasStock, isInAddressbook, authority] = await Promise.all([
        put({ type: 'getStockWareHouse' }),
        put({ type: 'isInAddressbook' }),
        put({ type: 'getControlMenuList' }),
        call(loadRoleCodes),
      ]);
      if (!authority) return;
      const menus = menuOf({ authority, hasStock, isInAddressbook });
      // After a question that stayed without an answer, the next visit asks again.
      if (hasStock !== undefined && isInAddressbook !== undefined) keepMenu({ menus });
      return menus;
    }),

    getMenus: async (_, { put }) => {
      put({ type: 'input', data: { menusFailed: false } });
      const menu = readKeptMenu() ?? { menus: await put({ type: 'handleMenus' }) };
      put({ type: 'input', data: menu.menus ? menu : { menusFailed: true } });
    },

    showMore: ({ data: showMoreMenu }: Action, { put }) => {
      const kept = readKeptMenu();
      if (kept) keepMenu({ ...kept, showMoreMenu });
      put({ type: 'input', data: { showMoreMenu } });
    },
  },
});
