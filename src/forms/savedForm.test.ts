import { expect, test } from 'vitest';
import { holdsForm } from './savedForm';

test.each([
  [
    'all that was sent',
    [{ ControlCode: 'a', Value: '2' }, { ControlCode: 'b' }, { ControlCode: 'c', Value: 'x' }],
    true,
  ],
  ['an earlier answer', [{ ControlCode: 'a', Value: '1' }, { ControlCode: 'b' }], false],
  ['a field less', [{ ControlCode: 'a', Value: '2' }], false],
  ['nothing', undefined, false],
])('after a lost answer, a request that was saved with %s', (_, Controls, isThere) => {
  const sent = {
    Controls: [
      { ControlCode: 'a', Value: 2 },
      { ControlCode: 'b', Value: '' },
    ],
  };
  expect(holdsForm({ Controls } as object, sent as any)).toBe(isThere);
});
