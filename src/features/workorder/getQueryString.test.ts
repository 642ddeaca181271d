/*
 * Checks values before and behind the `#`, with letter case ignored and names matched whole:
 * `PrincipalUser` finds nothing.
 */
import { expect, test } from 'vitest';
import { getQueryString } from './getQueryString';

test('a value that stands before the route ends there', () => {
  window.location.href = 'http://localhost/?BindTableName=TQCustomer&BindTableID=5#/create?PrincipalUserID=7';
  const names = ['BindTableName', 'BindTableID', 'principaluserid', 'PrincipalUser'];
  expect(names.map(getQueryString)).toEqual(['TQCustomer', '5', '7', '']);
});
