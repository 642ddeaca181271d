/*
 * Turns the traces of a clue into the threads that the shared follow-up view takes. Each top trace
 * is flattened by `read`, and so are its child traces, which become its replies; a missing child
 * list gives no replies.
 */
import type { ClueDetail, ClueTrace } from '@/api/clues/records';
import { rowsWith } from '@/framework/utils/lists';
import type { FollowUp, FollowUpThread } from '@/shared/followUps/followUps';

/**
 * Only the first attachment counts as the recording. `to` is filled only where `ChildParentID` is
 * set, so a reply to the top trace names nobody.
 */
const read = (trace: ClueTrace): FollowUp<ClueTrace> => ({
  ID: trace.ID,
  time: trace.InputTime,
  author: trace.Inputer,
  authorID: trace.InputerID,
  method: trace.TraceMode,
  text: trace.Summary,
  recording: trace.Attachs?.[0]?.FilePath,
  parentID: trace.ParentID,
  to: trace.ChildParentID ? trace.ToInputer : undefined,
  record: trace,
});

/** What has been done about a clue. */
export const threadsOf = ({ ClueTraces }: ClueDetail): FollowUpThread<ClueTrace>[] =>
  rowsWith('ClueTrace', ClueTraces).map(({ ClueTrace, ChildClueTraces = [] }) => ({
    ...read(ClueTrace),
    replies: ChildClueTraces.map(reply => ({ ...read(reply), parentID: reply.ParentID || ClueTrace.ID })),
  }));
