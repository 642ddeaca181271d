import { defineModel } from '@/framework/defineModel';
import { type LoginState, LoginType } from '../loginState';
import { AppAccountNamespace } from '../namespaces';

/** All that only a sign-in needs. It arrives while people type. */
export const loadSignIn = () =>
  import('../loginRequests').catch(() => {
    throw { errmsg: '网络不稳定，请稍后再试。' };
  });

/** The login pages that the routes reach. After a password change they await the same person. */
export const login2 = defineModel<LoginState>(AppAccountNamespace.login, { loginType: LoginType.sms }, [
  'loginType',
  'loginName',
])({
  sendVerifyCode: async ({ data }: { data: string }) => (await loadSignIn()).sendVerifyCode(data),

  /** Answers when the person is signed in. */
  submit: async (_, tools): Promise<void> => {
    const { smsLogin, pwdLogin } = await loadSignIn();
    await (tools.getState().get('loginType') === LoginType.sms ? smsLogin : pwdLogin)(tools);
  },
});
