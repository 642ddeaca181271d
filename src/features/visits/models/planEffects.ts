import type { ProjectAnswer, ProjectRecord } from '@/api/approvals/records';
import { flowProcessService } from '@/api/approvals/services';
import type { VisitNamespace } from '@/api/visits/records';
import { visitPlanService } from '@/api/visits/services';
import type { Id } from '@/framework/http/HttpService';
import type { EffectTools } from '@/framework/models';

/** What people enter to change a plan or to cancel it. */
export interface PlanChange {
  ChangePlanDate?: string;
  Description?: string;
}

interface Handled {
  data: { id: Id; isChange?: boolean };
}

/** Changes or cancels a plan, with what stands in the state of a model. */
export const handleVisitPlan =
  (namespace: VisitNamespace) =>
  async ({ data: { id, isChange } }: Handled, { call, select }: EffectTools): Promise<void> => {
    const { ChangePlanDate: PlanDate, Description }: PlanChange = select(all => all[namespace]).toObject();
    await (isChange
      ? call(() => visitPlanService.put(id, { PlanDate, Description }))
      : call(() => visitPlanService.cancelPlan(id, { Description })));
  };

interface Visit {
  data: ProjectRecord;
}

/** Keeps the form of a visit. It goes to nobody. */
export const tempProject = (
  { data: { Project, Flow } }: Visit,
  { call }: EffectTools,
): Promise<ProjectAnswer> =>
  call(() =>
    flowProcessService.tempProject({
      ProjectID: Project.ID,
      Device: 'APP',
      Status: 10,
      FormData: JSON.stringify(Flow.Form),
    }),
  );

/** After a lost answer: the visit, if the server has it with all that stands in its form now. */
export const findProject = async (
  { data: { Project, Flow } }: Visit,
  { call }: EffectTools,
): Promise<ProjectAnswer | undefined> => {
  const kept = await call(() => flowProcessService.getProject({ ProjectID: Project.ID }));
  return kept.Project.FormData === JSON.stringify(Flow.Form) ? kept : undefined;
};
