/*
 * Calls the server for what the home pages show: messages, notices, waiting process items,
 * banners, parks, favorites and app versions. A class binds one controller path, and its methods
 * pass an action and parameters to the HttpService helpers, which return plain answers, lists or
 * pages. Three separate controllers deal with notifications, and methods of the same name on them
 * differ in action, parameters and result. The classes are private to the module, so callers share
 * the instances exported at the end.
 */
import { AttachService } from '@/api/files/services';
import { catalogueService } from '@/api/shared/services';
import type { StatisticsDateType } from '@/api/workorder/records';
import { getSingleton } from '@/framework/getSingleton';
import { HttpService, type Id, type PagedQuery, type PagedResult } from '@/framework/http/HttpService';
import type {
  AppVersionInfo,
  Banner,
  FaceCheckAnswer,
  FaceCheckQuery,
  FavoriteItem,
  FavoriteType,
  MenuSwitch,
  NoticeReading,
  NotificationItem,
  NotificationSceneItem,
  Park,
  ParkNotice,
  ProcessCount,
  ProcessItem,
  VersionQuery,
} from './records';

class NotificationService extends HttpService<NotificationItem> {
  constructor() {
    super('Notification/Index');
  }

  /**
   * The id goes into the query and the body is null, so nothing has to be built for the POST.
   */
  readNotification(deliveryID: Id) {
    return this.httpPost('Read', null, { params: { deliveryID } });
  }

  /**
   * Both values are query parameters. Leaving out sceneID applies the default, so the key is never
   * undefined.
   */
  readAllNotification({ notificationType, sceneID = '' }: { notificationType: number; sceneID?: Id }) {
    return this.httpPost('ReadAll', null, { params: { notificationType, sceneID } });
  }

  getScene(params?: object) {
    return this.httpGet('GetScene', { params });
  }

  /**
   * Returns the answer of GetPaged as it comes, so the caller has to read the count out of it. The
   * method of the same name in NoticeService is typed as a bare number.
   */
  getNotificationCount(params?: object) {
    return this.httpGet('GetPaged', { params });
  }

  deleteNotification(id: Id) {
    return this.delete(id);
  }
}

class ProcessCenterService extends HttpService {
  constructor() {
    super('ProcessCenter/ProcessCenter');
  }

  /**
   * AccountID has to be passed, if only as null, whereas getProcessList lets callers leave it out.
   */
  getProcessCountList(params: {
    AccountID: Id | null;
    DateType?: StatisticsDateType;
    OrderTypeID?: number;
  }): Promise<ProcessCount[]> {
    return this.httpGetList('GetProcessCountList', { params });
  }

  /**
   * IsDue is either 1 or absent; the type admits no 0 or false for switching the filter off.
   */
  getProcessList(
    params: PagedQuery & { AccountID?: Id | null; OrderTypeID?: number; Status?: number; IsDue?: 1 },
  ): Promise<PagedResult<ProcessItem>> {
    return this.httpGetPage('GetProcessList', { params });
  }

  getControlMenuList(): Promise<MenuSwitch[]> {
    return this.httpGetList('GetControlMenuList');
  }

  /**
   * A refused photo is an ordinary answer, not a rejected promise. Callers must compare code with
   * 200 before they go on, and can show message otherwise.
   */
  faceCheck(body: FaceCheckQuery): Promise<FaceCheckAnswer> {
    return this.httpPost('FaceCheck', body);
  }

  getCustomerName(): Promise<string> {
    return this.httpGet('GetCustomerName');
  }

  /** The names of the users who have a role. */
  getRoleUsers(code: string): Promise<string[]> {
    // A null answer gives an empty list, so a role without users needs no special case.
    return this.httpGetList('GetRoleUsers', { params: { code } });
  }
}

class NoticeService extends HttpService {
  constructor() {
    super('Notice/Index');
  }

  getALLNotificationList(params?: PagedQuery): Promise<PagedResult> {
    return this.httpGetPage('GetAll', { params });
  }

  getNoticeDetailsAction(params?: object) {
    return this.httpGet('Get', { params });
  }

  /**
   * Pages through records of the same shape that readNotification posts.
   */
  getNoticeDetailsViewsAction(params?: PagedQuery): Promise<PagedResult<NoticeReading>> {
    return this.httpGetPage('GetAllBrowser', { params });
  }

  /**
   * The record is sent as given, so the caller fills in the reader, the time and the id of the
   * notice.
   */
  readNotification(record: NoticeReading) {
    return this.httpPost('PostBrowser', record);
  }

