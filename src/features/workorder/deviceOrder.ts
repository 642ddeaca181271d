import type { FlowForm, FormControl } from '@/api/flowstate/records';
import { InspectionStatus } from '@/api/workorder/records';
import type { ComponentBase } from '@/framework/ComponentBase';
import { normalStatusRadios } from '@/shared/flowControls';
import { h5Workorder } from './models/h5Workorder';
import { workorderDetail } from './models/workorderDetail';

/* An equipment is registered by an order of its own, whose page names both in its address. */

/** Notes at the equipment what its order has found. */
export function wbEditCallback(page: ComponentBase, controls: readonly FormControl[] = []): Promise<unknown> {
  const { stateID, id } = page.props.match!.params;
  const isAbnormal = normalStatusRadios(controls).some(({ Value }) => Value === '异常');
  return page.dispatch(
    h5Workorder.submitXJ({
      Status: isAbnormal ? InspectionStatus.Abnormal : InspectionStatus.Normal,
      FlowStateID: stateID,
      DeviceOrderID: id,
      ID: page.getSearchParam('EquipmentID') ?? '',
    }),
  );
}

/** Notes at the equipment what a changed order has found, also in the list of the order that it belongs to. */
export async function noteChange(page: ComponentBase, FormData: string): Promise<void> {
  const { Controls }: FlowForm = JSON.parse(FormData);
  await wbEditCallback(page, Controls);
  const { workorderID } = page.props.match!.params;
  void page.dispatch(
    page.getSearchParam('showheader')
      ? workorderDetail.getRecordEquipments(workorderID, { isWB: true })
      : h5Workorder.getRecordEquipments(workorderID),
  );
}

/** The address is that of an equipment's order that is being changed. */
export const changesDeviceOrder = (page: ComponentBase): boolean =>
  !!page.getSearchParam('isReSubmit') && !!page.getSearchParam('isWB') && !page.getSearchParam('isDispatch');
