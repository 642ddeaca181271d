/*
 * Collects a request for goods and either keeps it as a draft or sends it. A fresh form gets its
 * state from createState; one opened with StateID is filled by reopen, which decides whether the
 * old request is led on or a new one made from its contents. The goods lie in selectItems of the
 * shared state, where the embedded picker changes them directly, while the text fields lie in
 * postData. On submitting, way joins both into the stored form and picks the route, and find looks
 * up what became of a request whose outcome is in doubt, so that it isn't made twice.
 */
import type { ReactElement, ReactNode } from 'react';
import type { State } from '@/api/flowstate/records';
import type { RequestedGoods } from '@/api/stock/records';
import { FormBlock } from '@/components/FormRow';
import { GoodsRow, modelAndUnit } from '@/components/GoodsRow';
import { Popup } from '@/components/Popup';
import { type Count, Quantity } from '@/components/Quantity';
import { SwipeAction } from '@/components/SwipeAction';
import { Tap } from '@/components/Tap';
import { holdsForm, savedForm } from '@/forms/savedForm';
import { connectPage } from '@/framework/connectPage';
import { formatDateTime } from '@/framework/utils/dates';
import { currentUser } from '@/shared/currentUser';
import { newOrder } from '@/shared/newOrder';
import type { FormValues } from '@/shared/pages/FieldPage';
import { countCheck } from '@/shared/pages/formChecks';
import type { FormCheckItem, FormEntry } from '@/shared/pages/formFields';
import { PropertyDeptPicker } from '@/shared/pickers/DeptPicker';
import { applicationTitle, ownRecord } from '../applicant';
import { type ItemRequisitionAddState, itemRequisitionAdd } from '../models/itemRequisitionAdd';
import { dateField, type RequestingDept, readRequisition, withCount, withRequisition } from '../requisition';
import { DraftFormPage } from './DraftFormPage';
import { Page as RequisitionGoodsPicker } from './RequisitionGoodsPicker';
import './GoodsCard.css';

const goodsTitle = '领用物品';

/** By the node of a request, the IDs of the routes that keep it there as a draft and that send it on. */
const routes: Record<number, [draft: number, sent: number] | undefined> = {
  1: [12, 1],
  10: [14, 13],
  9: [15, 11],
  4: [16, 8],
};

/** A request at one of these nodes is over. Opened again, its form makes a new request. */
const endNodes = [1, 7];

/**
 * A DeptID that is absent becomes 0 through Number(null), and one that is no number becomes NaN.
 * Both turn into undefined, which the check of 申请部门 refuses.
 */
const ownDept = (): RequestingDept => ({
  DeptName: localStorage.getItem('DeptName') ?? '',
  ID: Number(localStorage.getItem('DeptID')) || undefined,
});

/** Asks for goods of one warehouse. */
export class RequisitionFormPage extends DraftFormPage<ItemRequisitionAddState> {
  static override namespace = itemRequisitionAdd.namespace;
  override headerContent = '物品领用';
  override needs = ['State'] as const;
  /** The request that is opened again. */
  private readonly stateID = this.getSearchParam('StateID');
  /** It is led on; otherwise it is made with its order. */
  private isTransform = false;
  /** The form of an old request makes a new one. The page of the old one lies below, and is closed, too. */
  private isAnew = false;
  override postData: FormValues = {
    申请人: currentUser.name,
    联系电话: ownRecord().Mobile,
    [dateField]: formatDateTime(new Date()),
  };

  override componentDidMount(): void {
    // The user's own department goes in first, and reopen may replace it later with the one stored
    // in the request.
    this.inputData({ dept: ownDept() });
    void this.dispatch(itemRequisitionAdd.getWareHouse());
    if (this.stateID)
      void this.dispatch(itemRequisitionAdd.getState(this.stateID, { callback: this.reopen }));
    else void this.dispatch(itemRequisitionAdd.createState());
  }

