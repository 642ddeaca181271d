/*
 * Runs keepTrying on faked timers, with a mock attempt whose failures are queued beforehand. The
 * tests move the clock by hand, then check the outcome and the number of attempts. Timers and the
 * navigator spy are put back after each test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { RequestFailure } from '@/framework/http/failures';
import { keepTrying } from './keepTrying';

const lost = new RequestFailure(0, '网络不稳定，请稍后再试。');
const { signal } = new AbortController();

beforeEach(() => {
  vi.useFakeTimers();
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

/** Fails with each of these, then succeeds. */
const failing = (...failures: unknown[]) => {
  const attempt = vi.fn<() => Promise<string>>().mockResolvedValue('done');
  for (const failure of failures) attempt.mockRejectedValueOnce(failure);
  return attempt;
};

test('a passing fault costs a moment, a lasting one is a failure in the end', async () => {
  const passing = keepTrying(failing(lost, lost, new RequestFailure(502, '')), signal);
  // Three failures cost pauses of 1, 2 and 4 seconds, so the fourth attempt comes at exactly 7
  // seconds.
  await vi.advanceTimersByTimeAsync(7000);
  expect(await passing).toBe('done');

  const attempt = failing(...Array.from({ length: 99 }, () => lost));
  // The catch is attached before the clock moves, or the rejection would go unhandled. Attempts
  // fall at 0, 1, 3, 7, 15 and 30 seconds; the sixth failure finds no pause left.
  const lasting = keepTrying(attempt, signal).catch(failure => failure);
  await vi.advanceTimersByTimeAsync(60_000);
  expect(await lasting).toBe(lost);
  expect(attempt).toHaveBeenCalledTimes(6);
});

test('what the server turns down is not tried again', async () => {
  const refusal = { errmsg: '空间不足' };
  const attempt = failing(refusal);
  await expect(keepTrying(attempt, signal)).rejects.toBe(refusal);
  expect(attempt).toHaveBeenCalledTimes(1);
});

test('without a network it waits as long as it takes, and goes on the moment there is one', async () => {
  const isOnline = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
  const attempt = failing(...Array.from({ length: 20 }, () => lost));
  const waiting = keepTrying(attempt, signal);
  // Offline, pauses last 30 seconds and aren't counted: attempts at 0, 30 and on to 300 make 11.
  await vi.advanceTimersByTimeAsync(10 * 30_000);
  expect(attempt.mock.calls.length).toBeGreaterThan(6);
  isOnline.mockReturnValue(true);
  // Drops the rejections still queued, so that the next attempt succeeds.
  attempt.mockReset().mockResolvedValue('done');
  window.dispatchEvent(new Event('online'));
  expect(await waiting).toBe('done');
});

test('whoever stops it is not answered with one more attempt', async () => {
  const stopping = new AbortController();
  const attempt = failing(lost);
  const waiting = keepTrying(attempt, stopping.signal).catch(failure => failure);
  await vi.advanceTimersByTimeAsync(100);
  stopping.abort();
  expect(await waiting).toBe(lost);
  expect(attempt).toHaveBeenCalledTimes(1);

  // In the middle of an attempt there is no pause to wait for.
  const stopped = new AbortController();
  const ended = vi.fn();
  const last = async () => {
    stopped.abort();
    throw lost;
  };
  keepTrying(last, stopped.signal).catch(ended);
  // No time passes here: a pause begun after the abort would miss that event and last its full
  // second.
  await vi.advanceTimersByTimeAsync(0);
  expect(ended).toHaveBeenCalledWith(lost);
});
