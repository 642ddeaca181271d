import { config } from '../config';
import { isBelowServer } from './addresses';
import { gone, RequestFailure, unreadable } from './failures';
import { HttpClient, type RequestOptions } from './HttpClient';

/** What a paged list asks for; each list adds filters of its own. */
export interface PagedQuery {
  PageIndex?: number;
  PageSize?: number;
  Key?: string;
  OrderBy?: string;
  [filter: string]: unknown;
}

export interface PagedResult<T = unknown> {
  Items: T[];
  CurrentPage: number;
  TotalPages: number;
  TotalItems: number;
  ItemsPerPage: number;
}

/** Stands for an empty answer where a page of rows was asked for: there are none. */
export const noRows = { Items: [], CurrentPage: 1, TotalPages: 0, TotalItems: 0, ItemsPerPage: 0 };

/** An empty answer is an empty list. Anything else that is no list fails here, before it breaks a page. */
function checkedList<R>(answer: R[] | undefined, input: string): R[] {
  if (!answer) return [];
  if (!Array.isArray(answer)) throw new RequestFailure(200, unreadable, { input });
  return answer;
}

const isRecord = (answer: unknown): answer is object => typeof answer === 'object' && !Array.isArray(answer);

function checkedPage<R>(answer: PagedResult<R> | undefined, input: string): PagedResult<R> {
  if (!answer) return noRows;
  if (!isRecord(answer)) throw new RequestFailure(200, unreadable, { input });
  return { ...answer, Items: checkedList(answer.Items, input) };
}

type Parts = string | readonly string[];

/** Checks the answer for one record. When it is empty, or lacks one of the `parts`, the record is gone. */
function checkedRecord<R>(answer: unknown, input: string, parts: Parts = []): R {
  if (!answer) throw gone;
  if (!isRecord(answer)) throw new RequestFailure(200, unreadable, { input });
  const isWhole = Object.keys(answer).length && [parts].flat().every(part => part in answer);
  if (!isWhole) throw gone;
  return answer as R;
}

export type Id = number | string;

/** The action for one record. Its ID may come from an address, so it must not reach beyond its own segment. */
export const recordAction = (action: string, id: Id): string => `${action}/${encodeURIComponent(id)}`;

/** The base of every service: a subclass for each controller of the server, used through `getSingleton`. */
export class HttpService<T = unknown> {
  private static http?: HttpClient;
  readonly http: HttpClient;
  /** Where `get` answers a record with more around it: the field that holds it. */
  protected readonly recordPart?: Parts;
  readonly apiVersion = Number(config.server.apiVersion) || 1;

  constructor(
    readonly controllerName = '',
    http?: HttpClient,
  ) {
    this.http = HttpService.http = http ?? HttpService.http ?? new HttpClient();
  }

  async httpGet<R = unknown>(action: string, options?: RequestOptions): Promise<R> {
    return this.http.get(this.checkedPath(action), options);
  }

  /** For a list without entries the server may answer nothing. */
  async httpGetList<R>(action: string, options?: RequestOptions): Promise<R[]> {
    return checkedList(await this.httpGet<R[] | undefined>(action, options), this.addressOf(action));
  }

  /** For a page of a list; one without entries the server may answer with nothing. */
  async httpGetPage<R>(action: string, options?: RequestOptions): Promise<PagedResult<R>> {
    const page = await this.httpGet<PagedResult<R> | undefined>(action, options);
    return checkedPage(page, this.addressOf(action));
  }

  /** For one record, with the parts that it can't do without. */
  async httpGetRecord<R>(action: string, options?: RequestOptions, parts = this.recordPart): Promise<R> {
    return checkedRecord(await this.httpGet(action, options), this.addressOf(action), parts);
  }

  /** For one record where there may be none: sums over nothing, or what nobody has filled in. */
  async httpFindRecord<R>(action: string, options?: RequestOptions): Promise<R> {
    const answer = await this.httpGet<R>(action, options);
    if (answer !== undefined && !isRecord(answer))
      throw new RequestFailure(200, unreadable, { input: this.addressOf(action) });
    return answer;
  }

  async httpPost<R = unknown>(action: string, body: unknown = null, options?: RequestOptions): Promise<R> {
    return this.http.post(this.checkedPath(action), body, options);
  }

  /** Some lists are asked for with a body. */
  async httpPostList<R>(action: string, body: unknown, options?: RequestOptions): Promise<R[]> {
    return checkedList(await this.httpPost<R[] | undefined>(action, body, options), this.addressOf(action));
  }

  async httpPostPage<R>(action: string, body: unknown, options?: RequestOptions): Promise<PagedResult<R>> {
    const page = await this.httpPost<PagedResult<R> | undefined>(action, body, options);
    return checkedPage(page, this.addressOf(action));
  }

  /** For a new record that the server prepares for a form: here an empty answer is a failure. */
  async httpPostRecord<R>(action: string, body: unknown, parts?: Parts): Promise<R> {
    const answer = await this.httpPost(action, body);
    const input = this.addressOf(action);
    try {
      return checkedRecord(answer, input, parts);
    } catch {
      throw new RequestFailure(200, unreadable, { input });
    }
  }

