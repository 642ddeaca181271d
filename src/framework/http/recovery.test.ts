/*
 * Runs the real client against a fake server and checks what becomes of a request whose token is
 * refused, absent or outlived by its user. The table sends one order per case and compares the
 * grants and tokens that the server saw, in order, then looks at the session, the page and the
 * kept login. The later tests need a certain timing: most of them hold the answers back and
 * release them one by one, so that a sign-in or sign-out can fall between a request and its
 * answer. The location hash, the spies and the local storage are shared by the page, so a test
 * must not count on what another has left there.
 */
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { json, noAnswer, type Sent, serve, startClient } from '../../../tests/fakeServer';
import { fillPhone } from '../../../tests/fullPhone';

const expired = { errcode: 'Vemo.Authorization.AccecctokenExpiredException', errmsg: '令牌已过期' };
/**
 * In the table this code leads past the refresh grant: the client signs in anew with the kept
 * login, or signs out when there is none.
 */
const invalid = { errcode: 'vemo.authorization.accesstockeninvalidexception', errmsg: '令牌无效' };
const denied = { errcode: 'vemo.authorization.accesstockendeniedexception', errmsg: '令牌被拒绝' };
/**
 * `signInAgain` compares the lower-cased code, so the capitals don't matter. On a match it removes
 * the kept login, provided that the session is still the same.
 */
const wrongLogin = { errcode: 'Vemo.Authorization.AuthorizationFailedException', errmsg: '密码错误' };

/**
 * `RSid` holds the refresh token: `refresh-old` is what the client sends as `refresh_token`. Cases
 * that store `Token` alone therefore go straight to the kept login.
 */
const user = { Token: 'old', RSid: 'refresh-old' };
const anonymous = { AnonymousToken: 'guest-old' };
const login = { username: 'chen', password: 'a+b' };
/**
 * Opens both ways out of a lost token: a guest token, and the automatic sign-in, which also needs
 * a kept login.
 */
const everything = { anonymousLogin: true, autoLogin: true };

/**
 * The password grant is posted in the body, while the other two travel in the query of a GET, so
 * both places are searched.
 */
const grantOf = ({ query, body }: Sent) => query.get('grant_type') ?? body?.grant_type;
const isTokenRequest = ({ path }: Sent) => path === 'OAuth/access_token';
/**
 * Guest and user get different tokens, so a trace shows in whose name an order went out. Both end
 * in `new`, by which the table's server knows them.
 */
const newToken = (request: Sent) =>
  json({
    id_token: grantOf(request) === 'client_credentials' ? 'guest-new' : 'new',
    access_token: 'sid',
    refresh_token: 'refresh-new',
  });

// Starts away from the login page, or a sign-out that leads there would leave no difference to
// see.
beforeEach(() => {
  window.location.hash = '/home';
});
// A spy such as the one on `navigator.onLine` would otherwise keep the tests after it offline.
afterEach(() => {
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
});

interface Case {
  auth?: object;
  stored?: object;
  login?: object;
  /** What the server says to the first token. */
  refusal?: () => Response;
  /** What it says to a grant; a new token unless named here. */
  grants?: Record<string, () => Response | Promise<Response>>;
  /** The grants asked for and the tokens sent, in order. */
  trace: string;
  /**
   * The part of the rejection that matters, matched with `toMatchObject`. Without it the order has
   * to succeed with `ok`.
   */
  failure?: object;
  /**
   * Stands for four effects at once: the session ended, the user told, the login page shown and no
   * user token left.
   */
  isSignedOut?: boolean;
  /**
   * Whether the login is still in the device's storage at the end. Left out, the storage has to be
   * empty.
   */
  keepsLogin?: boolean;
}

const unauthorized = () => json({}, 401);
/**
 * Unlike a 400 or 401 to the refresh grant, this doesn't say that the refresh token is bad, so the
 * session has to outlive it.
 */
const serverDown = () => json({}, 503, 'Service Unavailable');

