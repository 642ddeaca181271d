/*
 * Drives the calendars as a user would: mount draws one into an element of its own, the tests
 * click in it or render it again, then compare the heading and the title of the selected cell.
 * Pages marked inert are left out wherever a day is looked for.
 */
import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { expect, test, vi } from 'vitest';
import { DragCalendar } from './DragCalendar';
import { SwipeCalendar } from './SwipeCalendar';

Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });

function mount(first: React.ReactNode) {
  const host = document.createElement('div');
  // React logs errors that a boundary has caught; the empty handler keeps the one provoked by the
  // null schedule entry out of the output.
  const root = createRoot(host, { onCaughtError: () => {} });
  const render = (element: React.ReactNode) => act(() => root.render(element));
  render(first);
  const select = (selector: string) => host.querySelector<HTMLElement>(selector)!;
  return {
    host,
    render,
    click: (selector: string) => act(() => select(selector).click()),
    getDate: () => select('.calendar-date').textContent?.trim(),
    getSelected: () => select('.pager-page:not([inert]) td:has(.selected)')?.title,
  };
}

test('months are clamped to their last day, counted from the first page', () => {
  const { click, getSelected } = mount(<SwipeCalendar defaultDate="2024-01-31" />);
  // Two steps up from 31 January give 29 February, then 31 March and not 29 March: a clamped day
  // must not become the start of the next step.
  const seen = ['up', 'up', 'down', 'down', 'down'].map(arrow => {
    click(`.calendar-toolbar > .${arrow}`);
    return getSelected();
  });
  expect(seen).toEqual(['2024-2-29', '2024-3-31', '2024-2-29', '2024-1-31', '2023-12-31']);
});

test('a change of the type property shows the selected day in the other view', () => {
  const { click, render, host, getDate, getSelected } = mount(<SwipeCalendar defaultDate="2021-01-31" />);
  click('.pager-page:not([inert]) [title="2021-1-2"]');
  // The same component on the same root keeps its state, so the day picked above must survive. 2
  // January 2021 lies in the ISO week that began on 28 December 2020, hence week 53 beside 2021.
  render(<SwipeCalendar defaultDate="2021-01-31" type="week" firstDayOfWeek={1} />);
  expect(getDate()).toBe('01月第 53 周2021年');
  expect(getSelected()).toBe('2021-1-2');
  expect(host.querySelectorAll('.pager-page:not([inert]) tbody tr')).toHaveLength(1);
});

test('beyond its last month the calendar is empty and ignores taps', () => {
  const onCellClick = vi.fn();
  const { click, host, getDate } = mount(
    <SwipeCalendar defaultDate="2150-01-01" onCellClick={onCellClick} />,
  );
  expect(host.querySelector('.calendar-toolbar > .up')!.classList).toContain('disabled');
  click('.calendar-toolbar > .up');
  expect(getDate()).toContain('2100年');
  click('.pager-page:not([inert]) td');
  expect(onCellClick).not.toHaveBeenCalled();
});

test('setDate reaches the calendar of its kind that was mounted last', () => {
  // The drag calendar is mounted after both others, so remembering just one newest calendar for
  // both kinds would fail here.
  const [first, last, low] = [SwipeCalendar, SwipeCalendar, DragCalendar].map(Kind => mount(<Kind />));
  const before = [first.getDate(), low.getDate()];
  act(() => SwipeCalendar.setDate('2031-05-06', 0));
  expect(last.getSelected()).toBe('2031-5-6');
  expect([first.getDate(), low.getDate()]).toEqual(before);
});

test('a calendar that cannot be drawn says so', () => {
  const { host } = mount(<SwipeCalendar schedule={[null as any]} />);
  expect(host.innerHTML).toBe('<h3 class="text-center">抱歉出错了~请重新打开页面</h3>');
});
