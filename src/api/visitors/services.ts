/*
 * Reaches the server for visits and for the applications of people who work in the park for a
 * period. The latter need nothing beyond what HttpService offers.
 */
import { getSingleton } from '@/framework/getSingleton';
import { HttpService, type Id, recordAction } from '@/framework/http/HttpService';
import type { PermanentApplication, VisitorAuditRequest } from './records';

class VisitorService extends HttpService {
  constructor() {
    super('Q7415PersonnelManage/Q7415Visitor');
  }

  syncVisitorAuth(FlowStateID: Id) {
    return this.httpGet('SyncVisitorAuth', { params: { FlowStateID } });
  }

  /** Answers what the code of a visitor says. */
  getVisitorQRCode(FlowStateID: Id, PicNo: Id): Promise<string> {
    return this.httpGet('GetVisitorQRCode', { params: { FlowStateID, PicNo } });
  }

  /**
   * FlowStateID names the record and stays in the body as well. AuditStatus can only be 1, so this
   * method admits visitors but cannot refuse them.
   */
  audit(request: VisitorAuditRequest) {
    return this.httpPut(recordAction('Audit', request.FlowStateID), request);
  }
}

class PermanentStaffAuditService extends HttpService<PermanentApplication> {
  constructor() {
    super('Q7415PersonnelManage/Q7415PermanentStaffAuditRecord');
  }
}

export const visitorService = getSingleton(VisitorService);
export const permanentStaffAuditService = getSingleton(PermanentStaffAuditService);
