/*
 * Reads, writes and chases the periodic reports on rental projects. The period lists tell who has
 * reported and who has not; a PeriodQuery then fetches a single report together with the one
 * before it and the tracks of the period. That same WeeklyMaintainVM is what post and put take
 * back. Requests carry the options made by ofUnit, and nothing is kept between calls.
 */
import { getSingleton } from '@/framework/getSingleton';
import { HttpService, type Id, recordAction } from '@/framework/http/HttpService';
import { ofUnit } from '../account/currentUser';
import type {
  MonthWeekData,
  Reporter,
  ReportersOfPeriod,
  ReportWeek,
  WeeklyMaintainVM,
} from './weeklyRecords';

/** One period, and whose report of it; one's own where no ID is given. */
export interface PeriodQuery {
  MonthT: number | string;
  YearT: number | string;
  WeekNumber: number;
  StartDate: string;
  EndDate: string;
  ID?: Id;
}

export interface MonthQuery {
  /** Two digits. */
  MonthT: string;
  YearT: string;
  /**
   * Either true or left out; the type does not allow false.
   */
  IsMerchantsManager?: true;
}

export interface Reminder {
  YearT: number;
  WeekNumber: number;
  /**
   * Same element type as the list in ReportersOfPeriod, so that list can be passed on as it came.
   * It is readonly because sending does not change it.
   */
  UnSubmitProjectWeeklyList: readonly Reporter[];
  StartDate: string;
  endDate: string;
}

class WeeklyReportService extends HttpService {
  constructor() {
    super('RentalProject/RentalProjectWeekly');
  }

  getWeek(query: { StartDate: string; YearT?: number }): Promise<{ WeekData?: ReportersOfPeriod[] }> {
    return this.httpGet('GetWeek', ofUnit(query));
  }

  getMonth(query: MonthQuery): Promise<MonthWeekData> {
    return this.httpGet('GetMonth', ofUnit(query));
  }

  batchRemind(body: Reminder) {
    return this.httpPost('BatchRemind', body, ofUnit());
  }

  getWeeklyMaintainVM(query: PeriodQuery): Promise<WeeklyMaintainVM> {
    return this.httpGet('GetWeeklyMaintainVM', ofUnit(query));
  }

  /**
   * A ReportWeek holds the values that a PeriodQuery needs, but its Year and Month are called
   * YearT and MonthT there.
   */
  GetCurrentDate(query: { YearT: number }): Promise<ReportWeek[]> {
    return this.httpGetList('GetCurrentDate', ofUnit(query));
  }

  /** Managers read the reports of others and write none. */
  getIsManager(): Promise<{ IsManager: boolean }> {
    return this.httpGet('GetIsManager', ofUnit());
  }

  readWeekly(id: Id) {
    return this.httpGet(recordAction('ReadWeekly', id), ofUnit());
  }

  /**
   * Overridden just to add ofUnit(); a plain inherited post would go out without these options.
   * The same holds for put.
   */
  override post(report: WeeklyMaintainVM) {
    return super.post(report, ofUnit());
  }

  override put(id: Id, report: WeeklyMaintainVM) {
    return super.put(id, report, ofUnit());
  }
}

export const weeklyReportService = getSingleton(WeeklyReportService);
/** The name by which the pages of the weekly reports know it. */
export const rentalProjectWeeklyService = weeklyReportService;
