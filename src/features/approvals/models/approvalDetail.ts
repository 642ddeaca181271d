import { currentUser, isMe } from '@/api/account/currentUser';
import { ApprovalNamespace, type RelateFile, type TaskLogs } from '@/api/approvals/records';
import { flowProcessService, workFlowIndexService } from '@/api/approvals/services';
import type { PickedUser } from '@/api/contacts/records';
import {
  EventType,
  type FlowForm,
  type OpinionItem,
  type QuickPhrase,
  TaskFlag,
} from '@/api/flowstate/records';
import { myDictService, type RouteQuery } from '@/api/flowstate/services';
import {
  catchUp,
  formToReturn,
  isAtStart,
  isNoHandler,
  loadRoutes,
  requestIn,
  requireTurn,
  type SendStep,
  sendHandled,
} from '@/features/flowstate/models/sendStep';
import { isNotCurrentHandler } from '@/forms/lookups';
import type { OpenForm } from '@/forms/OpenForm';
import { openForm } from '@/forms/open';
import { projectDetail, projectRestarted, projectReturned } from '@/forms/policies';
import { savedForm } from '@/forms/savedForm';
import { isOpinion } from '@/forms/send';
import { viewOf } from '@/forms/shown';
import { defineModel } from '@/framework/defineModel';
import { askFirst } from '@/framework/http/failures';
import type { Id } from '@/framework/http/HttpService';
import { load } from '@/framework/load';
import { askVariables, findSent, namedIn, projectLists, projects } from './projects';

export interface ApprovalDetailState extends SendStep {
  /** The request on show. */
  form?: OpenForm;
  /** The request while whoever has made it changes it. */
  draft?: OpenForm;
  /** Requests that belong to it. */
  relateFiles?: RelateFile[];
  /** The user can take back what he has sent. */
  isCanRecover?: boolean;
  logs?: TaskLogs;
  dicts?: QuickPhrase[];
}

interface DetailQuery {
  data: { ProjectID: Id };
  /** It is only looked at, which doesn't count as read. */
  readOnly?: boolean;
}

interface ReturnPayload {
  ProjectID: number;
  /** The earlier step that it goes back to. */
  TaskID: number;
  Remarks: string;
}

/** What somebody has written and signed for a step stays when he has to see the request anew first. */
function keepOpinions(former: OpenForm, form: OpenForm): void {
  if (requestIn(former.record).CurNodeID !== requestIn(form.record).CurNodeID) return;
  for (const control of former.form.Controls) {
    const { ControlCode: code, Value } = control;
    if (isOpinion(control) && [former, form].every(each => viewOf(each, code).isEditable))
      form.write({ code, Value });
  }
}

/** The lists of a form are those of whoever had it last: the balance of a leave would be his. */
function dropLists({ Controls = [] }: Partial<FlowForm>): void {
  for (const control of Controls) {
    const isLoaded = control.TriggerEvent?.some(({ EventType: type }) => type === EventType.LOAD);
    if (isLoaded && !control.Value) Object.assign(control, { Datas: undefined, SourceData: undefined });
  }
}

const ofUnit = <T extends object>(data: T) => ({ UnitID: currentUser.unitID, ...data });

