import { userProfileService } from '@/api/account/services';
import type { NotificationSceneItem } from '@/api/home/records';
import { oaNotificationService } from '@/api/home/services';
import { onSignOut } from '@/framework/application';
import type { EffectTools } from '@/framework/models';
import { keepTaken, onlyMessageScenes, registerPushTags } from '@/shared/pushTags';

onSignOut(() => {
  for (const key of ['allscenes', 'allscenesIDS']) localStorage.removeItem(key);
});

const store = (records: Record<string, unknown>): void => {
  for (const [key, record] of Object.entries(records)) localStorage.setItem(key, JSON.stringify(record));
};

/** Keeps the push scenes that this client knows, by their codes, and the kinds of messages that the person takes. */
export async function storeScenes({ call }: EffectTools, codes: readonly string[]): Promise<void> {
  const all: NotificationSceneItem[] = (await call(oaNotificationService.getAllScene)) ?? [];
  const allscenes = all.filter(({ SceneCode }) => codes.includes(SceneCode));
  await call(store, { allscenes, allscenesIDS: allscenes.map(({ ID }) => ID) });
  const messages = onlyMessageScenes(all).filter(({ IsTake }) => IsTake);
  await call(keepTaken, 'messages', messages);
}

/** Of the kept scenes, keeps those that the person takes, and has the shell listen. Without a choice people receive all. */
export async function storeTakenScenes({ call }: EffectTools): Promise<void> {
  const chosen = (await call(userProfileService.getHeadImage))?.NotificationScene;
  const scenes: NotificationSceneItem[] = JSON.parse(localStorage.getItem('allscenes') ?? '[]');
  const taken = scenes.filter(({ ID }) => chosen === undefined || chosen.includes(String(ID)));
  await call(keepTaken, 'signIn', taken);
  await call(registerPushTags);
}
