/*
 * Runs the client's account services against an HTTP server on the loopback address, whose handler
 * is one Backend shared by all the tests. The setup starts the server, publishes its address as
 * the global `server` and then imports the services, so the order of those steps matters. Sign-in
 * state and the backend's data carry over from one test to the next, so a test signs in whomever
 * it needs instead of relying on a fresh start. After the last test the backend must have noted no
 * mistakes.
 */
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { Backend } from './backend.ts';

const backend = new Backend();
const server = createServer(backend.handle);
let services: typeof import('@/api/account/services');
let authProvider: typeof import('@/framework/http/authProvider').authProvider;

beforeAll(async () => {
  // Port 0 lets the system pick a free port, so the address is known only once the server listens;
  // the global below reads it from there.
  await new Promise<void>(resolve => server.listen(0, '127.0.0.1', resolve));
  // The page and the server differ in origin, and happy-dom would hold the requests to the
  // same-origin policy.
  (window as any).happyDOM.settings.fetch.disableSameOriginPolicy = true;
  vi.spyOn(console, 'log').mockReturnValue();
  Object.assign(globalThis, {
    server: {
      url: `http://127.0.0.1:${(server.address() as AddressInfo).port}/`,
      auth: { oauth2Url: 'OAuth2/Authorization', anonymousLogin: true, autoLogin: true },
      apiKey: { apiKey: 'workbench', secret: 'workbench' },
    },
  });
  // Modules loaded before the global was set would otherwise be reused. Both imports below come
  // after the one reset, so they share one set of module instances.
  vi.resetModules();
  services = await import('@/api/account/services');
  ({ authProvider } = await import('@/framework/http/authProvider'));
});
afterAll(async () => {
  // A sign-out asks for an anonymous token without waiting for it.
  await authProvider.refresh_anonymousToken();
  server.close();
  expect([...backend.mistakes]).toEqual([]);
});

const login = { username: 'chenzhiyuan', password: 'Gongdan2026' };

async function signIn() {
  const { passwordTokenService } = services;
  passwordTokenService.refreshToken(await passwordTokenService.login(login));
  passwordTokenService.refreshUID(login);
}

test('a password sign-in lasts beyond its tokens', async () => {
  const { authorizationService, passwordTokenService } = services;
  await expect(passwordTokenService.login({ ...login, password: '+' })).rejects.toMatchObject({
    errmsg: '用户名或密码错误',
  });
  // The refused login has signed nobody in, and asking for the user then gives an empty object,
  // not a rejection.
  expect(await authorizationService.getCurrentUser()).toEqual({});
  await signIn();
  expect(await authorizationService.getCurrentUser()).toMatchObject({ ID: 1001, RealName: '陈志远' });

  backend.expireTokens();
  expect(await authorizationService.refreshCurrentUser()).toMatchObject({ ID: 1001 });
  // The sign-in has used this path too, so the last request is the one to look at.
  expect(backend.received('GET OAuth2/Authorization/access_token').at(-1)!.query.get('grant_type')).toBe(
    'refresh_token',
  );

  // Without its refresh token, the client signs in with the login that it keeps.
  backend.tokens.clear();
  expect(await authorizationService.refreshCurrentUser()).toMatchObject({ ID: 1001 });

  authorizationService.logout();
  expect(authProvider.isSignedIn()).toBe(false);
  expect(await authorizationService.getCurrentUser()).toEqual({});
});

test('an SMS code signs in once', async () => {
  const { authorizationService, loginExtService, mobileTokenService } = services;
  const { Mobile: username, RealName } = backend.data.people[1];
  expect(await loginExtService.isWebAppUser(username)).toBe(true);
  expect(await loginExtService.isWebAppUser('13900000000')).toBe(false);
  await mobileTokenService.getLoginCode({ username });
  const code = backend.codeSentTo(username)!;
  mobileTokenService.refreshToken(await mobileTokenService.loginNew({ username, code }));
  expect(await authorizationService.getCurrentUser()).toMatchObject({ RealName });
  // The code is right but used up, so the second try is refused like a wrong one.
  await expect(mobileTokenService.loginNew({ username, code })).rejects.toMatchObject({
    errmsg: '验证码错误或已失效',
  });
});

test('nobody reads or changes the account of another', async () => {
  const { authorizationService } = services;
  await signIn();
  const { Account } = (await authorizationService.getEdit({ id: 1001 }))!;
  // The call succeeds although it may not change everything: the gender is taken over, while the
  // mobile number '1' is passed over and the old one stays.
  await authorizationService.modifyPersonMessage({ Account: { ...Account, Gender: 2, Mobile: '1' } }, 1001);
  expect(backend.data.people[0]).toMatchObject({ Gender: 2, Mobile: Account.Mobile });
  await expect(authorizationService.getEdit({ id: 1002 })).rejects.toMatchObject({ status: 403 });
  await expect(authorizationService.modifyPersonMessage({ Account }, 1002)).rejects.toMatchObject({
    errmsg: '无权限。',
  });
});

test('the record of the last user is asked for no more, and a failed one again', async () => {
  const { authorizationService, mobileTokenService } = services;
  await signIn();
  backend.disturb('GetCurrentUser', { status: 500 });
  const both = await Promise.allSettled([
    authorizationService.getCurrentUser(),
    authorizationService.getCurrentUser(),
  ]);
  // Two calls made together both fail, and the next one succeeds: the failure is not kept as the
  // record of the user.
  expect(both.map(({ status }) => status)).toEqual(['rejected', 'rejected']);
  expect(await authorizationService.getCurrentUser()).toMatchObject({ ID: 1001 });

  // The delay keeps the answer for the first person on its way while the second signs in, so that
  // a late record could get mixed up with the new one.
  backend.disturb('GetEdit', { delay: 50 });
  const late = authorizationService.getEdit({ id: 1001 });
  const { Mobile: username, ID: id } = backend.data.people[1];
  await mobileTokenService.getLoginCode({ username });
  authorizationService.logout();
  const code = backend.codeSentTo(username)!;
  mobileTokenService.refreshToken(await mobileTokenService.loginNew({ username, code }));
  expect(await authorizationService.getEdit({ id })).toMatchObject({ Account: { Mobile: username } });
  expect(await authorizationService.getCurrentUser()).toMatchObject({ ID: id });
  // Awaited last, so that the slow request has ended before the test does.
  await late;
});

test('the effect that signs out goes on', async () => {
  const { authorizationService } = services;
  const { application, store } = await import('@/framework/application');
  const { standardReducers } = await import('@/framework/models');
  await signIn();
  application.model({
    namespace: 'signOutTest',
    state: {},
    reducers: standardReducers,
    effects: {
      signOut: async (_, { call, put, run }) => {
        await call(authorizationService.logout, run);
        put({ type: 'input', data: { isDone: true } });
      },
    },
  });
  await store.dispatch({ type: 'signOutTest/input', data: { user: '陈志远' } });
  await store.dispatch({ type: 'signOutTest/signOut' });
  // The user set before is gone, so signing out has emptied the state, and `isDone` is there, so
  // the effect ran on past the sign-out and its `put` came after the emptying.
  expect(store.getState().signOutTest.toObject()).toEqual({ isDone: true });
  expect(authProvider.isSignedIn()).toBe(false);
});