  async httpPut<R = unknown>(action: string, body: unknown = null, options?: RequestOptions): Promise<R> {
    return this.http.put(this.checkedPath(action), body, options);
  }

  async httpDelete<R = unknown>(action: string, options?: RequestOptions): Promise<R> {
    return this.http.delete(this.checkedPath(action), options);
  }

  async httpPatch<R = unknown>(action: string, body: unknown = null, options?: RequestOptions): Promise<R> {
    return this.http.patch(this.checkedPath(action), body, options);
  }

  async httpHead(action: string, options?: RequestOptions): Promise<unknown> {
    return this.http.head(this.checkedPath(action), options);
  }

  async httpOptions(action: string, options?: RequestOptions): Promise<unknown> {
    return this.http.options(this.checkedPath(action), options);
  }

  /** Sends a form with files. */
  httpUpload<R = unknown>(action: string, body: FormData, options?: RequestOptions): Promise<R> {
    return this.httpPost(action, body, this.resolveRequestHeaders({}, options));
  }

  transformRequestUrl(action?: string): string {
    return this.transformUrl(action);
  }

  resolveRequestContentType(
    contentType = 'application/json;charset=UTF-8',
    options?: RequestOptions,
  ): RequestOptions {
    return this.resolveRequestHeaders({ 'Content-Type': contentType }, options);
  }

  /** Replaces the headers of the options by these; the client adds the current token. */
  resolveRequestHeaders(
    headers: Record<string, string> | Headers,
    options: RequestOptions = {},
  ): RequestOptions {
    return Object.assign(options, { headers: new Headers(headers) });
  }

  resolveRequestParams(params: object | undefined, options: RequestOptions = {}): RequestOptions {
    return Object.assign(options, { params });
  }

  resolveUrl(...parts: (string | number | undefined)[]): string {
    return parts.map(part => part ?? '').join('/');
  }

  transformUrl(action = ''): string {
    return `${this.controllerName}/${action}`;
  }

  getRootUrl(path: string): string {
    return this.http.transformUrl(path);
  }

  /** The address that a failure carries for the log, without its query. */
  private addressOf(action: string): string {
    return this.getRootUrl(this.transformUrl(action)).split('?')[0];
  }

  /** Forms and notices name controllers and actions too: whatever they hold, the request stays with the server. */
  private checkedPath(action: string): string {
    const path = this.transformUrl(action);
    if (!isBelowServer(this.getRootUrl(path))) throw new RequestFailure(404, '请求地址无效。');
    return path;
  }

  get(id: Id = '', options?: RequestOptions): Promise<T> {
    return this.httpGetRecord(recordAction('Get', id), options);
  }

  getAll(params?: object, options?: RequestOptions): Promise<T[]> {
    return this.httpGetList('GetAll', this.resolveRequestParams(params, options));
  }

  getPaged(query?: PagedQuery, options?: RequestOptions): Promise<PagedResult<T>> {
    const action = this.apiVersion >= 9 ? 'GetPaged' : 'Get';
    return this.httpGetPage(action, this.resolveRequestParams(query, options));
  }

  post(body?: unknown, options?: RequestOptions): Promise<unknown> {
    return this.httpPost('Post', body, options);
  }

  put(id: Id, body?: unknown, options?: RequestOptions): Promise<unknown> {
    return this.httpPut(recordAction('Put', id), body, options);
  }

  delete(id: Id, options?: RequestOptions): Promise<unknown> {
    return this.httpDelete(recordAction('Delete', id), options);
  }

  deleteAll(body?: unknown, options?: RequestOptions): Promise<unknown> {
    return this.httpPut('DeleteAll', body, options);
  }

  getformValidInfo(mark?: unknown, options?: RequestOptions): Promise<unknown> {
    return this.http.get('App/Form/GetFormValidInfo', this.resolveRequestParams({ mark }, options));
  }

  valid(id: Id, isValid: boolean, options?: RequestOptions): Promise<unknown> {
    return this.httpPut(
      recordAction('Valid', id),
      null,
      this.resolveRequestContentType(undefined, this.resolveRequestParams({ isValid }, options)),
    );
  }

  sequence(body?: unknown, options?: RequestOptions): Promise<unknown> {
    return this.httpPut('Sequence', body, options);
  }

  enabled(id: Id, options?: RequestOptions): Promise<unknown> {
    return this.httpPut(recordAction('Enabled', id), null, options);
  }

  disabled(id: Id, options?: RequestOptions): Promise<unknown> {
    return this.httpPut(recordAction('Disabled', id), null, options);
  }

  publish(id: Id, options?: RequestOptions): Promise<unknown> {
    return this.httpPut(recordAction('Publish', id), null, options);
  }

  enabledAll(body?: unknown, options?: RequestOptions): Promise<unknown> {
    return this.httpPut('EnabledAll', body, options);
  }

  disabledAll(body?: unknown, options?: RequestOptions): Promise<unknown> {
    return this.httpPut('DisabledAll', body, options);
  }

  publishAll(body?: unknown, options?: RequestOptions): Promise<unknown> {
    return this.httpPut('PublishAll', body, options);
  }
}
