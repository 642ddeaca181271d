// No page uses this; messages are set up by `setting.ts`.
import { MessageNamespace } from '@/api/home/messages';
import type { NotificationSceneItem } from '@/api/home/records';
import { oaNotificationService } from '@/api/home/services';
import { type UserState, user } from '@/features/account/models/user';
import { defineModel } from '@/framework/defineModel';
import type { Id } from '@/framework/http/HttpService';
import { load } from '@/framework/load';
import type { EffectTools, ModelState } from '@/framework/models';
import { listenToMessages, onlyMessageScenes } from '@/shared/pushTags';

interface NoticeState {
  /** The kinds of messages that the user receives, and how many of them are unread. */
  notifications?: NotificationSceneItem[];
  noread?: number;
  /** Whose they are. */
  user?: ModelState<UserState>;
  /** All kinds that there are. */
  scenes?: NotificationSceneItem[];
}

type Found = Required<Pick<NoticeState, 'notifications' | 'noread'>>;

const counted = (notifications: NotificationSceneItem[]): Found => ({
  notifications,
  noread: notifications.reduce((sum, { NoReadCount }) => sum + NoReadCount, 0),
});

/** What the user receives has changed. */
const choose =
  (send: (scenes: unknown) => Promise<unknown>) =>
  async ({ SceneIDs }: { SceneIDs: Id | Id[] }, { call, put }: EffectTools<NoticeState>): Promise<void> => {
    await call(send, SceneIDs);
    await put(notice.initPage());
  };

export const notice = defineModel<NoticeState>(MessageNamespace.notice)({
  initPage: async (_: {}, { put }): Promise<void> => {
    await Promise.allSettled([put(notice.getNotificationMainAction()), put(notice.getAllSceneAction())]);
  },

  getNotificationMainAction: load(['notifications', 'noread', 'user'], async (_, { call, put, select }) => {
    await put(user.getCurrentUserFullInfo());
    const notifications = onlyMessageScenes(await call(() => oaNotificationService.getNotificationMain()));
    await call(listenToMessages, notifications);
    return { ...counted(notifications), user: select(user.state) };
  }),

  getAllSceneAction: load('scenes', async () => onlyMessageScenes(await oaNotificationService.getAllScene())),

  postTake: choose(oaNotificationService.postTake),
  postCancelTake: choose(oaNotificationService.postCancelTake),

  /** What is found says nothing about what the user wants to receive. */
  getSearch: load(['notifications', 'noread'], async ({ k: Key }: { k: string }) =>
    counted(onlyMessageScenes(await oaNotificationService.getSearch({ Key }))),
  ),

  getRemove: async ({ SceneID }: { SceneID: Id }, { call, put }): Promise<void> => {
    await call(oaNotificationService.getRemove, { SceneID });
    await put(notice.getNotificationMainAction());
  },
});
