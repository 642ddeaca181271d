/*
 * Mounts a minimal talk page and checks that neither typed nor spoken answers are lost before the
 * server accepts them. Sending goes through a model whose post calls a spy, so a test can decide
 * how the server responds. The page hands itself out while it renders, which lets a test choose
 * whom to answer.
 */
import { act } from 'react';
import { expect, test, vi } from 'vitest';
import { connectPage } from '@/framework/connectPage';
import { defineModel } from '@/framework/defineModel';
import { mount, tap, write } from '../../../tests/mount';
import { newVoice, sendVoice } from '../voice/keptVoices';
import { addressOf, type FollowUp, type FollowUpThread } from './followUps';
import { TalkPage } from './TalkPage';

const post = vi.fn();
const talked = defineModel('talked')({ post: ({ data }: { data: object }) => post(data) });

const reply = (ID: number, author: string): FollowUp => ({
  ID,
  author,
  parentID: 1,
  text: '',
  time: '',
  record: undefined,
});
const [cheng, gu] = [reply(11, '程思远'), reply(12, '顾晨')];
const thread: FollowUpThread = { ...reply(1, '邹明辉'), parentID: undefined, replies: [cheng, gu] };

let page: TestTalk;
class TestTalk extends TalkPage {
  static override namespace = talked.namespace;
  protected override talkTexts = {
    add: '',
    answer: '回复记录',
    answerTo: '回复',
    none: '',
    nothingToAnswer: '',
    nobodyToAnswer: '',
  };
  choose = (to?: FollowUp) => this.answer(to);
  protected override getThreads = () => [thread];
  protected override write = (text: string, to: FollowUp) => talked.post({ text, ...addressOf(to) });
  protected override say = () => talked.post({});
  protected override reload = () => {};
  override renderBody = () => null;
  override renderFooter() {
    page = this;
    return this.renderTalk();
  }
}

test('what is typed reaches whom it was written to, and stays until it has arrived', async () => {
  const Page = connectPage<any>(TestTalk);
  const mounted = await mount(<Page />);
  const box = () => mounted.host.querySelector('input')!;
  const type = (text: string) => write(box(), text);
  const answer = (to?: FollowUp) => act(async () => page.choose(to));
  // The bar starts with the button for speaking; there is no input to query until this tap.
  await tap('键盘');
  await answer(cheng);
  await type('给程思远');
  // Another is answered in between.
  await answer(gu);
  // Drafts are kept by reply ID, so the text for 11 doesn't show up under 12.
  expect([box().placeholder, box().value]).toEqual(['回复顾晨', '']);
  await type('给顾晨');
  // Sending can fail by a rejection or by an answer of false; both must leave addressee and text
  // alone. Each holds for one call, so the next send goes through.
  for (const refuse of [() => Promise.reject({ errmsg: '网络不稳定' }), async () => false]) {
    post.mockImplementationOnce(refuse);
    await tap('发送');
    expect([box().placeholder, box().value]).toEqual(['回复顾晨', '给顾晨']);
  }
  await tap('发送');
  expect(post.mock.lastCall).toEqual([{ text: '给顾晨', ParentID: 1, ChildParentID: 12, ToInputer: '顾晨' }]);
  // With nobody chosen, the answer falls back to the thread with ID 1, which has no draft.
  expect([box().placeholder, box().value]).toEqual(['回复记录', '']);
  await answer(cheng);
  expect(box().value).toBe('给程思远');
  // Calling off an answer drops its draft, unlike turning to another reply: choosing 11 again
  // finds an empty box.
  await answer();
  await answer(cheng);
  expect(box().value).toBe('');
});

test('what was said stays until the server has taken it', async () => {
  localStorage.setItem('userID', '1001');
  const Page = connectPage<any>(TestTalk);
  const mounted = await mount(<Page match={{ params: { id: '7' } }} />);
  // The page looks for voices under its namespace and route id, here "talked/7", and shows those
  // whose thread it has.
  const voice = newVoice({ about: 'talked/7', to: cheng, recording: new File(['a'], 'said.wav') });
  const waiting = () => mounted.host.textContent.includes('重新发送');
  await act(() => sendVoice(voice, async () => false).catch(() => {}));
  expect(waiting()).toBe(true);
  await act(() => sendVoice(voice, async () => true));
  expect(waiting()).toBe(false);
});
