/*
 * Fetches the document behind a stock record and keeps it under `detail`. The caller's `isIn`
 * picks the service that is asked, because the ID alone doesn't tell which of the two it belongs
 * to.
 */
import type { StockRecord } from '@/api/stock/records';
import { outWareHouseService, warehousingService } from '@/api/stock/services';
import { defineModel } from '@/framework/defineModel';
import type { Id } from '@/framework/http/HttpService';
import { load } from '@/framework/load';

/** The document that moved the goods. */
interface Movement {
  /**
   * One type covers both directions, so any field may be missing.
   */
  Operator?: string;
  HousingCode?: string;
  PurchaseApplyNo?: string;
  OutWareHouseCode?: string;
  /** The requisition that was served. */
  RegisterCode?: string;
}

export interface StockRecordDetailState {
  recordDetail?: StockRecord;
  detail?: Movement;
}

export const stockRecordDetail = defineModel<StockRecordDetailState>('stockRecordDetail')({
  getDetail: load(
    'detail',
    ({ data, isIn }: { data: Id; isIn: boolean }): Promise<Movement> =>
      (isIn ? warehousingService : outWareHouseService).get(data),
  ),
});
