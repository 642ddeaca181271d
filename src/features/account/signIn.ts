import type { LoginUser } from '@/api/account/records';
import { authorizationService, passwordTokenService } from '@/api/account/services';
import { application } from '@/framework/application';
import { jMessageLogin, jpushRegister, socialLogin } from '@/framework/bridge';
import { config } from '@/framework/config';
import { history, routeActions } from '@/framework/history';
import { authProvider } from '@/framework/http/authProvider';
import type { Credentials } from '@/framework/http/loginRecord';
import type { OAuthTokenResponse } from '@/framework/http/tokenStore';
import type { EffectTools } from '@/framework/models';
import type { SocialLoginType } from '@/framework/utils/host';
import { forgetStoredUser, storeCurrentUser, syncUserIdentity } from '@/shared/currentUser';
import { isDefaultPassword, notePassword } from './defaultPassword';
import { getAllSceneAction } from './pushScenes';

/** Stores the tokens. Nothing of whoever was here before stays, but for what is typed on the page. */
function enter(answer: OAuthTokenResponse, { getState, put, run }: EffectTools, login?: Credentials): void {
  const { autoLogin, autoRefreshToken } = config.server.auth ?? {};
  // Who still has the first password gets no further. The next start must let others sign in on this phone.
  const isKept = !isDefaultPassword(login?.password);
  passwordTokenService.refreshToken(answer, isKept && Boolean(autoRefreshToken));
  const typed = getState();
  application.endSession(run);
  void put({ type: 'input', data: typed });
  forgetStoredUser();
  if (login && autoLogin && isKept) passwordTokenService.refreshUID(login);
}

/** Ends a sign-in that has just been made. What is typed on the page stays. */
export function leave({ call, getState, put, run }: EffectTools): void {
  const typed = getState();
  void call(authorizationService.logout, run);
  void put({ type: 'input', data: typed });
}

/**
 * Asks the server for the tokens of a person, and signs that person in; `login` is what was typed for it.
 * Without the person's record nobody is signed in: after a restart the app would open, but tell of no new orders.
 */
export async function signIn(
  ask: () => Promise<OAuthTokenResponse>,
  tools: EffectTools,
  login?: Credentials,
): Promise<OAuthTokenResponse> {
  // What is known about a person lasts as long as their sign-in does.
  if (!authProvider.isSignedIn()) forgetStoredUser();
  const answer = await tools.call(ask);
  await tools.call(enter, answer, tools, login);
  try {
    await tools.call(notePassword, login?.password);
    await tools.call(syncUserIdentity);
  } catch (failure) {
    leave(tools);
    throw failure;
  }
  return answer;
}

/** Has the shell deliver this person's messages and orders. */
export function registerPhone({ ID, LoginName, NickName, RealName }: Partial<LoginUser>): void {
  void jMessageLogin({ username: LoginName, nickname: NickName || RealName || LoginName });
  jpushRegister(ID);
}

const ignore = () => {};

/** What a sign-in also brings. Nobody waits for it, and what could not be loaded keeps nothing else from arriving. */
export async function settleIn(tools: EffectTools, register: () => void): Promise<void> {
  await tools.call(storeCurrentUser).catch(ignore);
  await tools.call(register);
  await getAllSceneAction(tools, ['WORKORDER', 'WorkAndWebNews', 'ywxx', 'ParkPush']).catch(ignore);
}

/** Signs in at another platform through the shell; the page on the route that follows takes it from there. */
export async function thirdLogin(
  { data: loginType, isLogin }: { data: SocialLoginType; isLogin: boolean },
  { call, put }: EffectTools,
): Promise<void> {
  const answer = await call(socialLogin, loginType, { isLogin }).catch(() => undefined);
  if (!answer?.code) return;
  const query = `/?type=${answer.type}&thirdcode=${encodeURIComponent(answer.code)}`;
  if (['1', 'true'].includes(String(answer.isLogin))) {
    void put(routeActions.push(`/login/accountbindmobile${query}`));
  } else {
    // The random number changes the address, so the page also notices an answer that is the same as the last one.
    const path = history.location.pathname.replace(/\/$/, '');
    void put(routeActions.replace(`${path}${query}&random=${Math.random()}`));
  }
}
