// No page uses this.
import { VisitNamespace, type VisitPlan } from '@/api/visits/records';
import { visitPlanService } from '@/api/visits/services';
import { defineModel } from '@/framework/defineModel';
import type { Id } from '@/framework/http/HttpService';
import { load } from '@/framework/load';
import { handleVisitPlan, type PlanChange } from './planEffects';

/** The plan itself, and what is to change. */
export interface InterviewRegisterChangeState extends Partial<VisitPlan>, PlanChange {}

/**
 * The plan's fields lie flat in this state, beside `ChangePlanDate` and `Description`. The
 * `handleVisitPlan` of `interviewregister` reads those two from this namespace as well, not from
 * its own, so renaming or moving them here affects both models.
 */
export const interviewregisterchange = defineModel<InterviewRegisterChangeState>(
  VisitNamespace.interviewregisterchange,
)({
  initPage: ({ data: id }: { data: Id }, { put }) => {
    void put(interviewregisterchange.init());
    void put(interviewregisterchange.getVisitPlan(id));
  },
  getVisitPlan: load(['ID'], ({ data: id }: { data: Id }) => visitPlanService.get(id)),
  handleVisitPlan: handleVisitPlan(VisitNamespace.interviewregisterchange),
});
