import { type DateValue, formatDate } from '@/framework/utils/dates';

/** A follow-up of a clue or project, an instruction, or a reply. */
export interface FollowUp<R = unknown> {
  ID: number;
  time: string;
  author?: string;
  authorID?: number;
  /** How the customer was reached. */
  method?: string;
  text: string;
  /** The path of what was spoken. */
  recording?: string;
  /** The follow-up below which it stands. */
  parentID?: number;
  /** Who is answered by it. */
  to?: string;
  /** As the server has it. */
  record: R;
}

/** A follow-up with all that was said to it. */
export interface FollowUpThread<M = unknown, R = M> extends FollowUp<M> {
  replies: readonly FollowUp<R>[];
}

/** Where an answer belongs, in the words of the server. It may say 0 for "no parent". */
export const addressOf = ({ ID, parentID, author }: FollowUp) => ({
  ParentID: parentID || ID,
  ChildParentID: parentID ? ID : undefined,
  ToInputer: parentID ? author : undefined,
});

/** When something was done: this year without the year. */
export function formatTrackTime(value: DateValue, pattern = 'MM.dd hh:mm'): string {
  const isThisYear = formatDate(value, 'yyyy') === formatDate(new Date(), 'yyyy');
  return formatDate(value, isThisYear ? pattern : `yyyy.${pattern}`);
}
