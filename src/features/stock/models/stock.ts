/*
 * Lists the stock page by page, narrowed by a key word, a warehouse, two categories and whether
 * anything is in stock. The filters are fields of the state, and the list picks them up by name
 * for its query. The category tree belongs to the state too, but no effect of this model loads it.
 */
import type { GoodsStock, WareHouse } from '@/api/stock/records';
import { goodsStockService, warehouseService } from '@/api/stock/services';
import { defineModel } from '@/framework/defineModel';
import { load } from '@/framework/load';
import { type ListState, pagedList } from '@/framework/pagedList';
import type { CategoryState } from '../categories';

export interface StockState extends ListState<GoodsStock>, CategoryState {
  HouseID?: number;
  GoodsCategoryValue?: string;
  UniformCategoryValue?: string;
  HasStock?: boolean;
  wareHouses?: (WareHouse & { label: string; value: number })[];
  /** The goods whose page is opened. */
  detail?: GoodsStock;
}

/**
 * These names must match the fields of the state, as a filter reaches the service through them.
 */
const list = pagedList<GoodsStock, StockState>(goodsStockService.getPaged, [
  'Key',
  'HouseID',
  'GoodsCategoryValue',
  'UniformCategoryValue',
  'HasStock',
]);

/** What lies in the warehouses. */
export const stock = defineModel<StockState>('stock')(
  {
    // Starts at the first page; the list doesn't wait for the warehouses.
    initPage: (_, { put }): void => {
      void put(stock.getList({ PageIndex: 1 }));
      void put(stock.getWareHouses());
    },

    getList: list.load,

    getWareHouses: load('wareHouses', async () => {
      const houses = await warehouseService.getStockWareHouse();
      // The whole warehouse is kept, with the two fields added that make it an option: its name is
      // shown, its ID is the value.
      return houses.map(house => ({ ...house, label: house.HouseName, value: house.ID }));
    }),
  },
  list.reducers,
);
