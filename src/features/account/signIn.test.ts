import { afterEach, beforeEach, expect, test, vi } from 'vitest';

vi.hoisted(() => {
  const auth = { oauth2Url: 'OAuth', autoLogin: true, autoRefreshToken: true };
  Object.assign(globalThis, {
    server: { url: 'http://server/api/', auth },
    client: { defaultPassword: 'Chushi1' },
  });
});

import { store } from '@/framework/application';
import { history } from '@/framework/history';
import { authProvider } from '@/framework/http/authProvider';
import type { Action } from '@/framework/models';
import { failureText } from '@/framework/toastError';
import { json, type Sent, serve } from '../../../tests/fakeServer';
import { fillPhone } from '../../../tests/fullPhone';
import { pending } from '../../../tests/pending';
import { mustChangePassword } from './defaultPassword';
import { type LoginState, LoginType } from './loginState';
import { accountMobile } from './models/accountMobile';
import { changepassword } from './models/changepassword';
import { login2 } from './models/login2';
import { pwd } from './models/pwd';
import { user } from './models/user';

const person = { ID: 7, LoginName: 'chen', RealName: '陈志远', Mobile: '13800138001' };
const scenes = [
  { ID: 1, SceneCode: 'WORKORDER' },
  { ID: 12, SceneCode: 'ParkPush' },
  { ID: 15, SceneCode: 'Bill', IsTake: true },
  { ID: 16, SceneCode: 'Visit', IsTake: false },
];

type Answers = Record<string, (request: Sent) => unknown>;
const usual: Answers = {
  'OAuth/access_token': ({ query }) => ({ id_token: `token ${query.get('code') ?? ''}`, uid: 7 }),
  'Authorization/Index/GetCurrentUser': () => person,
  'Authorization/Index/GetEdit/7': () => ({
    Account: { Email: 'chen@example.com' },
    Positions: [
      { DeptID: 3, DeptName: '客服部', IsPartTime: true },
      { DeptID: 4, DeptName: '工程部', IsPartTime: false },
    ],
  }),
  'Authorization/UserProfile/Get': () => ({}),
  'Authorization/Index/ResetPwd': () => true,
  'OA/Notification/GetAllScene': () => scenes,
  'OA/UserAuth/GetUserUnits': () => [],
  'Q7415AddressBook/Index/GetByUserID/7': () => [{ GroupCode: 'xungba' }],
};
const refusal = (errmsg: string) => () => json({ errmsg }, 400);

/** Plays the server; what isn't given answers as usual. */
function answer(given: Answers = {}): Sent[] {
  return serve(async request => {
    const content = await ({ ...usual, ...given }[request.path] ?? refusal(`没有 ${request.path}`))(request);
    return content instanceof Response ? content : json(content);
  });
}

const state = (namespace: string) => store.getState()[namespace].toObject();
const type = (data: Partial<LoginState>) => void store.dispatch(login2.input(data));
const submit = () => store.dispatch(login2.submit());
const signOut = () => store.dispatch(user.logout());
const toldShell: [action: string, data: unknown][] = [];

beforeEach(() => {
  vi.stubGlobal('nativeBridge', {
    callHandler: (_: string, { action, data }: any) => toldShell.push([action, data]),
  });
  type({ loginType: LoginType.pwd, loginName: 'chen', password: 'Gongdan1', loading: true });
});
afterEach(async () => {
  await signOut();
  toldShell.length = 0;
});

test('a password signs in, keeps the login for later and registers the phone', async () => {
  const sent = answer();
  await submit();
  // Whoever opens next reads it at once.
  expect(localStorage.userID).toBe('7');
  expect(sent[0]).toMatchObject({ method: 'POST', body: { username: 'chen', password: 'Gongdan1' } });
  expect(sent[0].address).not.toContain('Gongdan1');
  await vi.waitFor(() => expect(toldShell).toHaveLength(3));
  expect({ ...localStorage }).toMatchObject({
    userID: '7',
    DeptID: '4',
    roleCodes: 'xungba',
    resetPwd: '0',
    allscenesIDS: '[1,12]',
    allTakeScenesID: '[1,12]',
  });
  expect(authProvider.verifyAutoLogin()).toBe(true);
  expect(state('user')).toMatchObject({ ...person, Email: 'chen@example.com' });
  expect(toldShell).toEqual([
    ['jMessageLogin', { username: 'chen', nickname: '陈志远' }],
    ['jpushRegister', 7],
    ['jpushRegisterTag', 'Scene_1,Scene_12,Scene_15'],
  ]);
});

