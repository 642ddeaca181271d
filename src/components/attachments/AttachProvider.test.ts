/*
 * Runs AttachProvider against a fake upload and a fake service, and checks which files each commit
 * binds and releases. Uploads take their IDs from a counter, and commits are recorded as they go
 * out, so the order of picks, removals, saves and answers can be read from the recorded lists. Two
 * helpers hold uploads or a commit back, to let something happen in between. The later tests end
 * the session or leave the page, then look at what the files kept on the device lead to.
 */
import { act } from 'react';
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { flowProcessService } from '@/api/approvals/services';
import { type AttachBinding, type AttachFile, attachService } from '@/api/files/services';
import type { StateRecord } from '@/api/flowstate/records';
import { stateFlowProcessService } from '@/api/flowstate/services';
import { application } from '@/framework/application';
import { authProvider } from '@/framework/http/authProvider';
import type { FlowStep } from '@/framework/plugins';
import { fakeShell } from '../../../tests/fakeShell';
import { pending, settle } from '../../../tests/pending';
import { AttachProvider } from './AttachProvider';
import { countKept, sendKeptFiles } from './keptFiles';
import { defaultLimits } from './refusals';
import { sendChunk } from './sendChunk';

vi.mock('./sendChunk');
const send = vi.mocked(sendChunk);
const post = vi.fn<(binding: AttachBinding) => Promise<void>>();
const getAll = vi.fn<(query: object) => Promise<unknown>>();
/** What was sent, as it stood then. */
let commits: AttachBinding[];
/**
 * Rises by one with each faked arrival, so the first file to arrive in a test usually has ID 1.
 * Each test starts from 0 again.
 */
let lastID: number;

beforeEach(() => {
  commits = [];
  lastID = 0;
  authProvider.refreshToken({ id_token: 'first' });
  // The reset also throws away a held implementation that an earlier test has left behind.
  send.mockReset().mockImplementation(async () => ({ ID: ++lastID, Url: '~/a' }));
  // A binding carries the provider's own delFileIDs array, and its addFileIDs too while the
  // category is unchanged. Without a copy, a later change to those arrays would alter commits
  // already recorded.
  post.mockReset().mockImplementation(async binding => void commits.push(structuredClone(binding)));
  getAll.mockReset().mockResolvedValue([]);
});

function open(options = {}, events = {}) {
  // The two own properties hide the real calls for this provider only. Files that are sent again
  // from the device do not go through this object, which is why the tests of that also spy on
  // attachService itself.
  const service = Object.create(attachService, { post: { value: post }, getAll: { value: getAll } });
  return new AttachProvider(
    { ...defaultLimits, tableName: 'TQWorkOrder', multiple: true, reencode: false, uid: 'u', ...options },
    service,
    { uploadSuccess: () => {}, allEnded: () => {}, ...events },
  );
}
const file = (name: string) => new File([name], name);
const listed = (ID: number) =>
  ({ ID, FileName: `${ID}.jpg`, FileSize: 1, Url: '~/a', Ext: 'jpg' }) as AttachFile;
const names = ({ files }: AttachProvider) => files.map(({ name }) => name);

/**
 * Never resolves: it only loses the race in holdUploads, or ends the upload when the file is
 * stopped.
 */
const stopped = (signal: AbortSignal) =>
  new Promise<never>((_, reject) => signal.addEventListener('abort', reject));

/** Makes the next uploads wait until the function that this answers is called. */
function holdUploads(): () => void {
  const held = pending();
  // The ID is taken after the release, and also for an upload that was stopped meanwhile, since
  // losing the race does not cancel this chain. Tests that remove a file on its way therefore
  // expect just some number.
  const arrive = () => held.promise.then(() => ({ ID: ++lastID, Url: '~/a' }));
  send.mockImplementation(({ signal }) => Promise.race([arrive(), stopped(signal)]));
  return held.resolve;
}

/** Holds back the answer to the next commit. */
function holdCommit(): () => void {
  const held = pending();
  post.mockImplementationOnce(binding => {
    // Recorded before the answer is awaited, so a test can see that the commit has gone out while
    // it is still pending.
    commits.push(structuredClone(binding));
    return held.promise;
  });
  return held.resolve;
}

test('a commit waits for what is under way, and repeats all that was bound and released', async () => {
  const provider = open({ customType: 3 });
  const release = holdUploads();
  provider.pick([file('a.jpg'), file('b.jpg')]);
  const saved = provider.saveAttach(7);
  expect(post).not.toHaveBeenCalled();
  release();
  await saved;
  const first: AttachBinding = {
    BindTableName: 'TQWorkOrder',
    BindTableID: 7,
    UploadID: 'u',
    IsChunk: true,
    CustomType: 3,
    DeleteIDs: [],
    AddIDs: [1, 2],
    FileUsage: [
      { AttachID: 1, FileUsage: '' },
      { AttachID: 2, FileUsage: '' },
    ],
  };
  provider.delFile(provider.files[0]);
  await provider.saveAttach();
  // A successful commit does not empty the list of added IDs. File 2 is therefore bound a second
  // time, while file 1 has moved from AddIDs to DeleteIDs.
  expect(commits).toEqual([
    first,
    { ...first, DeleteIDs: [1], AddIDs: [2], FileUsage: first.FileUsage.slice(1) },
  ]);
});