// A trace reads from left to right. With `old refresh_token new` the order goes out with the token
// `old` and is refused, the refresh grant brings a token, and the order is repeated with `new`. A
// `client_credentials` at the end of a sign-out is `logout` fetching a guest token.
test.each<[string, Case]>([
  ['a user token that has run out is renewed', { stored: user, trace: 'old refresh_token new' }],
  [
    'the same with a code',
    { stored: user, refusal: () => json(expired, 400), trace: 'old refresh_token new' },
  ],
  [
    'without a refresh token the kept login signs in',
    { stored: { Token: 'old' }, login, trace: 'old password new', keepsLogin: true },
  ],
  [
    'the refresh token that an older token carries is found',
    {
      stored: { Token: `Basic ${btoa('{"refresh_token":"inside"}')}` },
      trace: `Basic ${btoa('{"refresh_token":"inside"}')} refresh_token new`,
    },
  ],
  [
    'a refused refresh token leads to the kept login',
    {
      stored: user,
      login,
      grants: { refresh_token: () => json({ error: 'invalid_grant' }, 400) },
      trace: 'old refresh_token password new',
      keepsLogin: true,
    },
  ],
  [
    'a refused refresh token signs out',
    {
      stored: user,
      grants: { refresh_token: () => json({ error: 'invalid_grant' }, 400) },
      trace: 'old refresh_token client_credentials',
      failure: { status: 401, errmsg: '会话超时，请重新登录。' },
      isSignedOut: true,
    },
  ],
  [
    'a login that the server no longer knows signs out and is forgotten',
    {
      stored: { Token: 'old' },
      login,
      grants: { password: () => json(wrongLogin, 400) },
      trace: 'old password client_credentials',
      failure: { status: 401 },
      isSignedOut: true,
    },
  ],
  [
    'without an answer the request alone fails',
    {
      stored: user,
      login,
      grants: { refresh_token: noAnswer, password: noAnswer },
      trace: 'old refresh_token password',
      failure: { status: 404, errmsg: '网络不稳定，请稍后再试。' },
      keepsLogin: true,
    },
  ],
  [
    'a broken token server signs nobody out',
    {
      stored: user,
      grants: { refresh_token: serverDown },
      trace: 'old refresh_token',
      failure: { status: 503 },
    },
  ],
  [
    'a page in place of tokens signs nobody out',
    {
      stored: user,
      grants: { refresh_token: () => new Response('<html>', { headers: { 'Content-Type': 'text/html' } }) },
      trace: 'old refresh_token',
      failure: { errmsg: '服务器返回的内容无法识别，请检查网络后重试。' },
    },
  ],
  [
    'an empty answer in place of tokens signs nobody out',
    {
      stored: user,
      grants: { refresh_token: () => new Response(null, { status: 204 }) },
      trace: 'old refresh_token',
      failure: { errmsg: '服务器没有返回登录凭证，请稍后重试。' },
    },
  ],
  [
    'an invalid token is replaced by signing in, not by refreshing',
    { stored: user, login, refusal: () => json(invalid, 400), trace: 'old password new', keepsLogin: true },
  ],
  [
    'an invalid token without a kept login signs out',
    {
      stored: user,
      // `user` has a refresh token, yet no refresh grant shows in the trace. The caller gets the
      // server's own words, not the 401 of a sign-in that couldn't be tried.
      refusal: () => json(invalid, 400),
      trace: 'old client_credentials',
      failure: invalid,
      isSignedOut: true,
    },
  ],
  [
    'a denied token signs out',
    {
      stored: user,
      login,
      // Both a refresh and a new sign-in would be possible here, but neither is asked for. Signing
      // out also removes the kept login, so `keepsLogin` stays unset.
      refusal: () => json(denied, 400),
      trace: 'old client_credentials',
      failure: denied,
      isSignedOut: true,
    },
  ],
  [
    'an anonymous token is replaced by another',
    { stored: anonymous, trace: 'guest-old client_credentials guest-new' },
  ],
  [
    'also when the server says that it has run out',
    {
      stored: anonymous,
      // No refresh token is stored with the guest's, so a second `client_credentials` grant is the
      // whole renewal, and nobody is signed out.
      refusal: () => json(expired, 400),
      trace: 'guest-old client_credentials guest-new',
    },
  ],
  [
    'a kept login comes before an anonymous token',
    { stored: anonymous, login, trace: 'guest-old password new', keepsLogin: true },
  ],
  [
    'any other refusal is handed on',
    {
      stored: user,
      login,
      // `left` checks that the server's object arrives whole: `fetchWithTimeout` throws the parsed
      // body itself, with fields that the client doesn't know.
      refusal: () => json({ errcode: 'stock', errmsg: '库存不足', left: 3 }, 400),
      trace: 'old',
      failure: { errcode: 'stock', errmsg: '库存不足', left: 3 },
      keepsLogin: true,
    },
  ],
  [
    'without any token one is fetched first',
    { trace: 'client_credentials guest-new', refusal: () => json('ok') },
  ],
  [
    'where nobody may be anonymous, the kept login signs in first',
    {
      auth: { autoLogin: true },
      login,
      trace: 'password new',
      keepsLogin: true,
    },
  ],
  [
    'a phone out of reach keeps its login, also without a token',
    {
      auth: { autoLogin: true },
      login,
      grants: { password: noAnswer },
      trace: 'password',
      failure: { status: 404 },
      keepsLogin: true,
    },
  ],
  [
    'without a token that the server grants, nothing is sent',
    {
      grants: { client_credentials: unauthorized },
      trace: 'client_credentials client_credentials',
      failure: { status: 401, errmsg: '会话超时，请重新登录..。', error: { status: 401 } },
      isSignedOut: true,
    },
  ],
])(
  '%s',
  async (_, { auth = everything, stored, login: kept, refusal = unauthorized, grants, ...expected }) => {
    // An answer that the case names for a grant wins over a new token. An order with an older
    // token, or with none, gets the refusal.
    const sent = serve(request => {
      if (isTokenRequest(request)) return grants?.[grantOf(request)]?.() ?? newToken(request);
      const token = request.headers.get('Authorization');
      return token?.endsWith('new') ? json('ok') : refusal();
    });
    const client = await startClient(auth, { stored, login: kept });
    const told = vi.spyOn((await import('../toast')).toast, 'fail');
    const outcome = client.http.post('WorkOrder/Index/Post', { Title: '漏水' });

    if (expected.failure) await expect(outcome).rejects.toMatchObject(expected.failure);
    else await expect(outcome).resolves.toBe('ok');
    // Token requests appear by their grant and orders by the token they carry, so one string shows
    // both the choice of grant and the order of steps.
    const trace = sent.map(request =>
      isTokenRequest(request) ? grantOf(request) : request.headers.get('Authorization'),
    );
    expect(trace.join(' ')).toBe(expected.trace);
    // A repeated order must be the same as the first, body included. Where no token could be had
    // the list is empty, and `every` holds for that too.
    const orders = sent.filter(request => !isTokenRequest(request));
    expect(orders.every(({ method, body }) => method === 'POST' && body.Title === '漏水')).toBe(true);
    expect(client.endSession).toHaveBeenCalledTimes(expected.isSignedOut ? 1 : 0);
    expect(told).toHaveBeenCalledTimes(expected.isSignedOut ? 1 : 0);
    expect(window.location.hash).toBe(expected.isSignedOut ? '#/login' : '#/home');
    // The blank in ` new` tells a user's token from a guest's: `guest-old password new` ends with
    // it, `client_credentials guest-new` doesn't. So the first leaves a user signed in and the
    // second an anonymous client.
    expect(client.authProvider.isAnonymous).toBe(
      Boolean(expected.isSignedOut) || (!(stored && 'Token' in stored) && !expected.trace.endsWith(' new')),
    );
    // `loginRecord` writes and removes through a chain of promises that nobody waits for, so the
    // storage can lag behind the outcome of the order.
    await vi.waitFor(() => expect(client.kept.size).toBe(expected.keepsLogin ? 1 : 0));
  },
);

