/*
 * Fills in, changes and sends an application for a purchase. The fields of the application live in
 * postData, but its goods live in the page state as GoodsDetails, where lines reads them. Goods
 * are added and edited on a page of their own, which gets its input through the purchaseGoodAdd
 * model before it is opened. The chosen warehouse determines the types of goods handed to that
 * page and has a part in the title.
 */
import type { ReactElement } from 'react';
import type { GoodsLine, MaterialApplication, WareHouse } from '@/api/stock/records';
import { FormBlock } from '@/components/FormRow';
import { GoodsRow, modelAndUnit } from '@/components/GoodsRow';
import { SwipeAction } from '@/components/SwipeAction';
import { Tap } from '@/components/Tap';
import { connectPage } from '@/framework/connectPage';
import type { FormCheckItem, FormEntry } from '@/shared/pages/formFields';
import { totalOf } from '../amounts';
import { applicationTitle } from '../applicant';
import { type PurchaseAddState, purchaseAdd } from '../models/purchaseAdd';
import { purchaseGoodAdd } from '../models/purchaseGoodAdd';
import { ApplicationFormPage } from './ApplicationFormPage';
import './GoodsCard.css';

const kind = '采购申请';
const goodsTitle = '采购物品';

export class PurchaseFormPage extends ApplicationFormPage {
  override headerContent = kind;
  override id = this.props.match?.params.purchaseID;
  /**
   * Class fields are set in order, so id has to stand above this one. Only a stored application
   * must be loaded before the form can be shown.
   */
  override needs = this.id ? (['application'] as const) : [];

  /**
   * The two answers may come in either order, so neither callback relies on the other having run.
   */
  override componentDidMount(): void {
    if (this.id) void this.dispatch(purchaseAdd.getDetail(this.id, { callback: this.fillIn }));
    void this.dispatch(purchaseAdd.getWareHouses(undefined, { callback: this.takeHouses }));
  }

  private fillIn = (application: MaterialApplication): void => {
    // The goods go into the state because lines, the total and the check read them there, not from
    // postData.
    this.inputData({ GoodsDetails: application.GoodsDetails });
    this.fill(application);
  };

  private takeHouses = ([first]: WareHouse[]): void => {
    // The first warehouse is preselected only for a new application without one. A stored
    // application keeps its own, even if this list arrives before it.
    if (first && !this.id && !this.postData.HouseID) this.chooseHouse(first);
    // The page of a line may be open by now.
    void this.dispatch(purchaseGoodAdd.input({ GoodsTypeID: this.goodsTypes }));
  };

  private chooseHouse({ ID, HouseName }: Partial<WareHouse>): void {
    // The ID, the name and the title are written together, so the title can't name a warehouse
    // other than the chosen one.
    const Title = applicationTitle(kind, HouseName, this.postData.Title);
    this.inputPostData({ HouseID: ID, WareHouse: HouseName, Title });
  }

  private get lines(): GoodsLine[] {
    return this.getState('GoodsDetails') ?? [];
  }

  /** What the warehouse takes. */
  private get goodsTypes(): string | undefined {
    // It is undefined until the warehouses are loaded and one of them matches HouseID.
    return this.getState('wareHouses')?.find(({ ID }) => ID === this.postData.HouseID)?.GoodsTypeIDs;
  }

  /** The page of a line learns what it has to know of the others. */
  private openLine(idx?: number): void {
    const { lines } = this;
    // With goods 11, 12 and 13, editing index 1 gives taken as 11 and 13, so the line doesn't
    // block its own goods; adding gives all three. ID stands in where a line has no GoodsID.
    void this.dispatch(
      purchaseGoodAdd.input({
        line: idx === undefined ? undefined : lines[idx],
        taken: lines.flatMap(({ ID, GoodsID }, index) => (index === idx ? [] : [GoodsID || ID])),
        GoodsTypeID: this.goodsTypes,
      }),
    );
    // The model is filled before this step, so the page finds its input on opening. The test is
    // against undefined because 0 is the index of the first line.
    this.goTo(idx === undefined ? 'goodAdd' : `goodAdd?idx=${idx}`);
  }

  /**
   * Lines are told apart by index alone, so those behind the removed one move up. The filter makes
   * a new array and leaves the one in the state unchanged.
   */
  private removeLine(idx: number): void {
    this.inputData({ GoodsDetails: this.lines.filter((_, index) => index !== idx) });
  }

  private renderLines(): ReactElement {
    const { lines } = this;
    return (
      <FormBlock
        key="goods"
        className="goods-lines"
        title={goodsTitle}
        required
        fault={this.faultAt(goodsTitle)}
        extra={
          <Tap className="link" onClick={() => this.openLine()}>
            添加物品
          </Tap>
        }
      >
        {lines.map((line, index) => (
          <SwipeAction
            key={index}
            rightActions={[
              { key: 'edit', text: '编辑', onClick: () => this.openLine(index) },
              { key: 'delete', text: '删除', color: 'danger', onClick: () => this.removeLine(index) },
            ]}
          >
            <GoodsRow goods={line} notes={[modelAndUnit(line), `x ${line.PurchaseNum ?? ''}`]} />
          </SwipeAction>
        ))}
        {lines.length > 0 && (
          <p className="sum">
            采购总金额：<b>{totalOf(lines)}</b> 元
          </p>
        )}
      </FormBlock>
    );
  }

  override getFields(): FormEntry<keyof MaterialApplication | keyof PurchaseAddState>[] {
    return [
      this.nameField('采购名称'),
      ...this.applicantFields,
      {
        type: 'select',
        title: '申请仓库',
        dataAttr: 'wareHouses',
        valueAttr: 'HouseID',
        labelAttr: 'WareHouse',
        required: true,
        checks: [],
        // This goes through chooseHouse so that the title follows the warehouse.
        onChange: house => this.chooseHouse(house as Partial<WareHouse>),
      },
      this.renderLines(),
      { type: 'textarea', title: '备注', attr: 'Remark' },
      { type: 'attach', tableName: 'Q7415Purchase', customType: 0 },
    ];
  }

  /**
   * The goods are no field of postData, so their check is stated here: one line is enough. It
   * carries the same title by which renderLines asks for its fault.
   */
  override getCheckData(): FormCheckItem[] {
    return [{ text: goodsTitle, value: this.lines.length > 0, tip: `请选择${goodsTitle}` }];
  }

  /**
   * The lines from the state take the place of any GoodsDetails that postData got from the stored
   * application.
   */
  override submit(): unknown {
    return this.sendApplication(this.lines);
  }
}

export const Page = connectPage(PurchaseFormPage);
