/*
 * Gathers the services that several features share: members and their certificates, parks, tags,
 * pictures, sign-in days, loyalty and notification scenes. Most methods just name an action for
 * the inherited request methods; the behaviour worth knowing lies in three places. CommonService
 * turns failures into a message and undefined, the two member services each remember the signed-in
 * user in their own way, and TagService adds the stored park to its queries. Forgetting the user
 * at sign-out matters, since the next person may sign in without a reload.
 */
import { onSignOut } from '@/framework/application';
import { getSingleton } from '@/framework/getSingleton';
import { authProvider } from '@/framework/http/authProvider';
import type { RequestOptions } from '@/framework/http/HttpClient';
import { HttpService, type Id, recordAction } from '@/framework/http/HttpService';
import { toastError } from '@/framework/toastError';
import { ofUnit } from '../account/currentUser';
import type { LoginUser } from '../account/records';
import { SharedAnswer } from '../account/services';
import { AppLoyaltyService } from '../account/socialServices';
import { PictureService } from '../files/services';
import type { Member, Park, TagItem } from './records';

/**
 * Read anew at each call, so a change of park counts at once. Without a stored park parkID is
 * null, and the tag test expects an address without it.
 */
const storedPark = () => ({ parkID: localStorage.getItem('ParkID') });

/** Asks for a path as it is given, without the name of a controller before it. */
class PathService extends HttpService {
  /**
   * Replaces the step that turns an action into an address, so the caller has to give the
   * controller too, as in 'Customer/Index/GetSimple'.
   */
  override transformUrl(path = ''): string {
    return path;
  }
}

class CommonService extends PathService {
  /** Tells the user of a failure itself, and then answers undefined. */
  override async httpGet<R = unknown>(path: string, options?: RequestOptions): Promise<R> {
    try {
      // The await is needed: returning the bare promise would leave the try block before the
      // request fails, and the catch would never see the failure.
      return await super.httpGet(path, options);
    } catch (failure) {
      toastError(failure);
      // The cast hides undefined from the declared type. Callers of httpGet must allow for it
      // themselves, while commonGet states it in its return type.
      return undefined as R;
    }
  }

  commonGet<R = unknown>(path: string, params?: object): Promise<R | undefined> {
    // Goes through the override above, so a failure here ends as a message and undefined as well.
    return this.httpGet(path, this.resolveRequestParams(params));
  }
}

/** What can be asked and changed about members of a park. */
class AccountMemberService extends HttpService<Member> {
  private readonly user = new SharedAnswer<LoginUser>(true);

  constructor() {
    super('Member/Index');
  }

  /** Nobody, while nobody is signed in. */
  async getCurrentUser(): Promise<LoginUser | undefined> {
    // The check comes first, so that no request is sent for somebody who is not signed in.
    // Otherwise SharedAnswer is given the request as a function, to run when it needs an answer.
    return authProvider.isAnonymous ? undefined : this.user.get(() => this.httpGet('GetCurrentUser'));
  }

  clearCurrentUser(): void {
    this.user.forget();
  }

  getCertify(id: Id) {
    return this.httpGet(recordAction('GetCertify', id));
  }

  /**
   * Despite the name, the action asked for is GetCertifyPaged.
   */
  getStaffCertify(params?: object) {
    return this.httpGet('GetCertifyPaged', { params });
  }

  getCertifyDetail(id: Id) {
    return this.getCertify(id);
  }

  certifyUpdate(body: unknown) {
    return this.httpPut('CertifyUpdate', body);
  }

  certify(body: unknown) {
    return this.httpPost('Certify', body);
  }

  config(body: unknown) {
    return this.httpPut('config', body);
  }

  SendResetCode(mobile: string) {
    return this.httpGet('SendResetCode', { params: { mobile } });
  }
}

/**
 * Replaces the way its parent remembers the user. Both getCurrentUser and clearCurrentUser are
 * overridden, so the inherited SharedAnswer plays no part here; override one without the other and
 * clearing would miss the cache that is read.
 */
class MemberService extends AccountMemberService {
  private kept: { member?: LoginUser } = {};

  constructor() {
    super();
    // Registered once per instance, which is one reason to use the shared memberService and not to
    // construct another.
    onSignOut(() => this.clearCurrentUser());
  }

  override async getCurrentUser(): Promise<LoginUser> {
    // `clearCurrentUser` replaces the cache. An answer that comes after a sign-out still goes to the old one.
    const { kept } = this;
    // Just a finished answer is kept. Two calls made before the first answer each send a request,
    // and after a failure or a null answer the next call asks again. Unlike the parent, it does
    // not check for an anonymous user first.
    return (kept.member ??= await this.httpGet<LoginUser>('GetCurrentUser'));
  }

  override clearCurrentUser(): void {
    this.kept = {};
  }

  certifyCancel(body: unknown) {
    return this.httpPut('CertifyCancel', body);
  }

  GetUserInfo(params?: object) {
    return this.httpGet('GetUserInfo', { params });
  }
}

class CatalogueService extends HttpService {
  constructor() {
    super('Park/Catalogue');
  }

  /**
   * The code becomes part of the action here; getCatalogueWithCode asks the same action with query
   * values.
   */
  getCateByCode(code: string) {
    return this.httpGet(recordAction('GetByCode', code));
  }

