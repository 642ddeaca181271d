/*
 * Checks when openState uses the answer that openStateAhead has asked for and when it asks anew,
 * by counting the calls of a mocked getState.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { openState, openStateAhead } from './openState';
import { stateFlowProcessService } from './services';

const getState = vi.spyOn(stateFlowProcessService, 'getState');
vi.spyOn(stateFlowProcessService, 'getStateVariables').mockResolvedValue([]);

afterEach(() => {
  vi.useRealTimers();
  // Drops answers and call counts, so that no test inherits them.
  getState.mockReset();
});

test('what was asked for ahead serves the one page that it was for', async () => {
  getState.mockImplementation(async ({ StateID }) => ({ State: { ID: StateID } }) as never);
  const opened = async (id: number) => (await openState(id))[0].State.ID;
  openStateAhead(5);
  // Page 6 doesn't match the request kept for 5, so it asks itself and leaves that one in place:
  // two calls in all.
  expect(await opened(6)).toBe(6);
  expect(await opened(5)).toBe(5);
  expect(getState).toHaveBeenCalledTimes(2);
  await opened(5);
  expect(getState).toHaveBeenCalledTimes(3);
});

test('a page asks by itself when asking ahead has failed, or was long ago', async () => {
  getState.mockRejectedValueOnce({ errmsg: '网络不稳定，请稍后再试。' });
  getState.mockResolvedValue({ State: { ID: 5 } } as never);
  openStateAhead(5);
  expect((await openState(5))[0].State.ID).toBe(5);
  // The clock has to be faked before asking ahead, or the timer that forgets the request would be
  // a real one.
  vi.useFakeTimers();
  openStateAhead(5);
  vi.advanceTimersByTime(60_000);
  // Clears the count but keeps the resolved answer, so the one call counted below is the page's
  // own.
  getState.mockClear();
  await openState(5);
  expect(getState).toHaveBeenCalledTimes(1);
});
