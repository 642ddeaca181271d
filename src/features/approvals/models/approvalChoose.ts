/*
 * Loads the routes open to a request, each with its approvers, and holds the route and the people
 * picked. `ProjectID` and `FormData` lie in the same state as the list and are its parameters,
 * along with the search key.
 */
import { currentUser } from '@/api/account/currentUser';
import { ApprovalNamespace } from '@/api/approvals/records';
import type { PickedUser } from '@/api/contacts/records';
import type { FlowRoute, RouteApprovers } from '@/api/flowstate/records';
import { defineModel } from '@/framework/defineModel';
import type { PagedQuery, PagedResult } from '@/framework/http/HttpService';
import { type ListState, pagedList, wholeList } from '@/framework/pagedList';
import { projects } from './projects';

export interface ApprovalChooseState extends ListState<RouteApprovers> {
  /** The request, with what has been filled in so far: the ways depend on it. */
  ProjectID?: number;
  FormData?: string;
  checkedRoute?: FlowRoute;
  /**
   * Starts as an empty array, whereas `checkedRoute` is undefined until a route is picked.
   */
  checkedApprovals: PickedUser[];
}

async function askRoutes({ ProjectID, FormData, Key }: PagedQuery): Promise<PagedResult<RouteApprovers>> {
  // Both must be in the state before the list loads: a missing ID would become NaN, and missing
  // data the text "undefined".
  const request = { ProjectID: Number(ProjectID), FormData: String(FormData) };
  return wholeList(await projects.getRoutes({ PageSize: 100, UnitID: currentUser.unitID, ...request }, Key));
}

const list = pagedList<RouteApprovers, ApprovalChooseState>(askRoutes, ['ProjectID', 'FormData', 'Key'], {
  record: 'Route',
  // The ID sits inside `Route`, not on the row itself.
  id: ({ Route }) => Route.RouteID,
});

/** The choice of a route and of people on it. */
export const approvalChoose = defineModel<ApprovalChooseState>(ApprovalNamespace.approvalChoose, {
  checkedApprovals: [],
})({ getProjectRouter: list.load }, list.reducers);
