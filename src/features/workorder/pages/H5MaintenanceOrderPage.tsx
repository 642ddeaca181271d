/*
 * Shows a maintenance order with its list of equipment and, once it is accepted, the photos of the
 * site. The h5Workorder model holds the order, the equipment and isWBSure, which says that the
 * result is confirmed. Tapping an equipment leads to a page chosen from its record, and coming
 * back loads the order again, so that list and foot follow what was registered. When every
 * equipment has a status the order can be confirmed, after which registered equipment opens in its
 * detail view.
 */
import type { ReactNode } from 'react';
import type { EquipmentRecord, Order } from '@/api/workorder/records';
import { readFormXml } from '@/api/workorder/summaries';
import { Foot } from '@/components/Foot';
import { connectPage } from '@/framework/connectPage';
import { toast } from '@/framework/toast';
import { joinNonEmpty } from '@/framework/utils/texts';
import { CommonDetailPage } from '@/shared/pages/CommonDetailPage';
import { canBeConfirmed, chooseEquipment, isAccepted, questionsRoute } from '../equipment';
import { type H5WorkorderState, h5Workorder } from '../models/h5Workorder';
import { EquipmentList } from './EquipmentList';
import { SitePhotos } from './SitePhotos';

/** A maintenance order as outside workers open it, in a plain browser: they register its equipment one by one. */
export class H5MaintenanceOrderPage extends CommonDetailPage<H5WorkorderState> {
  static override namespace = h5Workorder.namespace;
  override showheader = false;
  override needs = ['orderDetail'] as const;
  orderID: string = this.props.match?.params.workorderID;

  override componentDidMount(): void {
    document.title = '维保工单';
    void this.dispatch(h5Workorder.initPage(this.orderID));
    void this.loadAttach();
  }

  /** The equipment that was open has been registered. */
  protected override onReturn(): void {
    // The form for a new registration puts the name of its catalogue into the title, so it has to
    // be set again.
    document.title = '维保工单';
    void this.dispatch(h5Workorder.initPage(this.orderID));
  }

  /**
   * Status tells whether the equipment is registered, DeviceOrderID whether an order of its own
   * was made for it. Registered without such an order, it opens its questions. With order 12 in
   * flow state 34 it opens "h5Edit/12/34" while the result is unconfirmed and "wbDetail/12"
   * afterwards. Unregistered equipment needs a flow code to get a form; without one there is just
   * a message.
   */
  private open(record: EquipmentRecord): void {
    const { ID, Status, DeviceOrderID, DeviceFlowCode, FlowStateID } = record;
    const registration = `isWB=1&EquipmentID=${ID}`;
    const isSure = this.getState('isWBSure');
    if (Status && !DeviceOrderID) this.goTo(`${questionsRoute(record, 'wb')}${isSure ? '&isDetail=1' : ''}`);
    else if (Status && isSure) this.goTo(`wbDetail/${DeviceOrderID}`);
    else if (Status) this.goTo(`h5Edit/${DeviceOrderID}/${FlowStateID}?isReSubmit=1&${registration}`);
    else if (DeviceFlowCode) {
      // Hands on the whole record before the page changes, since the address carries no more of it
      // than its ID and flow code.
      chooseEquipment(record);
      this.goTo(`create/${DeviceFlowCode}?${registration}`);
    } else toast.fail('无维保模板');
  }

  private confirm = (): void => {
    void this.send(h5Workorder.sureRecordEquipmentResult(this.orderID), {
      question: '是否确认完成？',
      creates: true,
      // Sets the flag in the store without loading again. That alone removes the foot, makes the
      // photos read-only and sends later taps to the detail views.
      after: () => this.inputData({ isWBSure: true }),
      done: '确认成功',
      leave: false,
    });
  };

  private renderOrder({ Subject, OrderNo, FormXML }: Order): ReactNode {
    const form = readFormXml(FormXML);
    return (
      <>
        <section className="card">
          <h2 className="title">{Subject}</h2>
          <p className="soft">{OrderNo}</p>
        </section>
        {this.renderCommonDetail([
          {
            data: [
              { label: '设备类型', value: form.设备类型 },
              { label: '执行周期', value: joinNonEmpty([form.开始日期, form.截止日期], ' ~ ') },
            ],
          },
        ])}
      </>
    );
  }

  override renderBody(): ReactNode {
    const order = this.getState('orderDetail')?.Order;
    if (!order) return null;
    // Before acceptance the rows get no handler and the photos are left out.
    const isOpen = isAccepted(order);
    return (
      <>
        {this.renderOrder(order)}
        <section className="adm-list">
          <h2 className="adm-list-header">维保清单</h2>
          {this.renderPart('equipments', equipments => (
            <EquipmentList
              equipments={equipments}
              onOpen={isOpen ? record => this.open(record) : undefined}
            />
          ))}
        </section>
        {isOpen && (
          <SitePhotos
            orderID={this.orderID}
            readonly={!!this.getState('isWBSure')}
            onSave={() => void this.saveAttach()}
          />
        )}
      </>
    );
  }

  override renderFooter(): ReactNode {
    const equipments = this.getState('equipments');
    const order = this.getState('orderDetail')?.Order;
    // Without the loaded list nobody could tell what is still unregistered, so the button waits
    // for it.
    if (!order || !canBeConfirmed(order) || !equipments || this.getState('isWBSure')) return null;
    // Counts what has no status yet: with 5 pieces of equipment and 3 registered it is 2, which
    // disables the button and appears in the reason. An empty list gives 0 and leaves the button
    // enabled.
    const open = equipments.filter(({ Status }) => !Status).length;
    return (
      <Foot
        reason={open > 0 && `还有 ${open} 台设备没有登记`}
        buttons={[{ text: '确认完成', onTap: this.confirm, primary: true, disabled: open > 0 }]}
      />
    );
  }
}

export const Page = connectPage(H5MaintenanceOrderPage);