test('a repeated request that fails again is left at that', async () => {
  const sent = serve(request => (isTokenRequest(request) ? newToken(request) : unauthorized()));
  const { http, endSession } = await startClient(everything, { stored: user });
  await expect(http.get('Tag/Index/GetAll')).rejects.toMatchObject({ status: 401 });
  // The first try, the refresh grant and one repetition. The second 401 goes to the caller, as
  // another round could go on without end.
  expect(sent).toHaveLength(3);
  expect(endSession).not.toHaveBeenCalled();
});

test('offline, nothing is sent and nobody is signed out', async () => {
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
  const sent = serve(() => json('ok'));
  // The first round is signed in by its token, the second only by the kept login, which
  // `isSignedIn` counts as well.
  for (const stored of [user, {}]) {
    const { http, authProvider, endSession } = await startClient(everything, { stored, login });
    await expect(http.get('Tag/Index/GetAll')).rejects.toMatchObject({ status: -1 });
    expect(authProvider.isSignedIn()).toBe(true);
    expect(endSession).not.toHaveBeenCalled();
  }
  // `fetchWithTimeout` throws status -1 before it calls `fetch`, for token requests as well as for
  // others.
  expect(sent).toHaveLength(0);
});

test('a refused sign-in attempt is just that', async () => {
  const sent = serve(() => json({}, 401));
  const { http, endSession } = await startClient(everything, { stored: user, login });
  await expect(http.post('OAuth/access_token', {}, { allowAnonymous: true })).rejects.toMatchObject({
    status: 401,
  });
  // A stored refresh token and a kept login are both at hand, but a 401 to an anonymous request
  // must not set off a renewal.
  expect(sent).toHaveLength(1);
  expect(sent[0].headers.has('Authorization')).toBe(false);
  expect(endSession).not.toHaveBeenCalled();
});