  /**
   * Fills the form from the stored request before it decides how to go on, because both ways keep
   * the contents. An arrow function, since it is handed over as a callback.
   */
  private reopen = ({ ID, CurNodeID, FormData }: State): void => {
    // A stored form without goods or department still opens, with an empty list and the user's own
    // department.
    const { postData, selectItems = [], dept = ownDept() } = readRequisition(JSON.parse(FormData));
    this.inputPostData(postData ?? {});
    this.inputData({ selectItems, dept });
    // At node 10 the request is a draft and is led on; at node 7 it is over, so its contents go
    // into a new state.
    this.isTransform = !endNodes.includes(CurNodeID);
    // Files belong to one request, so a new one begins without.
    if (this.isTransform) {
      void this.loadAttach(ID);
      return;
    }
    this.isAnew = true;
    this.proposeName();
    // The new request needs a State of its own, or way would write to the ID of the finished one.
    void this.dispatch(itemRequisitionAdd.createState());
  };

  /**
   * The name is built from the warehouse of the first goods and the name held so far. Without
   * goods, or when no title comes back, the present name stays.
   */
  private proposeName(): void {
    const [first] = this.getState('selectItems');
    const name = first && applicationTitle('物资领用申请', first.WareHouse, this.postData.领用名称);
    if (name) this.inputPostData({ 领用名称: name });
  }

  private change(goods: RequestedGoods, num: Count): void {
    this.inputData({ selectItems: withCount(this.getState('selectItems'), goods, num) });
  }

  /**
   * Nothing has to be handed over on closing, as the picker writes to selectItems at once. The
   * name is proposed only now, when the choice is settled.
   */
  private closePicker = (): void => {
    this.inputData({ showChargeItemsModal: false });
    this.proposeName();
  };

  /**
   * The quantity field has a minimum of 1, so goods are removed by the swipe action, which passes
   * 0 to change.
   */
  private renderGoods(): ReactElement {
    return (
      <FormBlock
        key="goods"
        className="goods-lines"
        title={goodsTitle}
        required
        fault={this.faultAt(goodsTitle)}
        extra={
          <Tap className="link" onClick={() => this.inputData({ showChargeItemsModal: true })}>
            点击选择物品
          </Tap>
        }
      >
        {this.getState('selectItems').map(goods => (
          <SwipeAction
            key={goods.ID}
            rightActions={[
              { key: 'delete', text: '删除', color: 'danger', onClick: () => this.change(goods, 0) },
            ]}
          >
            <GoodsRow goods={goods} notes={[modelAndUnit(goods), goods.WareHouse]}>
              <Quantity
                name={goods.GoodsName}
                hasParts
                min={1}
                max={goods.StockTotalNum}
                value={goods.num}
                onChange={num => this.change(goods, num)}
              />
            </GoodsRow>
          </SwipeAction>
        ))}
      </FormBlock>
    );
  }

  override getFields(): FormEntry[] {
    return [
      {
        title: '领用名称',
        attr: '领用名称',
        isLong: true,
        placeholder: '自动生成',
        required: true,
        checks: [],
      },
      this.renderGoods(),
      { type: 'textarea', title: '申请原因', attr: '申请原因', required: true },
      { type: 'readonly', title: '申请人', valueAttr: '申请人' },
      {
        type: 'clickItem',
        title: '申请部门',
        value: this.getState('dept')?.DeptName,
        openAttr: 'openDept',
        required: true,
      },
      { title: '联系电话', attr: '联系电话' },
      { type: 'date', mode: 'datetime', title: dateField, attr: dateField },
      { type: 'attach', tableName: 'TQFlowState', customType: 8 },
    ];
  }

  /**
   * Each of the goods gets a check under its own name, so the message can say whose quantity is
   * wrong. These come before the reason and the department.
   */
  override getCheckData(): FormCheckItem[] {
    return [
      { text: goodsTitle, value: this.getState('selectItems').length > 0, tip: `请选择${goodsTitle}` },
      ...this.getState('selectItems').map(({ GoodsName, num }) => countCheck(GoodsName, num)),
      { text: '申请原因', attr: '申请原因' },
      { text: '申请部门', value: this.getState('dept')?.ID, tip: '请选择申请部门' },
    ];
  }

  /** What leads the request on. */
  private get way() {
    // At node 10, a draft takes route 14 and sending takes 13; at node 1 they are 12 and 1. A node
    // without an entry in routes gives no RouteID.
    const { ID: StateID, CurNodeID, FormData } = this.getState('State')!;
    // Parsing gives a new object each time, so the FormData in the state keeps its stored text.
    const form = withRequisition(JSON.parse(FormData), {
      selectItems: this.getState('selectItems'),
      Items: this.getState('Items'),
      postData: this.postData,
      dept: this.getState('dept')!,
    });
    return {
      FormData: JSON.stringify(form),
      StateID,
      RouteID: (routes[CurNodeID] ?? [])[this.isDraft ? 0 : 1] as number,
    };
  }