  getNotificationCount(params?: object): Promise<number> {
    return this.httpGet('GetBrowserCount', { params });
  }

  /**
   * The argument's name is the query key, here with a capital N, where NotificationService sends
   * notificationType. Renaming it changes the request.
   */
  readAllNotification(NotificationType: number) {
    return this.httpPost('RealAll', null, { params: { NotificationType } });
  }
}

/**
 * Adds only the path. The type argument makes the inherited calls return ParkNotice records; the
 * banner and park services below work the same way.
 */
class NoticeAnnouncementService extends HttpService<ParkNotice> {
  constructor() {
    super('Q7415SystemManage/Q7415NoticeAnnouncement');
  }
}

class BannerPictureService extends HttpService<Banner> {
  constructor() {
    super('Q7415SystemManage/Q7415BannerPictures');
  }
}

class ParkService extends HttpService<Park> {
  constructor() {
    super('Park/Index');
  }
}

/**
 * Of the actions that come in pairs, Take and CancelTake are POSTs with a body, while NoDisturb,
 * Top and their counterparts are GETs with query parameters. The prefix of a method's name tells
 * the verb, not whether it merely reads.
 */
class OaNotificationService extends HttpService {
  constructor() {
    super('OA/Notification');
  }

  getAllScene(): Promise<NotificationSceneItem[]> {
    return this.httpGetList('GetAllScene');
  }

  getNotificationMain(params?: object): Promise<NotificationSceneItem[]> {
    return this.httpGetList('GetNotificationMain', { params });
  }

  postTake(body: unknown) {
    return this.httpPost('Take', body);
  }

  postCancelTake(body: unknown) {
    return this.httpPost('CancelTake', body);
  }

  getRemove(params?: object) {
    return this.httpGet('Remove', { params });
  }

  getNoDisturb(params?: object) {
    return this.httpGet('NoDisturb', { params });
  }

  getCancelNoDisturb(params?: object) {
    return this.httpGet('CancelNoDisturb', { params });
  }

  getTop(params?: object) {
    return this.httpGet('Top', { params });
  }

  getCancelTop(params?: object) {
    return this.httpGet('CancelTop', { params });
  }

  getDetailList(params?: PagedQuery): Promise<PagedResult<NotificationItem>> {
    return this.httpGetPage('Get', { params });
  }

  getSearch(params: { Key: string }): Promise<NotificationSceneItem[]> {
    return this.httpGetList('GetSearch', { params });
  }

  /** The server deletes a message on a GET. */
  override delete(deliveryID: Id) {
    // Replaces the inherited delete, so code that calls delete on this service sends a GET with
    // deliveryID in the query.
    return this.httpGet('Delete', { params: { deliveryID } });
  }
}

/**
 * Has no constructor and therefore keeps the controller path of AttachService.
 */
class AttachmentListService extends AttachService {
  getAttachmentList(params: { BindTableName: string; BindTableID: Id; CustomType?: number }) {
    // The inherited getAll does the work; this method only demands the table and the record id
    // from its callers.
    return this.getAll(params);
  }
}

class FavoritesService extends HttpService<FavoriteItem> {
  constructor() {
    super('Favorites/Index');
  }

  getCollectionType(): Promise<FavoriteType[]> {
    return this.httpGetList('GetFavoritesType');
  }

  /**
   * Reads the marked records page by page, while getCollectionType lists the kinds they fall into.
   */
  getFollows(params: PagedQuery): Promise<PagedResult<FavoriteItem>> {
    return this.httpGetPage('GetPaged', { params });
  }

  deleteCollection(id: Id) {
    return this.delete(id);
  }
}

class AppVersionService extends HttpService {
  constructor() {
    super('MobileApp/AppVersion');
  }

  /** The newest published version. */
  getAppVersion(params: VersionQuery): Promise<AppVersionInfo> {
    return this.httpGet('GetNewVersion', { params });
  }
}

export const notificationService = getSingleton(NotificationService);
export const processCenterService = getSingleton(ProcessCenterService);
export const noticeService = getSingleton(NoticeService);
export const noticeAnnouncementService = getSingleton(NoticeAnnouncementService);
export const bannerPictureService = getSingleton(BannerPictureService);
export const parkService = getSingleton(ParkService);
export const oaNotificationService = getSingleton(OaNotificationService);
export const attachmentListService = getSingleton(AttachmentListService);
/**
 * Another name for the shared instance, not a second one, so whatever that object holds is common
 * to both names.
 */
export const parkCatalogueService = catalogueService;
export const favoritesService = getSingleton(FavoritesService);
export const appVersionService = getSingleton(AppVersionService);
