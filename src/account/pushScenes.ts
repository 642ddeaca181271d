import { userProfileService } from '@/api/account/services';
import type { NotificationSceneItem } from '@/api/home/records';
import { oaNotificationService } from '@/api/home/services';
import { onSignOut } from '@/framework/application';
import { jpushRegisterTag } from '@/framework/bridge';
import type { EffectTools } from '@/framework/models';

onSignOut(() => {
  for (const key of ['allscenes', 'allscenesIDS', 'allTakeScenesID']) localStorage.removeItem(key);
});

const store = (records: Record<string, unknown>): void => {
  for (const [key, record] of Object.entries(records)) localStorage.setItem(key, JSON.stringify(record));
};

/** Keeps the push scenes that this client knows, by their codes. */
export async function storeScenes({ call }: EffectTools, codes: readonly string[]): Promise<void> {
  const all: NotificationSceneItem[] = (await call(oaNotificationService.getAllScene)) ?? [];
  const allscenes = all.filter(({ SceneCode }) => codes.includes(SceneCode));
  await call(store, { allscenes, allscenesIDS: allscenes.map(({ ID }) => ID) });
}

/** Of the kept scenes, keeps those that the person takes; without a choice people receive all, and the shell listens. */
export async function storeTakenScenes({ call }: EffectTools): Promise<void> {
  const chosen = (await call(userProfileService.getHeadImage))?.NotificationScene;
  const scenes: NotificationSceneItem[] = JSON.parse(localStorage.getItem('allscenes') ?? '[]');
  const all = scenes.map(({ ID }) => ID);
  if (chosen === undefined) {
    await call(
      jpushRegisterTag,
      all.map(id => `Scene_${id}`),
    );
  }
  const allTakeScenesID = chosen === undefined ? all : all.filter(id => chosen.includes(String(id)));
  await call(store, { allTakeScenesID });
}
