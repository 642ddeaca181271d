/*
 * Wraps the server's account endpoints: tokens, the current user, password and mobile changes,
 * profile and units. Each class binds a controller address, and the rest of the app uses the
 * single instances exported here. `SharedAnswer` keeps parallel callers from repeating a request
 * and drops what it holds on sign-out. Storing a new token also drops the kept user, so that
 * identity and token change together.
 */
import { onSignOut } from '@/framework/application';
import { config } from '@/framework/config';
import { getSingleton } from '@/framework/getSingleton';
import { authProvider, clientCredentials } from '@/framework/http/authProvider';
import type { RequestOptions } from '@/framework/http/HttpClient';
import { HttpService, type Id, recordAction } from '@/framework/http/HttpService';
import type { Credentials } from '@/framework/http/loginRecord';
import type { OAuthTokenResponse } from '@/framework/http/tokenStore';
import type { Run } from '@/framework/models';
import type {
  Account,
  DebugLogin,
  LoginUser,
  LoginUserEdit,
  MobileCode,
  SocialAccount,
  UserProfile,
} from './records';

/**
 * The body of a password sign-in, the same for the token endpoint and the debug login.
 */
const passwordGrant = ({ username, password }: Credentials) => ({
  ...clientCredentials(),
  grant_type: 'password',
  username,
  password,
});

/** One request for all who ask while it is under way; with `isKept`, its answer also serves those who ask later. */
export class SharedAnswer<T> {
  /**
   * The promise under way or kept; undefined makes the next `get` ask.
   */
  private answer?: Promise<T>;

  constructor(private readonly isKept = false) {
    // Without this, an answer kept for one person would be served to the next one who signs in.
    // `forget` is an arrow field, set before this body runs and bound to the instance, so it can
    // be passed as it is.
    onSignOut(this.forget);
  }

  forget = (): void => {
    this.answer = undefined;
  };

  /**
   * While an answer is held, `ask` isn't called. Two calls in a row make one request and get the
   * same promise; a third after it has settled asks again unless `isKept` is set.
   */
  get(ask: () => Promise<T>): Promise<T> {
    if (this.answer) return this.answer;
    const answer = ask();
    const forget = () => {
      // A request may settle after `forget` and after a newer one has taken its place. The
      // comparison keeps the old one from throwing out the new.
      if (this.answer === answer) this.forget();
    };
    this.answer = answer;
    // A kept answer has no handler for success and so stays. A failure is forgotten in either
    // case, which lets the next caller try again; those already waiting still get the rejection
    // through `answer`.
    answer.then(this.isKept ? undefined : forget, forget);
    return answer;
  }
}

class AuthorizationService extends HttpService {
  /**
   * Kept until sign-out, a new token or `clearCurrentUser`.
   */
  private readonly currentUser = new SharedAnswer<LoginUser>(true);
  /**
   * Shared only while under way, so an edit form opened later starts from fresh data.
   */
  private readonly edit = new SharedAnswer<LoginUserEdit>();

  constructor() {
    super('Authorization/Index');
  }

  /** The person who is signed in, or an empty record. */
  async getCurrentUser(): Promise<LoginUser> {
    // Spares a request that needs a sign-in. Callers get an object whose fields are missing, not
    // undefined, so they can destructure it.
    if (!authProvider.isSignedIn()) return {} as LoginUser;
    return this.currentUser.get(() => this.httpGet('GetCurrentUser'));
  }

  clearCurrentUser(): void {
    this.currentUser.forget();
  }

  refreshCurrentUser(): Promise<LoginUser> {
    // Has to come first, or `getCurrentUser` would hand out the kept record again. A request still
    // under way is replaced too.
    this.clearCurrentUser();
    return this.getCurrentUser();
  }

  async getEdit(request: RequestOptions & { id: Id }): Promise<LoginUserEdit | undefined> {
    // Here the result is undefined rather than an empty record, so callers have to allow for that.
    if (!authProvider.isSignedIn()) return undefined;
    return this.edit.get(() => this.httpGet(recordAction('GetEdit', request.id), request));
  }

  modifyPersonMessage(body: { Account: Partial<Account> }, id: Id): Promise<Account> {
    return this.httpPut(recordAction('PutAccount', id), body);
  }

  getSocialAccount(): Promise<SocialAccount[]> {
    return this.httpGetList('AccountAccess');
  }

  sendBindCode(body: { mobile: string; password: string }) {
    return this.httpPut('SendEditMobileCode', body);
  }

  bindMobile(body: { mobile: string; code: string }) {
    return this.httpPut('EditMobile', body);
  }

  sendResetCode(body: { Mobile: string }) {
    return this.httpPut('SendGuestResetPwd', body);
  }

