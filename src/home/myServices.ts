/*
 * Gives the app its services for favorites, app versions, invoices and weekly reports. Each class
 * hands its path to `HttpService` and adds at most a few named requests to what it inherits. The
 * instances exported at the end come from `getSingleton` and are what other code should use.
 */
import { getSingleton } from '@/framework/getSingleton';
import { HttpService, type Id, type PagedQuery, type PagedResult } from '@/framework/http/HttpService';
import type { AppVersionInfo, FavoriteItem, FavoriteType } from './myRecords';

class FavoritesService extends HttpService<FavoriteItem> {
  constructor() {
    super('Favorites/Index');
  }

  getCollectionType(): Promise<FavoriteType[]> {
    return this.httpGet('GetFavoritesType');
  }

  getFollows(params: PagedQuery): Promise<PagedResult<FavoriteItem>> {
    return this.httpGet('GetPaged', { params });
  }

  /**
   * A name of its own for the inherited `delete`.
   */
  deleteCollection(id: Id) {
    return this.delete(id);
  }
}

/**
 * Goes into the query of the request as it is, and each field may be left out.
 */
export interface VersionQuery {
  typeID?: number;
  EditionTypeID?: number;
  UpdateTypeID?: number;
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

/**
 * Adds only the path; its requests are the inherited ones.
 */
class InvoiceService extends HttpService {
  constructor() {
    super('Bill/Invoice');
  }
}

class WeeklyReportService extends HttpService {
  constructor() {
    super('RentalProject/RentalProjectWeekly');
  }

  /** Managers read the reports of others and write none. */
  getIsManager(): Promise<{ IsManager: boolean }> {
    // The unit is read at each call and not in the constructor, because the shared instance
    // outlives a change of the stored one.
    return this.httpGet('GetIsManager', { headers: { UnitID: localStorage.getItem('UnitID') ?? '' } });
  }
}

export const favoritesService = getSingleton(FavoritesService);
export const appVersionService = getSingleton(AppVersionService);
export const invoiceService = getSingleton(InvoiceService);
export const weeklyReportService = getSingleton(WeeklyReportService);