/** A request that exists, for whoever decides on it or reads it. */
export const approvalDetail = defineModel<ApprovalDetailState>(ApprovalNamespace.approvalDetail)({
  ...projectLists,

  getWorkFlowDetail: load('form', async ({ data, readOnly }: DetailQuery, { call, getState }) => {
    const { getProject } = flowProcessService;
    // Whoever has just passed a request on may still look at it.
    const getRecord = () =>
      readOnly
        ? call(getProject, data)
        : call(getProject, { ...data, MarkAsRead: true as const }).catch(failure =>
            isNoHandler(failure) ? call(getProject, data) : Promise.reject(failure),
          );
    const [record, variables] = await Promise.all([getRecord(), call(askVariables, data.ProjectID)]);
    if (!record) return undefined;
    // Whoever has received a copy can send nothing of what he would change.
    const isCopy = record.Task?.Flag === TaskFlag.CY;
    const isReadOnly = readOnly || isCopy || isNotCurrentHandler(record);
    const former: OpenForm | undefined = getState().get('form');
    if (former && !isReadOnly && catchUp(former, record)) return former;

    const saved = savedForm(record.Project);
    const isBack = !isReadOnly && isMe(record.Project.InputerID);
    if (isBack) dropLists(saved);
    const own = isAtStart(record) ? projectRestarted : projectReturned;
    const policy = isBack ? own : projectDetail;
    const form = openForm(record, namedIn(variables, record), policy, { saved, isReadOnly });
    if (former) keepOpinions(former, form);
    return form;
  }),

  /** Opens the form for whoever has made the request, to be changed outside its turn. */
  edit: (_: object, { getState, put }) => {
    const { draft, form } = getState().toObject() as Required<ApprovalDetailState>;
    if (draft) return;
    const { record, variables, policy, form: saved } = form;
    const own = form.isReadOnly ? openForm(record, variables, policy, { saved }) : form;
    void put(approvalDetail.input({ draft: own }));
  },

  /** Shows what has been changed so far. The draft stays open, with its files. */
  showDraft: (_: object, { getState, put }) => {
    const { draft, form } = getState().toObject() as Required<ApprovalDetailState>;
    if (draft === form) return;
    const { record, variables, policy, form: saved } = draft;
    const copy = { ...record, Flow: { ...record.Flow } };
    void put(approvalDetail.input({ form: openForm(copy, variables, policy, { saved, isReadOnly: true }) }));
  },

  getProjectRouter: ({ data }: { data: RouteQuery }, tools) => loadRoutes(projects, data, tools),

  getRelateFiles: load('relateFiles', ({ data }: { data: { ProjectID: Id } }) =>
    flowProcessService.getRelateFiles(data),
  ),
  getTaskLogs: load(
    'logs',
    async ({ data }: { data: Id }): Promise<TaskLogs> => (await workFlowIndexService.getTaskLogs(data)) ?? {},
  ),
  getDict: load('dicts', () => myDictService.getAll()),
  isCanRecover: load(
    'isCanRecover',
    async ({ data }: { data: Id }) => !!(await workFlowIndexService.isCanRecover(data)),
  ),

  sendProject: (_: object, tools) =>
    sendHandled(projects, tools, { gone: '您已提交过此表单', isTacit: true }),

  findSent,

  countersignConfirmProject: async (
    {
      data,
    }: { data: { ProjectID: number; Opinions: OpinionItem[]; FormData: string; Approvers: PickedUser[] } },
    tools,
  ) => {
    await askFirst(requireTurn(projects, tools));
    return tools.call(flowProcessService.countersignConfirmProject, ofUnit(data));
  },

  circulateProject: ({ data }: { data: { ProjectID: number; Circulators: PickedUser[] } }, { call }) =>
    call(flowProcessService.circulateProject, ofUnit(data)),

  circulateConfirmProject: ({ data }: { data: Id }, { call }) =>
    call(flowProcessService.circulateConfirmProject, data),

  returnProject: async ({ data }: { data: ReturnPayload }, tools) => {
    const FormData = await askFirst(formToReturn(projects, tools.getState().get('form')!, tools));
    return tools.call(flowProcessService.returnProject, { ...data, FormData });
  },

  /** After a lost answer: the request, if it is back with whoever has recalled it. */
  findRecalled: async ({ data }: { data: { ProjectID: number } }, { call }) => {
    const record = await call(flowProcessService.getProject, data);
    return isNotCurrentHandler(record) ? undefined : record;
  },

  recoverNode: ({ data }: { data: { ProjectID: number } }, { call }) =>
    call(workFlowIndexService.recoverProject, data),
});
