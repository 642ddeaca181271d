/*
 * Carries out the two sign-ins of the login pages, by password and by SMS code, with what was
 * typed taken from the shared login state. Both first wait for `signIn`, so a refusal ends them
 * before anything about the user is requested. What follows is partly left running unawaited, so
 * that it doesn't hold up the login.
 */
import {
  debugLoginService,
  mobileTokenService,
  passwordTokenService,
  userUnitService,
} from '@/api/account/services';
import { jpushRegister } from '@/framework/bridge';
import { config } from '@/framework/config';
import type { Credentials } from '@/framework/http/loginRecord';
import type { OAuthTokenResponse } from '@/framework/http/tokenStore';
import type { EffectTools } from '@/framework/models';
import type { LoginState } from './loginState';
import { user } from './models/user';
import { registerPhone, settleIn, signIn } from './signIn';

export { checkLoginMobile } from './checkLoginMobile';

export const sendVerifyCode = (username: string) => mobileTokenService.getLoginCode({ username });

/**
 * With debug login on, the tokens lie inside `AccessToken` and the outer `Token` becomes their
 * `id_token`; an answer without `AccessToken` is itself taken as the token response.
 */
async function askWithPassword(login: Credentials): Promise<OAuthTokenResponse> {
  if (!config.server.debugLogin) return passwordTokenService.login(login);
  const answer = await debugLoginService.login(login);
  return answer.AccessToken ? { ...answer.AccessToken, id_token: answer.Token } : { ...answer };
}

export async function pwdLogin(tools: EffectTools<LoginState>): Promise<void> {
  const { call, put, getState } = tools;
  const { loginName: username = '', password = '' } = getState().toObject();
  const login = { username, password };
  // The credentials go along as a third argument here; the SMS sign-in has none to pass, as its
  // code is no lasting password.
  await signIn(() => askWithPassword(login), tools, login);
  const person = await put(user.getCurrentUserFullInfo());
  // The units are not used here, so a failure to get them is swallowed rather than spoiling a
  // finished sign-in.
  void call(userUnitService.getUserUnits).catch(() => {});
  void settleIn(tools, () => registerPhone(person));
}

export async function smsLogin(tools: EffectTools<LoginState>): Promise<void> {
  const { put, getState } = tools;
  const { mobile: username = '', password: code = '' } = getState().toObject();
  const ask = () => mobileTokenService.loginNew({ username, code, IsOperationUser: true });
  const { uid } = await signIn(ask, tools);
  // Forms look for the department that comes with it.
  void put(user.getCurrentUserFullInfo());
  // Needs only the `uid` from the token response, so it doesn't wait for the user's details as the
  // password sign-in does.
  void settleIn(tools, () => jpushRegister(uid));
}
