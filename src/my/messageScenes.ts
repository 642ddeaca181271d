import type { NotificationSceneItem } from '@/api/home/records';
import { jpushRegisterTag } from '@/framework/bridge';

/** The kinds of messages that people choose from, in the order in which the server knows them. */
const messageSceneCodes = ['RentalProject', 'Contract', 'Bill', 'Clue', 'Invoice', 'Visit', 'ParkReport'];

export const onlyMessageScenes = (scenes?: NotificationSceneItem[] | null): NotificationSceneItem[] =>
  (scenes ?? []).filter(({ SceneCode }) => messageSceneCodes.includes(SceneCode));

/**
 * Has the shell listen to what the user has chosen. It may forget all other tags, so those go along that the sign-in
 * has chosen: work orders, for one.
 */
export function registerScenes(chosen: NotificationSceneItem[]): void {
  const atSignIn: number[] = JSON.parse(localStorage.getItem('allTakeScenesID') ?? '[]');
  const ids = new Set([...atSignIn, ...chosen.map(({ ID }) => ID)]);
  jpushRegisterTag([...ids].map(id => `Scene_${id}`));
}
