/*
 * Runs `Sending` against a fake page and notes requests, look-ups, dialogs, toasts and follow-ups
 * in one log, which many cases compare entry by entry. A request takes the next function from
 * `answers`, and a look-up made by `report` the next from `finds`; an empty queue answers with ID
 * 7. In the log, `→` marks a request and `?` a look-up. Many cases lose an answer first and then
 * try again, because the next step depends on what the look-up tells.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { showAlert } from '@/components/dialogs';
import { askFirst, RequestFailure } from '@/framework/http/failures';
import type { PageBase } from '@/framework/PageBase';
import { toast } from '@/framework/toast';
import { againQuestion, cannotTell, noFiles, Sending, type Submission } from './Sending';

vi.mock('@/components/dialogs');

/**
 * Leaves open whether the request came in, unlike -1 below, which means that it never went out,
 * and a plain `errmsg`, which is the server's own no.
 */
const lost = () => Promise.reject(new RequestFailure(504, '网关超时'));
/**
 * Serves as the answer to a look-up: the refusal before it is then shown as it is, while `lost`
 * keeps the doubt alive.
 */
const broken = () => Promise.reject(new RequestFailure(500, '服务器内部错误'));
const offline = () => Promise.reject(new RequestFailure(-1, '网络无法连接'));
const refused = () => Promise.reject({ errmsg: '状态已变化' });
/**
 * As the answer to a look-up, this says that others have led the record on. It ends the doubt, so
 * the next try goes out without another look-up.
 */
const gone = () => Promise.reject({ errmsg: '您已不是处理人', isGone: true });
/** The server says no to what is asked right before. */
const refusedFirst = () => askFirst(gone());
const taken = async () => ({ ID: 7 });

/** What people have seen and what went out, in order. */
let log: string[];
let sending: Sending;
/** What the server does with what comes next; then it takes everything. */
let answers: (() => Promise<unknown>)[];

beforeEach(() => {
  log = [];
  answers = [];
  // Whoever is asked says yes.
  vi.mocked(showAlert).mockImplementation((title, text, buttons) => {
    // `unsure` is declared further down; that works because this callback runs only once the whole
    // module has been evaluated.
    log.push(text === againQuestion ? '再提交？' : text === unsure ? unsure : String(title));
    buttons?.at(-1)?.onTap?.();
    return undefined as never;
  });
  const note = (text: unknown) => {
    log.push(text instanceof Node ? text.textContent! : String(text));
    return () => {};
  };
  vi.spyOn(toast, 'success').mockImplementation(note);
  vi.spyOn(toast, 'fail').mockImplementation(note);
  const dispatch = async (action: string | { type: string }) => {
    // Actions given by name leave no trace and use up no answer.
    if (typeof action === 'string') return undefined;
    // Noted before the answer comes, so a lost or refused request shows up, too.
    log.push(`→ ${action.type}`);
    return (answers.shift() ?? taken)();
  };
  const page = { ...noFiles, dispatch, isOnTop: () => true, showAnew: () => log.push('显示记录') };
  sending = new Sending(page as unknown as PageBase);
});

/**
 * The submission is spread last, so a case can replace the defaults, as with `creates: false`.
 */
const send = (type: string, submission: Submission<unknown> = {}) =>
  sending.send({ type } as never, { creates: true, leave: false, context: '', ...submission });

const doubt = '没有收到服务器的答复';
const unsent = '上次提交已经成功';

/** A report with a text, whose server answers look-ups in this order. */
function report(finds: (() => Promise<unknown>)[], more: object = {}) {
  // All calls of the returned function share one `finds` queue, so it serves several tries in
  // turn.
  return (content: string, done = '提交成功') => {
    const find = async () => {
      // Notes the content of the submission that brought this look-up: `? 漏水` during a try with 漏电
      // means that the earlier one is looked up.
      log.push(`? ${content}`);
      return (finds.shift() ?? taken)();
    };
    // `done` is also the action type, so `→ 提交成功` marks a request and not yet a success.
    return send(done, { find, content, done, after: () => void log.push(`${content} 已记下`), ...more });
  };
}

/**
 * A look-up that finds nothing: the request has not come in.
 */
const none = async () => undefined;

