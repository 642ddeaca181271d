/*
 * Reaches the server for visit plans and for what the visits have brought. Each method shown hands
 * the result of ofUnit to HttpService as request options, and inherited methods are overridden for
 * just that purpose. A new method has to pass it too, or its request goes out without it.
 */
import { getSingleton } from '@/framework/getSingleton';
import {
  HttpService,
  type Id,
  type PagedQuery,
  type PagedResult,
  recordAction,
} from '@/framework/http/HttpService';
import { ofUnit } from '../account/currentUser';
import type { CalendarDay, VisitFrequency, VisitPlan, VisitRecord, VisitTemplate } from './records';

class VisitPlanService extends HttpService<VisitPlan> {
  constructor() {
    super('Visit/Index');
  }

  /**
   * The query goes through ofUnit, which makes the options from it; there is no separate argument
   * for it.
   */
  getVisitPage(query?: PagedQuery): Promise<PagedResult<VisitPlan>> {
    return this.httpGetPage('GetPaged', ofUnit(query));
  }

  getCalendar(query?: object): Promise<CalendarDay[]> {
    return this.httpGetList('GetCalendar', ofUnit(query));
  }

  getStatistics() {
    return this.httpGet('GetStatistics', ofUnit());
  }

  /** Whether the user leads the department that looks after customers. */
  isServiceDeptManager(): Promise<boolean> {
    return this.httpGet('IsServiceDeptManager', ofUnit());
  }

  cancelPlan(id: Id, body: { Description?: string }) {
    return this.httpPut(recordAction('CancelPlan', id), body, ofUnit());
  }

  /**
   * The empty object fills the place of the body. Without it the options would be sent as the
   * body.
   */
  join(id: Id) {
    return this.httpPut(recordAction('Join', id), {}, ofUnit());
  }

  quit(id: Id) {
    return this.httpPut(recordAction('Quit', id), {}, ofUnit());
  }

  visitPlanAudit(body: unknown) {
    return this.httpPost('VisitPlanAudit', body, ofUnit());
  }

  override post(plan: Partial<VisitPlan>) {
    return super.post(plan, ofUnit());
  }

  override put(id: Id, body: { PlanDate?: string; Description?: string }) {
    return super.put(id, body, ofUnit());
  }

  /**
   * Here the query has an argument of its own, so ofUnit is called without it.
   */
  override getAll(query?: object) {
    return super.getAll(query, ofUnit());
  }
}

class VisitDataService extends HttpService<VisitRecord> {
  constructor() {
    super('Visit/Visit');
  }

  /** The customers to visit. */
  getCustomerPage(query?: PagedQuery): Promise<PagedResult> {
    return this.httpGetPage('GetPaged', ofUnit(query));
  }

  getAllTemplate(): Promise<VisitTemplate[]> {
    return this.httpGetList('GetAllTemplate', ofUnit());
  }

  getVistFrequencys(): Promise<VisitFrequency[]> {
    return this.httpGetList('GetVistFrequencys', ofUnit());
  }

  override getAll(query?: object) {
    return super.getAll(query, ofUnit());
  }
}

/**
 * Created when the module loads, hence below the classes.
 */
export const visitPlanService = getSingleton(VisitPlanService);
export const visitDataService = getSingleton(VisitDataService);
