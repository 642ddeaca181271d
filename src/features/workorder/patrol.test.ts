/*
 * Checks elapsed times against a fixed present; 59 minutes and 40 seconds round up to a full hour.
 */
import { expect, test } from 'vitest';
import { getUseTime } from './patrol';

const start = '2026-12-23 08:00:00';

test.each([
  [undefined, '08:30:00', '0分钟'],
  [start, '08:00:20', '0分钟'],
  [start, '08:59:40', '1小时0分钟'],
  [start, '10:05:00', '2小时5分钟'],
  // The phone's clock is behind.
  [start, '07:59:10', '0分钟'],
])('from %s until %s it took %s', (from, until, text) => {
  // No end is given, so the third argument decides.
  expect(getUseTime(from, undefined, new Date(`2026-12-23T${until}`).getTime())).toBe(text);
});
