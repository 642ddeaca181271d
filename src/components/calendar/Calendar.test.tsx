/*
 * Mounts whole calendars, drives them by clicks, new properties and the static setDate, and reads
 * the outcome from the toolbar and the page on view. The open helper adds two readers to what
 * mount returns; they are functions so that a test can read again after each step. The cases cover
 * turning, a change of view, the end of the covered years, setDate and a failed drawing.
 */
import { act, type ReactNode } from 'react';
import { expect, test, vi } from 'vitest';
import { mount } from '../../../tests/mount';
import { DragCalendar } from './DragCalendar';
import { SwipeCalendar } from './SwipeCalendar';

async function open(calendar: ReactNode) {
  const mounted = await mount(calendar);
  return {
    ...mounted,
    getDate: () => mounted.find('.calendar-date')!.textContent?.trim(),
    // The pager keeps the neighbouring pages mounted but inert, so the query is held to the page
    // on view.
    getSelected: () => mounted.find('.pager-page:not([inert]) td:has(.selected)')?.title,
  };
}

test('months are clamped to their last day, counted from the first page', async () => {
  const { click, getSelected } = await open(<SwipeCalendar defaultDate="2024-01-31" />);
  const seen: unknown[] = [];
  for (const arrow of ['up', 'up', 'down', 'down', 'down']) {
    await click(`.calendar-toolbar > .${arrow}`);
    seen.push(getSelected());
  }
  // Page 2 is two months from 31 January, not one month from 29 February, so March gets its 31st
  // day back.
  expect(seen).toEqual(['2024-2-29', '2024-3-31', '2024-2-29', '2024-1-31', '2023-12-31']);
});

test('a change of the type property shows the selected day in the other view', async () => {
  const { click, render, host, getDate, getSelected } = await open(
    <SwipeCalendar defaultDate="2021-01-31" />,
  );
  await click('.pager-page:not([inert]) [title="2021-1-2"]');
  await render(<SwipeCalendar defaultDate="2021-01-31" type="week" firstDayOfWeek={1} />);
  // The week from Monday that holds 2 January 2021 has its Thursday in 2020, hence week 53 beside
  // the year 2021.
  expect(getDate()).toBe('01月第 53 周2021年');
  expect(getSelected()).toBe('2021-1-2');
  expect(host.querySelectorAll('.pager-page:not([inert]) tbody tr')).toHaveLength(1);
});

test('beyond its last month the calendar is empty and ignores taps', async () => {
  const onCellClick = vi.fn();
  const { click, host, getDate } = await open(
    <SwipeCalendar defaultDate="2150-01-01" onCellClick={onCellClick} />,
  );
  expect(host.querySelector('.calendar-toolbar > .up')!.classList).toContain('disabled');
  // The arrow has a class but no disabled attribute, so this click still turns to January 2100.
  await click('.calendar-toolbar > .up');
  expect(getDate()).toContain('2100年');
  await click('.pager-page:not([inert]) td');
  expect(onCellClick).not.toHaveBeenCalled();
});

test('setDate reaches the calendar of its kind that was mounted last', async () => {
  const first = await open(<SwipeCalendar />);
  const last = await open(<SwipeCalendar />);
  const low = await open(<DragCalendar />);
  const before = [first.getDate(), low.getDate()];
  await act(async () => SwipeCalendar.setDate('2031-05-06', 0));
  expect(last.getSelected()).toBe('2031-5-6');
  expect([first.getDate(), low.getDate()]).toEqual(before);
});

test('a calendar that cannot be drawn says so', async () => {
  // React logs the caught error; this keeps it out of the test output.
  vi.spyOn(console, 'error').mockReturnValue();
  const { host } = await mount(<SwipeCalendar schedule={[null as any]} />);
  expect(host.innerHTML).toBe('<h3 class="text-center">抱歉出错了~请重新打开页面</h3>');
});
