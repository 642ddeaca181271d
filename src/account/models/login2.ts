import { debugLoginService, mobileTokenService, passwordTokenService } from '@/api/account/services';
import { application } from '@/framework/application';
import { jpushRegister } from '@/framework/bridge';
import { config } from '@/framework/config';
import { routeActions } from '@/framework/history';
import type { Credentials } from '@/framework/http/loginRecord';
import type { OAuthTokenResponse } from '@/framework/http/tokenStore';
import type { Action } from '@/framework/models';
import { storeCurrentUser } from '@/shared/currentUser';
import { AppAccountNamespace } from '../namespaces';
import { type LoginState, LoginType, registerPhone, signIn, signInEffects, signInReducers } from '../signIn';
import type { UserState } from './user';

async function askWithPassword(login: Credentials): Promise<OAuthTokenResponse> {
  if (!config.server.debugLogin) return passwordTokenService.login(login);
  const answer = await debugLoginService.login(login);
  return answer.AccessToken ? { ...answer.AccessToken, id_token: answer.Token } : { ...answer };
}

const ignore = () => {};

/** The login pages that the routes reach. */
application.model<LoginState>({
  namespace: AppAccountNamespace.login,
  state: { loginType: LoginType.sms },
  // After a password change the login page awaits the same person.
  keep: ['loginType', 'loginName'],
  reducers: signInReducers,
  effects: {
    ...signInEffects(['WORKORDER', 'WorkAndWebNews', 'ywxx', 'ParkPush']),

    submit: ({ callback, error }: Action, { put, getState }) => {
      const { loginType, loginName, password } = getState().toObject();
      const type = loginType === LoginType.sms ? 'smsLogin' : 'pwdLogin';
      const run = put({ type, data: { loginName, password }, callback, error });
      put({ type: 'hideLoading' });
      return run;
    },

    pwdLogin: async ({ callback, error }: Action, tools) => {
      const { call, put, select, getState } = tools;
      const { loginName: username, password } = getState().toObject() as Required<LoginState>;
      const login = { username, password };
      try {
        await signIn(() => askWithPassword(login), tools, login);
      } catch (failure) {
        put({ type: 'input', data: { loading: false } });
        error?.(failure);
        return;
      }
      await put({
        type: 'user/getCurrentUserFullInfo',
        callback: async () => {
          const user = select(state => state.user.toObject() as UserState);
          callback?.(password);
          // Messages and orders reach the phone even when a fact about the person could not be loaded.
          await call(storeCurrentUser).catch(ignore);
          await call(registerPhone, user);
          await put({ type: 'getAllSceneAction' });
        },
      });
    },

    smsLogin: async ({ data, callback, error }: Action, tools) => {
      const { call, put } = tools;
      const code = { username: data.loginName, code: data.password, IsOperationUser: true };
      try {
        const { uid } = await signIn(() => mobileTokenService.loginNew(code), tools);
        // The code is used up: what can be loaded later must not send anybody for another one.
        await call(storeCurrentUser).catch(ignore);
        await call(jpushRegister, uid);
      } catch (failure) {
        put({ type: 'input', data: { loading: false } });
        error?.(failure);
        return;
      }
      // Forms look for the department that comes with it.
      put({ type: 'user/getCurrentUserFullInfo' });
      put({ type: 'getAllSceneAction' });
      put({ type: 'input', data: { loading: false } });
      callback?.();
      put(routeActions.replace('/'));
    },
  },
});
