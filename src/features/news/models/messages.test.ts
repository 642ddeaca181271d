/*
 * Runs the message models in the application's own store against a fake server. The client is
 * started before each test with a stored token, and only then is the store imported; the models
 * are likewise imported inside the tests. A test sets the answers with serve, dispatches an action
 * and checks the requests that were sent, the state under the model's namespace, or what was told
 * to the native bridge.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { store as Store } from '@/framework/application';
import { json, type Sent, serve, startClient } from '../../../../tests/fakeServer';
import { pending } from '../../../../tests/pending';

/**
 * Only the type is imported at the top, and that import is erased, so the application is not
 * loaded before startClient has run.
 */
let store: typeof Store;
const told: [action: string, data: unknown][] = [];
/**
 * The unread numbers 2 and 3 make the 5 that the first test expects; the 9 of WORKORDER must stay
 * out of the sum.
 */
const scenes = [
  { ID: 1, SceneCode: 'WORKORDER', NoReadCount: 9 },
  { ID: 12, SceneCode: 'Contract', NoReadCount: 2 },
  { ID: 15, SceneCode: 'Bill', NoReadCount: 3 },
];

beforeEach(async () => {
  await startClient({}, { stored: { Token: 'token' } });
  ({ store } = await import('@/framework/application'));
  await import('@/features/account/models/user');
  // All tests share this array, so it is emptied in place.
  told.length = 0;
  vi.stubGlobal('nativeBridge', {
    callHandler: (_: string, { action, data }: any) => told.push([action, data]),
  });
});
afterEach(() => vi.unstubAllGlobals());

const state = (namespace: string) => store.getState()[namespace].toObject();
const addresses = (sent: Sent[]) =>
  sent.map(({ method, path, query }) => `${method} ${path}?${decodeURIComponent(String(query))}`);
const page = (CurrentPage: number, ...ids: number[]) => ({
  Items: ids.map(ID => ({ Delivery: { ID } })),
  CurrentPage,
  TotalItems: 20,
});

test('only kinds that can be chosen count as unread, and the pushes of the sign-in stay', async () => {
  // The stored list names scene 1 alone, yet the one registration expected below carries all three
  // scenes, also the one that is left out of the count.
  localStorage.setItem('allTakeScenesID', '[1]');
  const { notice } = await import('@/features/my/models/notice');
  const sent = serve(({ path }) => json(path.endsWith('GetNotificationMain') ? scenes : {}));
  await store.dispatch(notice.getNotificationMainAction());
  expect(addresses(sent)).toContain('GET OA/Notification/GetNotificationMain?');
  expect(state('notice')).toMatchObject({ noread: 5, notifications: scenes.slice(1) });
  expect(told).toEqual([['jpushRegisterTag', 'Scene_1,Scene_12,Scene_15']]);

  // A search finds less, and changes nothing of what the phone listens to.
  serve(() => json(null));
  await store.dispatch(notice.getSearch(undefined, { k: '租金' }));
  expect(state('notice')).toMatchObject({ noread: 0, notifications: [] });
  expect(told).toHaveLength(1);
});

test('a page of messages follows the one before, unless another list was asked for since', async () => {
  // ID 2 stands on the first page and on the second, so the expected 1, 2, 3 also shows that a
  // repeated message is kept once.
  const answers = [page(1, 1, 2), page(2, 2, 3), page(1, 7)];
  const sent = serve(() => json(answers.shift()));
  const { noticedetail } = await import('./noticedetail');
  const load = (id: number, pageIndex: number) =>
    store.dispatch(noticedetail.getInfoListAction(undefined, { id, key: '', pageIndex }));
  const ids = () => state('noticedetail').Items.map(({ Delivery }: any) => Delivery.ID);
  await load(12, 1);
  await load(12, 2);
  expect(ids()).toEqual([1, 2, 3]);
  expect(Object.fromEntries(sent[1].query)).toMatchObject({
    sceneID: '12',
    pageIndex: '2',
    NotificationType: '1',
    Mailbox: '2',
    IsSetRead: 'true',
  });
  // Holds back the answer for scene 12 until the one for scene 15 is in the state. Coming late,
  // the items 1 and 2 must not replace the 7 of the list that was asked for last.
  const late = pending<Response>();
  serve(({ query }) => (query.get('sceneID') === '12' ? late.promise : json(page(1, 7))));
  const first = load(12, 1);
  await load(15, 1);
  late.resolve(json(page(1, 1, 2)));
  await first;
  expect(ids()).toEqual([7]);
});

test('the notices are not asked for without their catalogue', async () => {
  const sent = serve(() => json({ errmsg: '未找到该目录' }, 400));
  const { notification } = await import('./notification');
  await store.dispatch(notification.initPage({ PageIndex: 1 }));
  // The refused catalogue is the only request, and the dispatch before still resolves.
  expect(addresses(sent)).toEqual(['GET Park/Catalogue/GetByCode?Id=TZTG']);
});

test('a notice loads with its readers, their number and its files, and counts as read', async () => {
  const answers: Record<string, unknown> = {
    'Authorization/Index/GetCurrentUser': { ID: 7, Name: '陈志远' },
    'Notice/Index/Get': { ID: 5 },
    'Notice/Index/GetAllBrowser': { Items: [{ AccountID: 8 }], CurrentPage: 1, TotalItems: 1 },
    'Notice/Index/GetBrowserCount': 1,
    'File/Index/GetAll': [{ ID: 3 }],
  };
  // Paths that are not in the table are answered with true.
  const sent = serve(({ path }) => json(answers[path] ?? true));
  const data = { ID: 5, ArticleID: 5, PageIndex: 1 };
  const { notificationdetail } = await import('./notificationdetail');
  await store.dispatch(notificationdetail.initPage(data, { id: 5 }));
  // toObject opens the outer map alone, so views is still a map and is read with get.
  const { detail, views, readCount, attachs } = state('notificationdetail');
  expect({ detail, readCount, attachs, readers: views.get('Items') }).toEqual({
    detail: { ID: 5 },
    readCount: 1,
    attachs: [{ ID: 3 }],
    readers: [{ AccountID: 8 }],
  });
  expect(sent.find(({ method }) => method === 'POST')?.body).toMatchObject({
    AccountID: 7,
    AccountName: '陈志远',
    BindTableID: 5,
    BindTableName: 'STDArticle',
  });
});
