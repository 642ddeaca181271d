import { type ClueListRow, ClueNamespace, ClueStatus, type ClueTrace } from '@/api/clues/records';
import { clueService, clueTraceService } from '@/api/clues/services';
import { defineModel } from '@/framework/defineModel';
import { pagedList } from '@/framework/pagedList';
import type { ChooserState } from '@/shared/choosers/Chooser';
import type { FollowUpFormState } from '@/shared/followUps/FollowUpFormPage';

export interface CluesChoseState extends ChooserState<ClueListRow>, FollowUpFormState {
  /** The clue that was chosen here. */
  clueID?: number;
  /** The follow-up that an instruction is about. The page below has stored it. */
  instructItem?: ClueTrace;
  selectProjectOpen?: boolean;
}

const list = pagedList<ClueListRow>(
  ({ PageIndex: pageIndex, PageSize, Key: key }) =>
    clueService.getCluesPage({ pageIndex, PageSize, key, Status: ClueStatus.FOLLOWIN, IsSelfClue: true }),
  ['Key'],
  { id: ({ Clue: { ID } }) => ID },
);

/** A follow-up that is being written, and the clues that it can be about. */
export const cluesChose = defineModel<CluesChoseState>(ClueNamespace.cluesChose)(
  {
    getList: list.load,
    postTrack: ({ data }: { data: Partial<ClueTrace> }, { call }) =>
      call(() => clueTraceService.quickAddTrack(data)),
  },
  list.reducers,
);
