/*
 * Loads the notification scenes and switches them on and off. A choice goes to the server first,
 * then the scenes in the state are marked and the taken ones registered, and at last the whole
 * list is loaded again. Loading and choosing both end in `store`, which keeps registration and
 * state together.
 */
import { application } from '@/framework/application';
import { type EffectTools, standardReducers } from '@/framework/models';
import { telling, toastError } from '@/shared/helpers';
import { onlyMessageScenes, registerScenes } from '../myScenes';
import type { NotificationSceneItem } from '../records';
import { oaNotificationService } from '../services';

export interface SettingState {
  /** Null when they could not be loaded. */
  scenes?: NotificationSceneItem[] | null;
  /** The switch of this phone, as it was turned last. */
  checked?: boolean;
}

interface SceneChoice {
  SceneIDs: number[];
}

/**
 * Registers only the scenes that are taken, but puts all into the state. If the registration
 * fails, the state stays as it was.
 */
async function store(scenes: NotificationSceneItem[], { call, put }: EffectTools): Promise<void> {
  const chosen = scenes.filter(({ IsTake }) => IsTake);
  await call(registerScenes, chosen);
  put({ type: 'input', data: { scenes } });
}

/** The switches show what the server has taken, not what was tapped. */
const choose = (send: (choice: SceneChoice) => Promise<unknown>, IsTake: boolean) =>
  telling(async ({ data }: { data: SceneChoice }, tools) => {
    // A failure here ends the effect before a scene is marked, so the switches stay where they
    // were.
    await tools.call(send, data);
    const scenes: NotificationSceneItem[] = tools.getState().get('scenes') ?? [];
    await store(
      scenes.map(scene => (data.SceneIDs.includes(scene.ID) ? { ...scene, IsTake } : scene)),
      tools,
    );
    // The marks above are this phone's own reckoning; the list from the server then replaces them.
    await tools.put({ type: 'getAllSceneAction' });
  });

application.model<SettingState>({
  namespace: 'setting',
  state: {},
  reducers: standardReducers,
  effects: {
    getAllSceneAction: async (_, tools) => {
      const { call, put, getState, isNewest } = tools;
      // Scenes on show stay during the load, and the null of an earlier failure is taken away.
      put({ type: 'input', data: { scenes: getState().get('scenes') ?? undefined } });
      try {
        const all = await call(oaNotificationService.getAllScene);
        // An answer for which `isNewest()` is false is neither registered nor shown.
        if (isNewest()) await store(onlyMessageScenes(all), tools);
      } catch (failure) {
        toastError(failure);
        // Null only if no scenes were there before; otherwise the old ones stay on show.
        put({ type: 'input', data: { scenes: getState().get('scenes') ?? null } });
      }
    },

    postTake: choose(oaNotificationService.postTake, true),
    postCancelTake: choose(oaNotificationService.postCancelTake, false),
  },
});
