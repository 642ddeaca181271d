/*
 * Reads and changes shift plans: the people of a group, their shifts day by day, and the audit of
 * a planned period. Paged reads wrap the caller's query as { params }, and single records are
 * addressed by an ID inside the action. No request here goes through ofUnit, unlike those of the
 * project and room services. The shifts themselves are kept by a second controller with plain
 * inherited methods.
 */
import { getSingleton } from '@/framework/getSingleton';
import {
  HttpService,
  type Id,
  type PagedQuery,
  type PagedResult,
  recordAction,
} from '@/framework/http/HttpService';
import type {
  ClassSet,
  PersonalShedule,
  SheduleChange,
  SheduleDecision,
  SheduleGroupAccount,
  SheduleLog,
  SheduleRecord,
  SheduleSet,
} from './records';

class SheduleSetService extends HttpService {
  constructor() {
    super('Q7415SheduleSet/Q7415SheduleSet');
  }

  GetSheduleGroupAccountPaged(params: PagedQuery): Promise<PagedResult<SheduleGroupAccount>> {
    return this.httpGetPage('GetSheduleGroupAccountPaged', { params });
  }

  /** The rows of the list belong together: what the first leaves open stands in a later one, at the same place. */
  GetSheduleRecordPaged(params: PagedQuery): Promise<PagedResult<{ List?: SheduleRecord[][] }>> {
    return this.httpGetPage('GetSheduleRecordPaged', { params });
  }

  /**
   * The ID is sent twice, in the action and within the body, because the whole change is passed
   * on. Taking both from one object keeps them equal; audit does the same.
   */
  ModifySheduleRecord(change: SheduleChange): Promise<unknown> {
    return this.httpPut(recordAction('ModifySheduleRecord', change.ID), change);
  }

  getSheduleSet(id: Id): Promise<SheduleSet> {
    return this.httpGetRecord(recordAction('GetSheduleSet', id));
  }

  getSheduleLogs(id: Id): Promise<SheduleLog[]> {
    return this.httpGetList(recordAction('GetSheduleLogs', id));
  }

  /**
   * Pages by person: an item is one PersonalShedule whose RecordList holds the days, and that list
   * may be absent.
   */
  getSheduleRecordDetailPaged(params: PagedQuery): Promise<PagedResult<PersonalShedule>> {
    return this.httpGetPage('GetSheduleRecordDetailPaged', { params });
  }

  audit(decision: SheduleDecision): Promise<unknown> {
    return this.httpPut(recordAction('Audit', decision.ID), decision);
  }
}

/**
 * The type argument makes the inherited methods work with ClassSet records.
 */
class ClassSetService extends HttpService<ClassSet> {
  constructor() {
    super('Q7415SheduleSet/Q7415ClassSet');
  }
}

export const sheduleSetService = getSingleton(SheduleSetService);
export const classSetService = getSingleton(ClassSetService);
