import { isMe } from '@/api/account/currentUser';
import { type ClueListRow, ClueNamespace, ClueStatus, type ClueTrace } from '@/api/clues/records';
import { clueService, clueTraceService } from '@/api/clues/services';
import { rentalProjectService } from '@/api/projects/services';
import { defineModel } from '@/framework/defineModel';
import type { Id } from '@/framework/http/HttpService';
import { load } from '@/framework/load';
import { pagedList } from '@/framework/pagedList';
import { rowsWith } from '@/framework/utils/lists';
import type { ChooserState } from '@/shared/choosers/Chooser';
import type { FollowUpFormState } from '@/shared/followUps/FollowUpFormPage';

export interface CluesChoseState extends ChooserState<ClueListRow>, FollowUpFormState {
  /** The clue that was chosen here. */
  clueID?: number;
  /** The follow-up that an instruction is about. */
  instructItem?: ClueTrace;
  selectProjectOpen?: boolean;
}

interface Instructed {
  clueID: Id;
  traceID: Id;
}

const list = pagedList<ClueListRow, CluesChoseState>(
  ({ PageIndex: pageIndex, PageSize, Key: key }) =>
    clueService.getCluesPage({ pageIndex, PageSize, key, Status: ClueStatus.FOLLOWIN, IsSelfClue: true }),
  ['Key'],
  { record: 'Clue' },
);

/** A follow-up that is being written, and the clues that it can be about. */
export const cluesChose = defineModel<CluesChoseState>(ClueNamespace.cluesChose)(
  {
    getList: list.load,

    /** For a page opened by its address. Managers instruct others; whoever else comes there writes a follow-up. */
    getInstructed: load(
      ['editeTrackingName', 'instructItem'],
      async ({ data: { clueID, traceID } }: { data: Instructed }): Promise<Partial<CluesChoseState>> => {
        const [{ Clue, ClueTraces }, isManager] = await Promise.all([
          clueService.get(clueID),
          rentalProjectService.isMerchantsManager(),
        ]);
        const trace = rowsWith('ClueTrace', ClueTraces).find(
          ({ ClueTrace: { ID } }) => ID === Number(traceID),
        )?.ClueTrace;
        const isOthers = isManager && trace && !isMe(trace.InputerID);
        return { editeTrackingName: Clue.FullName ?? '', instructItem: isOthers ? trace : undefined };
      },
    ),

    postTrack: ({ data }: { data: Partial<ClueTrace> }, { call }) =>
      call(() => clueTraceService.quickAddTrack(data)),
  },
  list.reducers,
);
