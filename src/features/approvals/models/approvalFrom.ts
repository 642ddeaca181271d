import { ApprovalNamespace, type ProjectRecord } from '@/api/approvals/records';
import { flowProcessService } from '@/api/approvals/services';
import type { PickedUser } from '@/api/contacts/records';
import { flowNumberService } from '@/api/flowstate/services';
import {
  advising,
  loadRoutes,
  onlyOne,
  requestIn,
  type SendStep,
  sendNew,
} from '@/features/flowstate/models/sendStep';
import type { OpenForm } from '@/forms/OpenForm';
import { openForm } from '@/forms/open';
import { type FormPolicy, projectFill } from '@/forms/policies';
import { formDataOf } from '@/forms/send';
import { defineModel } from '@/framework/defineModel';
import type { Id } from '@/framework/http/HttpService';
import { load } from '@/framework/load';
import { asPicked } from '@/shared/pickers/pickedUsers';
import { askVariables, findSent, namedIn, projectLists, projects } from './projects';

export interface ApprovalFromState extends SendStep {
  /** The request that is being filled in. The server has it already. */
  form?: OpenForm;
  record?: ProjectRecord;
  /** Who receives it to read. */
  circulators?: PickedUser[];
  /** Route and people are chosen on a page of their own. Until this is known nothing can be sent. */
  isMultiplyNode?: boolean;
}

interface FormQuery {
  data: { FlowID: Id };
  policy?: FormPolicy;
}

/** A new request. */
export const approvalFrom = defineModel<ApprovalFromState>(ApprovalNamespace.approvalFrom)({
  ...projectLists,

  getWorkFlowForm: load(
    'form',
    async ({ data, policy = projectFill }: FormQuery, { call, getState, put }) => {
      // Another try goes on with the request that the server has made already.
      const made = getState().get('record');
      const isSame = made?.Flow.FlowID === Number(data.FlowID);
      const record = isSame ? made! : await call(flowProcessService.createProject, data);
      void put({ type: 'input', data: { record } });
      const variables = await call(askVariables, record.Project.ID);
      return openForm(record, namedIn(variables, record, location.href), policy);
    },
  ),

  getSerialNumber: ({ data }: { data: Parameters<typeof flowNumberService.getSerialNumber>[0] }, { call }) =>
    call(flowNumberService.getSerialNumber, data),

  getProjectRouter: ({ data }: { data: { ProjectID: number; FormData: string } }, tools) =>
    loadRoutes(projects, data, tools, { propose: onlyOne }),

  isMultiplyNode: load('isMultiplyNode', ({ data }: { data: { ProjectID: number } }) =>
    flowProcessService.isMultiplyNode(data),
  ),

  /** For a form in which people have been picked: who approves may depend on them. */
  getProjectRouteApprover: async (_: object, { call, getState, isNewest, put }) => {
    const { form, route } = getState().toObject();
    if (!form || !route) return;
    const answer = await call(flowProcessService.getProjectRouteApprover, {
      ProjectID: requestIn(form.record).ID,
      FormData: formDataOf(form),
      RouteID: route.RouteID,
      IsDefault: true,
    });
    const isSameRoute = getState().get('route')?.RouteID === route.RouteID;
    if (!isNewest() || !isSameRoute || getState().get('isChosen')) return;
    void put(approvalFrom.input({ approvals: (answer?.Items ?? []).map(asPicked) }));
  },

  submit: (_: object, tools) => {
    const { form, circulators = null } = tools.getState().toObject();
    const more = { Circulators: circulators, Numbers: form?.numbers };
    return sendNew(projects, tools, more, onlyOne).catch(advising('请重新点击提交'));
  },

  findSent,
});