/** Answers that come when the test says so, in the order of the requests. */
function holdAnswers() {
  const waiting: { request: Sent; resolve: (response: Response) => void }[] = [];
  // Each request stays open until `answer` resolves it. One that the test doesn't answer stays
  // pending, which harms nothing as long as no expectation waits for it.
  const sent = serve(request => new Promise(resolve => waiting.push({ request, resolve })));
  const next = async (matches: (request: Sent) => boolean) => {
    // Throwing makes `vi.waitFor` try again until a matching request has gone out. Among several
    // matches `findIndex` takes the oldest.
    const index = await vi.waitFor(() => {
      const found = waiting.findIndex(({ request }) => matches(request));
      if (found < 0) throw new Error('not sent yet');
      return found;
    });
    // Taken out of the list, so that the next call with the same condition finds the next request.
    return waiting.splice(index, 1)[0];
  };
  return {
    sent,
    // Settles when the response is handed over, not when the client has acted on it. What follows
    // from the answer has to be awaited separately.
    answer: async (matches: (request: Sent) => boolean, give: (request: Sent) => Response) => {
      const { request, resolve } = await next(matches);
      resolve(give(request));
    },
  };
}

const carries = (token: string) => (request: Sent) => request.headers.get('Authorization') === token;

test('many requests with an expired token cause one refresh, late answers included', async () => {
  const { sent, answer } = holdAnswers();
  const { http } = await startClient({ ...everything, autoRefreshToken: true }, { stored: user });
  // The first request of the day refreshes as well: through the same slot.
  const outcomes = ['a', 'b', 'c'].map(path => http.get(path));
  // Two refusals arrive while the refresh is still open, and both requests have to join it through
  // `renewOnce`.
  await answer(carries('old'), unauthorized);
  await answer(carries('old'), unauthorized);
  await answer(request => grantOf(request) === 'refresh_token', newToken);
  await answer(carries('new'), () => json('ok'));
  await answer(carries('new'), () => json('ok'));
  // The third refusal comes after the refresh is over, when `renewal` is empty again. The request
  // must notice that the token has changed and just be repeated: a second refresh would spend
  // another refresh token.
  await answer(carries('old'), unauthorized);
  await answer(carries('new'), () => json('ok'));
  await expect(Promise.all(outcomes)).resolves.toEqual(['ok', 'ok', 'ok']);
  // Counts refresh grants alone, because the day's first request asks for a guest token as well.
  expect(sent.filter(request => grantOf(request) === 'refresh_token')).toHaveLength(1);
  expect(sent.filter(carries('new')).map(({ path }) => path)).toEqual(['a', 'b', 'c']);
});