  resetPwd(body: {
    Mobile: string;
    Code: string;
    NewPassword: string;
    ReNewPassword: string;
    IsOperationUser?: boolean;
  }) {
    return this.httpPut('GuestResetPwd', body);
  }

  changePwd(body: { OldPassword: string; NewPassword: string; ReNewPassword: string }) {
    return this.httpPut('ResetPwd', body);
  }

  /** Signs out on this device. An effect that calls this passes its `run`, or it would be stopped with all others. */
  logout(run?: Run): void {
    this.http.logout(run);
  }
}

class UserProfileService extends HttpService<UserProfile> {
  /**
   * Not kept, because the methods below change the avatar and the scenes, and a later reading
   * should ask the server again.
   */
  private readonly profile = new SharedAnswer<UserProfile>();

  constructor() {
    super('Authorization/UserProfile');
  }

  uploadAvatar(form: FormData) {
    return this.httpUpload('UploadAvatar', form);
  }

  getHeadImage(): Promise<UserProfile> {
    return this.profile.get(() => this.httpGet('Get'));
  }

  postUserProfile(body: unknown) {
    return this.post(body);
  }

  uploadPortrait(body: unknown) {
    return this.httpPost('UploadAvatar', body);
  }

  postTake(body: unknown) {
    return this.post(body);
  }

  canclePostTake(body: unknown) {
    return this.httpPost('CancelPost', body);
  }
}

export const authorizationService = getSingleton(AuthorizationService);
export const userProfileService = getSingleton(UserProfileService);

class TokenService extends HttpService {
  constructor() {
    // `auth` may be absent from the configuration; the base class then gets undefined as its
    // address.
    super(config.server.auth?.oauth2Url);
  }

  /** Stores what a sign-in brought: for this run, or beyond it with `persist`. */
  refreshToken(answer: OAuthTokenResponse, persist?: boolean): void {
    // The kept user belongs to the token before. If it stayed, `getCurrentUser` would go on
    // answering with that person.
    authorizationService.clearCurrentUser();
    authProvider.refreshToken(answer, persist);
  }
}

class PasswordTokenService extends TokenService {
  login(credentials: Credentials): Promise<OAuthTokenResponse> {
    // `allowAnonymous` is needed because there is no token before this answer brings one.
    return this.httpPost('access_token', passwordGrant(credentials), { allowAnonymous: true });
  }

  /** Keeps the login for the automatic sign-in, or removes it. */
  refreshUID(record?: Credentials): void {
    authProvider.refreshUID(record);
  }
}

class MobileTokenService extends TokenService {
  /**
   * Trades the number and its SMS code for a token. Being a GET, it asks for `no-store`, so that
   * no cache keeps the token or answers in the server's place.
   */
  loginNew(fields: MobileCode): Promise<OAuthTokenResponse> {
    return this.httpGet('access_token', {
      params: { ...clientCredentials(), grant_type: 'authorization_mobile', ...fields },
      allowAnonymous: true,
      cache: 'no-store',
    });
  }

  /** Has the server send a sign-in code to a mobile number. */
  getLoginCode({ username }: { username: string }) {
    // With a cached answer, asking for a second code would never reach the server and no message
    // would be sent.
    return this.httpGet('authorize', {
      params: { ...clientCredentials(), response_type: 'mobile', username },
      allowAnonymous: true,
      cache: 'no-store',
    });
  }
}

class DebugLoginService extends HttpService {
  constructor() {
    super('Login/Login');
  }

  login(credentials: Credentials): Promise<DebugLogin> {
    // Sends the same fields as the password sign-in but gets another shape back: a `Token`, with
    // the OAuth answer as an optional part.
    return this.httpPost('Login', passwordGrant(credentials), { allowAnonymous: true });
  }
}

class LoginExtService extends HttpService {
  constructor() {
    super('Authorization/LoginExt');
  }

  /** Whether somebody may sign in to the app with this mobile number. */
  isWebAppUser(mobile: string): Promise<boolean> {
    return this.httpGet('IsWebAppUser', { params: { mobile } });
  }
}

class UserUnitService extends HttpService {
  constructor() {
    super('OA/UserAuth');
  }

  getUserUnits() {
    return this.httpGet('GetUserUnits');
  }
}

export const passwordTokenService = getSingleton(PasswordTokenService);
export const mobileTokenService = getSingleton(MobileTokenService);
/** Takes the place of the password sign-in when `server.debugLogin` is set. */
export const debugLoginService = getSingleton(DebugLoginService);
export const loginExtService = getSingleton(LoginExtService);
export const userUnitService = getSingleton(UserUnitService);
