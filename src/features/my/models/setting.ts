/*
 * Keeps the message scenes with their switches and tells the push service which ones to listen to.
 * A choice goes to the server first, then into the state and the listening, and at last the scenes
 * are loaded again, so that the server has the final word.
 */
import { MessageNamespace } from '@/api/home/messages';
import type { NotificationSceneItem } from '@/api/home/records';
import { oaNotificationService } from '@/api/home/services';
import { defineModel } from '@/framework/defineModel';
import { load } from '@/framework/load';
import type { EffectTools } from '@/framework/models';
import { listenToMessages, onlyMessageScenes } from '@/shared/pushTags';

export interface SettingState {
  scenes?: NotificationSceneItem[];
}

export interface SceneChoice {
  SceneIDs: number[];
}

const listen = (scenes: NotificationSceneItem[]): void =>
  listenToMessages(scenes.filter(({ IsTake }) => IsTake));

/** The switches show what the server has taken, not what was tapped. */
const choose =
  (send: (choice: SceneChoice) => Promise<unknown>, IsTake: boolean) =>
  async (
    { data }: { data: SceneChoice },
    { call, put, getState }: EffectTools<SettingState>,
  ): Promise<void> => {
    await call(send, data);
    // The state is read after the answer, so it is the current list that is changed. With scenes 1
    // and 2 and SceneIDs [2], only scene 2 gets the new IsTake. The scenes must have been loaded
    // before.
    const scenes = getState()
      .get('scenes')!
      .map(scene => (data.SceneIDs.includes(scene.ID) ? { ...scene, IsTake } : scene));
    void put(setting.input({ scenes }));
    await call(listen, scenes);
    void put(setting.getAllSceneAction());
  };

export const setting = defineModel<SettingState>(MessageNamespace.setting)({
  getAllSceneAction: load('scenes', async (_, { isNewest }): Promise<NotificationSceneItem[]> => {
    const scenes = onlyMessageScenes(await oaNotificationService.getAllScene());
    // An answer overtaken by a newer load must not set the listening back.
    if (isNewest()) listen(scenes);
    return scenes;
  }),

  postTake: choose(oaNotificationService.postTake, true),
  postCancelTake: choose(oaNotificationService.postCancelTake, false),
});