test('a token that the server drops for the next one signs nobody out', async () => {
  const { answer } = holdAnswers();
  const { http, endSession } = await startClient({ autoRefreshToken: true }, { stored: user });
  const outcome = http.get('a');
  // In the table this refusal signs out when no login is kept. Here the day's first request has
  // already begun a refresh, so the refusal has to wait for its result.
  await answer(carries('old'), () => json(invalid, 400));
  await answer(request => grantOf(request) === 'refresh_token', newToken);
  await answer(carries('new'), () => json('ok'));
  expect(await outcome).toBe('ok');
  expect(endSession).not.toHaveBeenCalled();
});

test('requests that fail together sign out once', async () => {
  serve(request => (grantOf(request) === 'client_credentials' ? newToken(request) : unauthorized()));
  const { http, endSession } = await startClient(everything, { stored: user });
  const outcomes = await Promise.allSettled(['a', 'b', 'c'].map(path => http.get(path)));
  expect(outcomes.map(({ status }) => status)).toEqual(['rejected', 'rejected', 'rejected']);
  // The first sign-out raises `session`, so the other two failures belong to a session that is
  // already over.
  expect(endSession).toHaveBeenCalledTimes(1);
});

// The rows with `password` store no refresh token, which makes `refresh` turn to the kept login at
// once. The last row brings a late refusal, which would remove a kept login if the session were
// still the same.
test.each([
  ['refresh_token', user, () => json({ id_token: 'new' })],
  ['password', { Token: 'old' }, () => json({ id_token: 'new' })],
  ['password', { Token: 'old' }, () => json(wrongLogin, 400)],
])('an answer to "%s" after sign-out changes nothing for the next person', async (grant, stored, late) => {
  const { sent, answer } = holdAnswers();
  const { http, authProvider, endSession } = await startClient(everything, { stored, login });
  const outcome = http.get('a').catch(failure => failure);
  await answer(carries('old'), unauthorized);
  // The grant must be on its way before the sign-out. Otherwise the renewal would begin in the new
  // session and nothing would be late.
  await vi.waitFor(() => expect(sent.map(grantOf)).toContain(grant));
  authProvider.logout();
  authProvider.refreshToken({ id_token: 'next person' }, true);
  // Has to come after `refreshToken`, which forgets the former user and the kept login with him.
  authProvider.refreshUID({ username: 'wang', password: 'x' });
  await answer(request => grantOf(request) === grant, late);

  expect(await outcome).toMatchObject({ status: 401 });
  expect(authProvider.getCurrentToken()).toBe('next person');
  // Guards the login of `wang`: the late refusal was about the password of `chen`.
  expect(authProvider.verifyAutoLogin()).toBe(true);
  // The one call is the test's own `logout`. `refreshToken` changes the session without calling
  // `endSession`.
  expect(endSession).toHaveBeenCalledTimes(1);
});

test("the next person's tokens are renewed while the last one's still wait", async () => {
  const { sent, answer } = holdAnswers();
  const { http, authProvider } = await startClient({}, { stored: user });
  const refreshes = (token: string) => (request: Sent) => request.query.get('refresh_token') === token;
  const late = http.get('a').catch(failure => failure);
  await answer(carries('old'), unauthorized);
  await vi.waitFor(() => expect(sent.some(refreshes('refresh-old'))).toBe(true));
  // Signing in empties the `renewal` slot. If it didn't, the refusal of `b` would join the refresh
  // of the former user and fail with it.
  authProvider.refreshToken({ id_token: 'next person', refresh_token: 'next' }, true);
  const outcome = http.get('b');
  await answer(carries('next person'), unauthorized);
  await answer(refreshes('next'), newToken);
  // Comes last on purpose: `storeRenewed` has to drop `late`, or it would overwrite the token that
  // the next person has just received.
  await answer(refreshes('refresh-old'), () => json({ id_token: 'late' }));
  await answer(carries('new'), () => json('ok'));
  expect(await outcome).toBe('ok');
  expect(await late).toMatchObject({ status: 401 });
});

