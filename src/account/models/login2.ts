/*
 * Signs in with a password or an SMS code, whichever `loginType` in the state names. Both ways run
 * `signIn`, then `syncUserIdentity`, and then start `settleIn` without waiting, so `submit`
 * resolves before the push scenes are stored. Nothing here catches a failed sign-in: the rejection
 * goes to whoever called `submit`.
 */
import {
  debugLoginService,
  mobileTokenService,
  passwordTokenService,
  userUnitService,
} from '@/api/account/services';
import { jpushRegister } from '@/framework/bridge';
import { config } from '@/framework/config';
import { defineModel } from '@/framework/defineModel';
import type { Credentials } from '@/framework/http/loginRecord';
import type { OAuthTokenResponse } from '@/framework/http/tokenStore';
import type { EffectTools } from '@/framework/models';
import { storeCurrentUser, syncUserIdentity } from '@/shared/currentUser';
import { AppAccountNamespace } from '../namespaces';
import { storeScenes, storeTakenScenes } from '../pushScenes';
import { type LoginState, LoginType, registerPhone, signIn, thirdLogin } from '../signIn';
import { user } from './user';

async function askWithPassword(login: Credentials): Promise<OAuthTokenResponse> {
  // The debug service is used only when the settings ask for it.
  if (!config.server.debugLogin) return passwordTokenService.login(login);
  const answer = await debugLoginService.login(login);
  // The debug service nests its tokens, so they are brought into the ordinary form: `{
  // AccessToken: { uid: 7 }, Token: 't' }` becomes `{ uid: 7, id_token: 't' }`. Without an
  // `AccessToken`, the answer is passed on as it came.
  return answer.AccessToken ? { ...answer.AccessToken, id_token: answer.Token } : { ...answer };
}

const ignore = () => {};

/** What a sign-in also brings. Nobody waits for it, and what could not be loaded keeps nothing else from arriving. */
async function settleIn({ call, put }: EffectTools, register: () => void): Promise<void> {
  await call(storeCurrentUser).catch(ignore);
  await call(register);
  // `login2` is declared further down as a `const`. That works because it is read when a sign-in
  // runs, long after the module has loaded; at the top level it would throw.
  await put(login2.getAllSceneAction()).catch(ignore);
}

/** The login pages that the routes reach. After a password change they await the same person. */
export const login2 = defineModel<LoginState>(AppAccountNamespace.login, { loginType: LoginType.sms }, [
  'loginType',
  'loginName',
])(
  {
    sendVerifyCode: ({ data: username }: { data: string }, { call }) =>
      call(mobileTokenService.getLoginCode, { username }),

    /** Answers when the person is signed in. */
    submit: (_, { put, getState }): Promise<void> =>
      put(getState().get('loginType') === LoginType.sms ? login2.smsLogin() : login2.pwdLogin()),

    pwdLogin: async (_, tools): Promise<void> => {
      const { call, put, getState } = tools;
      const { loginName: username = '', password = '' } = getState().toObject() as LoginState;
      const login = { username, password };
      // The credentials go along as a third argument here; the sign-in by code passes none.
      await signIn(() => askWithPassword(login), tools, login);
      // Awaited, unlike in `smsLogin`, because `registerPhone` needs the whole person. The other
      // way registers with the `uid` from the token answer and can let this load run by itself.
      const person = await put(user.getCurrentUserFullInfo());
      await call(syncUserIdentity);
      void settleIn(tools, () => registerPhone(person));
    },

    smsLogin: async (_, tools): Promise<void> => {
      const { call, put, getState } = tools;
      // The state's `password` holds the SMS code in this way of signing in. `swap` sets it to
      // null, so a code that was typed does not turn up as a password.
      const { mobile: username = '', password: code = '' } = getState().toObject() as LoginState;
      const ask = () => mobileTokenService.loginNew({ username, code, IsOperationUser: true });
      const { uid } = await signIn(ask, tools);
      // Forms look for the department that comes with it.
      void put(user.getCurrentUserFullInfo());
      await call(syncUserIdentity);
      void settleIn(tools, () => jpushRegister(uid));
    },

    getAllSceneAction: async (_, tools): Promise<void> => {
      // `getTakeScence` follows only once these scenes are stored; a rejection here ends the
      // effect before it, and `settleIn` swallows the failure.
      await storeScenes(tools, ['WORKORDER', 'WorkAndWebNews', 'ywxx', 'ParkPush']);
      await tools.put(login2.getTakeScence());
    },

    getTakeScence: (_, tools) => storeTakenScenes(tools),

    getUserUnits: (_, { call }) => call(userUnitService.getUserUnits),

    thirdLogin,
  },
  {
    /** Turns to the password; the name stays. */
    swap: state => state.merge({ loginType: LoginType.pwd, password: null }) as typeof state,
  },
);
