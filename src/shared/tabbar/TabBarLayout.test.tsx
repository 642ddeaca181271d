/*
 * Checks the tab bar from the outside, on the mounted page, and the placing of the modal entry
 * directly on an instance. The tests share one list of entries, and `answer` replaces the requests
 * behind the counts, so it has to run before the bar whose counts it decides is drawn. The session
 * is ended before each test.
 */
import { act } from 'react';
import { beforeEach, expect, test, vi } from 'vitest';
import { notificationService } from '@/api/home/services';
import { workOrderService } from '@/api/workorder/services';
import { application } from '@/framework/application';
import { history } from '@/framework/history';
import { mount } from '../../../tests/mount';
import { pending } from '../../../tests/pending';
import { AppTabBar } from './AppTabBar';
import { type TabBarItemSetting, TabBarLayout } from './TabBarLayout';

/**
 * The third entry has texts for icons, so that `on消息` tells which of the two was drawn. The last
 * has no path and is expected as a `SPAN` instead of a link.
 */
const items: TabBarItemSetting[] = [
  { type: 'home', title: '首页', icon: 'home', path: '/home' },
  { type: 'workorderCenter', title: '工单', icon: 'gongdan', path: '/workorderCenter' },
  { type: 'news', title: '消息', icon: <i>off</i>, selectedIcon: <i>on</i>, path: '/news' },
  { type: 'help', title: '帮助', icon: 'bangzhu' },
];

const drawBar = () => mount(<AppTabBar items={items} />);
const getTexts = ({ host }: { host: HTMLElement }, selector: string) =>
  [...host.querySelectorAll(selector)].map(({ textContent }) => textContent?.trim());

/** The counting requests answer by themselves, or fail. */
function answer(counts: { orders: number; messages: number | Error }): void {
  vi.spyOn(workOrderService, 'getIsViewPrincipal').mockResolvedValue(true);
  vi.spyOn(workOrderService, 'getPaged').mockResolvedValue({ TotalItems: counts.orders } as any);
  // Throwing inside the async function gives a rejected promise, as a failed request would, and
  // not an error at the call.
  vi.spyOn(notificationService, 'getPaged').mockImplementation(async () => {
    if (counts.messages instanceof Error) throw counts.messages;
    return { TotalItems: counts.messages } as any;
  });
}

beforeEach(() => application.endSession());

test('the entry of the page is active and follows its route', async () => {
  const bar = await mount(<TabBarLayout items={items} type="news" />);
  expect(getTexts(bar, '.active')).toEqual(['on消息']);
  const entries = [...bar.host.querySelectorAll<HTMLElement>('.tabbar-item')];
  expect(entries.map(({ tagName }) => tagName)).toEqual(['A', 'A', 'A', 'SPAN']);
  entries[1].click();
  expect(history.location.pathname).toBe('/workorderCenter');
  // A tap on the entry of the page one is already on must not add a step to the browser's history.
  const { length } = window.history;
  entries[1].click();
  expect(window.history.length).toBe(length);
});

test('the entries show what waits for the user', async () => {
  answer({ orders: 3, messages: 150 });
  expect(getTexts(await drawBar(), '.adm-badge')).toEqual(['3', '99+']);
  answer({ orders: 0, messages: 1 });
  expect(getTexts(await drawBar(), '.adm-badge')).toEqual(['1']);
  // The badge expected after the failure is still 1, the number from the draw before it.
  answer({ orders: 0, messages: new Error('offline') });
  expect(getTexts(await drawBar(), '.adm-badge')).toEqual(['1']);
});

test('an icon that is being pressed stays where it is when its first count comes', async () => {
  // The bar is drawn while this answer is outstanding, so its first drawing has no count. `answer`
  // must come first: it installs the spy whose result is then replaced.
  const counted = pending<boolean>();
  answer({ orders: 3, messages: 0 });
  vi.mocked(workOrderService.getIsViewPrincipal).mockReturnValue(counted.promise);
  const bar = await drawBar();
  const pressed = bar.host.querySelector('.icon-gongdan');
  await act(async () => counted.resolve(true));
  expect(getTexts(bar, '.adm-badge')).toEqual(['3']);
  // `toBe` compares the node itself: an equal icon that had been mounted anew would fail.
  expect(bar.host.querySelector('.icon-gongdan')).toBe(pressed);
});

test("the firm's notice group has no work orders", async () => {
  answer({ orders: 3, messages: 0 });
  localStorage.setItem('roleCodes', 'wuyglb-txlbj,qichtz');
  expect(getTexts(await drawBar(), '.tabbar-label')).toEqual(['首页', '消息', '帮助']);
});

test('the entry of the modal page stands third, in this bar only', () => {
  const bar = new TabBarLayout({ items: [] });
  const place = (types: string[]) => {
    const list = types.map(type => ({ type }));
    // `Array.from` visits empty places, which `map` would leave as holes. A list of one entry
    // therefore shows `undefined` in second place.
    const placed = Array.from(bar.attachMoreItem(list, true), entry => entry?.type);
    expect(list.map(({ type }) => type)).toEqual(types);
    return placed;
  };
  expect(place(['a', 'b', 'c', 'd', 'e'])).toEqual(['a', 'b', 'apply', 'c', 'd', 'e']);
  expect(place(['a', 'b', 'apply', 'd', 'e'])).toEqual(['a', 'b', 'apply', 'd', 'e']);
  expect(place(['a'])).toEqual(['a', undefined, 'apply']);
});
