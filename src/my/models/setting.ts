/*
 * Holds the kinds of messages with the choice made for each, and keeps the shell's tags in step
 * with it. A change goes to the server, then into the loaded kinds and the shell, and last a fresh
 * load replaces the local result.
 */
import type { NotificationSceneItem } from '@/api/home/records';
import { oaNotificationService } from '@/api/home/services';
import { application } from '@/framework/application';
import { standardReducers } from '@/framework/models';
import { telling } from '@/shared/commonEffects';
import { loadPart } from '@/shared/loadPart';
import { onlyMessageScenes, registerScenes } from '../messageScenes';

export interface SettingState {
  /** Null when they could not be loaded. */
  scenes?: NotificationSceneItem[] | null;
}

interface SceneChoice {
  SceneIDs: number[];
}

/**
 * Hands over the whole set of chosen kinds, not just the changed ones, since the shell may forget
 * the tags left out.
 */
const registerChosen = (scenes: NotificationSceneItem[]): void =>
  registerScenes(scenes.filter(({ IsTake }) => IsTake));

/** The switches show what the server has taken, not what was tapped. */
const choose = (send: (choice: SceneChoice) => Promise<unknown>, IsTake: boolean) =>
  telling(async ({ data }: { data: SceneChoice }, { call, put, getState }) => {
    await call(send, data);
    // The kinds must be loaded by now. With kind 1 off and kind 2 on, taking [1] leaves both on;
    // kinds not named keep their value.
    const scenes = (getState().get('scenes') as NotificationSceneItem[]).map(scene =>
      data.SceneIDs.includes(scene.ID) ? { ...scene, IsTake } : scene,
    );
    await call(registerChosen, scenes);
    put({ type: 'input', data: { scenes } });
    await put({ type: 'getAllSceneAction' });
  });

application.model<SettingState>({
  namespace: 'setting',
  state: {},
  reducers: standardReducers,
  effects: {
    getAllSceneAction: loadPart('scenes', '', async ({ isNewest }) => {
      const scenes = onlyMessageScenes(await oaNotificationService.getAllScene());
      // An answer overtaken by a newer load must not register, or it would put old tags in place
      // of the newer ones.
      if (isNewest()) registerChosen(scenes);
      return scenes;
    }),

    postTake: choose(oaNotificationService.postTake, true),
    postCancelTake: choose(oaNotificationService.postCancelTake, false),
  },
});
