import { userProfileService } from '@/api/account/services';
import type { NotificationSceneItem } from '@/api/home/records';
import { oaNotificationService } from '@/api/home/services';
import { onSignOut } from '@/framework/application';
import { jpushRegisterTag } from '@/framework/bridge';
import type { Action, Effect } from '@/framework/models';

onSignOut(() => {
  for (const key of ['allscenes', 'allscenesIDS', 'allTakeScenesID']) localStorage.removeItem(key);
});

const store = (records: Record<string, unknown>): void => {
  for (const [key, record] of Object.entries(records)) localStorage.setItem(key, JSON.stringify(record));
};

/** Chooses the push scenes of this client by their codes, and has the shell listen to those that the person takes. */
export const sceneEffects = (codes: readonly string[]): Record<string, Effect> => ({
  getAllSceneAction: async ({ error }: Action, { call, put }) => {
    try {
      const all: NotificationSceneItem[] = (await call(oaNotificationService.getAllScene)) ?? [];
      const allscenes = all.filter(({ SceneCode }) => codes.includes(SceneCode));
      await call(store, { allscenes, allscenesIDS: allscenes.map(({ ID }) => ID) });
    } catch (failure) {
      error?.(failure);
      return;
    }
    await put({ type: 'getTakeScence', error });
  },

  getTakeScence: async ({ error }: Action, { call }) => {
    try {
      const chosen = (await call(userProfileService.getHeadImage))?.NotificationScene;
      const scenes: NotificationSceneItem[] = JSON.parse(localStorage.getItem('allscenes') ?? '[]');
      const all = scenes.map(({ ID }) => ID);
      // Without a choice of their own, people receive everything.
      const isFree = chosen === undefined || chosen === null;
      const taken = isFree ? all : all.filter(id => chosen.includes(String(id)));
      if (isFree) {
        const tags = taken.map(id => `Scene_${id}`);
        await call(jpushRegisterTag, tags);
      }
      await call(store, { allTakeScenesID: taken });
    } catch (failure) {
      error?.(failure);
    }
  },
});
