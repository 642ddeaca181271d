import type { GoodsLine, MaterialApplication, WareHouse, WareHousing } from '@/api/stock/records';
import {
  purchaseService,
  returnOrderService,
  type Saved,
  warehouseService,
  warehousingService,
} from '@/api/stock/services';
import { defineModel } from '@/framework/defineModel';
import type { Id } from '@/framework/http/HttpService';
import { load } from '@/framework/load';
import { joinNonEmpty } from '@/framework/utils/texts';

/** Goods that came in together; some of them can go back. */
export type Arrival = Pick<WareHousing, 'ID' | 'HousingCode'> & { WareHouse?: string };

type Option<T> = T & { label: string; value: number };

export interface PurchaseAddState {
  /** The stored application that is changed. */
  application?: MaterialApplication;
  wareHouses?: Option<WareHouse>[];
  /** What is bought. */
  GoodsDetails?: GoodsLine[];
  applyNos?: Option<Arrival>[];
  /** What came in together, with how much of it goes back. */
  returnGoods?: GoodsLine[];
}

type Application = Partial<MaterialApplication>;

interface Stored {
  data: Id;
  isReturn?: boolean;
}

const askFor = ({ data, isReturn }: Stored): Promise<MaterialApplication> =>
  (isReturn ? returnOrderService : purchaseService).get(data);

/** Applications in the making: for purchases, and for returns. */
export const purchaseAdd = defineModel<PurchaseAddState>('purchaseAdd')({
  getWareHouses: load('wareHouses', async () => {
    const houses = await warehouseService.getWareHouseGoods();
    return houses.map(house => ({ ...house, label: house.HouseName, value: house.ID }));
  }),

  getDetail: load('application', askFor),

  /** After a lost answer: what the server has stored. The application that is being changed stays as it is. */
  findSaved: (query: Stored, { call }) => call(askFor, query),

  /** Answers what has been saved, or its ID. */
  submit: ({ data }: { data: Application }, { call }): Promise<Saved> =>
    data.ID ? call(purchaseService.put, data.ID, data) : call(purchaseService.post, data),

  getApplyNos: load('applyNos', async () => {
    const arrivals: Arrival[] = await returnOrderService.getHousings();
    return arrivals.map(arrival => {
      const { ID, HousingCode, WareHouse } = arrival;
      return { ...arrival, label: HousingCode || joinNonEmpty([WareHouse, ID], '-'), value: ID };
    });
  }),

  /** Their `StockNum` tells how much came in; from here on it is what goes back. */
  getReturnGoods: load('returnGoods', async ({ data }: { data: Id }) => {
    const lines = await warehousingService.getDetails(data);
    return lines.map(line => ({ ...line, StockNum: 0 }));
  }),

  returnSubmit: ({ data }: { data: Application }, { call }): Promise<Saved> =>
    data.ID ? call(returnOrderService.put, data.ID, data) : call(returnOrderService.post, data),
});
