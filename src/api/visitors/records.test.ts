/*
 * Checks permanentStatusText with end dates counted from now, so that no case goes stale.
 */
import { expect, test } from 'vitest';
import { formatDateTime } from '@/framework/utils/dates';
import { permanentStatusText } from './records';

const inDays = (days: number) => formatDateTime(new Date(Date.now() + days * 86_400_000));

// Ending today has not expired yet; a refusal stays one afterwards.
test.each([
  [0, -1, '已过期'],
  [0, 0, '审核中'],
  [1, 0, '已通过'],
  [1, -1, '已过期'],
  [-1, -1, '已拒绝'],
  [-2, 1, '已取消'],
])('status %i, ending in %i days: %s', (AuditStatus, days, text) => {
  expect(permanentStatusText({ AuditStatus, PermanentEndDate: inDays(days) })).toBe(text);
});
