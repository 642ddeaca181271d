/*
 * Checks how file sizes are written and which extensions count as converted or direct.
 */
import { expect, test } from 'vitest';
import { fileSizeText, isConverted, isDirect } from './records';

// 1,049,087 bytes are 1024.499 kilobytes, rounded to 1024.50; the whole part must exceed 1024
// before megabytes are used, as with 1,049,600, which is 1025.
test.each([
  [0, '0.00K'],
  [1023, '1.00K'],
  [1_048_576, '1024.00K'],
  [1_049_087, '1024.50K'],
  [1_049_600, '1.00M'],
  [5_242_880, '5.00M'],
])('%i bytes are %s', (bytes, text) => expect(fileSizeText(bytes)).toBe(text));

test.each([
  ['~/a.b/plan.PDF', true, false],
  ['plan.jpg', true, false],
  ['plan.jpeg', false, true],
  ['plan.txt', false, false],
  ['plan', false, false],
])('%s is drawn by the server: %s, by the web view: %s', (path, converted, direct) =>
  expect([isConverted(path), isDirect(path)]).toEqual([converted, direct]),
);