// In "corrected meanwhile", 漏水 is lost and 漏电 is tried. The look-up finds 漏水, so its follow-up
// runs, people are told that the earlier try had succeeded, and 漏电 does not go out.
test.each<[string, finds: (() => Promise<unknown>)[], tries: [string, string?][], seen: string[]]>([
  ['the same again', [], [['漏水']], ['? 漏水', '漏水 已记下', '提交成功']],
  ['corrected meanwhile', [], [['漏电']], ['? 漏水', unsent, '漏水 已记下', '提交成功']],
  ['another button', [], [['不修了', '退回成功']], ['? 漏水', '上次提交成功', '漏水 已记下', '提交成功']],
  [
    'corrected, and it had not come in',
    [none],
    [['漏电'], ['停电']],
    ['? 漏水', '→ 提交成功', '漏电 已记下', '提交成功', '→ 提交成功', '停电 已记下', '提交成功'],
  ],
  [
    'the look-up fails, then says "not yet"',
    [lost, offline, refused],
    [['漏电'], ['漏电'], ['漏电'], ['漏电']],
    [
      ...['? 漏水', doubt, '? 漏水', '网络无法连接', '? 漏水', '状态已变化'],
      ...['? 漏水', unsent, '漏水 已记下', '提交成功'],
    ],
  ],
  [
    'somebody else has led it on',
    [gone],
    [['漏水'], ['漏水']],
    ['? 漏水', '您已不是处理人', '→ 提交成功', '漏水 已记下', '提交成功'],
  ],
  [
    'there is no telling',
    [async () => cannotTell],
    [['漏水']],
    ['? 漏水', '再提交？', '→ 提交成功', '漏水 已记下', '提交成功'],
  ],
])('after a lost answer: %s', async (_, finds, tries, seen) => {
  const submit = report(finds);
  answers = [lost];
  await submit('漏水');
  // `splice(0)` also empties the log, so `seen` begins with the first retry.
  expect(log.splice(0)).toEqual(['→ 提交成功', doubt]);
  for (const [content, done] of tries) await submit(content, done);
  expect(log).toEqual(seen);
});

test('a refusal ends the doubt; a try that never went out does not', async () => {
  const submit = report([none, none]);
  answers = [lost, offline, refused];
  // Loops over a copy, because each request shifts `answers`; over the array itself the loop would
  // end after two tries instead of three.
  for (const _ of answers.slice()) await submit('漏水');
  log = [];
  await submit('漏水');
  expect(log).toEqual(['→ 提交成功', '漏水 已记下', '提交成功']);
});

// With `isOwn` a refusal is itself looked up. If the record is found, the try counts as a success;
// if not, the refusal is told.
test.each<[string, finds: (() => Promise<unknown>)[], tries: [string][], seen: string[]]>([
  ['has come in', [], [['漏水']], ['→ 提交成功', '? 漏水', '漏水 已记下', '提交成功']],
  ['has not', [none], [['漏水']], ['→ 提交成功', '? 漏水', '状态已变化']],
  ['was done by others', [gone], [['漏水']], ['→ 提交成功', '? 漏水', '状态已变化']],
  ['makes the look-up fail', [broken], [['漏水']], ['→ 提交成功', '? 漏水', '状态已变化']],
  [
    'can’t be looked up',
    [lost],
    [['漏水'], ['漏水']],
    ['→ 提交成功', '? 漏水', doubt, '? 漏水', '漏水 已记下', '提交成功'],
  ],
])('a refusal of what the browser may have sent twice: it %s', async (_, finds, tries, seen) => {
  const submit = report(finds, { isOwn: true });
  answers = [refused];
  for (const [content] of tries) await submit(content);
  expect(log).toEqual(seen);
});

test('what was refused before it went out is not looked up: the same may have been decided elsewhere', async () => {
  const submit = report([], { isOwn: true });
  answers = [refusedFirst];
  await submit('漏水');
  expect(log).toEqual(['→ 提交成功', '您已不是处理人']);
});

/**
 * Has to match the dialog's text to the letter, or the log gets the dialog's title instead.
 */
const unsure = '之后的修改可能没有提交，请查看记录。';

type Finds = (() => Promise<unknown>)[];
const sentBefore = ['漏水 已记下', '提交成功'];

// After the refusal 漏电 is looked up first, and 漏水 only if that finds nothing. A refusal before
// sending skips 漏电. The warning about later changes comes only when both tries have the same
// `done`.
test.each<[string, answer: () => Promise<unknown>, Finds, done: string, seen: string[]]>([
  ['one of the two came in', refused, [], '提交成功', ['? 漏电', unsure, '漏电 已记下', '提交成功']],
  ['it came in, another step', refused, [], '暂存成功', ['? 漏电', '漏电 已记下', '暂存成功']],
  ['the earlier try came in', refused, [none], '提交成功', ['? 漏电', '? 漏水', unsent, ...sentBefore]],
  [
    'the earlier step came in',
    refused,
    [none],
    '暂存成功',
    ['? 漏电', '? 漏水', '上次提交成功', ...sentBefore],
  ],
  ['it never went out', refusedFirst, [], '提交成功', ['? 漏水', unsent, ...sentBefore]],
])('a refusal after a lost answer: %s', async (_, answer, finds, done, seen) => {
  // The leading `none` answers the look-up before the second request; `finds` serves those after
  // the refusal.
  const submit = report([none, ...finds], { isOwn: true });
  answers = [lost, answer];
  await submit('漏水');
  await submit('漏电', done);
  expect(log.slice(2)).toEqual(['? 漏水', `→ ${done}`, ...seen]);
});

