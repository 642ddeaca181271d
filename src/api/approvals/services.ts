/*
 * Sends the requests by which a project is created, read, saved, routed, passed on and returned.
 * One service adds lists and logs to the shared workflow index, the other adds the steps of a
 * single project to the shared process service. `createProject` and `getProject` deliver the
 * record whose `Project.ID` the later calls carry as `ProjectID`. The form travels with many of
 * them as JSON in `FormData`. Nothing is kept between calls here, so the caller holds the current
 * form and passes it each time.
 */
import { getSingleton } from '@/framework/getSingleton';
import { type Id, type PagedQuery, type PagedResult, recordAction } from '@/framework/http/HttpService';
import { ofUnit } from '../account/currentUser';
import type { PickedUser } from '../contacts/records';
import type { FlowVariable, OpinionItem, RouteApprovers } from '../flowstate/records';
import {
  ProcessService,
  type RouteQuery,
  type SourceRequest,
  WorkFlowIndexService,
} from '../flowstate/services';
import type {
  ApprovalListItem,
  FlowCatalogueEntry,
  FlowPreview,
  ParentTask,
  ProjectAnswer,
  ProjectRecord,
  ProjectSendPayload,
  RelateFile,
  TaskLogs,
} from './records';

/**
 * Has no constructor, so the controller path is the business of `WorkFlowIndexService`.
 */
class ProjectWorkFlowIndexService extends WorkFlowIndexService {
  getCataloguesWithFlow(query: { UnitID?: Id; Key: string }): Promise<FlowCatalogueEntry[]> {
    return this.httpGetList('GetCataloguesWithFlow', { params: query });
  }

  /** The requests that the user has made or handled. */
  getProjects(query?: PagedQuery): Promise<PagedResult<ApprovalListItem>> {
    return this.httpGetPage('GetProjects', { params: query });
  }

  /**
   * The answer may be undefined, and both lists in it are optional, so callers have to allow for a
   * request without logs.
   */
  getTaskLogs(projectID: Id): Promise<TaskLogs | undefined> {
    return this.httpGet('GetTaskLogs', { params: { projectID } });
  }

  recoverProject(body: { ProjectID: number }) {
    return this.httpPost('RecoverProject', body);
  }
}

interface CountersignPayload {
  ProjectID: number;
  UnitID?: Id;
  FormData: string;
  Opinions: OpinionItem[];
  Approvers?: PickedUser[];
}

/** For a search among routes and people, the server has other names for these fields. */
interface RouteSearch {
  projectID: number;
  formData: string;
  key: string;
}

/**
 * Shared by the two calls that answer with a `ProjectRecord`, so that a created project and a
 * loaded one are read in the same way.
 */
const projectParts = ['Project', 'Flow'];

class FlowProcessService extends ProcessService {
  constructor() {
    super('WorkFlow/FlowProcess');
  }

  /**
   * The page number goes in the body beside the source request, not in the query, because this
   * paged list is fetched by POST.
   */
  execPageSql(body: SourceRequest & { PageIndex?: number }): Promise<PagedResult> {
    return this.httpPostPage('ExecPageSql', body);
  }

  /** No page uses this. */
  getProjectVariable(query: object) {
    return this.httpGet('GetProjectVariable', { params: query });
  }

  getProjectVariables(query: { ProjectID: Id; Key?: string }): Promise<FlowVariable[]> {
    return this.httpGetList('GetProjectVariables', { params: query });
  }

  /**
   * Takes either spelling of the fields: `RouteQuery`, or `RouteSearch` with its `projectID`,
   * `formData` and `key`. The body is passed on unchanged, so the two must not be mixed.
   */
  getProjectRoutes(body: RouteQuery | RouteSearch): Promise<RouteApprovers[]> {
    return this.httpPostList('GetProjectRoutes', body);
  }

  /** Who is asked on a route, with the form as it is now. */
  getProjectRouteApprover(body: {
    ProjectID: number;
    FormData: string;
    RouteID: number;
    IsDefault: true;
  }): Promise<RouteApprovers['Approvers']> {
    return this.httpPost('GetProjectRouteApprover', body);
  }

  createProject(body: { FlowID: Id }): Promise<ProjectRecord> {
    return this.httpPostRecord('CreateProject', body, projectParts);
  }

  /**
   * The flow's ID goes into the action through `recordAction`. There are no request options, hence
   * the `undefined` before the part name, and that part is `Form`, since a preview has no
   * `Project` yet.
   */
  createProjectForPreView(flowID: Id): Promise<FlowPreview> {
    return this.httpGetRecord(recordAction('GetProjectForPreView', flowID), undefined, 'Form');
  }

  /**
   * `MarkAsRead` is either `true` or left out; the type has no `false`.
   */
  getProject(query: { ProjectID: Id; MarkAsRead?: true }): Promise<ProjectRecord> {
    return this.httpGetRecord('GetProject', { params: query }, projectParts);
  }

  sendProject(body: ProjectSendPayload): Promise<ProjectAnswer> {
    return this.httpPost('SendProject', body);
  }

  /** Keeps what has been filled in. The request stays where it is. */
  tempProject(body: {
    ProjectID: number;
    FormData: string;
    /**
     * Lets callers save further fields along with the form without naming them here.
     */
    [field: string]: unknown;
  }): Promise<ProjectAnswer> {
    // `ofUnit()` goes in as request options, whereas `sendProject` carries its `UnitID` in the
    // body.
    return this.httpPost('TempProject', body, ofUnit());
  }

  countersignConfirmProject(body: CountersignPayload) {
    return this.httpPost('CountersignConfirmProject', body);
  }

  circulateProject(body: { ProjectID: number; UnitID?: Id; Circulators: PickedUser[] }) {
    return this.httpPost('CirculateProject', body);
  }

  /**
   * There is no body; the ID goes in the query. The parameter's capital letter matters, because
   * the shorthand makes it the name of the query field.
   */
  circulateConfirmProject(ProjectID: Id) {
    return this.httpPost('CirculateConfirmProject', null, { params: { ProjectID } });
  }

  /**
   * All four fields are required, so the current form has to be at hand even when a request is
   * sent back.
   */
  returnProject(body: { ProjectID: number; TaskID: number; Remarks: string; FormData: string }) {
    return this.httpPost('ReturnProject', body);
  }

  getParentTasks(query: { ProjectID: Id }): Promise<ParentTask[]> {
    return this.httpGetList('GetParentTasks', { params: query });
  }

  getRelateFiles(query: { ProjectID: Id }): Promise<RelateFile[]> {
    return this.httpGetList('GetRelateFiles', { params: query });
  }
}

export const workFlowIndexService = getSingleton(ProjectWorkFlowIndexService);
export const flowProcessService = getSingleton(FlowProcessService);
