import type { NotificationSceneItem } from '@/api/home/records';
import { jpushRegisterTag } from '@/framework/bridge';

/** The kinds of messages that people choose from, in the order in which the server knows them. */
const messageSceneCodes = ['RentalProject', 'Contract', 'Bill', 'Clue', 'Invoice', 'Visit', 'ParkReport'];

export const onlyMessageScenes = (scenes?: NotificationSceneItem[] | null): NotificationSceneItem[] =>
  (scenes ?? []).filter(({ SceneCode }) => messageSceneCodes.includes(SceneCode));

/** What the phone listens to: the scenes that the sign-in has chosen, work orders for one, and kinds of messages. */
const lists = { signIn: 'allTakeScenesID', messages: 'messageScenesID' };

export const keepTaken = (list: keyof typeof lists, scenes: NotificationSceneItem[]): void =>
  localStorage.setItem(lists[list], JSON.stringify(scenes.map(({ ID }) => ID)));

/** Has the shell listen to both lists at once: it may forget all other tags. */
export function registerPushTags(): void {
  const ids = Object.values(lists).flatMap((key): number[] => JSON.parse(localStorage.getItem(key) ?? '[]'));
  jpushRegisterTag([...new Set(ids)].map(id => `Scene_${id}`));
}

/** The kinds of messages that the person receives have become known, or others. */
export function listenToMessages(taken: NotificationSceneItem[]): void {
  keepTaken('messages', taken);
  registerPushTags();
}
