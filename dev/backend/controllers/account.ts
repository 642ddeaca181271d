/*
 * Signs people in by password, mobile code or an account at another platform, and lets them change
 * their own password, number, avatar and record. The handlers in the closing table lean on small
 * checks that throw a Refusal, which ends the call before anything is changed. What they share
 * lives in the backend: tokens by header text, sent codes by mobile number, and the sample people,
 * who are changed in place. A code has to be sent before it can be taken, and sending and taking
 * must name the same purpose.
 */
import { randomInt, randomUUID } from 'node:crypto';
import { pick } from '../../../src/framework/utils/pick.ts';
import {
  type Backend,
  type Call,
  type Controllers,
  type Handler,
  Refusal,
  requireToken,
} from '../backend.ts';
import { bind, newFile } from '../data/files.ts';
import { departments, type Person } from '../data/people.ts';
import { firm } from '../data/places.ts';
import { asked, entered, requireFixed } from '../lists.ts';

/**
 * Milliseconds in an hour: `8 * hours` is 28,800,000, the life of a token.
 */
const hours = 3600_000;

/**
 * The map is keyed by the whole header text, `Bearer ` included, because the router looks up the
 * authorization header as it came. The client gets the bare UUID as access_token and the header
 * text as id_token. Without a user the token is anonymous: it satisfies requireToken, while
 * reading `call.user` still ends in a 401.
 */
function issueToken(backend: Backend, user?: Person) {
  const id = randomUUID();
  const token = { text: `Bearer ${id}`, user, refresh: randomUUID(), expires: Date.now() + 8 * hours };
  backend.tokens.set(token.text, token);
  return { access_token: id, refresh_token: token.refresh, id_token: token.text, uid: user?.ID };
}

type Purpose = 'login' | 'password' | 'mobile';

export interface SentCode {
  code: string;
  purpose: Purpose;
  expires: number;
}

/**
 * A number holds one code at a time: a new one replaces the last, even if that was sent for
 * another purpose.
 */
function sendCode(backend: Backend, mobile: string, purpose: Purpose): void {
  // The upper bound of randomInt is exclusive, so codes run from 1000 to 9999 and need no padding
  // to four digits.
  const code = String(randomInt(1000, 10_000));
  backend.sentCodes.set(mobile, { code, purpose, expires: Date.now() + 5 * 60_000 });
  console.log(`  短信 → ${mobile}：验证码 ${code}，5 分钟内有效`);
}

/** A code serves once, for what it was sent for. */
function takeCode(backend: Backend, mobile: string, code: unknown, purpose: Purpose): void {
  const sent = backend.sentCodes.get(mobile);
  // A wrong attempt throws before the delete below, so the code that was sent stays usable until
  // it expires.
  if (!sent || sent.code !== String(code) || sent.purpose !== purpose || sent.expires < Date.now()) {
    throw new Refusal('验证码错误或已失效');
  }
  backend.sentCodes.delete(mobile);
}

/**
 * People without a LoginName are passed over, even when their number matches.
 */
const byMobile = ({ data }: Call, mobile: unknown): Person | undefined =>
  data.people.find(({ Mobile, LoginName }) => LoginName && Mobile === mobile);

/**
 * Callers go on with the Mobile of the person found, not with the raw value from the request.
 */
function requireMobile(call: Call, mobile: unknown): Person {
  const person = byMobile(call, mobile);
  if (!person) throw new Refusal('该手机号未绑定账号');
  return person;
}

/** Who asks: the client itself proves that it is one of the firm's. */
const checkClient = (sent: URLSearchParams | object): void =>
  requireFixed(sent, { client_id: 'workbench', client_secret: 'workbench' });

/** Pages for staff may say that their user has to be one. */
function checkStaff(sent?: unknown): void {
  // An absent value passes, and true passes as a boolean or as text; the text 'false' is refused.
  if (sent && String(sent) !== 'true') throw new Refusal('只允许员工登录');
}

function byPassword({ data, body }: Call): Person {
  checkClient(body);
  checkStaff(body.IsOperationUser);
  requireFixed(body, { grant_type: 'password' });
  // Requiring a LoginName keeps a request without a username from matching a person who has none
  // either.
  const person = data.people.find(({ LoginName }) => LoginName && LoginName === body.username);
  if (!person || person.Password !== body.password) {
    // An unknown name and a wrong password get the same answer, so it does not tell which of them
    // was wrong.
    throw new Refusal('用户名或密码错误', 400, 'Vemo.Authorization.AuthorizationFailedException');
  }
  return person;
}

