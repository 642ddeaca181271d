import type { ProjectAnswer, ProjectRecord, ProjectSendPayload } from '@/api/approvals/records';
import { flowProcessService } from '@/api/approvals/services';
import type { SourceRequest } from '@/api/flowstate/services';
import { listEffects } from '@/features/flowstate/models/lists';
import type { RequestKind } from '@/features/flowstate/models/sendStep';
import { addUrlVariables } from '@/forms/variables';

/** How requests go to people by name, at the interface for projects. */
export const projects: RequestKind<ProjectSendPayload, ProjectAnswer> = {
  id: 'ProjectID',
  getRoutes: query => flowProcessService.getProjectRoutes(query),
  getRecord: query => flowProcessService.getProject(query as { ProjectID: number }),
  send: payload => flowProcessService.sendProject(payload),
  nobody: [],
};

export const projectLists = listEffects((source: SourceRequest) =>
  source.DataSource.IsPage ? flowProcessService.execPageSql(source) : flowProcessService.execSql(source),
);

/** What a form can name: the server's variables, the parameters of an address, and the request itself. */
export async function askVariables({ Project, Flow }: ProjectRecord, address = '') {
  const ids = { ProjectID: Project.ID, FlowID: Flow.FlowID };
  const variables = await flowProcessService.getProjectVariables({ ProjectID: Project.ID, Key: '' });
  return addUrlVariables(variables, address, ids);
}
