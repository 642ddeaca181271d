/*
 * Keeps the state of the clue lists and the actions on their rows. One paged list serves all the
 * tabs: `tabIndex` picks an entry of `questions`, which turns the filters in the state into the
 * parameters of the same service call. The remaining effects load counts and settings into the
 * state or pass a single action on to the service, and those actions change no rows here.
 */
import type { ClueListRow, ClueStatusCount, RoleUser } from '@/api/clues/records';
import { type Clue, ClueNamespace, CluePoolTab, ClueStatus } from '@/api/clues/records';
import { clueService } from '@/api/clues/services';
import { defineModel } from '@/framework/defineModel';
import type { Id } from '@/framework/http/HttpService';
import { load } from '@/framework/load';
import { type ListState, pagedList } from '@/framework/pagedList';
import { IsMerchantsStaff } from '@/shared/leasingRoles';
import { scanCard } from '@/shared/scanCard';

export interface CluesState extends ListState<ClueListRow> {
  /**
   * Used as the key into `questions`, so it has to be one of the tabs listed there; any other
   * value would make the list request throw.
   */
  tabIndex: CluePoolTab;
  /** The library shows those that somebody is in charge of. */
  IsAllot: boolean;
  /** The source that the user's own clues are narrowed to. */
  cluesFromChose?: string;
  /** Their status; nothing for all. */
  mytabTag?: ClueStatus;
  /**
   * `Count` may be a text such as '99+', so it is for showing and not for adding up.
   */
  myClueStatus?: (Omit<ClueStatusCount, 'Count'> & { Count: number | string })[];
  isMerchantsStaff?: boolean;
  /** Clues can be offered to everybody. */
  isPublishClue?: boolean;
  /** What is being allotted. */
  allotted?: Clue;
  showAllot?: boolean;
}

/** What each tab asks for. */
const questions: Record<CluePoolTab, (state: CluesState) => object> = {
  // An undefined source leaves the list unfiltered, while a chosen one is sent as an array of one.
  // A missing `mytabTag` is sent as an empty string, which asks for every status.
  [CluePoolTab.MYCLUES]: ({ Key, cluesFromChose, mytabTag }) => ({
    key: Key,
    IsSelfClue: true,
    SourceValue: cluesFromChose === undefined ? undefined : [cluesFromChose],
    Status: mytabTag ?? '',
  }),
  [CluePoolTab.ALLCLUE]: () => ({ IsPublish: true }),
  // `IsCancel` is sent as false only for clues that nobody has; for allotted ones it stays
  // undefined, so cancelled clues are not filtered out by it.
  [CluePoolTab.ALLOT]: ({ Key, IsAllot }) => ({ key: Key, IsAllot, IsCancel: IsAllot ? undefined : false }),
};

const list = pagedList<ClueListRow, CluesState>(
  ({ PageIndex: pageIndex, PageSize, ...state }) => {
    // The cast gives the questions the whole state type, so the compiler won't notice a question
    // that reads a field missing from the array below. Keep the two in step.
    const chosen = state as unknown as CluesState;
    return clueService.getCluesPage({ pageIndex, PageSize, ...questions[chosen.tabIndex](chosen) });
  },
  ['tabIndex', 'IsAllot', 'Key', 'cluesFromChose', 'mytabTag'],
  { record: 'Clue' },
);

const { FOLLOWIN, CONVERTED, INVALIDATED } = ClueStatus;

/** The clues of the leasing staff: those of their own, those that nobody has yet, and those that anybody may grab. */
export const clues = defineModel<CluesState>(ClueNamespace.clues, {
  tabIndex: CluePoolTab.ALLOT,
  IsAllot: false,
  mytabTag: FOLLOWIN,
})(
  {
    getList: list.load,

    getEnumClueStatusCount: load('myClueStatus', async () => {
      const counts = await clueService.getEnumClueStatusCount();
      // Statuses other than these three are dropped and the server's order is kept. A count of 99
      // stays a number, while 100 becomes '99+'.
      return counts
        .filter(({ ID }) => [FOLLOWIN, CONVERTED, INVALIDATED].includes(ID))
        .map(row => ({
          ...row,
          CatalogueName: row.ID === CONVERTED ? '已立项' : row.CatalogueName,
          Count: row.Count > 99 ? '99+' : row.Count,
        }));
    }),

    getClueConfig: load('isPublishClue', async () => !!(await clueService.getClueConfig())?.IsPublishClue),

    IsMerchantsStaff,

    forwardingClues: ({ data: { IDs, person } }: { data: { IDs: Id[]; person: RoleUser } }, { call }) =>
      call(() => clueService.forward({ IDs, OperatorID: person.ID, Operator: person.UserName })),

    scanclick: (_: {}, { call }): Promise<boolean> => call(scanCard),

    loot: ({ data: ClueID }: { data: Id }, { call }) => call(() => clueService.loot({ ClueID })),

    // The service takes several IDs, so the single one is wrapped. `IsPublish` is also what the
    // ALLCLUE tab asks for.
    publish: ({ data: ID }: { data: Id }, { call }) =>
      call(() => clueService.publish({ IDs: [ID], IsPublish: true })),
  },
  list.reducers,
);
