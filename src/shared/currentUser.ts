import { currentUser, isMe } from '@/api/account/currentUser';
import type { LoginUser } from '@/api/account/records';
import { authorizationService } from '@/api/account/services';
import { firmAddressBookService } from '@/api/contacts/services';
import { sendKeptFiles } from '@/components/attachments/keptFiles';
import { onSignOut, store } from '@/framework/application';
import { config } from '@/framework/config';
import { authProvider } from '@/framework/http/authProvider';
import { keepIfRoom } from '@/framework/utils/storage';
import type { Counts } from './counters';
import { firmSettings } from './firmSettings';

export { currentUser, isMe };

/** Group codes of the address book that the client treats differently. They only shape what is shown: rights are the server's. */
export enum RoleCode {
  /** Editors of the address book. */
  txlbj = 'wuyglb-txlbj',
  /** The firm's notice group. */
  qctz = 'qichtz',
  /** The patrol. */
  xungba = 'xungba',
}

/** What was last loaded about the person who is signed in. Absent until then. */
export const sharedCache = {
  user: undefined as LoginUser | undefined,
  get processWaitNum(): number | undefined {
    return countOf('processWaitNum');
  },
  get processDispatchNum(): number | undefined {
    return countOf('processDispatchNum');
  },
  get workOrderWaitNum(): number | undefined {
    return countOf('workOrderWaitNum');
  },
  get noticeNum(): number | undefined {
    return countOf('noticeNum');
  },
};

/** The store has no counters before a page has loaded that shows them. */
const countOf = (name: keyof Counts): number | undefined => store.getState().counters?.get(name);

/** The facts of the equipment duty stand under two names; readers use either. */
const dutyFlags = ['IsBaoan', 'IsGaopz', 'IsDurim', 'IsBaojie'];
const userFacts = [
  'userID',
  'userName',
  'UserData',
  'CompanyID',
  'CompanyName',
  'UnitID',
  'DeptID',
  'DeptName',
  'roleCodes',
  'attendanceTempData',
  ...dutyFlags,
];

const storedMarks = [
  'UserName',
  'IsLogin',
  'UserData',
  'localVisitors',
  'scanImg',
  'CustomerSelectHistory',
  // What the phone listens to
  'allscenes',
  'allscenesIDS',
  'allTakeScenesID',
  'messageScenesID',
];

const runMarks = ['menus', 'parkID', 'parkName', 'visitors', 'tempVisitorDetail', 'DeviceTemplateRelation'];

/** Removes the marks of a sign-in, and what the person has entered, scanned or searched for. Who he was stays known until the next one. */
export function clearUserMarks(): void {
  for (const mark of storedMarks) localStorage.removeItem(mark);
  for (const mark of runMarks) sessionStorage.removeItem(mark);
  sharedCache.user = undefined;
}
onSignOut(clearUserMarks);

/** Removes all that the device knows about the last user. A sign-in calls it before its first request. */
export function forgetStoredUser(): void {
  clearUserMarks();
  for (const fact of userFacts) localStorage.removeItem(fact);
}

function storeDutyFlags(loginName: string): void {
  for (const flag of dutyFlags) localStorage.removeItem(flag);
  const { guardLoginNames, equipmentDutyLoginNames, cleanerLoginNames } = firmSettings;
  const flags = guardLoginNames.includes(loginName)
    ? ['IsBaoan']
    : equipmentDutyLoginNames.includes(loginName)
      ? ['IsGaopz', 'IsDurim']
      : cleanerLoginNames.includes(loginName)
        ? ['IsBaojie']
        : [];
  for (const flag of flags) localStorage.setItem(flag, '1');
}

/** Call it before a request: the function that it answers tells whether the same person is still signed in. */
function markSession(): () => boolean {
  const { session } = authProvider;
  return () => session === authProvider.session;
}

function storeIdentity({ ID, RealName, Name, LoginName }: LoginUser): void {
  localStorage.setItem('userID', String(ID));
  localStorage.setItem('userName', RealName || Name || LoginName || '');
  void sendKeptFiles();
}

/** Stores the facts about a person who has just signed in, where every feature reads them. */
export async function storeCurrentUser(): Promise<void> {
  const isCurrent = markSession();
  const user = await authorizationService.getCurrentUser();
  if (!isCurrent()) return;
  storeIdentity(user);
  localStorage.setItem('CompanyID', '1');
  localStorage.setItem('UserData', JSON.stringify(user));
  localStorage.setItem('UnitID', '1');
  storeDutyFlags(user.LoginName);
  await loadRoleCodes();
  cacheCurrentUser().catch(() => {});
}

/** Refreshes the stored ID and name. */
export async function syncUserIdentity(): Promise<LoginUser> {
  const isCurrent = markSession();
  const user = await authorizationService.getCurrentUser();
  if (isCurrent() && user.ID) storeIdentity(user);
  return user;
}

/** Keeps the user's record at hand as `sharedCache.user`. */
export async function cacheCurrentUser(): Promise<void> {
  const isCurrent = markSession();
  const user = await authorizationService.getCurrentUser();
  if (isCurrent()) sharedCache.user = user;
}

export async function loadRoleCodes(): Promise<void> {
  const isCurrent = markSession();
  const entries = await firmAddressBookService.getByUserID();
  if (isCurrent())
    localStorage.setItem('roleCodes', entries.map(({ GroupCode }) => GroupCode ?? '').join(','));
}

/** Whether the user has one of the codes, given joined with ",". A longer code that contains it counts too. */
export function hasRole(codes: string): boolean {
  const held = localStorage.getItem('roleCodes') ?? '';
  return codes.split(',').some(code => code && held.includes(code));
}

export const isPatrolUser = (): boolean => hasRole(RoleCode.xungba);

/** Whether a setting that lists people by name has the signed-in user. */
export const isUserIn = (setting: 'disableProcessUsers' | 'attendanceRepairUsers'): boolean =>
  Boolean(config.client[setting]?.includes(currentUser.name));

/** Marks this run for users who see processes without deciding on them. */
export function markLookOnly(): void {
  if (isUserIn('disableProcessUsers')) keepIfRoom(sessionStorage, 'disableProcess', '1');
  else sessionStorage.removeItem('disableProcess');
}

/** Whether the user may look at processes, but gets no buttons to decide on them. */
export const mayOnlyLook = (): boolean =>
  Boolean(sessionStorage.getItem('disableProcess')) || isUserIn('disableProcessUsers');
