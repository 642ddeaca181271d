import { ProjectNamespace, type RentalProjectRow } from '@/api/projects/records';
import { rentalProjectService } from '@/api/projects/services';
import { defineModel } from '@/framework/defineModel';
import { pagedList } from '@/framework/pagedList';
import type { ChooserState } from '@/shared/choosers/Chooser';

interface ProjectChoseState extends ChooserState<RentalProjectRow> {
  /** What the host of the popup narrows the list to. */
  params?: object;
}

/** The popup and the page that links a contact person ask in words of their own. */
const list = pagedList<RentalProjectRow, ProjectChoseState>(
  ({ PageIndex, Key, params }) =>
    rentalProjectService.getPaged(
      params
        ? { pageIndex: PageIndex, IsSelfProjects: true, key: Key, ...(params as object) }
        : { PageIndex, IsSelfProjects: true, Key, IsSearchSelect: true },
    ),
  ['Key', 'params'],
  { record: 'RentalProject' },
);

/** The user's own projects, to choose one from. */
export const projectChose = defineModel<ProjectChoseState>(ProjectNamespace.projectChose)(
  { getList: list.load },
  list.reducers,
);