/** A refresh token works once. */
function refresh({ backend, query }: Call) {
  // The search ignores `expires`, so a session that has run out can still be renewed. The call has
  // to leave out the stale authorization header, though, since the router answers that with a 401
  // before it gets here.
  const token = [...backend.tokens.values()].find(({ refresh }) => refresh === query.get('refresh_token'));
  if (!token) throw new Refusal('登录已失效，请重新登录');
  // The old entry gets a refresh text that is handed to nobody, which makes the one just used
  // worthless. Its access token goes on working until it expires.
  token.refresh = randomUUID();
  return issueToken(backend, token.user);
}

/**
 * Keyed by the grant_type of a GET; the password grant comes by POST and goes through byPassword
 * instead.
 */
const grants: Record<string, Handler> = {
  client_credentials: ({ backend }) => issueToken(backend),
  refresh_token: refresh,
  authorization_mobile: call => {
    const mobile = call.query.get('username');
    checkStaff(call.query.get('IsOperationUser'));
    const person = requireMobile(call, mobile);
    takeCode(call.backend, person.Mobile, call.query.get('code'), 'login');
    return issueToken(call.backend, person);
  },
};

/**
 * Returns the password instead of storing it, so that resetPassword can still take the code before
 * anything changes.
 */
function checkNewPassword(person: Person, { NewPassword, ReNewPassword }: any): string {
  if (NewPassword !== ReNewPassword) throw new Refusal('两次输入的密码不一致');
  // The lookaheads turn down digits alone and letters alone, in either case: 123456 and abcDEF
  // fail, while abc123 and 123-456 pass.
  if (!/^(?!\d+$)(?![a-z]+$).{6,20}$/i.test(NewPassword ?? '')) {
    throw new Refusal('密码长度6-20位,必须包含数字、字母或符号');
  }
  if (NewPassword === person.Password) throw new Refusal('新密码不能与原密码相同');
  return NewPassword;
}

/**
 * The person comes from the number in the body, not from the token, so an anonymous token is
 * enough for somebody who cannot sign in.
 */
function resetPassword(call: Call): void {
  requireToken(call);
  checkStaff(call.body.IsOperationUser);
  const person = requireMobile(call, call.body.Mobile);
  const password = checkNewPassword(person, call.body);
  // Taken last, so that a rejected password does not use up the code.
  takeCode(call.backend, person.Mobile, call.body.Code, 'password');
  person.Password = password;
}

/** The address book knows people by their numbers. */
function changeMobile({ user, backend, body, data }: Call): void {
  takeCode(backend, body.mobile, body.code, 'mobile');
  // The entry is found by the old number, so this has to run before `user.Mobile` changes.
  const entry = data.addressBook.find(({ Mobile }) => Mobile === user.Mobile);
  if (entry) entry.Mobile = body.mobile;
  user.Mobile = body.mobile;
}

function sendLoginCode(call: Call, mobile: unknown): void {
  sendCode(call.backend, requireMobile(call, mobile).Mobile, 'login');
}

/**
 * The reverse of the other two senders: the number must not belong to an account yet. The code is
 * stored under the new number, where changeMobile looks for it.
 */
function sendMobileCode(call: Call, mobile: any): void {
  const { user, backend } = call;
  if (mobile === user.Mobile || byMobile(call, mobile)) throw new Refusal('该手机号已绑定账号');
  sendCode(backend, mobile, 'mobile');
}

function sendResetCode(call: Call, mobile: unknown): void {
  requireToken(call);
  sendCode(call.backend, requireMobile(call, mobile).Mobile, 'password');
}

/** An address of the API that ends with somebody's ID serves that person alone. */
function requireOwn({ user, id }: Call): Person {
  if (String(user.ID) !== id) throw new Refusal('无权查看他人的账号', 403);
  return user;
}

/**
 * Everything but the three fields taken out here is sent, so a new field of Person that should
 * stay private has to be added to them.
 */
const userRecord = ({ Password: _, GroupCodes: __, social: ___, ...person }: Person) => ({
  ...person,
  Name: person.RealName,
});

/**
 * Names what goes out one by one, so a new field of Person stays inside until it is listed.
 */
const accountRecord = ({
  ID,
  LoginName,
  RealName,
  NickName,
  Mobile,
  Email,
  Gender,
  Birthday,
  DeptName,
}: Person) => ({
  ID,
  UserName: LoginName,
  RealName,
  NickName,
  Mobile,
  Email,
  Gender,
  Birthday,
  Dept: DeptName,
});

