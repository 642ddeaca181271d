/*
 * Takes one `OpenedRow` through looking at rows and handling them, raising the counter by hand.
 */
import { expect, test } from 'vitest';
import { noteHandled } from '../counters';
import { OpenedRow } from './OpenedRow';

test('a row leaves once its own record has been handled, also where the list was loaded anew', () => {
  const opened = new OpenedRow();
  // Each call makes new objects, so a row can match only by its content.
  const rows = () => [{ ID: 1 }, { ID: 2 }];
  noteHandled();
  expect(opened.others(rows())).toBeUndefined();
  opened.note(rows()[0]);
  expect(opened.others(rows())).toBeUndefined();
  // Only looked at, and then something else was opened and handled.
  opened.note();
  noteHandled();
  expect(opened.others(rows())).toBeUndefined();
  opened.note(rows()[0]);
  noteHandled();
  expect(opened.others(rows())).toEqual([{ ID: 2 }]);
  // Without a list there is nothing to filter.
  expect(opened.others()).toBeUndefined();
});
