/*
 * Lets a user send back goods of one arrival. Choosing an arrival number asks for its goods, the
 * user counts each line, and the checks and `submit` read those same lines. Opened with a
 * `returnID`, the page first asks for the stored application and fills itself from it. The fields
 * of the application lie in the post data, while the goods are kept apart in `returnGoods` until
 * `submit` hands them over.
 */
import type { ReactElement } from 'react';
import type { GoodsLine, MaterialApplication } from '@/api/stock/records';
import { FormBlock } from '@/components/FormRow';
import { GoodsRow, modelAndUnit } from '@/components/GoodsRow';
import { type Count, Quantity } from '@/components/Quantity';
import { connectPage } from '@/framework/connectPage';
import { readAmount } from '@/shared/money';
import { countCheck } from '@/shared/pages/formChecks';
import type { FormCheckItem, FormEntry } from '@/shared/pages/formFields';
import { applicationTitle } from '../applicant';
import { type Arrival, type PurchaseAddState, purchaseAdd } from '../models/purchaseAdd';
import { ApplicationFormPage } from './ApplicationFormPage';
import './GoodsCard.css';

const kind = '退货申请';
const goodsTitle = '物品明细';

/** Sends goods back that have come in together. */
export class ReturnFormPage extends ApplicationFormPage {
  override headerContent = kind;
  protected override readonly isReturn = true;
  override id = this.props.match?.params.returnID;
  /**
   * Reads `this.id`, so it has to stay below that field: class fields get their values from top to
   * bottom. A new return has no stored application to name here.
   */
  override needs = this.id ? (['application'] as const) : [];

  override componentDidMount(): void {
    if (this.id) {
      const callback = (application: MaterialApplication) => {
        // An application without goods gives an empty list, so that the mapping below has
        // something to run on.
        const { GoodsDetails = [] } = application;
        // A text would count as one that is still being typed.
        const returnGoods = GoodsDetails.map(line => ({ ...line, StockNum: readAmount(line.StockNum) }));
        this.inputData({ returnGoods });
        this.fill(application);
      };
      void this.dispatch(purchaseAdd.getDetail(this.id, { isReturn: this.isReturn, callback }));
    }
    void this.dispatch(purchaseAdd.getApplyNos());
  }

  /** Its goods take the place of those of the arrival before it. */
  private chooseArrival({ ID, HousingCode, WareHouse }: Partial<Arrival>): void {
    // It was only looked up: what has been counted stays.
    if (ID && ID === this.postData.PurchaseApplyID) return;
    // The ID, the code and the title change together, so the post data doesn't name one arrival by
    // its ID and another by its code. A choice without an ID empties the first two.
    this.inputPostData({
      PurchaseApplyID: ID,
      PurchaseApplyNo: HousingCode,
      Title: applicationTitle(kind, WareHouse, this.postData.Title),
    });
    if (!ID) return;
    // The old lines go before the new ones are asked for. Otherwise the goods of the former
    // arrival could still be counted while the request runs.
    this.inputData({ returnGoods: undefined });
    void this.dispatch(purchaseAdd.getReturnGoods(ID));
  }

  private changeCount(line: GoodsLine, count: Count): void {
    // A text goes no further than the check.
    const StockNum = count as number;
    // The line is found by identity, not by an ID, so `line` must be the very object that the
    // state holds now. With A at 2 and B at 1, counting B up to 3 gives a new list of the same A
    // and a new B. The list can't be missing here, as the rows that call this are drawn from it.
    const returnGoods = this.getState('returnGoods')!.map(each =>
      each === line ? { ...each, StockNum } : each,
    );
    this.inputData({ returnGoods });
  }

  /**
   * The index can serve as the key, since counting replaces a line in its place and neither moves
   * nor removes it. A line without `InStockNum` has 0 as its maximum.
   */
  private renderGoods(): ReactElement {
    return (
      <FormBlock
        key="goods"
        className="goods-lines"
        title={goodsTitle}
        required
        fault={this.faultAt(goodsTitle)}
      >
        {this.renderPart('returnGoods', lines =>
          lines.map((line, index) => (
            <GoodsRow
              key={index}
              goods={line}
              notes={[
                modelAndUnit(line),
                <>
                  可退数量&nbsp;&nbsp;<b>{line.InStockNum ?? 0}</b>
                </>,
              ]}
            >
              <Quantity
                name={line.GoodsName}
                hasParts
                max={line.InStockNum ?? 0}
                value={line.StockNum ?? 0}
                onChange={count => this.changeCount(line, count)}
              />
            </GoodsRow>
          )),
        )}
      </FormBlock>
    );
  }

  override getFields(): FormEntry<keyof MaterialApplication | keyof PurchaseAddState>[] {
    // A stored return can bring lines without an arrival ID, so either of the two is enough to
    // show the goods.
    const hasGoods = !!this.postData.PurchaseApplyID || !!this.getState('returnGoods')?.length;
    return [
      this.nameField('退货名称'),
      ...this.applicantFields,
      {
        type: 'select',
        title: '入库编号',
        dataAttr: 'applyNos',
        valueAttr: 'PurchaseApplyID',
        labelAttr: 'PurchaseApplyNo',
        required: true,
        onChange: arrival => this.chooseArrival(arrival as Partial<Arrival>),
      },
      hasGoods && this.renderGoods(),
      { type: 'textarea', title: '退货理由', attr: 'ReturnReason', required: true },
    ];
  }

  override getCheckData(): FormCheckItem[] {
    // One counted line is enough for the goods as a whole: counts of 0 and 2 pass, 0 and 0 bring
    // up the tip. `countCheck` then gets the lines one by one, which is where a half-typed count
    // is looked at.
    const lines = this.getState('returnGoods') ?? [];
    return [
      // Some arrivals have no code.
      { text: '入库编号', attr: 'PurchaseApplyNo', value: this.postData.PurchaseApplyID },
      { text: goodsTitle, value: lines.some(({ StockNum }) => StockNum), tip: '请添加退货物品' },
      ...lines.map(({ GoodsName, StockNum }) => countCheck(GoodsName, StockNum)),
      { text: '退货理由', attr: 'ReturnReason' },
    ];
  }

  override submit(): unknown {
    return this.sendApplication(this.getState('returnGoods') ?? []);
  }
}

export const Page = connectPage(ReturnFormPage);
