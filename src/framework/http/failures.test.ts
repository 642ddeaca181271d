import { expect, test } from 'vitest';
import { mayHaveArrived, RequestFailure } from './failures';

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
