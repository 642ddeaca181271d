import type { ProjectAnswer, ProjectRecord, ProjectSendPayload } from '@/api/approvals/records';
import { flowProcessService } from '@/api/approvals/services';
import type { FlowVariable } from '@/api/flowstate/records';
import type { SourceRequest } from '@/api/flowstate/services';
import { listEffects } from '@/features/flowstate/models/lists';
import type { RequestKind } from '@/features/flowstate/models/sendStep';
import { addUrlVariables } from '@/forms/variables';
import type { Id } from '@/framework/http/HttpService';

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

export const askVariables = (ProjectID: Id) => flowProcessService.getProjectVariables({ ProjectID, Key: '' });

/** What a form can name: the server's variables, the parameters of an address, and the request itself. */
export const namedIn = (variables: FlowVariable[], { Project, Flow }: ProjectRecord, address = '') =>
  addUrlVariables(variables, address, { ProjectID: Project.ID, FlowID: Flow.FlowID });