  override async submit(): Promise<void> {
    const { isDraft, postData } = this;
    // These are the values the user can alter between two tries. The sending and deliver get the
    // same list.
    const content = [isDraft, postData, this.getState('selectItems'), this.getState('dept')];
    // A request made from an old one leaves two pages, this form and the old request below it.
    const leave = this.isAnew ? () => this.goBackOver(2) : this.props.onSent;
    if (!(await this.sending.isOpen({ content, leave }))) return;
    // Read only after the wait, because find may have switched isTransform and the node since the
    // last try. The local copies then stay fixed for this try, so find compares with what was
    // really sent.
    const { isTransform, way } = this;
    const state = this.getState('State')!;
    // A request that exists already sends just its form and route. A new one goes together with a
    // new order from the catalog.
    const data = isTransform
      ? way
      : {
          Order: newOrder(this.getState('CatalogDTO')!.Catalog),
          State: { ...way, IsDefault: true, ViewAsCreator: true, IsFavorite: false } as const,
        };
    // What is kept once more stays where it is.
    const stays = isTransform && isDraft;
    // A request that has come in is not made again. Where it was only kept, it is led on.
    const find = async (isChanged: boolean, isRefused: boolean): Promise<State | undefined> => {
      // Asks for the current state of the request and compares its node with the one this try set
      // out from. A returned state means that the matter is done, undefined that it isn't.
      const now = await this.dispatch(itemRequisitionAdd.findState(state.ID));
      const { CurNodeID } = now;
      // Tells whether the stored form already has everything this try wanted to write.
      const holdsAll = holdsForm(savedForm(now), JSON.parse(way.FormData));
      // At an unchanged node only a repeated draft can be done, since it never leaves its node. It
      // counts when nothing was changed and the stored form holds it all.
      if (CurNodeID === state.CurNodeID) return stays && !isChanged && holdsAll ? now : undefined;
      // The user may have sent his draft from another device, with something else in it.
      if (isRefused && isTransform && !holdsAll) return undefined;
      // A node with routes is one where the request still waits as a draft. At node 10 this is
      // true, at node 2 it is false.
      const isKept = !!routes[CurNodeID];
      // Only an earlier try can have sent what was to be kept now.
      if (isRefused && isDraft && !isKept) return undefined;
      // Either the request has gone on, or the refused draft had been stored before with the same
      // contents. Both need no further try.
      if (!isKept || (isRefused && isDraft && !isChanged)) return state;
      // The request exists as a draft, so from now on it is led on. If it was first tried at node
      // 1 and is found at 10, way changes from route 1 to 13 for sending.
      this.isTransform = true;
      this.inputData({ State: { ...state, CurNodeID } });
      return undefined;
    };
    await this.deliver(itemRequisitionAdd.submit(data, { isTransform }), {
      creates: true,
      find,
      isOwn: !stays,
      content,
      step: stays ? { ID: state.ID } : state,
      record: () => state.ID,
      leave,
    });
  }

  override renderBody(): ReactNode {
    if (!this.hasLoaded) return null;
    // Preselected only if it has an ID, and kept when the picker confirms an empty choice.
    const dept = this.getState('dept');
    return (
      <>
        {super.renderBody()}
        <Popup
          name="选择物品"
          position="full"
          className="tree-model"
          visible={this.getState('showChargeItemsModal')}
          onClose={this.closePicker}
        >
          {this.renderEmbeddedView(RequisitionGoodsPicker, { onClose: this.closePicker })}
        </Popup>
        <PropertyDeptPicker
          isOpen={() => !!this.getState('openDept')}
          deptSelected={dept?.ID ? [{ ...dept, ID: dept.ID }] : []}
          cancel={() => this.inputData({ openDept: false })}
          confirm={([chosen = dept]) => this.inputData({ openDept: false, dept: chosen })}
        />
      </>
    );
  }
}

export const Page = connectPage(RequisitionFormPage);
