/*
 * Decides what must happen before a route is taken: the outer call binds the page and the order's
 * data, the inner one is asked about each route. The checks run from top to bottom and the first
 * that fits wins; undefined means that none did.
 */
import { type FlowRoute, RouteShowType } from '@/api/flowstate/records';
import { type WorkOrderDetailData, WorkOrderTrigger } from '@/api/workorder/records';
import { confirmDialog } from '@/components/asking';
import type { SubmitBar } from '@/features/flowstate/pages/FlowStateSubmitBar';
import type { Visit } from '@/features/visitors/pages/VisitorAudit';
import { letsIn } from '@/features/visitors/waitingVisitor';
import type { PageBase } from '@/framework/PageBase';

async function grab(page: PageBase, route: FlowRoute, bar: SubmitBar): Promise<void> {
  // A refusal ends here: neither the bar nor the address is touched.
  if (!(await confirmDialog({ text: '您确定抢单吗？' }))) return;
  // The address would offer to grab it again.
  bar.leadAsSaved(route, () => page.jump(page.props.location!.pathname));
}

/** What an order wants to know before it takes a route: some have pages or dialogs of their own. */
export const orderQuestion =
  (page: PageBase, { Order, StateVM }: WorkOrderDetailData, askAboutVisit: (visit: Visit) => void) =>
  (route: FlowRoute, bar: SubmitBar): (() => unknown) | undefined => {
    const record = StateVM!;
    const { RouteID, RouteName, ShowType, TriggerCode } = route;
    const StateID = record.State.ID;
    if (RouteName === '检查情况登记')
      return () => page.goTo(`repairRegister?StateID=${StateID}&RouteID=${RouteID}`);
    // Stands before the check for full-screen input, so a route that fits both asks about the
    // visit and opens no form.
    if (letsIn(route, record)) return () => askAboutVisit({ record, route, bar });
    if (ShowType === RouteShowType.FullScreenInput)
      return () => page.goTo(`routeEdit/${Order.ID}/${StateID}/${RouteID}?isReSubmit=1`);
    return TriggerCode === WorkOrderTrigger.Grab ? () => grab(page, route, bar) : undefined;
  };
