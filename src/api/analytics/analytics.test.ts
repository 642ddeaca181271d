/*
 * Checks how analytics events travel to the shell, that their codes are unique within each table,
 * and how the guard for the "back" button treats its owners. The DOM, console and history methods
 * involved are replaced by spies, so nothing is really loaded or navigated, and the spies are
 * undone after each test.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { BackButtonGuard } from '@/shared/BackButtonGuard';
import { appStatisticsEvents, trackEvent } from './analytics';
import { oaStatisticsEvents } from './oaEvents';
import { parkStatisticsEvents } from './parkEvents';

afterEach(() => void vi.restoreAllMocks());

test('events reach the shell in order, through frames that go at once', () => {
  const frames: (string | null)[] = [];
  // Stands in for the real insertion and notes the `src` attribute as written, in the order of the
  // calls.
  vi.spyOn(document.body, 'append').mockImplementation(frame => {
    frames.push((frame as HTMLElement).getAttribute('src'));
  });
  trackEvent(appStatisticsEvents.c_app_Myself_About);
  trackEvent(parkStatisticsEvents.cancelRepairOrder);
  expect(frames).toEqual([
    'umanalytics:{"functionName":"onEventWithLabel","arguments":["aboutUs","我的关于"]}',
    'umanalytics:{"functionName":"onEventWithLabel","arguments":["repairCancelTrigger","取消报修工单"]}',
  ]);
  expect(document.querySelector('iframe')).toBeNull();
});

test('a failure to send stays here', () => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  vi.spyOn(document.body, 'append').mockImplementation(() => {
    throw new Error('no frames');
  });
  // An error that got out of `trackEvent` would fail the test on this line, before the log is
  // looked at.
  trackEvent(oaStatisticsEvents.c_app_oa_Approval_Add);
  expect(log).toHaveBeenCalledOnce();
});

test('no two events of a table share a code', () => {
  const tables = [parkStatisticsEvents, appStatisticsEvents, oaStatisticsEvents].map(Object.values);
  // A set drops duplicates, so a table of 16 events with one code used twice would count 15 and
  // differ from its length.
  const codes = tables.map(table => new Set(table.map(({ eventid }) => eventid)).size);
  expect(codes).toEqual(tables.map(table => table.length));
});

test('the guard catches one "back", and only its owner takes it away', async () => {
  const back = vi.spyOn(window.history, 'back').mockImplementation(() => {});
  const [first, second] = [vi.fn(), vi.fn()];
  BackButtonGuard.popstateListener(first, 'form');
  BackButtonGuard.popstateListener(second, 'list');
  // `first` was registered before under `form`, so a removal in the name of `list` must leave it
  // in place. The first `popstate` then uses it up, and the second finds nobody.
  await BackButtonGuard.removePopstateListener('list');
  window.dispatchEvent(new Event('popstate'));
  window.dispatchEvent(new Event('popstate'));
  expect([first.mock.calls.length, second.mock.calls.length, back.mock.calls.length]).toEqual([1, 0, 0]);

  BackButtonGuard.popstateListener(second, 'list');
  // Without a name the removal applies to whoever is registered. It is expected to call
  // `history.back` once, which the spy only counts.
  await BackButtonGuard.removePopstateListener();
  window.dispatchEvent(new Event('popstate'));
  expect([second.mock.calls.length, back.mock.calls.length]).toEqual([0, 1]);
});
