import { clear, delMany, set, values } from 'idb-keyval';
import { currentUser } from '@/api/account/currentUser';
import { onSignOut } from '@/framework/application';
import { authProvider } from '@/framework/http/authProvider';
import { storageKey } from '@/framework/http/tokenStore';
import type { FlowStep } from '@/framework/plugins';
import { deviceStore } from '@/framework/utils/deviceStore';
import { quiet } from '@/framework/utils/quiet';
import type { FileBinding } from './files';

/**
 * A file of a record that is saved, or on its way to the server. The device has it until it is bound, whatever becomes
 * of the page, the app or the sign-in.
 */
export interface KeptFile extends FileBinding {
  id: string;
  /** The ID of who has picked the file: it is sent only while they are signed in. With 0, for nobody, it always is. */
  owner: number;
  /** Set while the record is not answered. A flow step tells whether it came in; with 'record' nothing does. */
  awaits?: FlowStep | 'record';
  /** The upload ID, the same for all that are bound together. */
  uid: string;
  /** Its place among them. */
  place: number;
  isPicture: boolean;
  reencode: boolean;
  /** The file itself, until the server has it under an ID. */
  content?: File;
  ID?: number;
  /** A face photo, as a data address: the check of faces stores it for the record. */
  face?: string;
  /** The IDs of the files that it replaces. */
  replaces: number[];
}

const store = deviceStore(storageKey('Files_'), 'files');

/** What is being sent since the last sign-in. */
const underWay = new Set<string>();
onSignOut(() => underWay.clear());

export const isKept = (id: string | number): boolean => underWay.has(String(id));

const own = new Set<string>();

/**
 * Takes a lock for an upload ID, so that no other window sends the same files while this one is open. Answers false
 * when another window has it.
 */
function claim(uid: string): Promise<boolean> {
  if (own.has(uid) || !navigator.locks) return Promise.resolve(true);
  return new Promise((resolve, reject) => {
    const hold = (lock: Lock | null) => {
      resolve(!!lock);
      if (!lock) return undefined;
      own.add(uid);
      return new Promise(() => {});
    };
    navigator.locks.request(`files ${uid}`, { ifAvailable: true }, hold).catch(reject);
  });
}

/** The ID of the last user stays stored after a sign-out, so it counts only while somebody is signed in. */
const getOwner = () => (authProvider.isSignedIn() ? currentUser.id : 0);

/** Older browsers send no part of a picked file that comes back from the database, but do of a file that was made of it. */
const fileOf = (picked: File) => new File([picked], picked.name, { type: picked.type });

/** Stores a file on the device; answers whether that succeeded. */
export async function keepFile(file: Omit<KeptFile, 'owner'>): Promise<boolean> {
  underWay.add(file.id);
  const content = file.content && fileOf(file.content);
  try {
    await Promise.all([
      claim(file.uid),
      set(file.id, { ...file, content, owner: getOwner() } satisfies KeptFile, store),
    ]);
    return true;
  } catch {
    return false;
  }
}

export function dropFiles(files: readonly { id: string | number }[]): void {
  const ids = files.map(({ id }) => String(id)).filter(isKept);
  for (const id of ids) underWay.delete(id);
  if (ids.length) void quiet(delMany(ids, store));
}

/** Files that nobody is sending. Those of another person go, once somebody has signed in. */
async function findWaiting(): Promise<KeptFile[]> {
  const files = await values<KeptFile>(store);
  const me = getOwner();
  const others = files.filter(({ owner }) => owner && owner !== me);
  if (me && others.length) {
    await delMany(
      others.map(({ id }) => id),
      store,
    );
  }
  const waiting: KeptFile[] = [];
  for (const file of files) {
    if (others.includes(file) || !(await claim(file.uid)) || isKept(file.id)) continue;
    underWay.add(file.id);
    waiting.push(file);
  }
  return waiting;
}

let searched: number | undefined;

/** Goes on with the files that have waited since the app was closed, or since the server signed their owner out. */
export async function sendKeptFiles(): Promise<void> {
  const { session } = authProvider;
  // Somebody has just signed in, whose record has not loaded yet.
  if ((authProvider.isSignedIn() && !currentUser.id) || searched === session) return;
  searched = session;
  try {
    const files = await findWaiting();
    if (files.length) (await import('./resume')).resume(files);
  } catch {
    searched = undefined;
  }
}

/** Goes on at once with files whose page has gone before it learned what became of their record. */
export function resendFiles(files: readonly { id: string }[]): Promise<void> {
  for (const { id } of files) underWay.delete(id);
  searched = undefined;
  return sendKeptFiles();
}

/** How many files a sign-out by hand would end: they are on their way to saved records. */
export const countKept = (): number => underWay.size;

export async function giveUpKept(): Promise<void> {
  underWay.clear();
  await clear(store);
}
