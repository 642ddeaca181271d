/*
 * Ticks two people, leaves the page and comes back after one of them has reported, then checks
 * that the reminder goes just to the other.
 */
import { expect, test, vi } from 'vitest';
import { rentalProjectService } from '@/api/projects/services';
import type { Reporter } from '@/api/projects/weeklyRecords';
import { weeklyReportService } from '@/api/projects/weeklyServices';
import { mount, tap } from '../../../../tests/mount';
import { Page } from './WeeklyManagePage';

const names = ['方雨桐', '邹明辉', '林晓彤', '周敏'];

// The second and third case take away what could tell people apart: first the ID, then the name as
// well. What remains is the OperatorID, 3000 plus the index.
test.each([
  ['an ID', [1, 2, 3, 4], names],
  ['no ID before they report', [1, 0, 0, 0], names],
  ['one name', [1, 0, 0, 0], names.map(() => '王伟')],
])('those who are to be reminded stay ticked until they report: people with %s', async (_, IDs, called) => {
  // The first person has reported from the start; the other three are open.
  const [done, ...others] = called.map((Operator, index) => ({
    ID: IDs[index],
    Operator,
    OperatorID: 3000 + index,
  }));
  const period = { Year: 2026, Month: 12, WeekNumber: 52, StartDate: '2026-12-21', EndDate: '2026-12-27' };
  const answer = (submitted: Reporter[], open: Reporter[]) => ({
    WeekData: [{ IsCurrentWeek: true, SubmitProjectWeeklyList: submitted, UnSubmitProjectWeeklyList: open }],
  });
  vi.spyOn(rentalProjectService, 'getRentalProjectConfig').mockResolvedValue({ weeklyType: '1' });
  vi.spyOn(weeklyReportService, 'GetCurrentDate').mockResolvedValue([period]);
  // The first answer serves the opening of the page, the second the return to it, when others[0]
  // has moved to those who have reported.
  vi.spyOn(weeklyReportService, 'getWeek')
    .mockResolvedValueOnce(answer([done], others))
    .mockResolvedValueOnce(answer([done, others[0]], others.slice(1)));
  const remind = vi.spyOn(weeklyReportService, 'batchRemind').mockResolvedValue(true);

  // Turning isExact off and on again plays the part of another page being opened on top and
  // closed.
  const page = (isExact: boolean) => (
    <Page
      {...({
        match: { isExact, params: {} },
        location: { search: '?StartDate=2026-12-21&WeekNumber=52' },
      } as object)}
    />
  );
  const { click, render } = await mount(page(true));
  // Ticks others[0] and others[1]; others[2] stays unticked and must not be reminded.
  for (const row of [1, 2]) await click(`.choice:nth-of-type(${row}) input`);
  await render(page(false));
  await render(page(true));
  await tap('我要提醒');
  expect(remind.mock.lastCall![0].UnSubmitProjectWeeklyList).toEqual([others[1]]);
});
