/*
 * Checks isNewer with pairs that are compared as numbers and in which a missing part counts as
 * zero.
 */
import { expect, test } from 'vitest';
import { isNewer } from './versions';

test.each([
  ['1.10.0', '1.9.0', true],
  ['1.9.0', '1.10.0', false],
  ['1.0.5', '1.0.4', true],
  ['3.2.1', '3.2.1', false],
  ['3.2.1', '3.2.1.16', false],
  ['3.2.1.1', '3.2.1', true],
  ['3.2.1.0', '3.2.1', false],
])('%s after %s: %s', (version, other, expected) => {
  expect(isNewer(version, other)).toBe(expected);
});
