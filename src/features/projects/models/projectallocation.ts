// No page uses this; projects are allotted by `project.ts`.
import type { RoleUser } from '@/api/clues/records';
import { ProjectNamespace, type RentalProject, type RentalProjectRow } from '@/api/projects/records';
import { rentalProjectService } from '@/api/projects/services';
import { defineModel } from '@/framework/defineModel';
import { requireTaken } from '@/framework/http/failures';
import type { Id, PagedQuery } from '@/framework/http/HttpService';
import { load } from '@/framework/load';
import type { EffectTools } from '@/framework/models';
import { type ListState, pagedList } from '@/framework/pagedList';

interface ProjectAllocationState extends ListState<RentalProjectRow> {
  /** The projects with somebody in charge, or those without. */
  IsAllotManager?: boolean;
  /** How many there are of both. */
  pushdata?: { value: 1 | 2; label: string }[];
  managerNumbers?: unknown;
  projectManager?: RoleUser[];
  /** What is to be handed over. */
  selectData: readonly RentalProject[];
}

const list = pagedList<RentalProjectRow, ProjectAllocationState>(
  query => rentalProjectService.getPaged(query),
  ['Key', 'IsAllotManager'],
  { record: 'RentalProject' },
);

const countOf = async (IsAllotManager: boolean): Promise<number> =>
  (await rentalProjectService.getPaged({ IsAllotManager })).TotalItems;

/** How many projects each of the staff follows stands beside one of them, and beside their list. */
const loadNumbers = (_: {}, { put }: EffectTools): void => {
  void put(projectallocation.getManagerNumbers());
};

/** Who is in charge of which projects, for whoever hands them out. */
export const projectallocation = defineModel<ProjectAllocationState>(ProjectNamespace.projectallocation, {
  IsAllotManager: false,
  selectData: [],
})(
  {
    initPage: ({ data }: { data: { IsAllotManager: boolean } }, { put }): void => {
      void put(projectallocation.input(data));
      void put(projectallocation.getprojectWaitAllotCount());
      void put(projectallocation.getprojectAllotList());
    },

    initPageitem: loadNumbers,
    initPageview: loadNumbers,

    initPageselect: ({ data }: { data: Pick<PagedQuery, 'PageSize'> }, { put }): void => {
      void put(projectallocation.getProjectManager(data));
    },

    getprojectAllotList: list.load,

    getprojectWaitAllotCount: load('pushdata', async () => {
      const [waiting, allotted] = await Promise.all([countOf(false), countOf(true)]);
      return [
        { value: 1 as const, label: `待分配（${waiting}）` },
        { value: 2 as const, label: `已分配（${allotted}）` },
      ];
    }),

    getManagerNumbers: load('managerNumbers', () => rentalProjectService.getManagerNumbers()),

    getProjectManager: load('projectManager', async ({ data }: { data: PagedQuery }) => {
      const { Items } = await rentalProjectService.getProjectManager(data);
      return Items;
    }),

    transfer: async ({ data }: { data: { ProjectIDs: Id[]; UserId: Id } }, { call, put }): Promise<void> => {
      requireTaken(await call(() => rentalProjectService.transfer(data)));
      void put(projectallocation.input({ selectData: [] }));
    },
  },
  list.reducers,
);
