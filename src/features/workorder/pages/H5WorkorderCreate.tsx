import type { StateTransitPayload } from '@/api/flowstate/records';
import { InspectionStatus, type Order, ProcessItemType, WorkOrderTrigger } from '@/api/workorder/records';
import { controlsOf } from '@/features/flowstate/transitPayload';
import { connectPage } from '@/framework/connectPage';
import { hasEarlierPage } from '@/framework/history';
import { normalStatusRadios } from '@/shared/flowControls';
import { tellUnsent } from '@/shared/pages/Sending';
import { type EquipmentResult, h5Workorder } from '../models/h5Workorder';
import { workorderDetail } from '../models/workorderDetail';
import { sentOrders, wrokorderCreate } from '../models/wrokorderCreate';
import { WorkorderCreate } from './WorkorderCreate';

const { fkyy, fksq } = ProcessItemType;
const { Normal, Abnormal } = InspectionStatus;

/** Makes an order in a plain browser: a report, a visitor's application, or the registration of one equipment. */
export class H5WorkorderCreate extends WorkorderCreate {
  protected override autoTriggerCodes = [
    WorkOrderTrigger.WorkOrderSubmitTrigger,
    WorkOrderTrigger.WBSubmit,
    '',
  ];
  /** What was only kept would be in no list. */
  protected override hidTriggerCodes = this.stateID ? undefined : [WorkOrderTrigger.Temp];
  override showheader = !!this.getSearchParam('showheader');
  /** The record of the equipment that is registered. */
  private equipmentID = this.getSearchParam('EquipmentID');
  /** What the order of the equipment was made with. Its record may not know yet. */
  private result?: EquipmentResult;

  override componentDidMount(): void {
    if (!this.code) return;
    const callback = ({ catalogue }: { catalogue: { CatalogName: string } }) => {
      document.title = catalogue.CatalogName;
    };
    void this.dispatch(wrokorderCreate.getCatalogDTO(this.code, { callback }));
  }

  private get isApplication(): boolean {
    return this.getState('catalogue')?.ID === fksq;
  }

  /** A visitor's application bears the visitor's name. */
  protected override getOrder(payload: StateTransitPayload): Partial<Order> {
    const order = super.getOrder(payload);
    const visitor =
      this.isApplication && controlsOf(payload).find(({ ControlName }) => ControlName === '访客姓名')?.Value;
    return {
      ...order,
      CustomerID: this.getState('companyID'),
      CustomerName: this.getState('companyName'),
      Inputer: visitor ? String(visitor) : order.Inputer,
    };
  }

  protected override submit = async (_: string, payload: StateTransitPayload): Promise<void> => {
    if (this.equipmentID) {
      await this.register(payload, this.equipmentID);
      return;
    }
    const isVisit = this.isApplication || this.getState('catalogue')?.ID === fkyy;
    const done = isVisit ? '您的访客申请已提交成功，等待审核！' : '提交成功';
    await this.post(payload, { question: '确认提交？', done, leave: () => this.stay(done) });
  };

  /**
   * The order first, then the record of its equipment. When only the second fails, the form is closed, and the next try
   * begins there.
   */
  private async register(payload: StateTransitPayload, ID: string): Promise<void> {
    if (!this.result) {
      const isAbnormal = normalStatusRadios(controlsOf(payload)).some(({ Value }) => Value === '异常');
      const equipment = { ID: Number(ID), Status: isAbnormal ? Abnormal : Normal };
      const sent = await this.post(payload, { question: '确认提交？' }, equipment);
      if (!sent) return;
      const { FlowStateID, ID: DeviceOrderID } = sent.answer;
      const { Status } = sentOrders.get(equipment.ID) ?? equipment;
      this.result = { ID, Status, FlowStateID, DeviceOrderID: DeviceOrderID! };
      if (FlowStateID !== this.fillPage!.record!.State.ID) await tellUnsent('本次填写的内容');
    }
    await this.send(h5Workorder.submitXJ(this.result), {
      after: () => {
        sentOrders.delete(Number(ID));
        this.renewList();
      },
      done: '感谢登记！',
      leave: () => this.leave(),
      failed: () => this.inputData({ halfSent: '工单已提交，设备还没有登记，请再次提交' }),
    });
  }

  /** The order below shows the equipment as registered by the time the user is back: he would do it again. */
  private renewList(): void {
    const { workorderID } = this.props.match!.params;
    if (!workorderID) return;
    void this.dispatch(
      this.showheader
        ? workorderDetail.getRecordEquipments(workorderID, { isWB: false })
        : h5Workorder.getRecordEquipments(workorderID),
    );
  }

  /** What was sent stays on show, without buttons to send it again. */
  private stay(sent = '提交成功'): void {
    this.inputData({ sent });
  }

  protected override leave(): void {
    if (hasEarlierPage()) this.goBack();
    else this.stay();
  }

  protected override getFormProps(): object {
    return {
      ...super.getFormProps(),
      showheader: this.showheader,
      isEdit: !!this.getState('sent'),
      closed: this.getState('sent') ?? this.getState('halfSent'),
    };
  }
}

export const Page = connectPage(H5WorkorderCreate);
