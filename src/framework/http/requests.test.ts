/*
 * Sends requests through the client to a fake server and checks the address, headers and body that
 * go out, and the value or failure that comes back. `startClient` yields an `http` that starts
 * with the given stored tokens; `serve` sets how the server answers and returns the list in which
 * requests are recorded. The global `server` is shared by the tests, which change it in place.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { json, noAnswer, serve, startClient } from '../../../tests/fakeServer';
import { eventBus } from '../utils/eventBus';

const { server } = globalThis as any;

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  server.url = 'http://server/api/';
});

/**
 * `tokenStore` falls back to the plain key `Token` when nothing stands under the server's own key,
 * so the header carries exactly `token`.
 */
const signedIn = { stored: { Token: 'token' } };

async function send(url: string, options?: object) {
  const { http } = await startClient({}, signedIn);
  const sent = serve(() => json('ok'));
  await http.get(url, options);
  return sent[0];
}

// Null and undefined are left out, while 0 and false are sent; a list repeats its name. A query in
// the address and `search` both come before `params`, and a "?" with nothing behind it goes. A
// `search` given as text is passed on unchanged, so its `%E5` is not encoded twice.
test.each<[string, object, string]>([
  [
    'Tag/Get',
    { params: { a: [1, 2], b: null, c: 0, d: false, e: undefined } },
    'Tag/Get?a=1&a=2&c=0&d=false',
  ],
  ['Tag/Get', { params: { p: 'x' }, search: { s: 'y' } }, 'Tag/Get?s=y&p=x'],
  ['Tag/Get?own=1', { params: { p: 'x' } }, 'Tag/Get?own=1&p=x'],
  ['Tag/Get?', {}, 'Tag/Get'],
  ['Tag/Get', { search: 'a=%E5%B7%A5&b=1=2' }, 'Tag/Get?a=%E5%B7%A5&b=1=2'],
  // A server would read a bare "+" as a blank.
  [
    'Tag/Get',
    { params: { k: '工 单+1&2#3@:$,;=?/' } },
    'Tag/Get?k=%E5%B7%A5%20%E5%8D%95%2B1%262%233@:$,;=?/',
  ],
])('the address of %s with %j', async (url, options, expected) => {
  expect((await send(url, options)).address).toBe(server.url + expected);
});

test.each([
  ['http://server/api/', 'Tag/Get', 'token'],
  ['http://server/api/', 'http://server/files/1', 'token'],
  ['http://server/api/', 'http://server.evil/api/Tag/Get', null],
  ['http://server/api/', 'https://server/api/Tag/Get', null],
  ['http://server/api/', ' //evil/api/', null],
  ['api/', 'Tag/Get', 'token'],
  ['api/', 'http://evil/api/Tag/Get', null],
  ['api/', `${document.location.origin}/api/Tag/Get`, 'token'],
])('with the server at %s, a request to %s carries %s', async (url, address, token) => {
  server.url = url;
  expect((await send(address)).headers.get('Authorization')).toBe(token);
});

test('bodies and headers', async () => {
  const { http } = await startClient({}, signedIn);
  const sent = serve(() => json('ok'));
  const form = new FormData();
  await http.post('a');
  await http.put('b', { x: 1 }, { headers: { UnitID: '1', 'content-type': 'text/json' } });
  await http.post('c', form);
  await http.get('d', { headers: { Authorization: 'own' } });
  expect(sent.map(({ body }) => body)).toEqual([null, { x: 1 }, form, undefined]);
  // The caller's `content-type` replaces the default whatever its case. A form gets none, because
  // the browser has to write it together with the boundary of the parts.
  expect(sent.map(({ headers }) => headers.get('Content-Type'))).toEqual([
    'application/json; charset=utf-8',
    'text/json',
    null,
    'application/json; charset=utf-8',
  ]);
  expect(sent[1].headers.get('UnitID')).toBe('1');
  expect(sent.map(({ headers }) => headers.get('Authorization'))).toEqual(['token', 'token', 'token', 'own']);
});

const html = (status: number, statusText = '') =>
  new Response('<html>', { status, statusText, headers: { 'Content-Type': 'text/html' } });
const broken = (status: number) =>
  new Response('{"a":', { status, headers: { 'Content-Type': 'application/json' } });
const unreadable = '服务器返回的内容无法识别，请检查网络后重试。';

