import { currentUser } from '@/api/account/currentUser';
import { ApprovalNamespace } from '@/api/approvals/records';
import { flowProcessService } from '@/api/approvals/services';
import type { PickedUser } from '@/api/contacts/records';
import type { FlowRoute, RouteApprovers } from '@/api/flowstate/records';
import { defineModel } from '@/framework/defineModel';
import { load } from '@/framework/load';

export interface ApprovalChooseState {
  routes?: RouteApprovers[];
  checkedRoute?: FlowRoute;
  checkedApprovals: PickedUser[];
  /** What is searched for. */
  key: string;
}

interface WaysQuery {
  data: { ProjectID: number; FormData: string };
  key?: string;
}

/** The choice of a route and of people on it. */
export const approvalChoose = defineModel<ApprovalChooseState>(ApprovalNamespace.approvalChoose, {
  checkedApprovals: [],
  key: '',
})({
  getProjectRouter: load('routes', async ({ data, key }: WaysQuery) => {
    const query = key === undefined ? data : { projectID: data.ProjectID, formData: data.FormData, key };
    const routes = await flowProcessService.getProjectRoutes({
      PageSize: 100,
      UnitID: currentUser.unitID,
      ...query,
    });
    return routes ?? [];
  }),
});