// A listed file counts neither as added nor as deleted, so the loop that posts is not entered at
// all.
test('a record whose files are as they were needs no commit, and no warning when there is no network', async () => {
  const provider = open();
  getAll.mockResolvedValue([listed(101)]);
  await provider.loadAttach(7);
  await provider.saveAttach(7);
  expect(post).not.toHaveBeenCalled();
});

test('files whose category has changed are listed where they were and bound anew, all of them', async () => {
  const provider = open({ customType: 8 });
  getAll.mockResolvedValue([listed(101)]);
  // Only the category of the next commit changes. The listing still asks for 8, and because 4
  // differs from it, the commit takes the IDs of all files on show, 101 as well as the new 1.
  provider.category = 4;
  await provider.loadAttach(7);
  provider.pick([file('new.jpg')]);
  await provider.saveAttach();
  expect(getAll).toHaveBeenCalledWith(expect.objectContaining({ customType: 8 }));
  expect(commits).toMatchObject([{ CustomType: 4, AddIDs: [101, 1], DeleteIDs: [] }]);
});

test('a picture that is picked while a commit is on its way gets a commit of its own', async () => {
  const provider = open();
  provider.pick([file('early.jpg')]);
  const answer = holdCommit();
  const first = provider.saveAttach(7);
  // The late picture must come after the first binding has been put together. Picked earlier, it
  // would be waited for and go out with the first commit.
  await vi.waitFor(() => expect(commits).toHaveLength(1));
  provider.pick([file('late.jpg')]);
  const second = provider.saveAttach();
  answer();
  await Promise.all([first, second]);
  expect(commits.map(({ AddIDs }) => AddIDs)).toEqual([[1], [1, 2]]);
});

test('a commit waits for the one before it, which could bind anew what has been removed since', async () => {
  const provider = open();
  provider.pick([file('a.jpg')]);
  const answer = holdCommit();
  const first = provider.saveAttach(7);
  await vi.waitFor(() => expect(commits).toHaveLength(1));
  provider.delFile(provider.files[0]);
  const second = provider.saveAttach();
  // Gives the second commit time to go out too early. It has nothing to upload, so only the queue
  // of commits holds it back.
  await settle();
  expect(commits).toHaveLength(1);
  answer();
  await Promise.all([first, second]);
  expect(commits.map(({ AddIDs, DeleteIDs }) => [AddIDs, DeleteIDs])).toEqual([
    [[1], []],
    [[], [1]],
  ]);
});

test('a file that is removed on its way is neither bound nor released', async () => {
  const provider = open();
  const release = holdUploads();
  provider.pick([file('a.jpg'), file('b.jpg')]);
  provider.delFile(provider.files[0]);
  release();
  await provider.saveAttach(7);
  // The removed file had no ID yet, so there is nothing to release on the server.
  expect(commits[0]).toMatchObject({ AddIDs: [expect.any(Number)], DeleteIDs: [] });
  expect(names(provider)).toEqual(['b.jpg']);
});

test('a picture that is removed before its turn is not handed to the shell either', async () => {
  const asked = fakeShell('resolve', {});
  const provider = open({ reencode: true });
  const release = holdUploads();
  provider.pick([1, 2, 3, 4].map(number => new File(['a'], `${number}.jpg`, { type: 'image/jpeg' })));
  provider.delFile(provider.files[3]);
  release();
  await provider.saveAttach(7);
  // A request for the fourth picture could still reach the shell after the commit; this leaves it
  // time to show up.
  await new Promise(resolve => setTimeout(resolve, 20));
  delete window.webkit;
  expect(asked).toHaveLength(3);
});

test('of two listings the later one counts, and what was picked meanwhile stays', async () => {
  const provider = open();
  // No record is known yet, so the call returns before it asks the server.
  await provider.loadAttach();
  expect(getAll).not.toHaveBeenCalled();

  const firstListing = pending<AttachFile[]>();
  getAll.mockReturnValueOnce(firstListing.promise);
  const first = provider.loadAttach(1);
  provider.pick([file('new.jpg')]);
  getAll.mockResolvedValueOnce([listed(102)]);
  await provider.loadAttach('2');
  // The answer for record 1 comes last, but a newer listing has been counted since, so it is
  // dropped. The string '2' has become the number 2 in the query.
  firstListing.resolve([listed(101)]);
  await first;
  expect(names(provider)).toEqual(['102.jpg', 'new.jpg']);
  expect(getAll.mock.lastCall).toEqual([
    { BindTableName: 'TQWorkOrder', BindTableID: 2, customType: undefined },
  ]);
});

