import { currentUser } from '@/api/account/currentUser';
import { VisitNamespace, type VisitPlan, type VisitTemplate } from '@/api/visits/records';
import { visitDataService, visitPlanService } from '@/api/visits/services';
import { defineModel } from '@/framework/defineModel';
import type { Id } from '@/framework/http/HttpService';
import { load } from '@/framework/load';
import { findProject, handleVisitPlan, tempProject } from './planEffects';

export interface InterviewRegisterState {
  CustomerName?: string;
  /** The user's plans for this customer that no visit belongs to yet. */
  relatePlans?: VisitPlan[];
  selectedRelatePlanID?: number;
  templates?: VisitTemplate[];
  selectedTemplateID?: number;
}

/** A visit that has been made. */
export const interviewregister = defineModel<InterviewRegisterState>(VisitNamespace.interviewregister)({
  getAllRelatePlans: load('relatePlans', ({ data: CustomerID }: { data: Id }) =>
    visitPlanService.getAll({ CustomerID, OperatorID: currentUser.id, IsRegisterVisitSearch: true }),
  ),

  /** The plan knows the customer's name as it is now. */
  getVisitPlan: load('CustomerName', async ({ data: id }: { data: Id }, { getState }) => {
    const { CustomerName } = await visitPlanService.get(id);
    return CustomerName ?? getState().get('CustomerName');
  }),

  getAllTemplate: load('templates', () => visitDataService.getAllTemplate()),

  handleVisitPlan: handleVisitPlan(VisitNamespace.interviewregisterchange),
  tempProject,
  findProject,
});