const unit = { UnitID: 1, UnitName: firm };

function positions({ DeptName, Position }: Person) {
  // Stays undefined when no department bears the person's DeptName.
  const DeptID = departments.find(dept => dept.DeptName === DeptName)?.ID;
  return [{ ...unit, DeptID, DeptName, PositionName: Position, IsPartTime: false }];
}

/** What a person may change about their own account. */
const ownFields = ['RealName', 'NickName', 'Email', 'Gender', 'Birthday'] as const;

function changeAccount(call: Call) {
  const person = requireOwn(call);
  // The record comes back whole; what only others may change stays.
  const { Account = {} } = entered(call.body, [
    { Account: { ...userRecord(person), ...accountRecord(person) }, Positions: positions(person) },
  ]);
  // `pick` lets only ownFields through: a changed Mobile in the record that comes back has no
  // effect. The person is changed in place, so the answer already shows the new values.
  return accountRecord(Object.assign(person, pick(Account, ownFields)));
}

async function takeAvatar({ user, body, data }: Call): Promise<void> {
  const { Image: picture, SourceImage, aspectRatio } = body;
  // The uncropped SourceImage has to come along, though only Image is stored.
  if (aspectRatio !== '80,50' || !(SourceImage instanceof Blob)) throw new Refusal('请选择图片');
  if (!(picture instanceof Blob) || !/^image\/(jpeg|png)$/.test(picture.type))
    throw new Refusal('请选择图片');
  const file = newFile('Image.jpg', picture.type, new Uint8Array(await picture.arrayBuffer()));
  // The earlier avatar has to go, because profile takes the first file that matches and would go
  // on showing it.
  data.files = data.files.filter(
    ({ BindTableName, BindTableID }) => BindTableName !== 'SysAccount' || BindTableID !== user.ID,
  );
  data.files.push(bind(file, ['SysAccount', user.ID]));
}

function profile({ user, data }: Call) {
  const isOwn = (file: { BindTableName?: string; BindTableID?: number }) =>
    file.BindTableName === 'SysAccount' && file.BindTableID === user.ID;
  // The set holds what was switched off, while the answer lists what is left: of scenes 1, 2 and 3
  // with 2 muted, it says '1,3'.
  const muted = data.mutedScenes.get(user.ID);
  return {
    Image: data.files.find(isOwn)?.Url,
    // Without a choice of their own, people receive everything.
    NotificationScene: muted?.size
      ? data.scenes
          .filter(({ ID }) => !muted.has(ID))
          .map(({ ID }) => ID)
          .join(',')
      : undefined,
  };
}

/** Sign-in with an account at another platform; the code that its own sign-in gave names the account. */
function socialController(OpenPlatformCode: string): Record<string, Handler> {
  const ownerOf = ({ data }: Call, openID: string | null) =>
    data.people.find(({ social }) =>
      social.some(link => link.OpenPlatformCode === OpenPlatformCode && link.OpenID === openID),
    );
  // Code `abc` at QQ becomes `qq-abc`. If somebody has linked that openid, they are signed in;
  // otherwise it goes back to the client, which can hand it to Bind.
  const signIn = (call: Call, code: unknown) => {
    requireToken(call);
    const openid = `${OpenPlatformCode.toLowerCase()}-${code}`;
    const person = ownerOf(call, openid);
    return person ? issueToken(call.backend, person) : { openid };
  };
  const unlink = ({ user }: Call, openID: string | null) => {
    const kept = user.social.filter(
      link => link.OpenPlatformCode !== OpenPlatformCode || link.OpenID !== openID,
    );
    // A shorter list means that a link was removed; an unknown openID changes nothing and answers
    // false.
    const isFound = kept.length < user.social.length;
    user.social = kept;
    return isFound;
  };
  // Get turns a missing link into null, because undefined would be answered with an empty 204.
  return {
    'GET Get': ({ user }) => user.social.find(link => link.OpenPlatformCode === OpenPlatformCode) ?? null,
    'GET access_token': call => {
      checkClient(call.query);
      return signIn(call, call.query.get('code'));
    },
    'POST access_token': call => {
      const { code, grant_type, redirect_uri } = call.body;
      checkClient(call.body);
      if (!grant_type || (redirect_uri && !URL.canParse(redirect_uri))) throw new Refusal('不支持的授权方式');
      return signIn(call, code);
    },
    'POST Bind': call => {
      const OpenID = call.query.get('openID');
      const { social } = call.user;
      // A user has one link for each platform, and an openID belongs to one person; if either is
      // taken, Bind answers false instead of refusing.
      const isFree =
        !social.some(link => link.OpenPlatformCode === OpenPlatformCode) && !ownerOf(call, OpenID);
      if (isFree && OpenID) social.push({ OpenPlatformCode, OpenID });
      return isFree && Boolean(OpenID);
    },
    'DELETE UnBind': call => unlink(call, call.query.get('openID')),
    'DELETE Delete': call => unlink(call, call.id),
  };
}

