import { config } from '../config';
import type { Run } from '../models';
import { quiet } from '../utils/quiet';
import { withQuery } from './addresses';
import { errorCode, RequestFailure } from './failures';
import { defaultHeaders, fetchWithTimeout } from './fetchWithTimeout';
import { type Credentials, loginRecord } from './loginRecord';
import { type OAuthTokenResponse, tokenStore } from './tokenStore';

/** Grows with every sign-in and sign-out: what one session has begun must not go on in the name of the next person. */
let session = 0;
let renewal: Promise<void> | undefined;
let anonymousRequest: Promise<void> | undefined;

/** What the client names itself with at the token endpoint. */
export const clientCredentials = () => ({
  client_id: config.server.apiKey?.apiKey,
  client_secret: config.server.apiKey?.secret,
});

function checkAnswer(answer: OAuthTokenResponse | undefined): OAuthTokenResponse {
  if (answer?.id_token || answer?.access_token) return answer;
  throw new RequestFailure(502, '服务器没有返回登录凭证，请稍后重试。');
}

async function requestToken(grant: Record<string, string>, method: 'GET' | 'POST' = 'GET') {
  const { url = '', auth } = config.server;
  const address = `${url}${auth?.oauth2Url}/access_token`;
  const fields = { ...grant, ...clientCredentials() };
  const answer = await fetchWithTimeout({
    url: method === 'GET' ? withQuery(address, fields) : address,
    init: {
      method,
      headers: new Headers(defaultHeaders),
      cache: 'no-store',
      ...(method === 'POST' && { body: JSON.stringify(fields) }),
    },
  });
  return checkAnswer(answer);
}

/** Runs `renew` unless a renewal is under way: a refresh token works only once. */
function renewOnce(renew: () => Promise<void>): Promise<void> {
  if (renewal) return renewal;
  const current = renew().finally(() => {
    if (renewal === current) renewal = undefined;
  });
  renewal = current;
  return current;
}

/** Stores the answer, unless the person for whom it was asked has left. */
async function storeRenewed(request: Promise<OAuthTokenResponse>): Promise<void> {
  const begun = session;
  const answer = await request;
  if (begun !== session) throw new RequestFailure(401, '请重新登录。');
  tokenStore.save(answer, true);
}

async function signInAgain(): Promise<void> {
  const credentials = loginRecord.read();
  if (!authProvider.verifyAutoLogin() || !credentials) throw new RequestFailure(401, '请重新登录。');
  const begun = session;
  const { username, password } = credentials;
  try {
    await storeRenewed(requestToken({ username, password, grant_type: 'password' }, 'POST'));
  } catch (failure) {
    const isWrong = errorCode(failure) === 'vemo.authorization.authorizationfailedexception';
    if (isWrong && begun === session) loginRecord.store();
    throw failure;
  }
}

async function refresh(): Promise<void> {
  const refresh_token = tokenStore.refreshToken();
  if (!refresh_token) return signInAgain();
  const begun = session;
  try {
    const request = requestToken({ refresh_token, grant_type: 'refresh_token' });
    // A server that sends no new refresh token lets the old one live on.
    await storeRenewed(request.then(answer => ({ refresh_token, ...answer })));
  } catch (failure) {
    if (begun !== session || navigator.onLine === false || !authProvider.verifyAutoLogin()) throw failure;
    await signInAgain();
  }
}

async function fetchAnonymousToken(): Promise<void> {
  if (!authProvider.allowAnonymous) return;
  tokenStore.saveAnonymous(await requestToken({ grant_type: 'client_credentials' }));
}

function forgetUser(): void {
  session++;
  renewal = undefined;
  loginRecord.store();
  tokenStore.clear();
}

