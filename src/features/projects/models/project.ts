/*
 * Holds the state of the project list and the calls behind it: loading pages, counting projects by
 * status, transferring and auditing. The tab and the filters sit in the state; pagedList is given
 * their names, and queryOf turns them into what the service expects. The counts are loaded apart
 * from the list, so a change to one doesn't refresh the other by itself.
 */
import {
  ProjectAuditStatus,
  ProjectListTab,
  ProjectNamespace,
  type ProjectStatusCount,
  ProjectWaitingKind,
  type RentalProjectRow,
  RentalProjectStatus,
  statusCountFields,
} from '@/api/projects/records';
import { rentalProjectService } from '@/api/projects/services';
import { defineModel } from '@/framework/defineModel';
import type { Id, PagedQuery } from '@/framework/http/HttpService';
import { load } from '@/framework/load';
import { type ListState, pagedList } from '@/framework/pagedList';
import { IsMerchantsStaff, isInMultiRoles, type ManagerState } from '@/shared/leasingRoles';
import { scanCard } from '@/shared/scanCard';

export interface ProjectListState extends ListState<RentalProjectRow>, ManagerState {
  tabIndex: ProjectListTab;
  /** What the list of waiting projects holds. */
  waitingIndex?: ProjectWaitingKind;
  ProjectStageValue?: RentalProjectStatus;
  ImportanceValue?: string;
  ProjectSourceValue?: string;
  IntentionLevelValue?: string;
  EntryModelValueList?: string;
  projectCatalogue?: ProjectStatusCount[];
  showWaiting?: boolean;
  /** What is being allotted or sent back. */
  selectedItem?: RentalProjectRow;
  showAllot?: boolean;
  showAudit?: boolean;
}

/** Whose projects a tab shows; those that wait for a manager know no other filters. */
function queryOf(query: PagedQuery): PagedQuery {
  // Takes out the fields that the service gets under another name, in another form or not at all;
  // the rest travels on in more.
  const { tabIndex, waitingIndex, ProjectStageValue, EntryModelValueList, Key, ...more } = query;
  const { PageIndex, PageSize } = more;
  if (tabIndex !== ProjectListTab.Waiting) {
    // Every tab other than My and Waiting queries the library, without the role check.
    const whose =
      tabIndex === ProjectListTab.My ? { IsSelfProjects: true } : { IsLibrary: true, NeedCheckRole: false };
    // The stage is sent as Status, and the single entry model as a list of one. An empty entry
    // model stays as it is instead of becoming a list that holds an empty value.
    return {
      ...whose,
      ...more,
      Key,
      Status: ProjectStageValue,
      EntryModelValueList: EntryModelValueList && [EntryModelValueList],
    };
  }
  // Anything but Allot, an unset waitingIndex included, asks for the projects that await an audit.
  const waiting =
    waitingIndex === ProjectWaitingKind.Allot
      ? { IsAllotManager: false, NeedCheckRole: false }
      : {
          OrderBy: 'RentalProject.InputTime desc',
          AuditStatus: ProjectAuditStatus.Wait,
          NotStatus: RentalProjectStatus.Fail,
        };
  // Of the user's input only the search key and the paging remain; stage and filters are dropped
  // even if they are still set in the state.
  return { ...waiting, Key, PageIndex, PageSize };
}

/**
 * These names must match fields of ProjectListState, as they are also part of the field list
 * handed to pagedList.
 */
export const projectFilters = [
  'ImportanceValue',
  'ProjectSourceValue',
  'IntentionLevelValue',
  'EntryModelValueList',
] as const;

const list = pagedList<RentalProjectRow, ProjectListState>(
  query => rentalProjectService.getPaged(query),
  ['tabIndex', 'waitingIndex', 'ProjectStageValue', 'Key', ...projectFilters],
  { query: queryOf, record: 'RentalProject' },
);

const most = 99;
/**
 * 99 stays 99 and 100 becomes 99+. A string that isn't a number compares as false and is returned
 * unchanged.
 */
const capped = (count: number | string) => (Number(count) > most ? `${most}+` : count);

/** The investment projects: all of them, the user's own, and those that wait for a manager. */
export const project = defineModel<ProjectListState>(ProjectNamespace.project, {
  tabIndex: ProjectListTab.All,
  ProjectStageValue: RentalProjectStatus.Reserve,
})(
  {
    getList: list.load,

    IsMerchantsStaff,
    isInMultiRoles,

    /** The whole library is counted by itself: the catalogue knows only what the user may change. */
    getCatalogueEnumRentalProjectStatus: load(
      'projectCatalogue',
      async ({ data }: { data: { IsSelfProjects: true } | { IsWholePlan: true } }) => {
        // Both requests run side by side, and a failure of either fails the whole load. For the
        // user's own projects the second is skipped and counts stays undefined.
        const [stages, counts] = await Promise.all([
          rentalProjectService.getCatalogueEnumRentalProjectStatus(data),
          'IsWholePlan' in data
            ? rentalProjectService.getRentalProjectStatistics({ NeedCheckRole: false })
            : undefined,
        ]);
        // The library's count comes first and the catalogue's fills in where it is missing. A
        // library count of 0 is kept, since ?? passes over only null and undefined.
        return stages.map(stage => ({
          ...stage,
          Count: capped(counts?.[statusCountFields[stage.ID]] ?? stage.Count),
        }));
      },
    ),

    scanclick: (_: {}, { call }): Promise<boolean> => call(scanCard),

    transferProject: ({ data }: { data: { ProjectIDs: Id[]; UserId: Id } }, { call }): Promise<unknown> =>
      call(() => rentalProjectService.transfer(data)),

    projectAudit: (
      { data }: { data: { AfterAuditStatus: ProjectAuditStatus; ID: Id; Remark?: string } },
      { call },
    ): Promise<unknown> => call(() => rentalProjectService.projectAudit(data)),
  },
  list.reducers,
);
