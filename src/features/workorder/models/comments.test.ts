/*
 * Runs the comment models against the application's one store, with the services replaced by
 * spies, and reads the results back from the state. What one test loads is still there in the
 * next, so each loads what it needs before it looks. The last test calls the masking of names
 * directly, without the store.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { authorizationService } from '@/api/account/services';
import type { TopicRecord } from '@/api/workorder/records';
import { followService, topicPostService, topicService } from '@/api/workorder/services';
import { store } from '@/framework/application';
import { comment } from './comment';
import { commentFooter } from './commentFooter';
import { nickNameHandle } from './evaluate';

const thread = { BindTableName: 'TQWorkOrder', BindTableID: 7 };
/**
 * The cast lets a test name only the fields that it is about.
 */
const page = (...Items: Partial<TopicRecord>[]) =>
  ({ Items, CurrentPage: 1, TotalPages: 1, TotalItems: Items.length, ItemsPerPage: 15 }) as any;

beforeEach(() => {
  // Sending a comment asks for the current user first, and this nickname becomes its `Inputer`.
  vi.spyOn(authorizationService, 'getCurrentUser').mockResolvedValue({ ID: 1, NickName: '小周' } as any);
});

test('a thread shows the oldest reply first, and the replies of one comment leave it alone', async () => {
  // The replies are given newest first, so the expected order, 11 before 12, shows that the model
  // has turned them round.
  const TopicPosts = [{ ID: 12 }, { ID: 11 }];
  vi.spyOn(topicService, 'getAPPCommentListPaged').mockResolvedValue(page({ ID: 1, TopicPosts }));
  vi.spyOn(topicPostService, 'getCommentReplyListPaged').mockResolvedValue(page({ ID: 12 }));
  // Not awaited yet, so that both lists are under way at the same time; the replies must end up in
  // `commentReplyList` and not in `Items`.
  const whole = store.dispatch(comment.getAppCommentList(thread));
  await store.dispatch(comment.getCommentReplyList({ TopicID: 1 }));
  await whole;
  const state = comment.state(store.getState());
  expect(state.get('Items')).toEqual([{ ID: 1, TopicPosts: [{ ID: 11 }, { ID: 12 }] }]);
  expect((state.get('commentReplyList') as any).get('Items')).toEqual([{ ID: 12 }]);
});

test('a record about which nothing has been said has an empty thread', async () => {
  // Takes the earlier spies away, so that the services' own methods run and only the request
  // beneath them answers with nothing.
  vi.restoreAllMocks();
  vi.spyOn(topicService, 'httpGet').mockResolvedValue(undefined);
  await store.dispatch(comment.getAppCommentList(thread));
  await store.dispatch(commentFooter.getCommentList(thread));
  expect(comment.state(store.getState()).get('Items')).toEqual([]);
  expect(commentFooter.state(store.getState()).get('number')).toBe(0);
});

test('the count follows what is said, and what is liked', async () => {
  vi.spyOn(topicService, 'getCommentListPaged').mockResolvedValue(
    page({ IsValid: true }, { IsValid: false }),
  );
  // One answer for each load: 4 before the like, 5 for the count that `likeComment` asks for
  // again.
  vi.spyOn(followService, 'GetFollowCount').mockResolvedValueOnce(4).mockResolvedValueOnce(5);
  const follow = vi.spyOn(followService, 'follow').mockResolvedValue(true);
  const post = vi.spyOn(topicService, 'postComment').mockResolvedValue({} as TopicRecord);
  const state = () => commentFooter.state(store.getState());
  await store.dispatch(commentFooter.getCommentList(thread));
  await store.dispatch(commentFooter.getarticledianzancount(thread));
  expect([state().get('number'), state().get('dianzancount')]).toEqual([1, 4]);

  await store.dispatch(commentFooter.submitCommentContent({ ...thread, BindTableID: 7, Title: '很快' }));
  // The given fields pass through unchanged; only the name and `IsEvaluate` are added.
  expect(post).toHaveBeenCalledWith({ Inputer: '小周', IsEvaluate: false, ...thread, Title: '很快' });
  await store.dispatch(commentFooter.likeComment(thread));
  // `likeComment` ends without waiting for the new count, hence the polling. The 2 is the one
  // valid comment that was loaded plus the one just sent.
  await vi.waitFor(() => expect([state().get('number'), state().get('dianzancount')]).toEqual([2, 5]));
  expect(follow).toHaveBeenCalledWith({ ...thread, followType: 20 });
});

test('an anonymous name can not be read', () => {
  // Three characters keep the first and the last, two or one keep only the first, and an empty
  // name gives the general one.
  const names = ['周敏', '陈志远', '孟', ''];
  expect(names.map(NickName => nickNameHandle({ NickName }, true))).toEqual([
    '周*',
    '陈****远',
    '孟*',
    '网站会员',
  ]);
  // Without the second argument nothing is masked, and the login name steps in for the missing
  // nickname.
  expect(nickNameHandle({ LoginName: 'zhoumin' })).toBe('zhoumin');
});
