// No page uses this.
import type { LoginUser } from '@/api/account/records';
import { authorizationService } from '@/api/account/services';
import { CommentNamespace, FollowType, type TopicRecord } from '@/api/workorder/records';
import { followService, topicPostService, topicService } from '@/api/workorder/services';
import { defineModel } from '@/framework/defineModel';
import type { Id, PagedQuery, PagedResult } from '@/framework/http/HttpService';
import { load } from '@/framework/load';
import { type ListState, pagedList } from '@/framework/pagedList';

/**
 * The list's own keys come from `ListState`; replies get a separate key, so loading them leaves
 * the comments in place.
 */
export interface CommentState extends ListState<TopicRecord> {
  /** The replies to one comment. */
  commentReplyList?: ListState;
  currentUser?: LoginUser;
}

/** The record that a thread of comments is about. */
export interface Thread extends PagedQuery {
  BindTableName: string;
  BindTableID: Id;
}

/** The newest reply stands last. */
async function getThread(query: PagedQuery): Promise<PagedResult<TopicRecord>> {
  const page = await topicService.getAPPCommentListPaged(query);
  // `reverse` works in place, so a copy is turned round and the answer stays untouched: posts 3,
  // 2, 1 become 1, 2, 3. A topic without posts keeps undefined.
  const Items = page.Items.map(topic => ({
    ...topic,
    TopicPosts: topic.TopicPosts?.slice().reverse(),
  }));
  // Everything else in the page, such as its paging data, is passed on unchanged.
  return { ...page, Items };
}

const thread = pagedList(getThread);
const comments = pagedList(topicService.getCommentListPaged);
const replies = pagedList(query => topicPostService.getCommentReplyListPaged(query));

/**
 * Cuts a thread down to what a follow needs, dropping the paging fields. Liking and unliking send
 * the same body and differ only in the service method.
 */
const like = ({ BindTableName, BindTableID }: Thread) => ({
  BindTableName,
  BindTableID,
  followType: FollowType.Comment,
});

/** What people say about a record, and their replies. */
export const comment = defineModel<CommentState>(CommentNamespace.comment)(
  {
    // Starts both loads without awaiting either, so the comments may be there before the user is.
    initPage: ({ data }: { data: Thread }, { put }): void => {
      put(comment.getCurrentUser());
      put(comment.getAppCommentList(data));
    },

    changeState: ({ data }: { data: Partial<CommentState> }, { put }): void => {
      put(comment.input(data));
    },

    getCommentList: comments.load,
    getAppCommentList: thread.load,
    // The `keyPath` is what directs these pages to `commentReplyList`; the other two lists are
    // loaded without one.
    getCommentReplyList: ({ data }: { data: PagedQuery }, tools): Promise<void> =>
      replies.load({ data, keyPath: 'commentReplyList' }, tools),

    getCurrentUser: load('currentUser', () => authorizationService.getCurrentUser()),

    // This and the effects after it just call a service and put nothing into the state, so whoever
    // uses them has to load the list again to see the change.
    deleteOneComment: ({ data }: { data: TopicRecord }, { call }) => call(topicService.deletListItem, data),
    deleteOneCommentReply: ({ data }: { data: { ID: Id } }, { call }) =>
      call(topicPostService.deletListItem, data),
    submitReplyContent: ({ data }: { data: object }, { call }) =>
      call(topicPostService.postCommentReply, data),

    likeComment: ({ data }: { data: Thread }, { call }) => call(followService.follow, like(data)),
    cancelLikeComment: ({ data }: { data: Thread }, { call }) => call(followService.unFollow, like(data)),
  },
  comments.reducers,
);
