/*
 * Lists the counted goods of a stock-taking page by page and offers the shelves of its warehouse
 * as a filter. `TakeStockID` and `HouseID` have to be in the state before `initPage` runs, because
 * the list and the shelves both depend on what is stored there.
 */
import type { GoodsLine, WareHouse } from '@/api/stock/records';
import { takeStockService, warehouseService } from '@/api/stock/services';
import { defineModel } from '@/framework/defineModel';
import type { Id } from '@/framework/http/HttpService';
import { load } from '@/framework/load';
import { type ListState, pagedList } from '@/framework/pagedList';

type Shelf = NonNullable<WareHouse['Shelves']>[number];

export interface TakeStockGoodState extends ListState<GoodsLine> {
  TakeStockID?: Id;
  /** The warehouse that was counted. */
  HouseID?: Id;
  /** The `ID` of the chosen shelf. */
  ShelfCode?: number;
  shelves?: (Shelf & { label: string; value: number })[];
  showGood?: boolean;
  goodDetail?: GoodsLine;
}

const list = pagedList<GoodsLine, TakeStockGoodState>(
  takeStockService.getDetailPaged,
  ['Key', 'TakeStockID', 'HouseID', 'ShelfCode'],
  { pageSize: 10 },
);

/** The goods of a stock-taking, with what was counted of each. */
export const takeStockGood = defineModel<TakeStockGoodState>('takeStockGood')(
  {
    // The shelves are asked for separately, so the goods can be listed before the filter is ready.
    initPage: (_, { put }): void => {
      void put(takeStockGood.getList({ PageIndex: 1 }));
      void put(takeStockGood.getShelves());
    },

    getList: list.load,

    getShelves: load('shelves', async (_, { call, getState }) => {
      // A warehouse that comes without `Shelves` gives an empty list of options.
      const { Shelves = [] } = await call(warehouseService.get, getState().get('HouseID')!);
      // The code is shown but the ID is the value: a shelf with ID 5 and code "A1" reads "A1" and
      // is chosen as 5.
      return Shelves.map(shelf => ({ ...shelf, label: shelf.ShelfCode, value: shelf.ID }));
    }),
  },
  list.reducers,
);
