/*
 * Calls the workflow actions of the server. A class fixes the controller path through its
 * constructor, and its methods add an action name and choose the HttpService helper that suits the
 * answer: a plain value, a list, a page or a record. The classes hold no fields of their own, so
 * calls need no order among themselves. Pages use the instances at the end, while the exported
 * classes are there to be extended or constructed with a path.
 */
import { getSingleton } from '@/framework/getSingleton';
import {
  HttpService,
  type Id,
  type PagedQuery,
  type PagedResult,
  recordAction,
} from '@/framework/http/HttpService';
import type { AttachFile } from '../files/services';
import type {
  DataSource,
  FlowCatalogue,
  FlowSendPayload,
  FlowVariable,
  QuickPhrase,
  RouteApprovers,
  StateRecord,
  StateTransitPayload,
  TransitAnswer,
} from './records';

/*
 * The workflow server keeps requests of two kinds, states and projects. Its actions for them differ in that word. What
 * both have stands in the bases; the services for projects are those of the approvals.
 */

export class WorkFlowIndexService extends HttpService {
  constructor() {
    super('WorkFlow/Index');
  }

  /**
   * httpGetList turns a null answer into an empty list, so callers can loop over the result
   * without a check.
   */
  getFlowCatalogues(query?: object): Promise<FlowCatalogue[]> {
    return this.httpGetList('GetFlowCatalogues', { params: query });
  }

  getMyWaitTasks(query?: PagedQuery): Promise<PagedResult> {
    return this.httpGetPage('GetMyWaitTasks', { params: query });
  }

  recoverNode(body: unknown) {
    return this.httpPost('RecoverNode', body);
  }

  /**
   * The id becomes part of the action through recordAction instead of being a query parameter.
   */
  isCanRecover(id: Id): Promise<boolean> {
    return this.httpGet(recordAction('IsCanRecover', id));
  }
}

/**
 * Inherits the path WorkFlow/Index, so requests for states and the shared ones reach the same
 * controller and differ only in action or parameter.
 */
class StateWorkFlowIndexService extends WorkFlowIndexService {
  /** No page uses this. */
  getCataloguesWithFlow(query: object) {
    return this.httpGet('GetCataloguesWithFlow', { params: query });
  }

  getStates(query?: PagedQuery): Promise<PagedResult> {
    return this.httpGetPage('GetStates', { params: query });
  }

  /**
   * The argument's name is also the query key: 5 is sent as GetTaskLogs?stateID=5, with a small s
   * unlike getState. Renaming it changes the request.
   */
  getTaskLogs(stateID: Id) {
    return this.httpGet('GetTaskLogs', { params: { stateID } });
  }

  recoverState(body: unknown) {
    return this.httpPost('RecoverState', body);
  }
}

/** What a data source is run with. The server holds its command and finds it by the name. */
export interface SourceRequest {
  /**
   * The omission holds at compile time; execSql hands its body on as it is.
   */
  DataSource: Omit<DataSource, 'CommandText'>;
  Params: Record<string, unknown>;
  /** The first page comes without it. */
  PageIndex?: number;
}

/**
 * Has no constructor, so the controller path comes from the subclass, as StateFlowProcessService
 * does with StateFlow/FlowProcess.
 */
export class ProcessService extends HttpService {
  /**
   * The answer may be a bare array or a page, so callers have to tell the two apart before they
   * read rows.
   */
  execSql(body: SourceRequest): Promise<unknown[] | PagedResult> {
    return this.httpPost('ExecSql', body);
  }

  /** Whether several people handle the node. Where they don't, some servers answer 0 or nothing. */
  async isMultiplyNode(query?: object): Promise<boolean> {
    // The await must come before the negations, because a promise is itself truthy. An answer of 0
    // or null becomes false, and true stays true.
    return !!(await this.httpGet('IsMultiplyNode', { params: query }));
  }
}

export interface RouteQuery {
  StateID?: number;
  ProjectID?: number;
  FormData: string;
  /**
   * Lets callers add further fields while the named ones keep their types.
   */
  [field: string]: unknown;
}

/**
 * Shared by createState and getState, which must name the same parts since both return a
 * StateRecord.
 */
