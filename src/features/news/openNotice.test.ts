/*
 * Feeds unusable push texts to the opener, from broken JSON to fields of the wrong type, and
 * checks that the address stays put.
 */
import { expect, test } from 'vitest';
import { openNotice } from './openNotice';

test.each(['', 'neu!', 'null', '5', '{"url":5}', '{"url":{"a":1},"tablename":7}'])(
  'a push notice that says %j leads nowhere',
  async text => {
    window.location.hash = '#/my';
    await openNotice(text);
    expect(window.location.hash).toBe('#/my');
  },
);
