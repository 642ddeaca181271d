/*
 * Lists the movements in one direction, in or out, of the goods that the stock detail page left in
 * `goodDetail`. The route gives the direction, which sets the title, the search, the icon and the
 * names of the fields that are read. Without the goods there is neither a search nor a list, just
 * a hint. Tapping a record hands it to the detail page through the state of `stockRecordDetail`.
 */
import packageExport from '@tabler/icons/outline/package-export.svg?raw';
import packageImport from '@tabler/icons/outline/package-import.svg?raw';
import type { ReactNode } from 'react';
import { type StockRecord, StockRecordType } from '@/api/stock/records';
import { modelText } from '@/components/GoodsRow';
import { OrderMark } from '@/components/OrderMark';
import { RecordRow } from '@/components/RecordRow';
import { connectPage } from '@/framework/connectPage';
import { Icon } from '@/framework/frame/Icon';
import { NoData } from '@/framework/frame/NoData';
import { formatDate } from '@/framework/utils/dates';
import { SearchListPage } from '@/shared/pages/SearchListPage';
import { type StockRecordState, stockRecord } from '../models/stockRecord';
import { stockRecordDetail } from '../models/stockRecordDetail';

export class StockRecordListPage extends SearchListPage<StockRecordState> {
  static override namespace = stockRecord.namespace;
  static ownState = ['goodDetail'];
  /**
   * `type`, `isIn` and `headerContent` build on one another and must keep this order. The
   * parameter is a text and would not equal the number in `StockRecordType` without `Number`.
   */
  private readonly type = Number(this.props.match?.params.stockRecordType) as StockRecordType;
  private readonly isIn = this.type === StockRecordType.In;
  override headerContent = this.isIn ? '入库记录' : '出库记录';

  /** A page that was opened by its address doesn't know whose records to list. */
  private get hasGoods(): boolean {
    return !!this.getState('goodDetail');
  }

  override componentDidMount(): void {
    // The type goes into the search here, so the first request already asks for one direction.
    if (this.hasGoods) void this.inputSearchWithCur({ stockRecordType: this.type });
  }

  override renderHeadBody(): ReactNode {
    return this.hasGoods && this.renderSearch({ placeholder: '请搜索关键字' });
  }

  override renderBody(): ReactNode {
    return this.hasGoods ? super.renderBody() : <NoData text="请从物品库存中打开" />;
  }

  private open(recordDetail: StockRecord): void {
    // The record goes into the state first, because the detail page shows a hint when it finds
    // none.
    void this.dispatch(stockRecordDetail.input({ recordDetail }));
    // The path names the document that moved the goods, not the record: goods that came in point
    // to it by `BindTableID`, goods that left by `OutWareHouseID`. Swapping them would open
    // another document or none.
    this.goTo(`stockRecordDetail/${this.isIn ? recordDetail.BindTableID : recordDetail.OutWareHouseID}`);
  }

  override renderItemsContent(record: StockRecord): ReactNode {
    // Both directions share the time, but not the names of count and unit. The `?? ''` keeps the
    // word "undefined" out of the text: a count of 3 without a unit gives "3" and a blank.
    const time = formatDate(record.InputTime, 'yyyy-MM-dd hh:mm');
    return (
      <RecordRow
        className="card"
        mark={
          <OrderMark>
            <Icon svg={this.isIn ? packageImport : packageExport} />
          </OrderMark>
        }
        lines={[
          { value: record.GoodsName, look: 'strong' },
          { value: modelText(record), look: 'soft' },
          ...(this.isIn
            ? [
                { text: '入库时间', value: time },
                { text: '入库数量', value: `${record.StockNum ?? ''} ${record.HousingUnit ?? ''}` },
              ]
            : [
                { text: '出库时间', value: time },
                { text: '出库数量', value: `${record.ApplyNumber ?? ''} ${record.GoodsUnit ?? ''}` },
              ]),
        ]}
        onClick={() => this.open(record)}
      />
    );
  }
}

export const Page = connectPage(StockRecordListPage);
