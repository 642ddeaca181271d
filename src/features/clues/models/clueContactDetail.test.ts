/*
 * Checks the two writing effects of `clueContactDetail` down to the requests they send, first with
 * a server that answers true and then with one that answers false.
 */
import { expect, test, vi } from 'vitest';
import type { PersonalContact } from '@/api/contactPersons/records';
import { json, serve, startClient } from '../../../../tests/fakeServer';

test('sharing is turned over and a person deleted only where the server says yes', async () => {
  // The client is started before the store and the model are imported, which is why those imports
  // are dynamic.
  await startClient({}, { stored: { Token: 'token' } });
  const { store } = await import('@/framework/application');
  const { clueContactDetail } = await import('./clueContactDetail');
  // The handler reads this variable when it answers, so changing it later turns the same server to
  // refusing.
  let answer = true;
  const sent = serve(() => json(answer));
  const person = { ID: 12, IsShare: true } as PersonalContact;
  await store.dispatch(clueContactDetail.editShare(person));
  await store.dispatch(clueContactDetail.deleteContact(12));
  expect(sent.map(({ method, path, body }) => [method, path, body])).toEqual([
    ['PUT', 'Personal/Index/Put/12', { ID: 12, IsShare: false }],
    ['DELETE', 'Personal/Index/Delete/12', undefined],
  ]);
  // A refusal arrives as a normal answer of false, and the effects must still reject with an
  // `errmsg`.
  answer = false;
  await expect(store.dispatch(clueContactDetail.editShare(person))).rejects.toHaveProperty('errmsg');
  await expect(store.dispatch(clueContactDetail.deleteContact(12))).rejects.toHaveProperty('errmsg');
  vi.unstubAllGlobals();
});
