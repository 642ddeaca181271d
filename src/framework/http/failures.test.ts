/*
 * Checks which failures leave open whether the server did its work, and follows one such failure
 * through `askFirst` into the log.
 */
import { expect, test, vi } from 'vitest';
import { askFirst, logFailure, mayHaveArrived, RequestFailure } from './failures';

test.each([
  // A server that fails may have stored the record before.
  [500, true],
  [502, true],
  [503, true],
  [504, true],
  [401, false],
  [403, false],
])('whether a record may be there after status %i: %s', (status, isPossible) => {
  expect(mayHaveArrived(new RequestFailure(status, ''))).toBe(isPossible);
});

test('what the server has refused with a reason is not there', () => {
  expect(mayHaveArrived({ errmsg: '物品已存在' })).toBe(false);
});

test('what is asked first leaves no doubt when it fails; the console still says where', async () => {
  const lost = new RequestFailure(504, '网关超时', { input: 'http://server/api/Clue/Clue/Get/5' });
  // `askFirst` throws a new failure with status 0, outside the doubtful set, and carries over
  // `errmsg` and `input`.
  const failure = await askFirst(Promise.reject(lost)).catch(reason => reason);
  expect([failure.errmsg, mayHaveArrived(failure)]).toEqual(['网关超时', false]);
  const log = vi.spyOn(console, 'error').mockReturnValue();
  logFailure(failure);
  // Status 0 falls to `filter(Boolean)`, so the address and the message alone are joined.
  expect(log.mock.lastCall?.[0]).toBe('http://server/api/Clue/Clue/Get/5 网关超时');
});
