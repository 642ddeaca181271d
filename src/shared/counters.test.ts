/*
 * Exercises the counts of waiting work, from the request a loader sends to the number kept in
 * `sharedCache` and the one shown on the app's icon. The services are spied on, while the loaders
 * and the store behind them do their real work. The tests share the spy on unread messages and the
 * list `badges`, in which the fake shell records what it is told.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { notificationService, processCenterService } from '@/api/home/services';
import { WorkOrderQueryType } from '@/api/workorder/records';
import { workOrderService } from '@/api/workorder/services';
import { application } from '@/framework/application';
import { fakeShell } from '../../tests/fakeShell';
import { settle } from '../../tests/pending';
import {
  loadNoticeNum,
  loadProcessDispatchNum,
  loadProcessWaitNum,
  loadWorkOrderWaitNum,
  refreshAppBadge,
  renewCounts,
} from './counters';
import { sharedCache } from './currentUser';

const unread = vi.spyOn(notificationService, 'getPaged');
let badges: unknown[];

beforeEach(() => {
  application.endSession();
  // Comes after the session has ended, because signing out itself sends a 0 to the badge, which
  // would otherwise stand first in the new list.
  badges = fakeShell();
});

test('orders count that wait for the user; only principals have some to accept', async () => {
  const isPrincipal = vi.spyOn(workOrderService, 'getIsViewPrincipal').mockResolvedValue(false);
  const orders = vi.spyOn(workOrderService, 'getPaged').mockResolvedValue({ TotalItems: 7 } as any);
  expect(await loadWorkOrderWaitNum()).toBe(0);
  expect(orders).not.toHaveBeenCalled();
  isPrincipal.mockResolvedValue(true);
  await loadWorkOrderWaitNum();
  expect(sharedCache.workOrderWaitNum).toBe(7);
  await loadProcessDispatchNum();
  expect(sharedCache.processDispatchNum).toBe(7);
  const { MyAccept, Dispatch } = WorkOrderQueryType;
  // Exactly two requests: the run for a non-principal returned 0 before it got to `getPaged`.
  expect(orders.mock.calls).toMatchObject([[{ QueryType: MyAccept }], [{ QueryType: Dispatch }]]);
});

// The entry is found by its status, not its place: 5 stands second in the first row. Without an
// entry of status 0 the count is 0, not undefined.
test.each([
  [
    [
      { Status: 1, Count: 3 },
      { Status: 0, Count: 5 },
    ],
    5,
  ],
  [[{ Status: 1, Count: 3 }], 0],
  [[], 0],
])('of the counts %j, %i wait', async (counts, number) => {
  vi.spyOn(processCenterService, 'getProcessCountList').mockResolvedValue(counts as any);
  expect(await loadProcessWaitNum()).toBe(number);
  expect(sharedCache.processWaitNum).toBe(number);
});

// The change is added only to a count above zero: 5 - 1 gives 4, but 0 stays 0 and never becomes
// -1. The cache keeps the server's number without the change.
test.each([
  [5, -1, 4],
  [3, undefined, 3],
  [0, -1, 0],
])('of %i unread messages, and %s, the icon shows %i', async (TotalItems, change, shown) => {
  unread.mockResolvedValue({ TotalItems } as any);
  await refreshAppBadge(change);
  expect(badges).toEqual([['noReadCount', shown]]);
  expect(sharedCache.noticeNum).toBe(TotalItems);
});

test('answers to the last user, and answers overtaken by newer ones, count no more', async () => {
  const answers: ((page: any) => void)[] = [];
  unread.mockImplementation(() => new Promise(resolve => answers.push(resolve)));
  const old = [loadNoticeNum(), loadNoticeNum()];
  // The newer request is answered first. The older 9 still resolves its own promise, but is not
  // stored.
  answers[1]({ TotalItems: 2 });
  answers[0]({ TotalItems: 9 });
  await Promise.all(old);
  expect(sharedCache.noticeNum).toBe(2);

  void refreshAppBadge();
  application.endSession();
  answers[2]({ TotalItems: 9 });
  await settle();
  // The single 0 comes from the sign-out; the late 9 reaches neither the store nor the badge.
  expect([sharedCache.noticeNum, badges]).toEqual([undefined, [['noReadCount', 0]]]);
});

test('a failed count keeps the last one', async () => {
  unread.mockResolvedValueOnce({ TotalItems: 2 } as any).mockRejectedValueOnce({ errmsg: '服务暂时不可用' });
  await loadNoticeNum();
  await expect(refreshAppBadge()).rejects.toEqual({ errmsg: '服务暂时不可用' });
  expect([sharedCache.noticeNum, badges]).toEqual([2, []]);
});

test('a decision renews what has been counted, and asks for nothing else', async () => {
  unread.mockResolvedValue({ TotalItems: 2 } as any);
  const waiting = vi.spyOn(processCenterService, 'getProcessCountList').mockResolvedValue([]);
  await loadNoticeNum();
  waiting.mockClear();
  unread.mockResolvedValue({ TotalItems: 1 } as any);
  await renewCounts();
  // The badge changes too, since unread messages are renewed through `refreshAppBadge`. Process
  // items were not counted in this session, so they are not asked for.
  expect([sharedCache.noticeNum, badges, waiting.mock.calls]).toEqual([1, [['noReadCount', 1]], []]);
});
