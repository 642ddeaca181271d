/*
 * Fixes what counts as a number when typed or pasted, and how it is cleaned and shortened. Text
 * that is no number must come back untouched.
 */
import { expect, test } from 'vitest';
import { digitsOf, isAnyNumber, isPlainNumber, plainNumber, shortNumber } from './numbers';

// The fourth value is the short form, by default what `Number` makes of the plain one. The last
// row needs its own: it has more digits than a double can hold.
test.each([
  ['12.5', '12.5', true],
  ['1,200.50', '1200.50', true],
  [' １２。５ ', '12.5', true],
  ['-1,200', '-1200', false, '-1200'],
  ['−5', '-5', false, '-5'],
  ['007', '007', true, '7'],
  ['.5', '.5', false, '0.5'],
  ['2.', '2.', false, '2'],
  ['-0.50', '-0.50', false, '-0.5'],
  ['12345678901234567890.10', '12345678901234567890.10', true, '12345678901234567890.1'],
])('%s is a number: %s', (typed, plain, isPlain, short = String(Number(plain))) => {
  expect([plainNumber(typed), isPlainNumber(plain), isAnyNumber(plain), shortNumber(plain)]).toEqual([
    plain,
    isPlain,
    true,
    short,
  ]);
});

// `1,200.50` passes above, but `7,50` doesn't: its comma separates no group of three digits.
test.each(['7,50', '12,5', '3-4', '1.2.3', '1e3', 'abc', '-', '.', '', '1 200'])(
  '%s is no number, and nothing is made of it',
  text => {
    expect([plainNumber(text), shortNumber(text)]).toEqual([text, text]);
    expect([isPlainNumber(text), isAnyNumber(text)]).toEqual([false, false]);
  },
);

// The country code, the separators and the full-width forms must all go.
test('a phone number is taken as it was copied', () => {
  expect(['+86 138-0013-8000', '１３８００１３８０００'].map(digitsOf)).toEqual([
    '13800138000',
    '13800138000',
  ]);
});