// Each answer is made by a function, since the body of a `Response` can be read only once. The
// expected objects name only some fields, as `toMatchObject` ignores the others. Without a status
// text the reference falls back to the number, and status 200 still fails when the body is a page,
// cut or empty.
test.each<[string, () => any, object]>([
  ['no answer', noAnswer, { status: 404, errmsg: '网络不稳定，请稍后再试。', err: expect.any(TypeError) }],
  ['403', () => json({}, 403), { status: 403, errmsg: '无权限。' }],
  ['404', () => html(404), { status: 404, errmsg: '网络不稳定，请稍后再试。' }],
  [
    '502',
    () => html(502, 'Bad Gateway'),
    { status: 502, errmsg: '远程服务异常,请稍后重试', reference: '服务状态：Bad Gateway' },
  ],
  ['502 without a text', () => html(502), { reference: '服务状态：502' }],
  [
    '400 as a page',
    () => html(400, 'Bad Request'),
    { status: 400, errmsg: '远程服务异常,请稍后重试', reference: '服务状态：Bad Request' },
  ],
  ['400 with a bare text', () => json('库存不足', 400), { errmsg: '库存不足' }],
  [
    '400 without a text',
    () => json({ errcode: 'x' }, 400, 'Bad Request'),
    { errcode: 'x', reference: '服务状态：Bad Request' },
  ],
  ['a page instead of data', () => html(200), { errmsg: unreadable }],
  ['a cut answer', () => broken(200), { errmsg: unreadable }],
  [
    'an empty answer',
    () => new Response('', { headers: { 'Content-Type': 'text/json' } }),
    { errmsg: unreadable },
  ],
])('%s ends as a readable failure', async (_, answer, expected) => {
  serve(answer);
  const { http } = await startClient({}, signedIn);
  await expect(http.get('Tag/Index/GetAll')).rejects.toMatchObject(expected);
});

test('answers that are no JSON', async () => {
  const picture = new Response('bytes', { headers: { 'Content-Type': 'image/png' } });
  const answers = [picture, new Response(null, { status: 204 })];
  serve(() => answers.shift()!);
  const { http } = await startClient({}, signedIn);
  expect(await http.get('File/Picture/GetPicture')).toBe(picture);
  expect(await http.delete('Tag/Index/Delete/5')).toBeUndefined();
});

// With a time-out of 30 s, a server that stays silent is given up after 30 s, but one that has
// sent its headers and not the end of its body only after 90 s.
test.each([
  ['an answer that never comes', () => new Promise<Response>(() => {}), 30_000],
  [
    'an answer that never ends',
    () => new Response(new ReadableStream(), { headers: { 'Content-Type': 'application/json' } }),
    90_000,
  ],
])('%s is given up', async (_, answer, patience) => {
  vi.stubGlobal('client', { http: { timeout: 30_000 } });
  const { http } = await startClient({}, signedIn);
  vi.useFakeTimers();
  serve(answer);
  const settled = vi.fn();
  http.get('a').catch(settled);
  // Checks both sides of the limit: for 30,000 nothing has failed at 29,990, and at 30,010 it has.
  await vi.advanceTimersByTimeAsync(patience - 10);
  expect(settled).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(20);
  expect(settled).toHaveBeenCalledWith(
    expect.objectContaining({ status: 408, errmsg: '服务器繁忙，请稍后重试。' }),
  );
});

test('the time-out follows the network', async () => {
  const connection = { effectiveType: '4g', onchange: () => {} };
  vi.stubGlobal('navigator', { onLine: true, connection });
  const { http } = await startClient({}, signedIn);
  vi.useFakeTimers();
  serve(() => new Promise(() => {}));
  for (const [type, patience] of [
    ['2g', 18_000],
    ['3g', 12_000],
    ['slow-2g', 90_000],
  ] as const) {
    connection.effectiveType = type;
    // Changing the field tells nobody, so the handler is called by hand, as the browser would.
    connection.onchange();
    // `Date` runs on the fake clock too, so the difference is exactly the patience, such as 18,000
    // for 2g.
    const started = Date.now();
    const outcome = http.get('a').catch(() => Date.now() - started);
    await vi.advanceTimersByTimeAsync(patience);
    expect(await outcome).toBe(patience);
  }
  // An upload takes the longer for it.
  connection.effectiveType = '3g';
  connection.onchange();
  const failed = vi.fn();
  http.post('a', new FormData()).catch(failed);
  await vi.advanceTimersByTimeAsync(89_000);
  expect(failed).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(1000);
  expect(failed).toHaveBeenCalled();
});

test('no secret leaves with a failure or its event', async () => {
  const told = vi.fn();
  const off = eventBus.on('networkError', ({ detail }) => told(detail));
  // Each secret contains `s3cret`, so one search at the end covers the key, the tokens, the
  // password and the code.
  server.apiKey = { apiKey: 'id', secret: 's3cret' };
  const auth = { anonymousLogin: true, autoLogin: true };
  const stored = { Token: 's3cret-token', RSid: 's3cret-refresh' };
  const login = { username: 'chen', password: 's3cret-password' };
  const failures: unknown[] = [];
  for (const answer of [() => json({}, 401), () => json({ errmsg: 'x' }, 400), noAnswer, () => html(500)]) {
    serve(answer);
    const { http } = await startClient(auth, { stored, login });
    const requests = [
      http.get('a'),
      http.post('OAuth/access_token', login, { allowAnonymous: true }),
      http.get('OAuth/access_token', { params: { code: 's3cret' }, allowAnonymous: true }),
    ];
    for (const outcome of await Promise.allSettled(requests)) {
      if (outcome.status === 'rejected') failures.push(outcome.reason);
    }
  }
  off();
  // Four answers times three requests: each of them has to fail, or the search below would have
  // less to look through.
  expect(failures).toHaveLength(12);
  expect(told.mock.calls.length).toBeGreaterThan(12);
  expect(JSON.stringify([failures, told.mock.calls])).not.toContain('s3cret');
});
