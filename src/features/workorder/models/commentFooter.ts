// No page uses this.
import { CommentNamespace, FollowType, type TopicRecord } from '@/api/workorder/records';
import { followService, topicService } from '@/api/workorder/services';
import { defineModel } from '@/framework/defineModel';
import { load } from '@/framework/load';
import type { Thread } from './comment';
import { submitComment } from './commentInput';

export interface CommentFooterState {
  commentalllist?: TopicRecord[];
  /** How many of them count. */
  number?: number;
  /** How many like the record. */
  dianzancount?: number;
  isFollow?: boolean;
}

/**
 * The count, the check, the like and its withdrawal are all sent this same key, so they speak of
 * the same record. Other fields of the thread are left out.
 */
const liked = ({ BindTableName, BindTableID }: Thread) => ({
  BindTableName,
  BindTableID,
  followType: FollowType.Record,
});

/** How many have said something about a record, and like it. */
export const commentFooter = defineModel<CommentFooterState>(CommentNamespace.commentFooter)({
  initPage: ({ data }: { data: Thread }, { put }): void => {
    // None of the three waits for another, and each fills fields of its own, so their answers may
    // come in any order.
    put(commentFooter.getCommentList(data));
    put(commentFooter.getarticledianzancount(data));
    put(commentFooter.isFollow(data));
  },

  getCommentList: load(['commentalllist', 'number'], async ({ data }: { data: Thread }) => {
    const { Items } = await topicService.getCommentListPaged(data);
    // Only valid comments count, but the list keeps the others too: of two items with one invalid,
    // `number` is 1.
    return { commentalllist: Items, number: Items.filter(({ IsValid }) => IsValid).length };
  }),

  getarticledianzancount: load('dianzancount', ({ data }: { data: Thread }) =>
    followService.GetFollowCount(liked(data)),
  ),

  isFollow: load('isFollow', ({ data }: { data: Thread }) => followService.isFollow(liked(data))),

  /** One more with 1, one fewer with 0. */
  changeCommentNum: ({ data }: { data: 0 | 1 }, { put, getState }): void => {
    // A count that hasn't been loaded starts from 0, and the result never falls below 0: with
    // nothing loaded, 1 gives 1 and 0 gives 0, not -1.
    const number = Math.max(0, (getState().get('number') ?? 0) + (data ? 1 : -1));
    put(commentFooter.input({ number }));
  },

  submitCommentContent: async ({ data }: { data: Partial<TopicRecord> }, tools): Promise<TopicRecord> => {
    const sent = await submitComment({ data }, tools);
    // This is reached only once the comment has been posted, so a failed post leaves the count
    // alone. The list isn't fetched again here.
    tools.put(commentFooter.changeCommentNum(1));
    return sent;
  },

  likeComment: async ({ data }: { data: Thread }, { call, put }): Promise<void> => {
    // The like has to be stored before the count is asked for, or the answer could still be the
    // old one.
    await call(followService.follow, liked(data));
    put(commentFooter.getarticledianzancount(data));
  },

  cancelLikeComment: async ({ data }: { data: Thread }, { call, put }): Promise<void> => {
    await call(followService.unFollow, liked(data));
    put(commentFooter.getarticledianzancount(data));
  },
});
