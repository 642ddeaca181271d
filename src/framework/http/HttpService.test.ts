/*
 * Checks which requests a service sends and what it makes of the answers, with a fake server at
 * the other end. Each test first starts a client and a service through `startService`; `serve`
 * then sets the answers and collects what was sent. The earlier tests compare methods and
 * addresses, the later ones feed in empty or malformed answers. The `server` settings are shared,
 * so a changed API version is removed after each test.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { json, serve, startClient } from '../../../tests/fakeServer';

const { server } = globalThis as any;
afterEach(() => {
  vi.unstubAllGlobals();
  delete server.apiVersion;
});

async function startService(controllerName: string) {
  await startClient({}, { stored: { Token: 'token' } });
  const { HttpService } = await import('./HttpService');
  const { getSingleton } = await import('../getSingleton');
  // The class is new on each call, so `getSingleton`, which keeps one instance per class, builds a
  // new service here.
  return getSingleton(
    class extends HttpService {
      constructor() {
        super(controllerName);
      }
    },
  );
}
type Service = Awaited<ReturnType<typeof startService>>;

// Methods can be taken out of the service because `getSingleton` binds them; it leaves
// `httpUpload` unbound, so that row calls it on the service.
test.each<[(service: Service) => Promise<unknown>, string, object?]>([
  [({ getPaged }) => getPaged({ PageIndex: 2, Key: '' }), 'GET Tag/Index/Get?PageIndex=2&Key='],
  [({ get }) => get(), 'GET Tag/Index/Get/'],
  [({ get }) => get('a/b?c'), 'GET Tag/Index/Get/a%2Fb%3Fc'],
  [({ valid }) => valid(5, false), 'PUT Tag/Index/Valid/5?isValid=false', { body: null }],
  [({ deleteAll }) => deleteAll([{ ID: 1 }]), 'PUT Tag/Index/DeleteAll', { body: [{ ID: 1 }] }],
  [({ getformValidInfo }) => getformValidInfo('m'), 'GET App/Form/GetFormValidInfo?mark=m'],
  [service => service.httpUpload('Upload', new FormData()), 'POST Tag/Index/Upload'],
])('%s', async (call, expected, more = {}) => {
  const service = await startService('Tag/Index');
  // `get` takes an empty answer for a missing record, so its paths, even `Get/` without an ID,
  // need a record here.
  const sent = serve(({ path }) => json(path.includes('/Get/') ? { ID: 5 } : null));
  await call(service);
  const [{ method, address, headers }] = sent;
  expect(`${method} ${address.replace(server.url, '')}`).toBe(expected);
  expect(headers.get('Authorization')).toBe('token');
  expect(sent[0]).toMatchObject(more);
});

test.each([
  [undefined, 'Get'],
  ['0', 'Get'],
  ['9', 'GetPaged'],
  [10, 'GetPaged'],
])('with API version %s, pages come from "%s"', async (apiVersion, action) => {
  // Must precede `startService`, as the service reads the version once, when constructed. A
  // missing version and '0' both become 1, which is below 9.
  server.apiVersion = apiVersion;
  const { getPaged } = await startService('Tag/Index');
  const sent = serve(() => json(null));
  await getPaged();
  expect(sent[0].path).toBe(`Tag/Index/${action}`);
});

// An empty controller and `/evil/api/Get` join to `//evil/api/Get`, an address on another host. In
// a parsed URL, backslashes count as slashes and `%2e` as a dot. What follows the "?" leaves the
// path alone.
test.each([
  ['http://evil/api', 'Get', false],
  ['//evil/api', 'Get', false],
  ['', '/evil/api/Get', false],
  ['../files', 'Get', false],
  ['Tag/Index', '..\\..\\../files', false],
  ['Tag/Index', '%2e%2e/%2e%2e/%2e%2e/files', false],
  ['Tag/Index', 'Get?from=../../..&to=http://evil', true],
])('a form may name the controller "%s" with "%s": %s', async (controller, action, isSent) => {
  const service = await startService(controller);
  const sent = serve(() => json(null));
  const outcome = service.httpGet(action);
  if (isSent) await outcome;
  else await expect(outcome).rejects.toMatchObject({ errmsg: '请求地址无效。' });
  expect(sent).toHaveLength(isSent ? 1 : 0);
});

test('null is absent, and figures keep their places', async () => {
  const service = await startService('Tag/Index');
  serve(() =>
    json({ Name: null, people: [null, { ID: 1, Mobile: null }], counts: [null, 5, null, 7], none: [null] }),
  );
  const answer = await service.httpGet('Get');
  // The strict comparison tells a missing key from an undefined one, so `Name` has to be gone
  // altogether.
  expect(answer).toStrictEqual({ people: [{ ID: 1 }], counts: [undefined, 5, undefined, 7], none: [] });
});

test('nothing is an empty list, and what is no list fails where it is read', async () => {
  const { httpGetList, httpGetPage } = await startService('Tag/Index');
  // The handler reads this variable at each request, so assigning it, as the loop below does too,
  // changes the next answer.
  let answer: unknown = null;
  serve(() => json(answer));
  expect(await httpGetList('Get')).toEqual([]);
  expect(await httpGetPage('Get')).toMatchObject({ Items: [], TotalItems: 0 });
  answer = { Items: [{ ID: 1 }], TotalItems: 1 };
  expect(await httpGetPage('Get')).toEqual(answer);
  const unreadable = { errmsg: '服务器返回的内容无法识别，请检查网络后重试。' };
  await expect(httpGetList('Get')).rejects.toMatchObject(unreadable);
  for (answer of ['维护中', [{ ID: 1 }], { Items: { ID: 1 } }])
    await expect(httpGetPage('Get')).rejects.toMatchObject(unreadable);
});

test('a record without its inner part is gone, and a text is none', async () => {
  const service = await startService('Clue/Clue');
  const ask = (answer: unknown, part?: string) => {
    serve(() => json(answer));
    return service.httpGetRecord('Get/5', undefined, part);
  };
  expect(await ask({ Clue: { ID: 5 } }, 'Clue')).toEqual({ Clue: { ID: 5 } });
  // `{ ID: null }` loses its only key when nulls are dropped, and so counts as empty.
  for (const answer of [null, {}, { ID: null }])
    await expect(ask(answer)).rejects.toMatchObject({ errmsg: '记录已不存在' });
  await expect(ask({ Clue: null, Traces: [] }, 'Clue')).rejects.toMatchObject({ errmsg: '记录已不存在' });
  const errmsg = '服务器返回的内容无法识别，请检查网络后重试。';
  const unreadable = { errmsg, input: `${server.url}Clue/Clue/Get/5` };
  for (const answer of ['维护中', [{ ID: 5 }]]) await expect(ask(answer)).rejects.toMatchObject(unreadable);
});