test('whoever works for no department has none, for forms to show and to send', async () => {
  const positions = [{ DeptID: null, DeptName: null, PositionName: '总经理', IsPartTime: false }];
  answer({
    'Authorization/Index/GetEdit/7': () => ({ Account: { Email: 'chen@example.com' }, Positions: positions }),
  });
  await submit();
  await vi.waitFor(() => expect(state('user')).toHaveProperty('Email'));
  expect([localStorage.getItem('DeptID'), localStorage.getItem('DeptName')]).toEqual([null, null]);
});

test.each([
  ['a refused password', { 'OAuth/access_token': refusal('用户名或密码错误') }, '用户名或密码错误'],
  ['an answer without a token', { 'OAuth/access_token': () => ({}) }, '服务器没有返回登录凭证，请稍后重试。'],
  ['a record that does not load', { 'Authorization/Index/GetCurrentUser': refusal('繁忙') }, '繁忙'],
])('%s is told and signs nobody in, and the page can go on', async (_, given, errmsg) => {
  answer(given);
  await expect(submit()).rejects.toMatchObject({ errmsg });
  expect(state('login2')).toMatchObject({ loginName: 'chen', password: 'Gongdan1' });
  expect(authProvider.isSignedIn()).toBe(false);
});

test.each([LoginType.pwd, LoginType.sms])(
  'a phone without room signs nobody in, and says why (way %i)',
  async loginType => {
    answer();
    type({ loginType, mobile: '13800138001' });
    fillPhone();
    expect([await submit().catch(failureText), authProvider.isSignedIn()]).toEqual([
      '手机存储空间已满',
      false,
    ]);
  },
);

test.each([LoginType.pwd, LoginType.sms])(
  'role codes that could not be loaded hold nobody up (way %i)',
  async loginType => {
    answer({ 'Q7415AddressBook/Index/GetByUserID/7': refusal('繁忙') });
    type({ loginType, mobile: '13800138001' });
    await submit();
    await vi.waitFor(() => expect(toldShell).toContainEqual(['jpushRegister', 7]));
  },
);

test('an answer that arrives after the sign-out signs nobody in', async () => {
  const late = pending<unknown>();
  const sent = answer({ 'OAuth/access_token': () => late.promise });
  const end = vi.fn();
  void submit().finally(end);
  await vi.waitFor(() => expect(sent).toHaveLength(1));
  await signOut();
  late.resolve({ id_token: 'late' });
  await new Promise(resolve => setTimeout(resolve, 20));
  expect([authProvider.isSignedIn(), end.mock.calls.length]).toEqual([false, 0]);
});

test.each([
  [
    'Authorization/Index/ResetPwd',
    changepassword.resetPasswordAction({ OldPassword: 'a', NewPassword: 'b', ReNewPassword: 'b' }),
  ],
  ['Authorization/Index/EditMobile', accountMobile.bindMobile({ mobile: '13800138001', code: '4711' })],
  [
    'Authorization/Index/GuestResetPwd',
    pwd.submit({ phonenumber: '13800138001', code: '4711', password: 'b' }),
  ],
])('an answer to %s that arrives late does not sign the next person out', async (path, action) => {
  const late = pending<unknown>();
  const sent = answer({ [path]: () => late.promise });
  await submit();
  const goOn = vi.fn();
  void store.dispatch(action as Action).then(goOn);
  await vi.waitFor(() => expect(sent.map(request => request.path)).toContain(path));
  await signOut();
  type({ loginName: 'wu', password: 'Chushi1' });
  await submit();
  late.resolve(true);
  await new Promise(resolve => setTimeout(resolve, 20));
  expect([goOn.mock.calls.length, mustChangePassword()]).toEqual([0, true]);
});

