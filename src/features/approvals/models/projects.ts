import { currentUser } from '@/api/account/currentUser';
import type { ProjectAnswer, ProjectRecord, ProjectSendPayload, TaskLogs } from '@/api/approvals/records';
import { flowProcessService, workFlowIndexService } from '@/api/approvals/services';
import type { FlowVariable } from '@/api/flowstate/records';
import type { SourceRequest } from '@/api/flowstate/services';
import { listEffects } from '@/features/flowstate/models/lists';
import { handledByOthers, isWaiting, type RequestKind } from '@/features/flowstate/models/sendStep';
import type { OpenForm } from '@/forms/OpenForm';
import { addUrlVariables } from '@/forms/variables';
import type { Id } from '@/framework/http/HttpService';
import type { EffectTools } from '@/framework/models';

/** How requests go to people by name, at the interface for projects. */
export const projects: RequestKind<ProjectSendPayload, ProjectAnswer> = {
  id: 'ProjectID',
  getRoutes: (query, name) => {
    const { ProjectID, FormData, ...more } = query;
    // A search names the request otherwise.
    const search = name && { ...more, projectID: ProjectID!, formData: FormData, key: name };
    return flowProcessService.getProjectRoutes(search || query);
  },
  getRecord: query => flowProcessService.getProject(query as { ProjectID: number }),
  send: payload => flowProcessService.sendProject(payload),
  nobody: [],
};

export const projectLists = listEffects((source: SourceRequest) =>
  source.DataSource.IsPage ? flowProcessService.execPageSql(source) : flowProcessService.execSql(source),
);

/** How the log says that somebody has decided for a request, or to send it back. */
const [passed, returned] = [-10, -40];

/** Whether the user was the one, or one of those, who decided so at a node when the request was there last. */
function hasDecided(
  { ProjectTaskWriteLogs: steps = [] }: TaskLogs,
  decision: number,
  node?: string,
): boolean {
  let isThere = false;
  for (const { CurNode, CurUser, Status } of [...steps].reverse()) {
    if (CurNode === node) {
      if (CurUser === currentUser.name && Status === decision) return true;
      isThere = true;
    } else if (isThere) return false;
  }
  return !isThere;
}

/**
 * After a lost answer: the request, if the user has sent it on, or back. Others that were asked, too, may have been
 * faster, or the user himself has decided otherwise on another device.
 */
export async function findSent(
  { data: form, isReturn }: { data: OpenForm; isReturn?: boolean },
  { call }: EffectTools,
): Promise<ProjectAnswer | undefined> {
  const { Project, CurrentNode } = form.record as ProjectRecord;
  const fresh = await call(projects.getRecord, { ProjectID: Project.ID });
  if (isWaiting(form, fresh)) return undefined;
  const logs = !form.isNew && (await call(workFlowIndexService.getTaskLogs, Project.ID));
  if (logs && !hasDecided(logs, isReturn ? returned : passed, CurrentNode?.NodeName)) throw handledByOthers();
  return fresh as ProjectRecord;
}

export const askVariables = (ProjectID: Id) => flowProcessService.getProjectVariables({ ProjectID, Key: '' });

/** What a form can name: the server's variables, the parameters of an address, and the request itself. */
export const namedIn = (variables: FlowVariable[], { Project, Flow }: ProjectRecord, address = '') =>
  addUrlVariables(variables, address, { ProjectID: Project.ID, FlowID: Flow.FlowID });
