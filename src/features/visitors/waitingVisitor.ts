import type { FlowRoute, StateRecord } from '@/api/flowstate/records';
import type { VisitorAuditRequest } from '@/api/visitors/records';
import { WorkOrderTrigger } from '@/api/workorder/records';
import { savedForm } from '@/forms/savedForm';

const plateCode = '78cfa7e0-9546-4960-8dec-e00a0760c919';

/** Whether a route lets in a visitor who has applied and waits. */
export const letsIn = ({ TriggerCode }: FlowRoute, { Flow, State }: StateRecord): boolean =>
  TriggerCode === WorkOrderTrigger.AuditPass &&
  Flow.FlowCode === 'WorkOrder_FKYY_fk' &&
  State.CurNode === '处理中';

/** What the visitor has asked for. */
export function visitRequest({ State }: StateRecord): VisitorAuditRequest {
  const plates = savedForm(State).Controls?.find(({ ControlCode }) => ControlCode === plateCode)?.Value;
  return { FlowStateID: State.ID, AuditStatus: 1, CarNumber: String(plates ?? '') };
}
