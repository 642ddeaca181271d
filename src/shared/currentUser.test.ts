/*
 * Checks what a sign-in leaves in `localStorage` and `sharedCache`, what signing out or forgetting
 * the user takes away, and how roles are matched against the stored codes. Two spied services
 * supply the person and the group entries; they get their usual answers before each test, which
 * then replaces the one it is about. Most expectations compare the whole storage, so that a
 * surplus key fails as well as a missing one.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { authorizationService } from '@/api/account/services';
import { firmAddressBookService } from '@/api/contacts/services';
import { authProvider } from '@/framework/http/authProvider';
import { pending } from '../../tests/pending';
import {
  cacheCurrentUser,
  forgetStoredUser,
  hasRole,
  loadRoleCodes,
  RoleCode,
  sharedCache,
  storeCurrentUser,
  syncUserIdentity,
} from './currentUser';
import { firmSettings } from './firmSettings';

const user = (fields: object = {}) => ({ ID: 1001, LoginName: 'chen', RealName: '陈志远', ...fields }) as any;
const getCurrentUser = vi.spyOn(authorizationService, 'getCurrentUser');
const getByUserID = vi.spyOn(firmAddressBookService, 'getByUserID');

const stored = () => ({ ...localStorage });
const flags = () => Object.keys(stored()).filter(key => key.startsWith('Is'));

beforeEach(() => {
  getCurrentUser.mockReset().mockResolvedValue(user());
  // The entry without a code is kept as an empty place, hence the two commas in
  // "wuyglb-txlbj,,wuyglb".
  getByUserID.mockReset().mockResolvedValue([{ GroupCode: RoleCode.txlbj }, {}, { GroupCode: 'wuyglb' }]);
  authProvider.logout();
});

test('a sign-in stores who works here', async () => {
  await storeCurrentUser();
  expect(stored()).toEqual({
    userID: '1001',
    userName: '陈志远',
    CompanyID: '1',
    UnitID: '1',
    UserData: JSON.stringify(user()),
    roleCodes: 'wuyglb-txlbj,,wuyglb',
  });
  // `storeCurrentUser` starts filling the cache without waiting for it, so the record may arrive
  // after the sign-in has resolved.
  await vi.waitFor(() => expect(sharedCache.user).toEqual(user()));
});

// The lists are tried in order and the first match wins: "guard" is also listed as a cleaner, yet
// gets only the guard's flag. Equipment duty sets two flags at once, and names are compared with
// regard to case.
test.each([
  ['guard', ['IsBaoan']],
  ['duty', ['IsDurim', 'IsGaopz']],
  ['cleaner', ['IsBaojie']],
  ['Cleaner', []],
])('the account "%s" is on duty as %j', async (LoginName, expected) => {
  Object.assign(firmSettings, {
    guardLoginNames: ['guard'],
    equipmentDutyLoginNames: ['duty'],
    cleanerLoginNames: ['cleaner', 'guard'],
  });
  // All flags are set beforehand to show that a sign-in removes the old ones; otherwise "Cleaner"
  // would keep all four.
  for (const flag of ['IsBaoan', 'IsGaopz', 'IsDurim', 'IsBaojie']) localStorage.setItem(flag, '1');
  getCurrentUser.mockResolvedValue(user({ LoginName }));
  await storeCurrentUser();
  expect(flags().sort()).toEqual(expected);
});

test('roles match by parts of codes; no code matches nobody', async () => {
  await loadRoleCodes();
  // Any one of the joined codes is enough, and "txlbj" matches inside "wuyglb-txlbj". The empty
  // code needs its own guard, because every string contains the empty string.
  expect([
    hasRole(`${RoleCode.qctz},${RoleCode.txlbj}`),
    hasRole('txlbj'),
    hasRole('qichtz'),
    hasRole(''),
  ]).toEqual([true, true, false, false]);
  getByUserID.mockResolvedValue([]);
  await loadRoleCodes();
  expect([stored().roleCodes, hasRole(RoleCode.txlbj)]).toEqual(['', false]);
});

test('the next user starts without the facts of the last, whatever fails', async () => {
  await storeCurrentUser();
  localStorage.setItem('DeptName', '工程部');
  localStorage.setItem('CompanyName', '某公司');
  for (const mark of ['menus', 'parkID', 'parkName']) sessionStorage.setItem(mark, '7');
  // Not among the listed facts of a user, so it has to survive.
  localStorage.setItem('theme', 'large');
  forgetStoredUser();
  expect([stored(), sessionStorage.length, sharedCache.user]).toEqual([{ theme: 'large' }, 0, undefined]);

  getByUserID.mockRejectedValue({ errmsg: '服务暂时不可用' });
  await expect(storeCurrentUser()).rejects.toEqual({ errmsg: '服务暂时不可用' });
  // The identity is written before the roles are requested. When that request fails, the new ID is
  // already there, but no role of the last user is left to match.
  expect([stored().userID, hasRole(RoleCode.txlbj)]).toEqual(['1001', false]);
});

test('any sign-out takes the record and the menu of the person along, also one that the server forces', async () => {
  await storeCurrentUser();
  sessionStorage.setItem('menus', '[]');
  authProvider.authLogout();
  expect([stored().UserData, sessionStorage.getItem('menus'), stored().userID]).toEqual([
    undefined,
    null,
    '1001',
  ]);
});

test('an answer for the last user changes nothing under the next', async () => {
  const answer = pending<any>();
  getCurrentUser.mockReturnValue(answer.promise);
  const runs = [storeCurrentUser(), syncUserIdentity(), cacheCurrentUser()];
  // Each of the three runs noted the session before its request. Ending it now, before the answer,
  // makes them all drop the record, and the sign-in stops without asking for roles.
  authProvider.logout();
  answer.resolve(user());
  await Promise.all(runs);
  expect([stored(), sharedCache.user]).toEqual([{}, undefined]);
});

test('the home page refreshes the name, which may stand in another field', async () => {
  getCurrentUser.mockResolvedValue(user({ RealName: null }));
  await storeCurrentUser();
  expect(stored().userName).toBe('chen');
  forgetStoredUser();
  getCurrentUser.mockResolvedValue(user({ RealName: '', Name: '陈工' }));
  expect(await syncUserIdentity()).toMatchObject({ ID: 1001 });
  // Only ID and name are written here; an empty `RealName` is passed over just like null.
  expect(stored()).toEqual({ userID: '1001', userName: '陈工' });
  // Nobody is signed in any more.
  getCurrentUser.mockResolvedValue({} as any);
  // A record without an ID must not be stored, or the text "undefined" would replace "1001".
  await syncUserIdentity();
  expect(stored().userID).toBe('1001');
});
