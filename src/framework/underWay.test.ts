/*
 * Checks that ending the session empties the set of pending requests, even of one that never
 * settles.
 */
import { expect, test } from 'vitest';
import { application } from './application';
import { noteWork, whenSent } from './underWay';

test('nobody waits for what the last user was sending', () => {
  noteWork(new Promise(() => {}));
  expect(whenSent()).toBeDefined();
  application.endSession();
  expect(whenSent()).toBeUndefined();
});