  getCatalogueWithCode(params?: object) {
    return this.httpGet('GetByCode', { params });
  }

  /** The parks that the user may use for one kind of record. */
  getAllParks(query: { BindTableName: string; Authorized: boolean }): Promise<Park[]> {
    return this.httpGetList('getAllParks', ofUnit(query));
  }
}

class PictureCleanupService extends PictureService {
  /** Deletes the pictures of one category of one record. */
  override deleteAll(params: { BindTableName: string; BindTableID: Id; CustomType: Id }) {
    // The three values are sent in the query, not in a body, and together they limit what is
    // deleted, so all are required by the type.
    return this.httpDelete('DeleteAll', { params });
  }
}

class TagService extends HttpService<TagItem> {
  constructor() {
    super('Tag/Index');
  }

  getTagByTagClass(tagClass: string): Promise<TagItem[]> {
    const params = { tagClass, ...storedPark() };
    return this.httpGetList('GetTagByTagClass', { params });
  }

  /** The tags of several classes, whose codes are joined by ",", under their class codes. */
  getTagMutiple(params: { tagClass: string; unitID?: Id | null }): Promise<Record<string, TagItem[]>> {
    // The caller's values are spread last and so win over the stored park. With park 3 and
    // tagClass 'A,B' the query has parkID 3 and tagClass 'A,B', and the answer is read as
    // result['A'] and result['B'].
    return this.httpGet('GetTagByTagClasses', { params: { ...storedPark(), ...params } });
  }
}

class TagGroupService extends HttpService {
  constructor() {
    super('Tag/TagGroup');
  }

  getTagGroups(params?: object) {
    return this.httpGet('GetTagGroups', { params });
  }
}

class DailyCheckService extends HttpService {
  constructor() {
    super('Member/DailyCheck');
  }

  getIntegralSign() {
    return this.httpGet('IntegralSign');
  }

  getIsSign() {
    return this.httpGet('IsSign');
  }

  getSignDay(params?: object) {
    return this.httpGet('GetSignDay', { params });
  }

  getContinuitySignDay() {
    return this.httpGet('ContinuitySignDay');
  }
}

class LoyaltyService extends HttpService {
  constructor() {
    super('Loyalty/Index');
  }

  getOperates(params?: object) {
    return this.httpGet('GetOperates', { params });
  }

  getOperatesByMonth(params?: object) {
    return this.httpGet('GetOperatesByMonth', { params });
  }

  /**
   * Uses the inherited get by ID, so it has no action name of its own.
   */
  getLoyal(id: Id) {
    return this.get(id);
  }

  getConfig(params?: object) {
    return this.httpGet('GetConfig', { params });
  }

  getUserLoyalty(params?: object) {
    return this.httpGet('GetUserLoyalty', { params });
  }
}

class LoyaltyEventService extends HttpService {
  constructor() {
    super('Loyalty/Event');
  }

  getetEventStatistic(params?: object) {
    return this.httpGet('GetEventStatistic', { params });
  }

  getIntergralRulue(params?: object) {
    // The action is GetEventsByCategory; the method's name does not show it.
    return this.httpGet('GetEventsByCategory', { params });
  }
}

/**
 * Adds nothing to AppLoyaltyService; it gives this module a class of its own to make an instance
 * from.
 */
class MemberLoyaltyService extends AppLoyaltyService {}

class CertifyService extends HttpService {
  constructor() {
    super('Member/Certify');
  }

  CertifyUntying({ certifyID }: { certifyID: Id }) {
    // A PUT to an action called Delete, with the ID in the action and no body; it is not an HTTP
    // DELETE.
    return this.httpPut(recordAction('Delete', certifyID));
  }

  CertifyChangeInfo(record: { ID: Id }) {
    // The ID picks the record in the address and also stays in the body, as the whole record is
    // sent.
    return this.put(record.ID, record);
  }
}

class SceneService extends HttpService {
  constructor() {
    super('Notification/Scene');
  }

  getAllScene(params?: object) {
    return this.getAll(params);
  }

  take(body: unknown) {
    return this.httpPost('Take', body);
  }

  cancelTake(body: unknown) {
    return this.httpPost('CancelTake', body);
  }

  getAllTake(id: Id) {
    // The action is GetAllScene with an ID, while the method getAllScene uses the inherited
    // getAll. Mind the crossed names when changing either.
    return this.httpGet(recordAction('GetAllScene', id));
  }
}

export const pathService = getSingleton(PathService);
export const commonService = getSingleton(CommonService);
/**
 * memberService and accountMemberService remember the user separately: clearCurrentUser on one
 * leaves the other's answer in place.
 */
export const memberService = getSingleton(MemberService);
export const accountMemberService = getSingleton(AccountMemberService);
export const catalogueService = getSingleton(CatalogueService);
export const pictureCleanupService = getSingleton(PictureCleanupService);
export const tagService = getSingleton(TagService);
export const tagGroupService = getSingleton(TagGroupService);
export const dailyCheckService = getSingleton(DailyCheckService);
export const loyaltyService = getSingleton(LoyaltyService);
export const loyaltyEventService = getSingleton(LoyaltyEventService);
export const certifyService = getSingleton(CertifyService);
export const sceneService = getSingleton(SceneService);
export const memberLoyaltyService = getSingleton(MemberLoyaltyService);
