import { expect, test } from 'vitest';
import { yearBars } from './changes';

test.each<[string, (number | undefined)[], (string | undefined)[]]>([
  ['a rise, a fall, and no change', [80, 100, 80, 80], ['▼0%', '▲25%', '▼20%', '▼0%']],
  ['a rate without trailing noughts', [1000, 1125], ['▼0%', '▲12.5%']],
  ['a loss that turns into a profit', [-100, 50], ['▼0%', '▲150%']],
  ['a loss that shrinks', [-100, -40], ['▼0%', '▲60%']],
  ['a year without a figure, and the one after it', [80, undefined, 100], ['▼0%', undefined, '▼0%']],
  ['a year after nothing', [0, 100], ['▼0%', '▼0%']],
])('%s', (_, values, notes) => {
  const years = values.map((Profit, index) => ({ Year: 2024 + index, Econimic: { Profit } }));
  const bars = yearBars(years, 'Profit');
  expect(bars.map(({ value }) => value)).toEqual(values);
  expect(bars.map(({ note }) => note)).toEqual(notes);
});
