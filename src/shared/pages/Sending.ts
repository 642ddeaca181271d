import type { ReactNode } from 'react';
import { busy, confirmDialog } from '@/components/asking';
import type { ShownFile } from '@/components/attachments/files';
import { showAlert } from '@/components/dialogs';
import { mayHaveArrived, requireTaken } from '@/framework/http/failures';
import type { Id } from '@/framework/http/HttpService';
import type { Action, Answering } from '@/framework/models';
import type { PageBase } from '@/framework/PageBase';
import type { FlowStep } from '@/framework/plugins';
import { toast } from '@/framework/toast';
import { toastError } from '@/framework/toastError';
import { noteWork } from '@/framework/underWay';
import { quiet } from '@/framework/utils/quiet';

/** What holds the files that go with a record. */
export type FileHolder = Pick<
  PageBase,
  | 'keepFiles'
  | 'holdAttach'
  | 'letAttachGo'
  | 'saveAttach'
  | 'attachIsInProgress'
  | 'attachIsKept'
  | 'getAttachInfo'
>;

/** For what leaves the files on the page alone: they belong to something that is still to be sent. */
export const noFiles: FileHolder = {
  keepFiles: () => {},
  holdAttach: () => undefined,
  letAttachGo: () => {},
  saveAttach: async () => {},
  attachIsInProgress: () => false,
  attachIsKept: async () => true,
  getAttachInfo: () => [],
};

const pickedIn = (holder: FileHolder): File[] =>
  (holder.getAttachInfo() as { files?: ShownFile[] }[]).flatMap(({ files = [] }) =>
    files.flatMap(({ file }) => file ?? []),
  );

/** Nothing but pictures has been picked. */
export const arePictures = (holder: FileHolder): boolean =>
  pickedIn(holder).every(({ type }) => type.startsWith('image/'));

const hasPicked = (holder: FileHolder): boolean => pickedIn(holder).length > 0;

/** A device that takes longer to store files can't be waited for. */
const patience = 10_000;
const tooLong = () => new Promise<boolean>(resolve => setTimeout(() => resolve(false), patience));

/**
 * Has the files bound to their record. When some are still on their way, it answers what to say about them, once the
 * app may be closed: that is what people do who read "done".
 */
function save(files: FileHolder, recordID?: Id): Promise<string> | undefined {
  const saving = quiet(files.saveAttach(recordID));
  if (hasPicked(files)) noteWork(saving);
  return files.attachIsInProgress() ? untilSafe(files, saving) : undefined;
}

async function untilSafe(files: FileHolder, saving: Promise<unknown>): Promise<string> {
  const isSafe = await Promise.race([files.attachIsKept(), saving.catch(() => {}), tooLong()]);
  if (!files.attachIsInProgress()) return '';
  const what = arePictures(files) ? '照片' : '附件';
  return `，${what}上传中${isSafe === false ? '，请先不要关闭应用' : ''}`;
}

/** Comes before something is sent that may have arrived already. */
export const againQuestion = '上次提交可能已经成功，确定再提交一次吗？';

const tellUnsent = () =>
  new Promise<void>(onTap =>
    showAlert('上次提交已经成功', '之后的修改没有提交，请查看记录。', [{ text: '知道了', onTap }]),
  );

export interface Submission<R> {
  /** Comes first: "确认新增物品吗？". */
  question?: ReactNode;
  /** What is sent makes a new record. When its answer gets lost, it is not sent again without asking. */
  creates?: boolean;
  /**
   * Asks the server, after a lost answer, whether the record came in; answers what the lost answer held. When it did
   * not come in, it is sent again like any other.
   */
  find?: () => Promise<R | undefined>;
  /** What people have filled in. What they changed after a lost answer is not in the record that came in. */
  content?: unknown;
  /** Says that it has been done, and closes the page. */
  done?: string;
  /** The record that the page's files belong to. */
  record?: (answer: R) => Id | undefined;
  /**
   * The request that is led on by it, and that the files belong to. When the app is closed before the answer comes, its
   * next start can tell by it where they go.
   */
  step?: FlowStep;
  /** The page inside this one that holds the files. */
  files?: FileHolder;
  /** Leaves in another way than by going back, or not at all. */
  leave?: (() => unknown) | false;
  /**
   * Opens this page in place of going back. One that lies above this page leads over it when it is closed: what has
   * been sent doesn't show again. Any other takes its place.
   */
  next?: (answer: R) => string;
  /** What else follows from the answer. The page's files wait for it. */
  after?: (answer: R) => unknown;
  /** Follows a failure, which has been told by then. */
  failed?: (failure: unknown) => unknown;
  /** Stands before the message of a failure; the effect's name, unless another text is given. */
  context?: string;
}