test('whoever has left the page while it looks something up is asked nothing on the next one', async () => {
  // Finds nothing, which would otherwise lead to the question and a new request. Leaving in the
  // meantime stops both.
  const leave = async () => sending.left();
  const submit = report([leave, none], { question: '确认提交？' });
  answers = [lost];
  for (const _ of ['lost', 'left']) await submit('漏水');
  expect(log).toEqual(['操作提示', '→ 提交成功', doubt, '? 漏水']);
  expect(await sending.isOpen({ content: '漏水' })).toBe(false);
});

test.each<[string, () => Promise<unknown>, string[]]>([
  ['gets its photos when it came in', taken, ['漏水 已记下', '照片 → 7']],
  ['is told as missing when it didn’t', none, ['照片放弃', '上次提交没有得到答复']],
])('what got lost and can’t get photos later %s, once its page is left', async (_, find, seen) => {
  const files = {
    ...noFiles,
    letAttachGo: () => void log.push('照片放弃'),
    saveAttach: async (ID: unknown) => void log.push(`照片 → ${ID}`),
  };
  const record = () => 7;
  const submit = report([find], { files, record, unsent: '没有送到' });
  answers = [lost];
  await submit('漏水');
  log = [];
  sending.left();
  // `left` is not awaited, so the log is polled until the look-up and its follow-up are through.
  await vi.waitFor(() => expect(log).toEqual(['? 漏水', ...seen]));
});

test('when what follows from it has failed, the next try begins there', async () => {
  const after = vi.fn().mockRejectedValueOnce({ errmsg: '设备没有登记' });
  const submit = () => send('登记', { find: taken, content: '正常', done: '登记成功', after });
  await submit();
  await submit();
  // The second try neither sends nor looks up; it only repeats `after`, which fails just once.
  expect(log).toEqual(['→ 登记', '设备没有登记', '登记成功']);
});

test('before people choose how a request goes on, what got lost is finished', async () => {
  const submit = report([none]);
  const isOpen = () => sending.isOpen({ content: '漏水' });
  expect(await isOpen()).toBe(true);
  answers = [lost];
  await submit('漏水');
  // The first call uses up `none` and leaves the way open, the doubt remaining. The second finds
  // the record, finishes that submission and answers false.
  expect([await isOpen(), await isOpen()]).toEqual([true, false]);
  expect(log.slice(2)).toEqual(['? 漏水', '? 漏水', '漏水 已记下', '提交成功']);
});

// Without a `find`, a repeat is recognised by type and `about`: 分配 and the reply about 2 go out
// unasked. Once the reply about 1 is answered, the next one is not asked about either.
test('what can’t be looked up is asked about before it goes out again, and nothing else is', async () => {
  answers = [lost];
  await send('回复', { about: 1 });
  expect(log.splice(0)).toEqual(['→ 回复', doubt, '显示记录']);
  await send('分配');
  await send('回复', { about: 2 });
  await send('回复', { about: 1 });
  await send('回复', { about: 1 });
  expect(log).toEqual(['→ 分配', '→ 回复', '再提交？', '→ 回复', '→ 回复']);
});

test('a decision that somebody else has taken before shows the record as it is now', async () => {
  answers = [refused, refused];
  await send('作废');
  await send('查看', { creates: false });
  expect(log).toEqual(['→ 作废', '状态已变化', '显示记录', '→ 查看', '状态已变化']);
});

// The mock is not reset between the rounds, so the counts add up: 0 after the first, 1 after the
// second.
test('files stay on the device as long as their request can tell where they go', async () => {
  const letAttachGo = vi.fn();
  const files = { ...noFiles, letAttachGo };
  const record = () => 7;
  for (const [step, times] of [
    [{ ID: 7 }, 0],
    [undefined, 1],
  ] as const) {
    answers = [lost];
    await send(`带照片 ${times}`, { files, step, record });
    expect(letAttachGo).toHaveBeenCalledTimes(times);
  }
});

test.each([
  ['stay for it when it has moved on since, as at the next start', { ID: 7, CurNodeID: 1 }, 0],
  ['go when others have decided on it', { ID: 7 }, 1],
])('files of a request whose answer got lost %s', async (_, step, times) => {
  const letAttachGo = vi.fn();
  const submission = { files: { ...noFiles, letAttachGo }, step, find: gone, content: '退回' };
  answers = [lost];
  // The first try loses its answer; the second looks it up and meets `gone`, where `step` decides
  // about the files.
  for (const _ of ['lost', 'gone']) await send('退回', submission);
  expect(letAttachGo).toHaveBeenCalledTimes(times);
});
