/*
 * Checks when saving a profile also reports it to the loyalty service as complete. Each row loads
 * a person and a picture into the real store through mocked services, saves an edit, and looks at
 * both the saved account and the report. The first row meets every condition; the others each
 * break one.
 */
import { expect, test, vi } from 'vitest';
import { authorizationService, userProfileService } from '@/api/account/services';
import { appLoyaltyService } from '@/api/account/socialServices';
import { store } from '@/framework/application';
import { accountEdit, type PersonEdit } from './accountEdit';

const whole: PersonEdit = { Birthday: '1990-05-01', Email: 'wu@example.com', RealNameedit: '吴海峰' };

// In the last row the picture is an empty object, which still counts as present, so only the
// missing `RealNameedit` holds the report back.
test.each<[what: string, edit: PersonEdit, image: object | undefined, person: object, isTold: boolean]>([
  ['birthday, picture, address and name', whole, { Image: '~/a.png' }, {}, true],
  ['no birthday', { ...whole, Birthday: '' }, { Image: '~/a.png' }, {}, false],
  ['no address', { ...whole, Email: undefined }, { Image: '~/a.png' }, {}, false],
  ['no picture', whole, undefined, {}, false],
  ['a name that was there before', { ...whole, RealNameedit: undefined }, {}, { RealName: '吴峰' }, false],
])('the server hears that a profile is complete: %s', async (_, edit, image, person, isTold) => {
  const Account = { ID: 7, UserName: 'wu', RealName: '', Mobile: '13800138002', Gender: 1, ...person };
  vi.spyOn(authorizationService, 'getCurrentUser').mockResolvedValue({ ...Account, LoginName: 'wu' });
  vi.spyOn(authorizationService, 'getEdit').mockResolvedValue({ Account });
  vi.spyOn(userProfileService, 'getHeadImage').mockResolvedValue(image!);
  const save = vi.spyOn(authorizationService, 'modifyPersonMessage').mockResolvedValue(Account);
  // The spy outlives a row, so its calls are reset; otherwise the report of the first row would
  // still be counted in the later ones.
  const tell = vi.spyOn(appLoyaltyService, 'getPerfectInformation').mockReset().mockResolvedValue(true);
  // Must come first, because the save takes the person and the picture from the state that this
  // fills.
  await store.dispatch(accountEdit.getUserInfo());
  await store.dispatch(accountEdit.savePersonInfo(edit));
  // An existing name wins: 吴峰 stays in the last row, while an empty one gives way to 吴海峰.
  const RealName = Account.RealName || edit.RealNameedit;
  expect(save.mock.lastCall![0].Account).toMatchObject({ RealName, Birthday: edit.Birthday });
  expect(tell.mock.calls).toEqual(isTold ? [[{ percent: '80' }]] : []);
});
