// No page uses this.
import { VisitNamespace, type VisitPlan } from '@/api/visits/records';
import { visitPlanService } from '@/api/visits/services';
import { defineModel } from '@/framework/defineModel';
import type { Id } from '@/framework/http/HttpService';
import { load } from '@/framework/load';

export interface InterviewPlanAuditState {
  planDetail?: VisitPlan;
}

/** A plan whose change or cancellation somebody decides on. */
export const interviewplanAudit = defineModel<InterviewPlanAuditState>(VisitNamespace.interviewplanAudit)({
  // Neither put is awaited, so this effect ends before the plan has arrived, and `planDetail` has
  // to be read as possibly undefined.
  initPage: ({ data: id }: { data: Id }, { put }) => {
    void put(interviewplanAudit.init());
    void put(interviewplanAudit.getVisitPlan(id));
  },
  getVisitPlan: load('planDetail', ({ data: id }: { data: Id }) => visitPlanService.get(id)),
  // Hands the service's answer back to whoever dispatched it and stores nothing, so `planDetail`
  // keeps what it held before.
  visitPlanAudit: ({ data }: { data: object }, { call }) => call(() => visitPlanService.visitPlanAudit(data)),
});
