/*
 * Runs the effects of `clueAdd` against the real store with the services spied on, and checks what
 * would be sent or what ends up in the state. Both tests use the same store, so fields loaded by
 * the first are still there in the second.
 */
import { expect, test, vi } from 'vitest';
import { type Clue, ClueStatus } from '@/api/clues/records';
import { clueService } from '@/api/clues/services';
import type { PersonalContact } from '@/api/contactPersons/records';
import { personalService } from '@/api/contactPersons/services';
import { store } from '@/framework/application';
import { clueAdd } from './models/clueAdd';

test('a clue that became a project while it was being changed stays one', async () => {
  const clue = { ID: 5, FullName: '沈佳怡', OperatorID: 7, Status: ClueStatus.FOLLOWIN } as Clue;
  const get = vi.spyOn(clueService, 'get').mockResolvedValue({ Clue: clue });
  await store.dispatch(clueAdd.getEditClueDetail(5));
  // The form already holds FOLLOWIN from the first answer. From here on the server says CONVERTED,
  // and `editClues` asks again before it saves.
  get.mockResolvedValue({ Clue: { ...clue, Status: ClueStatus.CONVERTED } });
  const put = vi.spyOn(clueService, 'editClues').mockResolvedValue(5);
  await store.dispatch(clueAdd.editClues(5));
  // The status must come from the second answer and not from the form. `IsAllot` is true because
  // `OperatorID` is 7.
  expect(put.mock.lastCall![0].param).toMatchObject({
    FullName: '沈佳怡',
    OperatorID: 7,
    IsAllot: true,
    Status: ClueStatus.CONVERTED,
  });
});

// An empty string has to count as missing just like undefined; a fallback for undefined alone
// would pass the first case and fail the second.
test.each([undefined, ''])('a clue of a person whose full name is %j has the other one', async FullName => {
  const person = { ID: 12, FullName, ContactName: '安娜' } as PersonalContact;
  vi.spyOn(personalService, 'get').mockResolvedValue(person);
  await store.dispatch(clueAdd.getLinkManByID(12));
  expect(clueAdd.state(store.getState()).get('FullName')).toBe('安娜');
});
