/*
 * Shows one movement of goods, put together from two sources: the record that the list left in
 * `recordDetail`, and the document behind it, which is asked for under `recordID`. `isIn`, taken
 * from the route, decides on the request, the title, the rows and whether pictures are loaded.
 * Without the record there is a hint; with it, the rows wait until loading is done.
 */
import type { ReactNode } from 'react';
import { type StockRecord, StockRecordType } from '@/api/stock/records';
import type { DetailItem } from '@/components/DetailSections';
import { modelText } from '@/components/GoodsRow';
import { connectPage } from '@/framework/connectPage';
import { NoData } from '@/framework/frame/NoData';
import { formatDate } from '@/framework/utils/dates';
import { joinNonEmpty } from '@/framework/utils/texts';
import { CommonDetailPage } from '@/shared/pages/CommonDetailPage';
import { type StockRecordDetailState, stockRecordDetail } from '../models/stockRecordDetail';

/** Goods that came in, or left, and the document that moved them. */
export class StockRecordDetailPage extends CommonDetailPage<StockRecordDetailState> {
  static override namespace = stockRecordDetail.namespace;
  static override ownState = ['recordDetail'];
  /**
   * The route gives a text, hence `Number`. A missing type becomes NaN, which equals nothing, and
   * so reads as goods that left. The title below needs this field to be set first.
   */
  private readonly isIn = Number(this.props.match?.params.stockRecordType) === StockRecordType.In;
  override headerContent = this.isIn ? '入库详情' : '出库详情';
  override needs = ['detail'] as const;
  override id = this.props.match?.params.recordID;

  override componentDidMount(): void {
    void this.dispatch(stockRecordDetail.getDetail(this.id!, { isIn: this.isIn }));
    // The rows for goods that left have no picture.
    if (this.isIn) void this.loadAttach();
  }

  /** What is known of goods that came or left: the two ways name the same facts differently. */
  private getRows(word: string): DetailItem[] {
    const row: Partial<StockRecord> = this.getState('recordDetail') ?? {};
    // Goods that came in have `StockNum` and `HousingUnit`, those that left `ApplyNumber` and
    // `GoodsUnit`. A count of 3 and the unit 个 give "3 个"; a part that is missing is left out
    // together with its blank.
    const quantity = this.isIn ? [row.StockNum, row.HousingUnit] : [row.ApplyNumber, row.GoodsUnit];
    return [
      { label: `${word}时间`, value: formatDate(row.InputTime, 'yyyy-MM-dd hh:mm') },
      { label: `${word}物品`, value: row.GoodsName },
      { label: '物品规格', value: modelText(row) },
      { label: `${word}数量`, value: joinNonEmpty(quantity, ' ') },
      { label: `${word}仓库`, value: row.WareHouse },
      { label: `${word}货架`, value: row.Shelf },
    ];
  }

  private getAllRows(): DetailItem[] {
    // `document` is the rest of the loaded detail and hides the browser's global of that name
    // within this method.
    const { Operator, ...document } = this.getState('detail') ?? {};
    const keeper = { label: '仓库管理员', value: Operator };
    if (!this.isIn) {
      return [
        { label: '出库编号', value: document.OutWareHouseCode },
        { label: '关联领料编号', value: document.RegisterCode },
        ...this.getRows('出库'),
        { label: '发货人', value: Operator },
        keeper,
      ];
    }
    // The picture belongs to the goods, so its ID comes from the record and not from the document.
    const tableId = this.getState('recordDetail')?.GoodsID;
    return [
      { label: '入库编号', value: document.HousingCode },
      { label: '关联采购单号', value: document.PurchaseApplyNo },
      ...this.getRows('入库'),
      keeper,
      { label: '物品图片', picProps: { tableName: 'Q7415Goods', tableId, customType: 0 } },
    ];
  }

  override renderBody(): ReactNode {
    if (!this.getState('recordDetail')) return <NoData text="请从物品库存中打开" />;
    // Gives `false` until loading is done, which React draws as nothing.
    return this.hasLoaded && this.renderCommonDetail([{ data: this.getAllRows() }]);
  }
}

export const Page = connectPage(StockRecordDetailPage);