/**
 * How a page sends something to the server: once, however often somebody taps, under the loading layer, with its
 * files kept until they are bound to what comes of it. A failure is told here, so the effect just does its work.
 *
 *     const sent = await this.send(visits.submit(this.postData), {
 *       question: '确认提交吗？', creates: true, record: ({ ID }) => ID, done: '提交成功',
 *     });
 *
 * It answers `{ answer }`, or nothing when nothing has been done.
 */
export class Sending {
  private isUnderWay = false;
  /** The page has done what it was opened for. */
  private isTaken = false;
  /** What went out last, with what was filled in then. */
  private sent?: { submission: { done?: string }; content?: string };
  /** The same when its answer got lost: the record may be there already. */
  private lost?: Sending['sent'];
  private leave: () => unknown;

  constructor(private readonly page: PageBase) {
    this.leave = () => page.goBack();
  }

  get isBusy(): boolean {
    return this.isUnderWay || this.isTaken;
  }

  async send<R>(
    action: Action & Answering<R>,
    options: Submission<R> = {},
  ): Promise<{ answer: R } | undefined> {
    if (this.isBusy) return undefined;
    this.isUnderWay = true;
    const tell = (failure: unknown) => this.tell(failure, action, options);
    try {
      const { lost } = this;
      const { find } = options;
      const found = lost && find ? await this.cover(find) : undefined;
      if (lost && found !== undefined) {
        if (JSON.stringify(options.content) !== lost.content) await tellUnsent();
        // What was kept for later then has not been sent now.
        return await this.settle(found, { ...options, done: lost.submission.done });
      }
      const question = lost && !find ? againQuestion : options.question;
      if (question && !(await confirmDialog({ text: question }))) return undefined;
      const files = options.files ?? this.page;
      // Whoever waits for its end finds the files let go, or still held.
      const sent = this.dispatch(action, options, files.holdAttach(options.step)).catch(tell);
      files.keepFiles(sent);
      noteWork(sent);
      return await sent;
    } catch (failure) {
      return tell(failure);
    } finally {
      this.isUnderWay = false;
    }
  }

  private dispatch<R>(
    action: Action & Answering<R>,
    options: Submission<R>,
    holding?: Promise<unknown>,
  ): Promise<{ answer: R }> {
    return this.cover(async () => {
      if (holding) await Promise.race([holding, tooLong()]);
      this.sent = { submission: options, content: JSON.stringify(options.content) };
      const answer = await this.page.dispatch(action);
      if (options.creates || options.done) requireTaken(answer);
      return this.settle(answer, options);
    });
  }

  /** The loading layer lies over the page until the work has ended. */
  private async cover<T>(work: () => Promise<T>): Promise<T> {
    const { page } = this;
    void page.dispatch('showLoading');
    try {
      return await work();
    } finally {
      void page.dispatch('hideLoading');
    }
  }

  private async settle<R>(answer: R, options: Submission<R>): Promise<{ answer: R }> {
    const { done, record, files, next, after } = options;
    const leave = next ? () => this.leadOn(next(answer)) : options.leave;
    this.lost = undefined;
    await after?.(answer);
    if (done) this.finish(done, record?.(answer), leave, files);
    else if (record) await save(files ?? this.page, record(answer));
    else (files ?? this.page).letAttachGo();
    return { answer };
  }

  private tell<R>(failure: unknown, { type }: Action, options: Submission<R>): undefined {
    const { creates, find, context = type.split('/').pop(), files = this.page } = options;
    if (creates && mayHaveArrived(failure)) {
      this.lost = this.sent;
      const advice = find ? '重新提交时会先核对。' : '请先查看记录，再决定是否重新提交。';
      const exception = hasPicked(files) ? '，但照片和附件还没有保存' : '';
      showAlert('没有收到服务器的答复', `提交可能已经成功${exception}。${advice}`, [{ text: '知道了' }]);
    } else {
      toastError(failure, context);
    }
    // Only a request can tell later whether it came in.
    if (!this.lost || !options.step) files.letAttachGo();
    options.failed?.(failure);
  }

  /**
   * Says that the page has done what it was opened for, and closes it. Its files are bound to the record meanwhile,
   * page or no page, app or no app.
   */
  finish(
    text: string,
    recordID?: Id,
    leave: (() => unknown) | false = this.leave,
    files: FileHolder = this.page,
  ): void {
    const { page } = this;
    if (leave) {
      this.isTaken = true;
      this.leave = leave;
    }
    const tell = (told: string) =>
      toast.success(told, 1, leave ? () => page.isOnTop() && leave() : undefined);
    const hint = save(files, recordID);
    if (hint) void busy('保存中...', hint).then(said => tell(text + said));
    else tell(text);
  }

  private leadOn(next: string): void {
    const { page } = this;
    const path = page.resolveRoutePath(next);
    this.leave = () => page.goBack(false);
    if (path.startsWith(`${page.props.match?.url}/`)) page.goTo(path);
    else page.jump(path);
  }

  /** The user comes back from a page that was opened when this one had done its work, or was about to. */
  returned(): void {
    if (this.isTaken) this.leave();
  }
}
