/*
 * Shows the goods that the stock list left in `detail`; it doesn't ask for them itself. Opened
 * without them, it shows a hint instead of the rows and has no buttons. Mounting loads the
 * attachments, and the two buttons lead on to the records of goods that came in or went out.
 */
import type { ReactNode } from 'react';
import { StockRecordType } from '@/api/stock/records';
import { Foot } from '@/components/Foot';
import { modelText } from '@/components/GoodsRow';
import { connectPage } from '@/framework/connectPage';
import { NoData } from '@/framework/frame/NoData';
import { formatDate } from '@/framework/utils/dates';
import { CommonDetailPage } from '@/shared/pages/CommonDetailPage';
import { type StockState, stock } from '../models/stock';
import { stockRecord } from '../models/stockRecord';

const { In, Out } = StockRecordType;

/** Goods in one warehouse, as the list has them. */
export class StockDetailPage extends CommonDetailPage<StockState> {
  static override namespace = stock.namespace;
  static override ownState = ['detail'];
  override headerContent = '物品详情';
  override showloading = false;

  override componentDidMount(): void {
    void this.loadAttach();
  }

  private openRecords(type: StockRecordType): void {
    // The goods are handed over before the page changes: the record list looks for `goodDetail` as
    // it mounts, and without it starts no search and shows a hint.
    void this.dispatch(stockRecord.input({ goodDetail: this.getState('detail') }));
    this.goTo(`stockRecord/${type}`);
  }

  override renderBody(): ReactNode {
    // The picture below hangs on `GoodsID`, as `ID` is the number of the row in the warehouse. A
    // missing `StockNum` is shown as 0.
    const goods = this.getState('detail');
    if (!goods) return <NoData text="请从物品库存中打开" />;
    return this.renderCommonDetail([
      {
        data: [
          { label: '物品名称', value: goods.GoodsName },
          { label: '规格型号', value: modelText(goods) },
          { label: '物品编码', value: goods.GoodsCode },
          { label: '供应商名称', value: goods.Supplier },
          { label: '单位', value: goods.GoodsUnit },
          { label: '库存数量', value: goods.StockNum ?? 0 },
          { label: '所属仓库', value: goods.WareHouse },
          { label: '货架编码', value: goods.ShelfCodes },
          { label: '预警状态', value: goods.StockStatus },
          { label: '有效日期', value: formatDate(goods.ExpireDate) },
          { label: '物品图片', picProps: { tableName: 'Q7415Goods', tableId: goods.GoodsID, customType: 0 } },
        ],
      },
    ]);
  }

  override renderFooter(): ReactNode {
    // Without goods the buttons would hand an undefined `goodDetail` to the records.
    if (!this.getState('detail')) return null;
    return (
      <Foot
        buttons={[
          { text: '入库记录', onTap: () => this.openRecords(In), primary: true },
          { text: '出库记录', onTap: () => this.openRecords(Out), primary: true },
        ]}
      />
    );
  }
}

export const Page = connectPage(StockDetailPage);
