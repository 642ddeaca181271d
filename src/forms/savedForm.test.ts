/*
 * Checks how a sent form is compared with a saved one, and how one person's entries are merged
 * into what others have saved meanwhile.
 */
import { expect, test } from 'vitest';
import { holdsForm, withChanges } from './savedForm';

// The text 2 equals the number 2, a missing value equals an empty one, and further fields don't
// matter. A field that is missing altogether fails, even if it was sent empty.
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

test('what is filled in for a route goes into the form as others have saved it meanwhile', () => {
  const form = (values: object) => ({
    Controls: Object.entries(values).map(([ControlCode, Value]) => ({ ControlCode, Value })),
  });
  const loaded = { text: '漏水', person: '', row0: '水管', row1: '阀门' };
  const filled = { text: '漏水', person: '吴海峰', row0: '水管', row2: '胶带' };
  const now = { text: '漏水，请尽快', person: '', row0: '水管', row1: '阀门', floor: '3层' };
  // `text` wasn't touched here, so the newer one stays. `row1` was removed here and goes, `floor`
  // is new there and stays, and `row2` is new here and comes last.
  expect(withChanges(form(now) as object, form(filled) as any, form(loaded) as object)).toEqual(
    form({ text: '漏水，请尽快', person: '吴海峰', row0: '水管', floor: '3层', row2: '胶带' }),
  );
});

test('whoever is chosen in place of a namesake goes into the form', () => {
  const form = (HidValue: string) => ({ Controls: [{ ControlCode: 'person', Value: '吴海峰', HidValue }] });
  const [loaded, filled] = [form('5'), form('9')];
  // The name is the same before and after; only the ID in `HidValue` tells that 5 has become 9.
  expect(withChanges(loaded as object, filled as any, loaded as object)).toEqual(filled);
});