const stateParts = ['State', 'Flow'];

class StateFlowProcessService extends ProcessService {
  constructor() {
    super('StateFlow/FlowProcess');
  }

  getParentTasks(query?: object) {
    return this.httpGet('GetParentTasks', { params: query });
  }

  getRelateFiles(query?: object): Promise<AttachFile[]> {
    return this.httpGetList('GetRelateFiles', { params: query });
  }

  getStateVariable(query: object) {
    return this.httpGet('GetStateVariable', { params: query });
  }

  getStateVariables(query: { StateID: Id; Key?: string }): Promise<FlowVariable[]> {
    return this.httpGetList('GetStateVariables', { params: query });
  }

  getStateRoutes(body: RouteQuery): Promise<RouteApprovers[]> {
    return this.httpPostList('GetStateRoutes', body);
  }

  getStateRouteApprover(body: unknown) {
    return this.httpPost('GetStateRouteApprover', body);
  }

  createState(body: { FlowID: Id }): Promise<StateRecord> {
    return this.httpPostRecord('CreateState', body, stateParts);
  }

  /**
   * Sends a GET despite its name, and without stateParts, so the answer does not pass through the
   * record helpers.
   */
  createStateForPreView(flowID: Id): Promise<StateRecord> {
    return this.httpGet(recordAction('GetStateForPreView', flowID));
  }

  getState(query: { StateID?: Id; FlowID?: Id; MarkAsRead?: boolean }): Promise<StateRecord> {
    return this.httpGetRecord('GetState', { params: query }, stateParts);
  }

  sendState(body: FlowSendPayload) {
    return this.httpPost('SendState', body);
  }

  /** Leads a request along a route. */
  transitState(body: Partial<StateTransitPayload>): Promise<TransitAnswer | undefined> {
    return this.httpPost('TransitState', body);
  }

  countersignConfirmState(body: unknown) {
    return this.httpPost('CountersignConfirmState', body);
  }

  circulateState(body: unknown) {
    return this.httpPost('CirculateState', body);
  }

  /**
   * The id travels in the query and the body is null: 5 gives CirculateConfirmState?StateID=5.
   */
  circulateConfirmState(StateID: Id) {
    return this.httpPost('CirculateConfirmState', null, { params: { StateID } });
  }

  returnState(body: unknown) {
    return this.httpPost('ReturnState', body);
  }
}

class FlowNumberService extends HttpService {
  constructor() {
    super('WorkFlow/FlowNumber');
  }

  getSerialNumber(body: {
    FlowNumberCode: string;
    FormData: string;
    FlowID: number;
    TaskCurUserID: number;
  }): Promise<string> {
    return this.httpPost('GetSerialNumber', body);
  }
}

class MyDictService extends HttpService<QuickPhrase> {
  constructor() {
    super('MyDict/Index');
  }

  /** The user's quick phrases. */
  override async getAll(): Promise<QuickPhrase[]> {
    // Asks once for up to 1000 entries and requests no further page. Callers get the bare array
    // instead of the page around it, and an empty one if the answer is null or lacks Items.
    const answer = await this.httpGet<PagedResult<QuickPhrase> | null>('GetAll', {
      params: { PageSize: 1000 },
    });
    return answer?.Items ?? [];
  }
}

/** A controller that a form names. It is still asked at `server.url` only, whatever the form says. */
export class CustomControllerService extends HttpService {
  getCustom(action: string, params?: object): Promise<unknown> {
    // Without params the request carries no query at all. With { Floor: 3 } it becomes
    // Floor=3&ignoreNetError=true; the flag is spread last, so it wins over a parameter of the
    // same name.
    return this.httpGet(action, params && { params: { ...params, ignoreNetError: true } });
  }
}

/**
 * CustomControllerService has no shared instance, as each one is bound to the controller it was
 * constructed with.
 */
export const stateWorkFlowIndexService = getSingleton(StateWorkFlowIndexService);
export const stateFlowProcessService = getSingleton(StateFlowProcessService);
export const flowNumberService = getSingleton(FlowNumberService);
export const myDictService = getSingleton(MyDictService);