test('the next person finds nothing of the last, whether that one has signed out or not', async () => {
  answer();
  await submit();
  await signOut();
  expect(history.location.pathname).toBe('/login');
  expect([state('user'), localStorage.allscenes, localStorage.userID]).toEqual([{}, undefined, '7']);
  expect(state('login2')).toEqual({ loginType: LoginType.pwd, loginName: 'chen' });

  const next = { ID: 8, LoginName: 'wu' };
  const known: unknown[] = [];
  answer({
    'OAuth/access_token': () => {
      known.push(localStorage.userID, localStorage.UserData);
      return { id_token: 'next' };
    },
    'Authorization/Index/GetCurrentUser': () => {
      known.push(localStorage.userID);
      return next;
    },
  });
  type({ loginName: 'wu', password: 'Gongdan1' });
  await submit();
  expect(known).toEqual([undefined, undefined, undefined]);
  expect(localStorage.userID).toBe('8');

  // Without a sign-out between them, and without scenes of their own.
  answer({ 'OA/Notification/GetAllScene': refusal('繁忙') });
  type({ loginName: 'chen', password: 'Gongdan1' });
  void store.dispatch(user.input({ NickName: '小吴' }));
  await submit();
  expect([state('user').NickName, state('login2').loginName, localStorage.userID]).toEqual([
    undefined,
    'chen',
    '7',
  ]);
  expect([localStorage.allscenes, localStorage.allTakeScenesID]).toEqual([undefined, undefined]);
});

test('whoever signs in with the first password has to change it', async () => {
  answer();
  for (const [password, mustChange] of [
    ['chushi1', false],
    ['Chushi1', true],
  ] as const) {
    type({ password });
    await submit();
    expect([localStorage.resetPwd === '1', mustChangePassword()]).toEqual([mustChange, mustChange]);
  }
  await store.dispatch(
    changepassword.resetPasswordAction({
      OldPassword: 'Chushi1',
      NewPassword: 'Gongdan1',
      ReNewPassword: 'Gongdan1',
    }),
  );
  expect(mustChangePassword()).toBe(false);

  // It says nothing about the next person.
  type({ password: 'Chushi1' });
  await submit();
  await signOut();
  type({ loginType: LoginType.sms, mobile: '13800138001', password: '4711' });
  await submit();
  expect([authProvider.isSignedIn(), mustChangePassword()]).toEqual([true, false]);
});

test('a code signs in, without a login to keep', async () => {
  const sent = answer();
  type({ loginType: LoginType.sms, mobile: '13800138001', password: '4711' });
  await submit();
  expect(Object.fromEntries(sent[0].query)).toMatchObject({
    grant_type: 'authorization_mobile',
    username: '13800138001',
    code: '4711',
    IsOperationUser: 'true',
  });
  expect([localStorage.userID, authProvider.verifyAutoLogin()]).toEqual(['7', false]);
  await vi.waitFor(() => expect(toldShell[0]).toEqual(['jpushRegister', 7]));

  answer({ 'OAuth/access_token': refusal('验证码错误') });
  await expect(submit()).rejects.toMatchObject({ errmsg: '验证码错误' });
});

test.each([
  [undefined, [1, 12], 'Scene_1,Scene_12,Scene_15'],
  ['', [], 'Scene_15'],
  ['13,12', [1, 12], 'Scene_1,Scene_12,Scene_15'],
])(
  'of the push scenes, a profile with %j takes %j, beside the kinds of messages that the person receives',
  async (NotificationScene, taken, tags) => {
    answer({ 'Authorization/UserProfile/Get': () => ({ NotificationScene }) });
    await submit();
    await vi.waitFor(() => expect(toldShell.slice(2)).toEqual([['jpushRegisterTag', tags]]));
    expect(JSON.parse(localStorage.allTakeScenesID)).toEqual(taken);
  },
);
