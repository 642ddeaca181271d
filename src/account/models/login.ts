/*
 * Signs in with a password on top of the effects shared by the sign-in pages, two of which it
 * wraps. `submit` takes name and password from the state and starts `pwdLogin`, which signs in,
 * loads the user, runs the page's callback and at last registers the phone.
 */
import { passwordTokenService } from '@/api/account/services';
import { application } from '@/framework/application';
import { routeActions } from '@/framework/history';
import type { Action } from '@/framework/models';
import { isDefaultPassword, mustChangePassword } from '../defaultPassword';
import { AccountNamespace } from '../namespaces';
import { type LoginState, LoginType, registerPhone, signIn, signInEffects, signInReducers } from '../signIn';

/**
 * These two are taken out so that the effects of the same name below can call them; the others go
 * into the model unchanged through `common`.
 */
const { getTakeScence, getUserUnits, ...common } = signInEffects([
  'WORKORDER',
  'ParkPush',
  'InteractiveMessage',
]);

/** The older login page with everything on one screen, and the sign-in with an account of another platform. */
application.model<LoginState>({
  namespace: AccountNamespace.login,
  state: { loginType: LoginType.sms, checked: true },
  reducers: signInReducers,
  effects: {
    ...common,

    getTakeScence: async (action: Action, tools) => {
      await getTakeScence(action, tools);
      tools.put(routeActions.replace('/'));
    },

    submit: ({ callback, error }: Action, { put, getState }) => {
      const { loginName, password } = getState().toObject();
      // The promise is kept so that a caller of `submit` can wait for the sign-in to end.
      const run = put({ type: 'pwdLogin', data: { loginName, password }, callback, error });
      put({ type: 'hideLoading' });
      return run;
    },

    pwdLogin: async ({ data, callback, error }: Action, tools) => {
      const { call, put, select } = tools;
      const login = { username: data.loginName, password: data.password };
      try {
        await signIn(() => passwordTokenService.login(login), tools, login);
      } catch (failure) {
        put({ type: 'input', data: { loading: false } });
        error?.(failure);
        return;
      }
      put({ type: 'input', data: { loading: false } });
      // Somebody who still has the default password gets no scenes at this point; the rest of the
      // sign-in goes on.
      if (!isDefaultPassword(login.password)) put({ type: 'getAllSceneAction', error });
      // Awaited because the next line reads the user from the store, and `registerPhone` needs
      // that record.
      await put({ type: 'user/getCurrentUser', error });
      const user = select(state => state.user.toObject());
      if (callback) await call(callback, login.password);
      await call(registerPhone, user);
    },

    getUserUnits: ({ resaultBack, ...action }: Action, tools) => {
      // `mustChangePassword` is asked when the units arrive, not when the effect starts. An answer
      // `{ units }` reaches the page as `{ units, reset: true }` if a change is due.
      const answerWithReset = (answer: object) => resaultBack({ ...answer, reset: mustChangePassword() });
      return getUserUnits({ ...action, resaultBack: answerWithReset }, tools);
    },
  },
});