/** Knows the tokens, renews them and signs out. */
export const authProvider = {
  /** Settles when the device's login record is known: the application starts after it. */
  ready: loginRecord.load(),

  /** Called at every sign-out. `application` sets it, to empty the store and the caches. */
  endSession: (_run?: Run): void => {},

  /** Keep it and compare it later, to know whether somebody has signed in or out since. */
  get session(): number {
    return session;
  },

  get allowAnonymous(): boolean {
    return config.client.allowAnonymous !== false && Boolean(config.server.auth?.anonymousLogin);
  },

  /** Whether no user's token is stored; an anonymous one doesn't count. */
  get isAnonymous(): boolean {
    return !authProvider.verifyAuthToken();
  },

  verifyAuthToken: (): boolean => Boolean(tokenStore.userToken()),

  /** Whether somebody has signed in on this device, even if the token has to be fetched again. */
  isSignedIn: (): boolean => authProvider.verifyAuthToken() || loginRecord.isStored(),

  getCurrentToken: (): string | undefined =>
    tokenStore.userToken() ?? (authProvider.allowAnonymous ? tokenStore.anonymousToken() : undefined),

  getSid: (): string => tokenStore.userSid() ?? authProvider.getAnonymousSid() ?? '',

  getAnonymousSid: (): string | undefined =>
    authProvider.allowAnonymous ? tokenStore.anonymousSid() : undefined,

  getRid: (): string => tokenStore.rid(),

  /** Authorises an address of the own server that can't have headers, a picture's for instance. */
  getUrlToken: (): string => `sid=${authProvider.getSid()}&rid=${authProvider.getRid()}`,

  /** Keeps the login with which the client can sign in by itself, or removes it. */
  refreshUID(record?: Credentials): void {
    loginRecord.store(record);
  },

  /** Resolves with whether a request may go out, after fetching a token when there is none. */
  async verifyAuth(allowAnonymousRequest = false): Promise<boolean> {
    if (allowAnonymousRequest || authProvider.getCurrentToken()) return true;
    await (authProvider.allowAnonymous ? authProvider.refresh_anonymousToken() : authProvider.auto_login());
    return authProvider.getCurrentToken() !== undefined;
  },

  /** Stores what a sign-in brought, for this run or beyond it. Whoever was signed in before is so no more. */
  refreshToken(answer: OAuthTokenResponse, persist = false): void {
    checkAnswer(answer);
    forgetUser();
    tokenStore.save(answer, persist);
  },

  /** Renews the tokens with the first request of a day. */
  cycleRefreshToken(): void {
    if (!config.server.auth?.autoRefreshToken || tokenStore.isMarkedToday()) return;
    // Without the mark every request would renew them.
    if (!tokenStore.markDay()) return;
    quiet(authProvider.refresh_anonymousToken());
    if (authProvider.getCurrentToken()) quiet(authProvider.refresh_token());
  },

  refresh_anonymousToken(): Promise<void> {
    anonymousRequest ??= fetchAnonymousToken().finally(() => {
      anonymousRequest = undefined;
    });
    return anonymousRequest;
  },

  get isRenewing(): boolean {
    return Boolean(renewal);
  },

  refresh_token: (): Promise<void> => renewOnce(refresh),

  verifyAutoLogin: (): boolean => Boolean(config.server.auth?.autoLogin) && loginRecord.isStored(),

  auto_login: (): Promise<void> => renewOnce(signInAgain),

  /** Signs out and leads to the login page. */
  authLogout(route?: string): void {
    authProvider.logout();
    window.location.hash = route ?? config.client.logoutRouter ?? '/login';
  },

  /** Signs out. An effect that calls this passes its `run`, or it would be stopped with all others. */
  logout(run?: Run): void {
    forgetUser();
    authProvider.endSession(run);
    quiet(authProvider.refresh_anonymousToken());
  },
};

export const isAnonymous = (): boolean => authProvider.isAnonymous;

// The shell can ask for an anonymous token through this global.
Object.assign(window, { getAnonymousToken: authProvider.refresh_anonymousToken });
window.addEventListener('load', () => quiet(authProvider.refresh_anonymousToken()));
