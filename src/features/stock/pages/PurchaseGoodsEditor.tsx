/*
 * Edits one line of a purchase in a form and hands it to the purchaseGoodAdd model when it is
 * saved. A popup embeds the picker for the goods, which answers through onOk, onClose and onAdd;
 * take merges a choice into postData. Editor and picker name the same model namespace, so they
 * meet in one state, where openGoodModal opens the popup and selectGood holds the choice. On
 * saving, price and quantity become numbers, the total is worked out from them, and the line goes
 * off with the index of the one it replaces, if any.
 */
import type { ReactNode } from 'react';
import type { Goods, GoodsLine } from '@/api/stock/records';
import { Foot } from '@/components/Foot';
import { modelText } from '@/components/GoodsRow';
import { Popup } from '@/components/Popup';
import { connectPage } from '@/framework/connectPage';
import type { FormValues } from '@/shared/pages/FieldPage';
import { FormPage } from '@/shared/pages/FormPage';
import type { FormEntry } from '@/shared/pages/formFields';
import { lineTotal } from '../amounts';
import { type PurchaseGoodAddState, purchaseGoodAdd } from '../models/purchaseGoodAdd';
import { Page as PurchaseGoodsPicker } from './PurchaseGoodsPicker';

/** What the goods say about themselves. Where others don't, nothing of the former ones may stay. */
const unknown: Partial<GoodsLine> = {
  GoodsID: undefined,
  GoodsCode: undefined,
  GoodsModel: undefined,
  GoodsCategory: undefined,
  GoodsUnit: undefined,
  GoodsUnitID: undefined,
  Supplier: undefined,
  SupplierID: undefined,
  Picture: undefined,
  Price: undefined,
  StockNum: undefined,
};

/** One line of a purchase: what is bought, how much of it, and at which price. */
export class PurchaseGoodsEditor extends FormPage<PurchaseGoodAddState> {
  static override namespace = purchaseGoodAdd.namespace;
  static override ownState = ['line', 'taken', 'GoodsTypeID'];
  override headerContent = '添加物品';
  /**
   * Spreading makes a shallow copy, and where the state has no line it gives an empty object, so
   * the form starts blank.
   */
  override postData: FormValues = { ...this.getState('line') };
  /** The line in whose place this one goes. */
  override id = this.getState('line') && Number(this.getSearchParam('idx'));

  /**
   * Nobody waits for these two lists. The selects in getFields name them as suppliers and
   * goodsUnits.
   */
  override componentDidMount(): void {
    void this.dispatch(purchaseGoodAdd.getSuppliers());
    void this.dispatch(purchaseGoodAdd.getGoodsUnits());
  }

  private showPicker = (openGoodModal: boolean): void => this.inputData({ openGoodModal });

  /** Without a choice the line stays as it is, and so does what was filled in before any goods were chosen. */
  private take = (goods?: Goods): void => {
    this.showPicker(false);
    if (!goods) return;
    // A line keeps the ID of its goods in GoodsID, while goods just taken bring it as ID, so
    // GoodsID is looked at first.
    const { GoodsName, GoodsID, ID } = this.postData;
    // With GoodsID 3 in the line, taking goods 5 counts as other goods. That clears GoodsID unless
    // the goods bring one, so taking 5 again compares with ID 5 and counts as the same.
    const isOther = !!GoodsName && goods.ID !== (GoodsID || ID);
    // The order matters: the undefined values clear the former goods, the stock falls back to 0,
    // and whatever the new goods bring overrides both. For the same goods, spreading false adds
    // nothing.
    this.inputPostData({ ...(isOther && unknown), StockTotalNum: 0, ...goods });
  };

  private addGoods = (): void => {
    this.showPicker(false);
    this.goTo('baseGoodAdd');
  };

  override getFields(): FormEntry<keyof GoodsLine | keyof PurchaseGoodAddState>[] {
    // Until goods are named, the two readonly rows come out as false instead of an entry.
    const hasGoods = !!this.postData.GoodsName;
    return [
      {
        type: 'clickItem',
        title: '物品名称',
        valueAttr: 'GoodsName',
        required: true,
        onClick: () => this.showPicker(true),
      },
      { title: '物品编号', attr: 'GoodsCode' },
      hasGoods && { type: 'readonly', title: '规格型号', value: modelText(this.postData) },
      hasGoods && { type: 'readonly', title: '库存', value: this.postData.StockTotalNum ?? 0 },
      {
        type: 'select',
        title: '采购方',
        dataAttr: 'suppliers',
        valueAttr: 'SupplierID',
        labelAttr: 'Supplier',
      },
      { type: 'num', title: '采购单价', attr: 'Price', required: true },
      { type: 'num', title: '数量', attr: 'PurchaseNum', required: true },
      {
        type: 'select',
        title: '单位',
        dataAttr: 'goodsUnits',
        valueAttr: 'GoodsUnitID',
        labelAttr: 'GoodsUnit',
      },
    ];
  }

  override submit(): unknown {
    const line = { ...(this.postData as GoodsLine) };
    // Both numbers are converted before lineTotal gets the line, so a price held as the text
    // '2.50' enters the total as 2.5.
    line.Price = Number(line.Price);
    line.PurchaseNum = Number(line.PurchaseNum);
    line.TotalPrice = lineTotal(line);
    return this.send(purchaseGoodAdd.addGood(line, { idx: this.id }), {
      question: '确认保存？',
      done: '保存成功',
    });
  }

  override renderBody(): ReactNode {
    return (
      <>
        {super.renderBody()}
        <Popup
          name="选择物品"
          position="full"
          className="tree-model"
          visible={this.getState('openGoodModal')}
          onClose={() => this.showPicker(false)}
        >
          {this.renderEmbeddedView(PurchaseGoodsPicker, {
            onAdd: this.addGoods,
            onClose: () => this.showPicker(false),
            onOk: this.take,
          })}
        </Popup>
      </>
    );
  }

  override renderFooter(): ReactNode {
    return <Foot buttons={[{ text: '保存', onTap: this.beforeSubmit, primary: true }]} />;
  }
}

export const Page = connectPage(PurchaseGoodsEditor);
