/*
 * Signs in with a password and then enters the app, or hands over to the shared sign-in of other
 * platforms. `submit` passes to `pwdLogin`, which waits for the tokens before it asks for the user
 * and registers the phone. `getAllSceneAction` both fetches the push scenes and moves on to the
 * start page.
 */
import { mobileTokenService, passwordTokenService, userUnitService } from '@/api/account/services';
import { defineModel } from '@/framework/defineModel';
import { routeActions } from '@/framework/history';
import { isDefaultPassword, mustChangePassword } from '../defaultPassword';
import { type LoginState, LoginType } from '../loginState';
import { AccountNamespace } from '../namespaces';
import { getAllSceneAction } from '../pushScenes';
import { registerPhone, signIn, thirdLogin } from '../signIn';
import { user } from './user';

/** The older login page with everything on one screen, and the sign-in with an account of another platform. */
export const login = defineModel<LoginState>(AccountNamespace.login, {
  loginType: LoginType.sms,
  checked: true,
})(
  {
    sendVerifyCode: ({ data: username }: { data: string }, { call }) =>
      call(mobileTokenService.getLoginCode, { username }),

    submit: ({ data }: { data: Pick<LoginState, 'loginName' | 'password'> }, { put }): Promise<void> =>
      put(login.pwdLogin(data)),

    pwdLogin: async (
      { data }: { data: Pick<LoginState, 'loginName' | 'password'> },
      tools,
    ): Promise<void> => {
      const { loginName: username = '', password = '' } = data;
      const credentials = { username, password };
      await signIn(() => passwordTokenService.login(credentials), tools, credentials);
      // The scene action ends by going to the start page, so it is skipped for the default
      // password, which must be replaced first.
      if (!isDefaultPassword(password)) void tools.put(login.getAllSceneAction());
      // The user has to be loaded before the phone can be registered for them.
      await tools.call(registerPhone, await tools.put(user.getCurrentUser()));
    },

    getAllSceneAction: async (_, tools): Promise<void> => {
      // A failure here also prevents the move to the start page, as the route changes only
      // afterwards.
      await getAllSceneAction(tools, ['WORKORDER', 'ParkPush', 'InteractiveMessage']);
      void tools.put(routeActions.replace('/'));
    },

    // `reset` is worked out after the units have arrived, so it reflects the note and the sign-in
    // as they are then.
    getUserUnits: async (_, { call }) => ({
      result: await call(userUnitService.getUserUnits),
      reset: mustChangePassword(),
    }),

    thirdLogin,
  },
  {
    /** Turns to the password; the name stays. */
    swap: state => state.merge({ loginType: LoginType.pwd, password: null }) as typeof state,
  },
);
