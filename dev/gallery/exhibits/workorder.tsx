/*
 * Offers two work order pages: the batch inspection of one order's equipment, and the evaluation
 * page. On mounting, the batch page signs in if needed, searches the orders in progress for one
 * with equipment that can be inspected, and loads that equipment into the work order detail model.
 * The button asks for confirmation and then hands the equipment to batchInspect along with load.
 */
import type { ReactNode } from 'react';
import { InspectionStatus } from '@/api/workorder/records';
import { equipmentRepairService, workOrderService } from '@/api/workorder/services';
import { confirmDialog } from '@/components/asking';
import { Foot } from '@/components/Foot';
import { ResultRow } from '@/components/ResultRow';
import { batchInspect, canInspect } from '@/features/workorder/batchInspect';
import { type OrderDetailState, workorderDetail } from '@/features/workorder/models/workorderDetail';
import { connectPage } from '@/framework/connectPage';
import { lazyPage } from '@/framework/lazy';
import { PageRoute } from '@/framework/PageRoute';
import type { Match } from '@/framework/routing';
import { toast } from '@/framework/toast';
import { ModelPage } from '@/shared/pages/ModelPage';
import { signIn } from '../signIn';

const EvaluatePage = lazyPage(() => import('@/features/workorder/pages/EvaluatePage'));

/** The equipment of an inspection that is under way, with the way to find all of it in order at once. */
class BatchPage extends ModelPage<OrderDetailState> {
  static override namespace = workorderDetail.namespace;
  static ownState = [];
  override headerContent = '一键巡检';
  override canBack = true;
  override needs = ['equipments'] as const;
  /**
   * Set by the search in componentDidMount. It is a plain field, so changing it renders nothing;
   * load has to follow.
   */
  private orderID = 0;

  override async componentDidMount(): Promise<void> {
    if (!this.isAuth()) await signIn();
    const { Items } = await workOrderService.getPaged({ Codes: 'xunjgd', FlowStateStatus: '处理中' });
    // The orders are asked one after another and the loop does not stop at a match, so the last
    // order with inspectable equipment wins. For matches in orders 4 and 9, in that sequence,
    // orderID ends as 9.
    for (const { Order } of Items) {
      const equipments = await equipmentRepairService.getRecordEquipments({ WorkOrderID: Order.ID });
      if (equipments.some(canInspect)) this.orderID = Order.ID;
    }
    this.load();
  }

  /**
   * An arrow field keeps its this, so the function can be handed to batchInspect as a callback.
   */
  private load = (): void => void this.dispatch(workorderDetail.getRecordEquipments(this.orderID));

  private inspect = async (): Promise<void> => {
    // Before the first load the state has no equipment; the empty list then leads to the toast
    // instead of the question.
    const equipments = this.getState('equipments') ?? [];
    if (!equipments.some(canInspect)) toast.fail('暂无模板可巡检');
    else if (await confirmDialog({ text: '确认一键巡检？' })) void batchInspect(equipments, this.load);
  };

  override renderBody(): ReactNode {
    // Equipment whose Status is undefined counts as unregistered.
    return (
      <section className="adm-list">
        {this.getState('equipments')?.map(({ ID, EquipmentName, Status = InspectionStatus.Unregistered }) => (
          <ResultRow key={ID} status={Status}>
            {EquipmentName}
          </ResultRow>
        ))}
      </section>
    );
  }

  override renderFooter(): ReactNode {
    return <Foot buttons={[{ text: '一键巡检', onTap: this.inspect, primary: true }]} />;
  }
}

const Batch = connectPage(BatchPage);

export default {
  title: '工单：一键巡检',
  pages: { '工单：一键巡检': '/batch', '工单：评价': '/evaluate/会议室预订/1/7' },
  // The evaluation link fills all three parameters: title is 会议室预订, type is 1 and orderId is 7,
  // each arriving as text from the address.
  routes: ({ path }: Match) => (
    <>
      <PageRoute path={`${path}/batch`} component={Batch} />
      <PageRoute path={`${path}/evaluate/:title/:type/:orderId`} component={EvaluatePage} />
    </>
  ),
};
