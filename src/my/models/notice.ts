/*
 * Keeps the kinds of messages that the user receives, their unread total and the list of all
 * kinds. Taking or cancelling a kind goes to the server, after which both lists are loaded again,
 * so the state follows the server's answer. Loading the received kinds also registers them with
 * the shell, whereas a search only changes what is shown.
 */
import { type UserState, user } from '@/account/models/user';
import type { NotificationSceneItem } from '@/api/home/records';
import { oaNotificationService } from '@/api/home/services';
import { application } from '@/framework/application';
import {
  type Action,
  type Effect,
  type EffectTools,
  type ModelState,
  standardReducers,
} from '@/framework/models';
import { telling } from '@/shared/commonEffects';
import { onlyMessageScenes, registerScenes } from '../messageScenes';

interface NoticeState {
  /** The kinds of messages that the user receives, and how many of them are unread. */
  notifications?: NotificationSceneItem[];
  /**
   * Belongs to the kinds in notifications, so after a search it covers just those found.
   */
  noread?: number;
  /** Whose they are. */
  user?: ModelState<UserState>;
  /** All kinds that there are. */
  scenes?: NotificationSceneItem[];
}

function show(notifications: NotificationSceneItem[], { put }: EffectTools): void {
  // Unread counts of 2, 0 and 3 give 5, and an empty list gives 0. Both fields are written
  // together, so the total fits the list.
  const noread = notifications.reduce((sum, { NoReadCount }) => sum + NoReadCount, 0);
  put({ type: 'input', data: { notifications, noread } });
}

const loadAll: Effect = async (_, { put }) => {
  // The two loads run side by side, and this ends when both are done.
  await Promise.all([put({ type: 'getNotificationMainAction' }), put({ type: 'getAllSceneAction' })]);
};

/**
 * Builds an effect from a service call. The ids are read from the action itself, not from its
 * data, and nothing is loaded again when the call fails.
 */
const choose = (send: (scenes: unknown) => Promise<unknown>): Effect =>
  telling(async (action: Action, tools) => {
    await tools.call(send, action.SceneIDs);
    await loadAll(action, tools);
  });

application.model<NoticeState>({
  namespace: 'notice',
  state: {},
  reducers: standardReducers,
  effects: {
    initPage: loadAll,

    getNotificationMainAction: telling(async (_, tools) => {
      // Waits for the account because the user model's state is copied into this one at the end;
      // without the wait the copy could be an older one.
      await tools.put(user.getCurrentUserFullInfo());
      const notifications = onlyMessageScenes(await tools.call(oaNotificationService.getNotificationMain));
      await tools.call(registerScenes, notifications);
      show(notifications, tools);
      tools.put({ type: 'input', data: { user: tools.select(({ user }) => user) } });
    }),

    getAllSceneAction: telling(async (_, { call, put }) => {
      const scenes = onlyMessageScenes(await call(oaNotificationService.getAllScene));
      put({ type: 'input', data: { scenes } });
    }),

    postTake: choose(oaNotificationService.postTake),
    postCancelTake: choose(oaNotificationService.postCancelTake),

    /** What is found says nothing about what the user wants to receive. */
    getSearch: telling(async ({ k }: Action, tools) => {
      show(onlyMessageScenes(await tools.call(oaNotificationService.getSearch, { Key: k })), tools);
    }),

    getRemove: telling(async ({ SceneID }: Action, { call, put }) => {
      await call(oaNotificationService.getRemove, { SceneID });
      // Only the received kinds are loaded again; the list of all kinds stays as it is.
      await put({ type: 'getNotificationMainAction' });
    }),
  },
});
