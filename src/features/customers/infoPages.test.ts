import { expect, test } from 'vitest';
import { amount, term, text } from './infoPages';

test('nobody is a number, and nothing is made up where something is missing', () => {
  const record = { Staff: 0, ContactName: '', FullName: '周敏', StartDate: '2024-03-05T00:00:00' };
  const shown = [text('Staff'), text('ContactName', 'FullName'), amount('Valuation')];
  expect(shown.map(show => show(record, ''))).toEqual([0, '周敏', '0']);
  expect(term('StartDate', 'EndDate', '~')(record, '')).toBe(false);
});
