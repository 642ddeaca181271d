/*
 * Follows a submitted face change through stubbed services, to see which request is sent and
 * whether a photo is saved after it.
 */
import { expect, test, vi } from 'vitest';
import { authDataChangeLogService } from '@/api/stock/services';
import * as faces from '@/components/faces';
import { store } from '@/framework/application';
import './face';

test('without a photo the server is asked to remove the one that it has', async () => {
  const calls: string[] = [];
  for (const name of ['post', 'put', 'removeFace'] as const) {
    // push returns the new length, so each stub answers with a number above zero.
    vi.spyOn(authDataChangeLogService, name).mockImplementation(async () => calls.push(name));
  }
  const save = vi.spyOn(faces, 'saveFace').mockResolvedValue(true);
  const submit = (data: object) => store.dispatch({ type: 'face/submit', data });
  await submit({ ID: 5, CardNo: '1' });
  expect([calls, save.mock.calls]).toEqual([['removeFace'], []]);

  // The list of calls goes on from the first submit, and the ID leads to put instead of post.
  await submit({ ID: 5, FacePhoto: '/9j/' });
  expect(calls).toEqual(['removeFace', 'put']);
  expect(save).toHaveBeenCalledWith('data:image/jpg;base64,/9j/', 5, 'Q7415AuthDataChangeLog');
});