// No commit has gone out, so the server still lists 101. The provider filters it out by its own
// list of deleted IDs.
test('a picture that was removed does not come back with a later list', async () => {
  const provider = open();
  getAll.mockResolvedValue([listed(101), listed(102)]);
  await provider.loadAttach(7);
  provider.delFile(provider.files[0]);
  await provider.loadAttach();
  expect(names(provider)).toEqual(['102.jpg']);
});

test('where there is room for one file, the old one goes when the new one has arrived', async () => {
  const provider = open({ multiple: false, tableId: 7 });
  getAll.mockResolvedValue([listed(101)]);
  await provider.loadAttach();
  const release = holdUploads();
  provider.pick([file('new.jpg')]);
  // The old file is only set aside: its ID is not among the deleted ones until the new file has
  // arrived. That is why removing the new one can bring it back.
  expect([names(provider), provider.delFileIDs]).toEqual([['new.jpg'], []]);
  provider.delFile(provider.files[0]);
  expect(names(provider)).toEqual(['101.jpg']);
  provider.pick([file('newer.jpg')]);
  release();
  await provider.saveAttach();
  expect(commits[0]).toMatchObject({ AddIDs: [expect.any(Number)], DeleteIDs: [101] });
});

test('after the page has left, what it asked to save goes on, and the rest once it asks after all', async () => {
  const [saved, late] = [open(), open()];
  const release = holdUploads();
  for (const provider of [saved, late]) provider.pick([file('a.jpg')]);
  const saving = saved.saveAttach(7);
  // The first provider has a save under way, so leaving does not stop it. The second has none, and
  // its upload is aborted; the later saveAttach(8) starts that upload again.
  for (const provider of [saved, late]) provider.leave();
  release();
  await saving;
  await settle();
  expect(commits.map(({ BindTableID }) => BindTableID)).toEqual([7]);
  expect(late.isInProgress).toBe(false);
  await late.saveAttach(8);
  expect(commits.map(({ BindTableID }) => BindTableID)).toEqual([7, 8]);
});

test.each([
  ['before it has arrived', holdUploads],
  ['before it is bound', holdCommit],
])(
  'a signature whose saving is cut short %s takes the place of the old one all the same',
  async (_, hold) => {
    vi.spyOn(attachService, 'post').mockImplementation(post as any);
    localStorage.setItem('userID', '1001');
    const provider = open({ multiple: false, tableId: 7 });
    getAll.mockResolvedValue([listed(101)]);
    await provider.loadAttach();
    hold();
    provider.pick([file('new.jpg')]);
    const saving = provider.saveAttach();
    await settle();
    authProvider.refreshToken({ id_token: 'next' });
    application.endSession();
    // The sign-out makes this promise fail. Nobody awaits it here, and an unhandled rejection
    // would fail the run.
    saving.catch(() => {});
    // In the second case one commit was recorded before the sign-out. Only what the kept files
    // lead to counts from here on.
    commits = [];

    send.mockResolvedValue({ ID: 1, Url: '~/a' });
    await sendKeptFiles();
    await settle();
    // The ID 101 travels with the kept file in its list of replaced files, whether the new one had
    // arrived or not.
    expect(commits).toMatchObject([{ BindTableID: 7, AddIDs: [1], DeleteIDs: [101] }]);
  },
);

test.each([
  ['the same person has signed in again', '1001', [[7, 3, [1]]]],
  ['somebody else has signed in', '1002', []],
])('saving ends with a sign-out, and says so; it goes on when %s', async (_, next, bound) => {
  vi.spyOn(attachService, 'post').mockImplementation(post as any);
  localStorage.setItem('userID', '1001');
  const provider = open({ customType: 3 });
  holdUploads();
  provider.pick([file('a.jpg')]);
  const saving = provider.saveAttach(7);
  authProvider.refreshToken({ id_token: 'next' });
  application.endSession();
  // The held upload never arrives; the sign-out destroys the provider, and the commit fails at its
  // check of the session.
  await expect(saving).rejects.toEqual({ errmsg: '附件没有保存' });

  send.mockResolvedValue({ ID: 1, Url: '~/a' });
  localStorage.setItem('userID', next);
  await sendKeptFiles();
  await settle();
  expect(commits.map(({ BindTableID, CustomType, AddIDs }) => [BindTableID, CustomType, AddIDs])).toEqual(
    bound,
  );
  // Whoever comes next finds nothing.
  authProvider.refreshToken({ id_token: 'last' });
  // The first user is back. Files already bound are not bound twice, and those passed over for
  // user 1002 do not turn up again.
  localStorage.setItem('userID', '1001');
  await sendKeptFiles();
  await settle();
  expect(commits).toHaveLength(bound.length);
});

