/*
 * Makes the mocked server answer `false` to both kinds of save and expects each to reject with a
 * message, since an answer that arrives is not yet a success.
 */
import { expect, test, vi } from 'vitest';
import { authorizationService, userProfileService } from '@/api/account/services';
import { store } from '@/framework/application';
import { accountinfo } from './accountinfo';

test('a picture or a birthday that the server refuses is not told as saved', async () => {
  vi.spyOn(userProfileService, 'uploadAvatar').mockResolvedValue(false);
  vi.spyOn(authorizationService, 'getCurrentUser').mockResolvedValue({ ID: 7 } as any);
  vi.spyOn(authorizationService, 'modifyPersonMessage').mockResolvedValue(false as any);
  const save = (data?: any, more?: { file: FormData }) =>
    store.dispatch(accountinfo.modifyPersonInfoAction(data, more));
  // Only a file is given, so the rejection comes from the upload.
  await expect(save(undefined, { file: new FormData() })).rejects.toMatchObject({
    errmsg: expect.any(String),
  });
  // Without a file the upload is skipped, so this one comes from saving the account.
  await expect(save({ Account: {} })).rejects.toMatchObject({ errmsg: expect.any(String) });
});
