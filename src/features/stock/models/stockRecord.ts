/*
 * Lists the movements of one kind of goods in one warehouse, from either of two services.
 * `stockRecordType` and `goodDetail` have to be in the state before `getList` runs, since they
 * choose the service and the goods.
 */
import { type GoodsStock, MaterialAuditStatus, type StockRecord, StockRecordType } from '@/api/stock/records';
import { goodsDetailService, outWareHouseService } from '@/api/stock/services';
import { defineModel } from '@/framework/defineModel';
import { type ListState, pagedList } from '@/framework/pagedList';

export interface StockRecordState extends ListState<StockRecord> {
  stockRecordType?: StockRecordType;
  /** The goods whose records are listed. */
  goodDetail?: GoodsStock;
}

const list = pagedList<StockRecord, StockRecordState>(
  ({ stockRecordType, goodDetail, ...page }) => {
    // Both fields are taken out of the query, and only two IDs of the goods go on. Without goods,
    // both IDs are undefined.
    const { HouseID, GoodsID } = (goodDetail ?? {}) as Partial<GoodsStock>;
    const query = { ...page, HouseID, GoodsID, isDialog: true };
    // An unset type counts as outgoing. Arrivals are asked for with the status `Pass`.
    return stockRecordType === StockRecordType.In
      ? goodsDetailService.getPaged({
          ...query,
          BindTableName: 'Q7415WareHousing',
          ConfirmStatus: MaterialAuditStatus.Pass,
        })
      : outWareHouseService.getStatisticPaged(query);
  },
  ['Key', 'stockRecordType', 'goodDetail'],
);

/** When goods came into a warehouse, or left it. */
export const stockRecord = defineModel<StockRecordState>('stockRecord')(
  { getList: list.load },
  list.reducers,
);