/** The app has been closed, or the server has signed the user out; now the same person is back. */
function startAnew(): Promise<void> {
  authProvider.refreshToken({ id_token: 'next' });
  application.endSession();
  return sendKeptFiles();
}

describe.each<[string, goOn: (provider: AttachProvider) => unknown]>([
  ['the app was closed', startAnew],
  ['its page was left without an answer', provider => provider.leave()],
])('a photo that was sent with a form just before %s', (_, goOn) => {
  const bound = [{ BindTableID: 31, AddIDs: [1] }];
  const step = { ID: 31, CurNodeID: 1 };
  // The node at sending, 1, is compared with the node now. At 4 the form has come in and its photo
  // is bound; still at 1 it has not. Without a node to compare, the photo is bound and the user is
  // told to look. If the question itself fails, nothing is bound.
  test.each<[string, FlowStep, getNode: () => Promise<number>, bound: object[], told: string]>([
    ['its request has moved on', step, async () => 4, bound, ''],
    ['its request is where it was', step, async () => 1, [], '表单没有送到服务器'],
    ['its request stays where it is', { ID: 31 }, async () => 1, bound, '提交可能已经成功，请查看记录'],
    [
      'the request says nothing',
      step,
      () => Promise.reject({ errmsg: '无权查看' }),
      [],
      '1 个照片或附件没有保存',
    ],
  ])('when %s', async (_, sent, getNode, commit, told) => {
    vi.spyOn(attachService, 'post').mockImplementation(post as any);
    vi.spyOn(stateFlowProcessService, 'getState').mockImplementation(
      async () => ({ State: { CurNodeID: await getNode() } }) as StateRecord,
    );
    localStorage.setItem('userID', '1001');
    const provider = open({ uid: 'sent' });
    provider.pick([file('a.jpg')]);
    // Lets the upload arrive first, so the device keeps the ID 1 instead of the file's content.
    await settle();
    await provider.hold(sent);
    await goOn(provider);
    // Leaving the page returns no promise for the resending, so the outcome has to be polled for.
    await expect.poll(() => commits).toMatchObject(commit);
    await expect.poll(() => document.querySelector('[role=dialog]')?.textContent ?? '').toContain(told);
    // Closes the dialog, if there is one, so that the next case does not read its text.
    await act(async () => document.querySelector<HTMLElement>('[role=dialog] button')?.click());
  });
});

test.each([
  ['has been sent', 4, [{ BindTableName: 'TQFlowProject', BindTableID: 31, AddIDs: [1] }]],
  ['was never sent', 1, []],
])('a request to people by name is asked about at its own interface: it %s', async (_, CurNodeID, bound) => {
  vi.spyOn(attachService, 'post').mockImplementation(post as any);
  // Answers with the project's node: 4 differs from the 1 that was held, so the file is bound,
  // while 1 means the request never left.
  vi.spyOn(flowProcessService, 'getProject').mockResolvedValue({ Project: { ID: 31, CurNodeID } } as any);
  const provider = open({ uid: 'sent', tableName: 'TQFlowProject' });
  provider.pick([file('a.jpg')]);
  await settle();
  await provider.hold({ ID: 31, CurNodeID: 1 });
  authProvider.refreshToken({ id_token: 'next' });
  application.endSession();
  localStorage.setItem('userID', '1001');
  await sendKeptFiles();
  await settle();
  await expect.poll(() => commits).toMatchObject(bound);
  await act(async () => document.querySelector<HTMLElement>('[role=dialog] button')?.click());
});

test('a photo of a form that the server has turned down is not kept', async () => {
  const provider = open();
  provider.pick([file('a.jpg')]);
  // Without a step or a record ID, the file is kept as waiting for a record that does not exist
  // yet.
  await provider.hold();
  expect(countKept()).toBe(1);
  provider.letGo();
  expect(countKept()).toBe(0);
});

test('a photo that is taken out after a lost answer is not kept by the next try', async () => {
  const provider = open();
  provider.pick([file('a.jpg'), file('b.jpg')]);
  await settle();
  await provider.hold({ ID: 31, CurNodeID: 1 });
  provider.delFile(provider.files[0]);
  // Holds anew from the files still picked, so only b.jpg, with ID 2, is left to bind. After the
  // commit the device keeps neither file.
  await provider.hold({ ID: 31, CurNodeID: 1 });
  await provider.saveAttach(31);
  expect(commits).toMatchObject([{ AddIDs: [2] }]);
  expect(countKept()).toBe(0);
});
