import { delMany, set, values } from 'idb-keyval';
import { useEffect, useSyncExternalStore } from 'react';
import { currentUser } from '@/api/account/currentUser';
import { onSignOut } from '@/framework/application';
import { mayHaveArrived, requireTaken } from '@/framework/http/failures';
import { storageKey } from '@/framework/http/tokenStore';
import { deviceStore } from '@/framework/utils/deviceStore';
import { quiet } from '@/framework/utils/quiet';
import type { FollowUp } from '../followUps/followUps';

/**
 * What somebody has said about a record. The device has it until the server does, whatever becomes of the network, the
 * page or the app.
 */
export interface KeptVoice {
  /** When it was said, and its key. */
  time: number;
  owner: number;
  /** The record, as its page names it. */
  about: string;
  /** What it answers. */
  to?: FollowUp;
  recording: File;
  /** It went out, and no answer says what became of it. */
  isUncertain?: boolean;
}

const store = deviceStore(storageKey('Voices_'), 'voices');

let voices: readonly KeptVoice[] = [];
let isSearched = false;
/** Those that are on their way to the server. */
const underWay = new Set<number>();
const watchers = new Set<() => void>();

function show(next: readonly KeptVoice[]): void {
  voices = next;
  for (const look of watchers) look();
}

onSignOut(() => {
  isSearched = false;
  show([]);
});

/** Finds what has waited since the app was closed. Another person's goes once somebody else has signed in. */
async function findWaiting(): Promise<void> {
  const { id } = currentUser;
  if (isSearched || !id) return;
  isSearched = true;
  const stored = await values<KeptVoice>(store);
  show([...stored.filter(({ owner }) => owner === id), ...voices]);
  const others = stored.filter(({ owner }) => owner !== id);
  await delMany(
    others.map(({ time }) => time),
    store,
  );
}

function keep(voice: KeptVoice): void {
  void quiet(set(voice.time, voice, store));
  show([...voices.filter(({ time }) => time !== voice.time), voice]);
}

export function dropVoice(voice: KeptVoice): void {
  void quiet(delMany([voice.time], store));
  show(voices.filter(({ time }) => time !== voice.time));
}

export const newVoice = (said: Pick<KeptVoice, 'about' | 'to' | 'recording'>): KeptVoice => ({
  ...said,
  time: Date.now(),
  owner: currentUser.id,
});

/** Keeps what was said until `send` has succeeded. The app may be closed before anybody knows whether it did. */
export async function sendVoice(voice: KeptVoice, send: () => Promise<unknown>): Promise<void> {
  underWay.add(voice.time);
  keep({ ...voice, isUncertain: true });
  try {
    requireTaken(await send());
  } catch (failure) {
    underWay.delete(voice.time);
    keep({ ...voice, isUncertain: voice.isUncertain || mayHaveArrived(failure) });
    throw failure;
  }
  underWay.delete(voice.time);
  dropVoice(voice);
}

function watch(look: () => void): () => void {
  watchers.add(look);
  return () => watchers.delete(look);
}

/** What was said about a record and has to be sent again. */
export function useWaitingVoices(about: string): KeptVoice[] {
  useEffect(() => void quiet(findWaiting()), []);
  const own = useSyncExternalStore(watch, () => voices);
  return own.filter(
    ({ about: record, owner, time }) => record === about && owner === currentUser.id && !underWay.has(time),
  );
}
