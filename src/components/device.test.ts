/*
 * Runs the cache cleaning and the positioning against a fake shell and a fake map service, and
 * judges them by the toast that the user sees. Both may wait for an answer that never comes, so
 * the timeouts run on a fake clock. The positioning test keeps an order: it first asks without a
 * map service, then puts one in place for the remaining calls.
 */
import { expect, test, vi } from 'vitest';
import { fakeShell } from '../../tests/fakeShell';
import { toastText } from '../../tests/toastText';
import { confirmClearCache, getGeoPosition } from './device';

test.each([
  ['resolve', undefined, '清理成功'],
  ['reject', '正在更新', '正在更新'],
  [undefined, undefined, '缓存没有清理，请稍后再试'],
] as const)(
  'cleaning the cache ends, whether the shell does its part or not: %s',
  async (way, said, text) => {
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
    fakeShell(way, said);
    confirmClearCache();
    await vi.waitFor(() => expect(document.querySelector('.adm-dialog-button-bold')).toBeTruthy());
    document.querySelector<HTMLElement>('.adm-dialog-button-bold')!.click();
    if (!way) {
      expect(toastText()).toBe('清理中...');
      // Only a silent shell needs the clock moved. These 30 seconds match `cleaningTimeout`; the
      // call then fails without a reason, so the fallback text shows.
      await vi.advanceTimersByTimeAsync(30_000);
    }
    await vi.waitFor(() => expect(toastText()).toBe(text));
    // Timers that are still pending belong to the fake clock and would never fire once the real
    // one is back.
    await vi.runAllTimersAsync();
    vi.useRealTimers();
  },
);

test('the position is known, or the user learns why not', async () => {
  const closed = '定位服务尚未开通，请联系管理员';
  // No `AMap` exists yet, so the reason comes back as an obstacle for the page and no toast
  // appears.
  expect(await getGeoPosition()).toEqual({ obstacle: closed });
  expect(toastText()).toBeUndefined();

  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const getCurrentPosition = vi.fn();
  class Geolocation {
    getCurrentPosition = getCurrentPosition;
  }
  vi.stubGlobal('AMap', { plugin: (_: string, ready: () => void) => ready(), Geolocation });

  const found = { position: { lng: 114.05, lat: 22.54 }, formattedAddress: '深南大道1号' };
  getCurrentPosition.mockImplementationOnce(tell => tell('complete', found));
  expect(await getGeoPosition()).toEqual({ lng: 114.05, lat: 22.54, address: '深南大道1号' });
  expect(toastText()).toBeUndefined();

  getCurrentPosition.mockImplementationOnce(tell => tell('error', { message: 'Get geolocation time out.' }));
  // `toEqual` ignores keys that are undefined, so an `obstacle` without a value equals an empty
  // answer.
  expect(await getGeoPosition()).toEqual({});
  expect(toastText()).toBe('Get geolocation time out.');

  // Both one-time answers are used up, so the mock never calls back and `sleep` wins the race
  // after 20 seconds.
  const silent = getGeoPosition();
  await vi.advanceTimersByTimeAsync(20_000);
  expect(await silent).toEqual({});
  expect(toastText()).toBe('没有取得当前位置，请稍后再试');
  vi.useRealTimers();
});
