// No page uses this.
import { authorizationService } from '@/api/account/services';
import { CommentNamespace, type TopicRecord } from '@/api/workorder/records';
import { topicService } from '@/api/workorder/services';
import { defineModel } from '@/framework/defineModel';
import type { EffectTools } from '@/framework/models';

export interface CommentInputState {
  commentContent: string;
}

/** Sends a comment under the name of the person who is signed in, unless it has a name already. */
export async function submitComment({ data }: { data: Partial<TopicRecord> }, { call }: EffectTools) {
  const { NickName: Inputer } = await call(authorizationService.getCurrentUser);
  return call(topicService.postComment, { Inputer, IsEvaluate: false, ...data });
}

/** What is being written about a record. */
export const commentInput = defineModel<CommentInputState>(CommentNamespace.commentInput, {
  commentContent: '',
})({
  changeCommentState: ({ data }: { data: Partial<CommentInputState> }, { put }): void => {
    put(commentInput.input(data));
  },

  submitCommentContent: submitComment,
});