/**
 * Taking `user` out of the call is the check itself: its getter throws a 401 without a sign-in.
 */
const forUsers: Handler = ({ user }) => Boolean(user);

export const account: Controllers = {
  'OAuth2/Authorization': {
    'GET access_token': call => {
      checkClient(call.query);
      const grant = grants[call.query.get('grant_type') ?? ''];
      if (!grant) throw new Refusal('不支持的授权方式');
      return grant(call);
    },
    'POST access_token': call => issueToken(call.backend, byPassword(call)),
    'GET authorize': call => {
      checkClient(call.query);
      requireFixed(call.query, { response_type: 'mobile' });
      // Returns nothing, so the router answers with a 204.
      sendLoginCode(call, call.query.get('username'));
    },
  },
  'Login/Login': {
    'POST Login': call => {
      const AccessToken = issueToken(call.backend, byPassword(call));
      return { Token: AccessToken.id_token, AccessToken };
    },
  },
  'Authorization/LoginExt': {
    'GET IsWebAppUser': call => {
      requireToken(call);
      return Boolean(byMobile(call, call.query.get('mobile')));
    },
  },
  'OA/UserAuth': {
    'GET GetUserUnits': ({ user }) => user && [unit],
  },
  'Authorization/Index': {
    'GET GetCurrentUser': ({ user }) => userRecord(user),
    'GET GetEdit': call => {
      const person = requireOwn(call);
      return { Account: accountRecord(person), Positions: positions(person) };
    },
    'PUT PutAccount': changeAccount,
    'GET AccountAccess': ({ user }) => user.social,
    'PUT SendEditMobileCode': call => {
      // The password is asked for here, before the code is sent; EditMobile then relies on the
      // code alone.
      if (call.user.Password !== call.body.password) throw new Refusal('登录密码错误');
      sendMobileCode(call, call.body.mobile);
    },
    'PUT EditMobile': changeMobile,
    'PUT SendGuestResetPwd': call => sendResetCode(call, call.body.Mobile),
    'PUT GuestResetPwd': resetPassword,
    'PUT ResetPwd': ({ user, body }) => {
      // The old password stands in for the code that resetPassword asks for.
      if (user.Password !== body.OldPassword) throw new Refusal('原密码错误');
      user.Password = checkNewPassword(user, body);
      return true;
    },
  },
  'Authorization/UserProfile': {
    'GET Get': profile,
    'POST UploadAvatar': takeAvatar,
    'POST Post': forUsers,
    'POST CancelPost': forUsers,
  },
  'Wechat/Index': socialController('Wechat'),
  'QQ/Index': socialController('QQ'),
  'Weibo/Index': socialController('Weibo'),
  'SMS/Index': {
    'GET SendLoginCode': call => sendLoginCode(call, call.query.get('mobile')),
    'GET SendVerifyCode': call => sendLoginCode(call, call.query.get('mobile')),
    'GET SendResetCode': call => sendResetCode(call, call.query.get('mobile')),
    'GET SendBindCode': call => sendMobileCode(call, call.query.get('mobile')),
    'POST Regist': () => {
      throw new Refusal('账号由管理员开通');
    },
    'POST RestPassword': resetPassword,
    'POST BindMobile': changeMobile,
  },
  'Operation/Operation': { 'POST Share': forUsers, 'POST AddAnalysis': forUsers },
  'MobileApi/AppLoyalty': {
    ...Object.fromEntries(
      ['RegisterLogin', 'BindWeChat', 'BindQQ', 'BindWeibo', 'ThirdShare'].map(action => [
        `GET ${action}`,
        forUsers,
      ]),
    ),
    'GET PerfectInformation': ({ user, query }) => user && Number(asked(query, 'percent')) > 0,
  },
};
