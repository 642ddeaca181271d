/*
 * Loads a single movement of goods by its ID, from the arrivals if `isIn` is true and from the
 * departures otherwise. Both end up in `detail`, so the flag has to fit the record that the ID
 * belongs to.
 */
import type { StockMovement, StockRecord } from '@/api/stock/records';
import { outWareHouseService, warehousingService } from '@/api/stock/services';
import { defineModel } from '@/framework/defineModel';
import type { Id } from '@/framework/http/HttpService';
import { load } from '@/framework/load';

export interface StockRecordDetailState {
  recordDetail?: StockRecord;
  detail?: StockMovement;
}

export const stockRecordDetail = defineModel<StockRecordDetailState>('stockRecordDetail')({
  getDetail: load(
    'detail',
    ({ data, isIn }: { data: Id; isIn: boolean }): Promise<StockMovement> =>
      (isIn ? warehousingService : outWareHouseService).get(data),
  ),
});
