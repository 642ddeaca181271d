import type { ReactNode } from 'react';

/** The `Status` of a reviewed request. */
export enum ReviewStatus {
  Wait = 0,
  Pass = 1,
  Reject = -1,
}

/** A reviewer's decision, as it is sent. */
export enum ReviewResult {
  Pass = 10,
  Reject = -1,
}

const looks: Record<ReviewStatus, { text: string; label: string; color: string }> = {
  [ReviewStatus.Wait]: { text: '待审核', label: 'orderstatus2', color: 'orange1' },
  [ReviewStatus.Pass]: { text: '已通过', label: 'orderstatus6', color: 'green2' },
  [ReviewStatus.Reject]: { text: '已驳回', label: 'orderstatus5', color: 'red1' },
};

export function reviewStatusTag(status: ReviewStatus): ReactNode {
  const look = looks[status];
  return look ? <span className={`state-style size-14 ${look.label}`}>{look.text}</span> : '';
}

/** The class that colours a text by its status. */
export const reviewStatusColor = (status: ReviewStatus): string => looks[status]?.color ?? '';