test('what waited for a token does not go out in the name of who signs in meanwhile', async () => {
  const { sent, answer } = holdAnswers();
  const { http, authProvider, endSession } = await startClient(everything);
  const outcome = http.post('WorkOrder/Index/Post', {}).catch(failure => failure);
  // The one request so far is for a guest token; the order is still waiting for it.
  await vi.waitFor(() => expect(sent).toHaveLength(1));
  authProvider.refreshToken({ id_token: 'next person' }, true);
  await answer(isTokenRequest, newToken);
  // The 408 is the client's own, as the token request was answered. By now `getCurrentToken` gives
  // the next person's token, with which the order would have gone out.
  expect(await outcome).toMatchObject({ status: 408 });
  expect(sent).toHaveLength(1);
  expect(endSession).not.toHaveBeenCalled();
});

test("a late refusal of the last user's request neither repeats it nor signs the next one out", async () => {
  const { sent, answer } = holdAnswers();
  const { http, authProvider, endSession } = await startClient(everything, { stored: user });
  const outcome = http.post('WorkOrder/Index/Post', {});
  await vi.waitFor(() => expect(sent).toHaveLength(1));
  authProvider.refreshToken({ id_token: 'next person' }, true);
  await answer(carries('old'), unauthorized);
  await expect(outcome).rejects.toMatchObject({ status: 401 });
  // A repetition would have stored the order in the next person's name.
  expect(sent.filter(({ path }) => path.startsWith('WorkOrder'))).toHaveLength(1);
  expect(endSession).not.toHaveBeenCalled();
});

test('the first request of a day renews the tokens, the next ones do not', async () => {
  // Only `Date` is faked, so the timers behind `vi.waitFor` go on running. The month counts from
  // 0: this is ten minutes before midnight on 2 March.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 2, 2, 23, 50) });
  // Registered here because `afterEach` doesn't bring back the real clock, and this runs even if
  // an expectation fails.
  onTestFinished(() => void vi.useRealTimers());
  const sent = serve(request => (isTokenRequest(request) ? newToken(request) : json('ok')));
  const { http, authProvider } = await startClient(
    { ...everything, autoRefreshToken: true },
    { stored: user },
  );
  // The two grants go out side by side; sorting keeps their order out of the comparison.
  const renewals = () => sent.filter(isTokenRequest).map(grantOf).sort().join(' ');
  await http.get('a');
  // The renewals run behind the request, so their results have to be stored before `b` can show
  // that it starts none.
  await vi.waitFor(() => expect(localStorage.length).toBe(4));
  await http.get('b');
  expect(renewals()).toBe('client_credentials refresh_token');

  // A token for nobody, as a new start fetches it, is none of the person's.
  vi.setSystemTime(new Date(2026, 2, 3, 0, 10));
  // Empties the array in place, as the fake server goes on recording into this one.
  sent.length = 0;
  await authProvider.refresh_anonymousToken();
  await http.get('c');
  await http.get('d');
  // One guest grant is the direct call above. The other comes with the refresh grant from `c`, the
  // first request of 3 March, and `d` adds nothing.
  await vi.waitFor(() => expect(renewals()).toBe('client_credentials client_credentials refresh_token'));
});

test('a phone without room gets the tokens that it asks for, and asks for them once', async () => {
  const carriesOld = ({ headers }: Sent) => headers.get('Authorization') === 'old';
  const sent = serve(request => {
    if (isTokenRequest(request)) return newToken(request);
    return carriesOld(request) ? unauthorized() : json('ok');
  });
  const { http } = await startClient({ autoRefreshToken: true }, { stored: user });
  fillPhone();
  expect([await http.get('a'), await http.get('b')]).toEqual(['ok', 'ok']);
  // A second one would mean that `b` went out with `old` again, or that the daily renewal ran with
  // each request because its mark couldn't be stored.
  expect(sent.filter(isTokenRequest)).toHaveLength(1);
});
