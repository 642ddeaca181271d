/*
 * Types into a `Quantity` and taps its buttons, then checks the count that its parent holds and,
 * for typed texts, what the field shows. `Counted` is that parent: it starts at 3 and copies its
 * state to the shared `value` on each rendering, where the tests read it. `type` passes through
 * the texts between as keystrokes would and then leaves the field, since a zero only counts on
 * leaving.
 */
import { act, useState } from 'react';
import { expect, test } from 'vitest';
import { mount, write } from '../../tests/mount';
import { type Count, Quantity } from './Quantity';

let value: Count;
function Counted({ min, max = 20 }: { min: number; max?: number }) {
  const [count, setCount] = useState<Count>(3);
  value = count;
  return <Quantity name="护套线" min={min} max={max} hasParts value={count} onChange={setCount} />;
}

/**
 * "1." and "1.0" match, "12" doesn't: a text with a point must survive until the next key.
 */
const hasPart = (text: string) => /^\d+\.\d*$/.test(text);

/** Types one text after the other into the field, and leaves it. */
async function type(input: HTMLInputElement, texts: string[]): Promise<void> {
  for (const text of texts) {
    await write(input, text);
    // What shows is what the next key is added to.
    if (text !== texts.at(-1) && hasPart(text)) expect(input.value).toBe(text);
  }
  // React listens to the bubbling "focusout" for `onBlur`, so this is what runs `leave`.
  await act(async () => input.dispatchEvent(new FocusEvent('focusout', { bubbles: true })));
}

// Numbers above 20 are cut to 20; what can't be read as a number stays text in both places. An
// emptied field changes nothing, so the 3 from the start returns.
test.each<[typed: string[], counts: Count, shows: string]>([
  [['1', '12'], 12, '12'],
  [['250'], 20, '20'],
  [['0', '0.', '0.5'], 0.5, '0.5'],
  [['1', '1.', '1.0', '1.05'], 1.05, '1.05'],
  [['1', '1.', '1.0'], 1, '1'],
  [['１２'], 12, '12'],
  [['1,2', '1,20', '1,200'], 20, '20'],
  [['1', '12', '12,', '12,5'], '12,5', '12,5'],
  [['2，5'], '2，5', '2，5'],
  [['-5'], '-5', '-5'],
  [['1e3'], '1e3', '1e3'],
  [[''], 3, '3'],
  [['0'], 0, '0'],
  [['0', '7'], 7, '7'],
])('%s typed counts as %s', async (typed, counts, shows) => {
  const { find } = await mount(<Counted min={0} />);
  const input = find('input') as HTMLInputElement;
  await type(input, typed);
  expect([value, input.value]).toEqual([counts, shows]);
});

// A typed part may lie below `min`, so 0.8 stays. A zero is raised to 1 on leaving, but `max` has
// the last word: with 0.5 in stock, max(1, 0) is 1 and min(0.5, 1) gives 0.5.
test.each([
  [['0', '0.', '0.8'], 20, 0.8],
  [['0', '0.', '0.5', '0.50'], 20, 0.5],
  [['0'], 20, 1],
  [['0', '0.', '0.8'], 0.5, 0.5],
  [['0'], 0.5, 0.5],
])('where at least one is taken, %s typed of %d counts as %d', async (typed, max, counts) => {
  const { find } = await mount(<Counted min={1} max={max} />);
  await type(find('input') as HTMLInputElement, typed);
  expect(value).toBe(counts);
  expect(find('.less')!.matches(':disabled')).toBe(true);
});

test('the buttons end at the least and the most', async () => {
  const { find, click } = await mount(<Counted min={2} />);
  await click('.less');
  expect(value).toBe(2);
  expect(find('.less')!.matches(':disabled')).toBe(true);
  // From 2, eighteen taps reach 20; the last two find the button disabled.
  for (let count = 0; count < 20; count++) await click('.more');
  expect(value).toBe(20);
});

test('a step leaves the part of a piece as it is', async () => {
  const { find, click } = await mount(<Counted min={0} />);
  await write(find('input')!, '2.3');
  await click('.less');
  expect(value).toBe(1.3);
});
