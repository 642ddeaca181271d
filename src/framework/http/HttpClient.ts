import { config } from '../config';
import type { Run } from '../models';
import { toast } from '../toast';
import { isServerAddress, withQuery } from './addresses';
import { authProvider } from './authProvider';
import { errorCode, isRefusal, RequestFailure } from './failures';
import { defaultHeaders, fetchWithTimeout, type HttpRequest } from './fetchWithTimeout';

export interface RequestOptions extends Omit<RequestInit, 'headers' | 'body'> {
  /** Query parameters, as a record or as text. */
  params?: object | string;
  search?: object | string;
  headers?: Record<string, string> | Headers;
  /** The request may go out without a user's token, and carries none. */
  allowAnonymous?: boolean;
  body?: unknown;
}

/** A request with the session that it was made in: see `authProvider.session`. */
interface SignedRequest extends HttpRequest {
  session: number;
}

const codes = {
  expired: 'vemo.authorization.accecctokenexpiredexception',
  invalid: 'vemo.authorization.accesstockeninvalidexception',
  denied: 'vemo.authorization.accesstockendeniedexception',
  codeInvalid: 'vemo.authorization.authorizationcodeinvalidexception',
};
const authorizationCodes = Object.values(codes);

/** Whether the server wants another token, so that the request may be worth repeating with a newer one. */
export const isAboutToken = (failure: any): boolean =>
  failure.status === 401 || authorizationCodes.includes(errorCode(failure));

/** Sets the token of a request, or removes it. */
function authorize(headers: Headers, token: string | undefined): Headers {
  if (token) headers.set('Authorization', token);
  else headers.delete('Authorization');
  return headers;
}

/** Sends the requests of all services: with a token, and once more when the server wants a newer one. */
export class HttpClient {
  static readonly authProvider = authProvider;
  readonly authProvider = authProvider;

  async request(method: string, url: string, options: RequestOptions = {}): Promise<any> {
    await this.requireToken(options.allowAnonymous);
    return this.transformRequest(this.transformRequestInfo(method, url, options));
  }

  get(url: string, options?: RequestOptions): Promise<any> {
    return this.request('GET', url, options);
  }

  post(url: string, body: unknown = null, options?: RequestOptions): Promise<any> {
    return this.request('POST', url, { referrerPolicy: 'no-referrer', ...options, body });
  }

  put(url: string, body: unknown = null, options?: RequestOptions): Promise<any> {
    return this.request('PUT', url, { referrerPolicy: 'no-referrer', ...options, body });
  }

  delete(url: string, options?: RequestOptions): Promise<any> {
    return this.request('DELETE', url, options);
  }

  patch(url: string, body: unknown = null, options?: RequestOptions): Promise<any> {
    return this.request('PATCH', url, { referrerPolicy: 'no-referrer', ...options, body });
  }

  head(url: string, options?: RequestOptions): Promise<any> {
    return this.request('HEAD', url, options);
  }

  options(url: string, options?: RequestOptions): Promise<any> {
    return this.request('OPTIONS', url, options);
  }

  /** Puts the server's address before a path; a whole address stays as it is. */
  transformUrl(url = ''): string {
    return /^ ?(https?:)?\/\//i.test(url) ? url : (config.server.url ?? '') + url;
  }

  private async requireToken(allowAnonymous?: boolean): Promise<void> {
    const { session } = authProvider;
    let failure = new RequestFailure(408, '会话超时，请重新登录.。');
    try {
      if ((await authProvider.verifyAuth(allowAnonymous)) && session === authProvider.session) return;
    } catch (error) {
      if (!isRefusal(error)) throw error;
      failure = new RequestFailure(401, '会话超时，请重新登录..。', { error });
    }
    if (session === authProvider.session) this.signOut(failure.errmsg);
    throw failure;
  }

  transformRequestInfo(method: string, url: string, options: RequestOptions = {}): SignedRequest {
    const { search, params, ...rest } = options;
    const address = withQuery(this.transformUrl(url), search, params);
    const init = this.transformRequesParams({ method }, rest);
    // The user's token must not reach a foreign host, whoever wrote the address.
    if (!isServerAddress(address)) init.headers.delete('Authorization');
    return { url: address, init, session: authProvider.session };
  }

  transformRequesParams(init: RequestInit, options: RequestOptions): HttpRequest['init'] {
    const { allowAnonymous: _, body, ...rest } = options;
    const headers = this.resolveRequestOptions(options);
    const isForm = body instanceof FormData;
    if (isForm) headers.delete('Content-Type');
    return {
      ...rest,
      ...init,
      headers,
      ...(body !== undefined && { body: isForm ? body : JSON.stringify(body) }),
    };
  }

  /** The headers that a request with these options carries. */
  resolveRequestOptions({ headers: given, allowAnonymous }: RequestOptions): Headers {
    const headers = new Headers(defaultHeaders);
    new Headers(given).forEach((value, name) => {
      headers.set(name, value);
    });
    if (given && !(given instanceof Headers) && given.Authorization) return headers;
    return authorize(headers, allowAnonymous ? undefined : authProvider.getCurrentToken());
  }

  transformRequest(request: SignedRequest): Promise<any> {
    return this.transformResponse(fetchWithTimeout(request), request);
  }

  async transformResponse(answer: Promise<any>, request: SignedRequest): Promise<any> {
    authProvider.cycleRefreshToken();
    try {
      return await answer;
    } catch (failure) {
      return this.recover(failure, request);
    }
  }

  /** Gets a newer token and repeats the request once, when the failure is about the token. Otherwise it stands. */
  private async recover(failure: any, request: SignedRequest): Promise<any> {
    const isOver = () => request.session !== authProvider.session;
    const { headers } = request.init;
    const sent = headers.get('Authorization');
    // What went out without a token, a sign-in for instance, says nothing about the one that is stored.
    if (!isAboutToken(failure) || !sent || isOver()) throw failure;

    // Another request may have brought a newer token in the meantime.
    if (sent === authProvider.getCurrentToken()) {
      try {
        await this.renewToken(failure);
      } catch (reason) {
        if (isOver()) throw failure;
        if (!isRefusal(reason)) throw reason;
        this.signOut(failure.errmsg);
        throw failure;
      }
    }
    const repeated = authorize(new Headers(headers), authProvider.getCurrentToken());
    return fetchWithTimeout({ ...request, init: { ...request.init, headers: repeated } });
  }

  /** Gets the newer token that a failure asks for; fails when there is none to be had. */
  async renewToken(failure: unknown): Promise<void> {
    // A renewal is under way, and the server may have dropped this token for the new one.
    if (authProvider.isRenewing) return authProvider.refresh_token();
    const code = errorCode(failure);
    if (code === codes.denied || code === codes.codeInvalid) throw failure;
    if (!authProvider.isAnonymous && code !== codes.invalid) return authProvider.refresh_token();
    if (authProvider.verifyAutoLogin()) return authProvider.auto_login();
    if (authProvider.isAnonymous && authProvider.allowAnonymous) return authProvider.refresh_anonymousToken();
    throw failure;
  }

  /** Signs out, and says why itself: the page that made the request may be gone by then. */
  private signOut(reason: string): void {
    this.authLogout();
    toast.fail(reason);
  }

  /** Answers the failure that tells of a sign-out. */
  jump(): Promise<never> {
    return Promise.reject({ errmsg: '系统已经退出！' });
  }

  /** Signs out and leads to `route`, or to the login page. */
  authLogout(route?: string): void {
    authProvider.authLogout(route);
  }

  logout(run?: Run): void {
    authProvider.logout(run);
  }
}
