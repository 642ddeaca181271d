import { userProfileService } from '@/api/account/services';
import type { NotificationSceneItem } from '@/api/home/records';
import { oaNotificationService } from '@/api/home/services';
import type { EffectTools } from '@/framework/models';
import { keepIfRoom } from '@/framework/utils/storage';
import { keepTaken, onlyMessageScenes, registerPushTags } from '@/shared/pushTags';

const store = (records: Record<string, unknown>): void => {
  for (const [key, record] of Object.entries(records)) keepIfRoom(localStorage, key, JSON.stringify(record));
};

/** Keeps the push scenes that this client knows, by their codes, and which of them and of the messages the person takes. */
export async function getAllSceneAction(tools: EffectTools, codes: readonly string[]): Promise<void> {
  const { call } = tools;
  const all: NotificationSceneItem[] = (await call(oaNotificationService.getAllScene)) ?? [];
  const allscenes = all.filter(({ SceneCode }) => codes.includes(SceneCode));
  await call(store, { allscenes, allscenesIDS: allscenes.map(({ ID }) => ID) });
  const messages = onlyMessageScenes(all).filter(({ IsTake }) => IsTake);
  await call(keepTaken, 'messages', messages);
  await getTakeScence(tools, allscenes);
}

/** Has the shell listen to what the person takes. Without a choice people receive all. */
async function getTakeScence({ call }: EffectTools, scenes: NotificationSceneItem[]): Promise<void> {
  const chosen = (await call(userProfileService.getHeadImage))?.NotificationScene;
  const taken = scenes.filter(({ ID }) => chosen === undefined || chosen.includes(String(ID)));
  await call(keepTaken, 'signIn', taken);
  await call(registerPushTags);
}
