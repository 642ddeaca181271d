import type { ReactNode } from 'react';
import { busy, confirmDialog } from '@/components/asking';
import type { ShownFile } from '@/components/attachments/files';
import { untilSignOut } from '@/components/attachments/keepTrying';
import { showAlert } from '@/components/dialogs';
import { isRefusal, isUnsent, mayHaveArrived, requireTaken } from '@/framework/http/failures';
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

/** A page whose request is led on by another one above it. */
export interface PageBelow extends FileHolder {
  sending?: Sending;
}

/** In place of the page's files, which belong to something else that is still to be sent. */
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

/** Milliseconds to wait until the device has stored files. */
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

/** An earlier submission has come in, and what people have filled in since is not part of it. */
export const tellUnsent = (what = '之后的修改', done = '提交已经成功') =>
  new Promise<void>(onTap =>
    showAlert(`上次${done}`, `${what}没有提交，请查看记录。`, [{ text: '知道了', onTap }]),
  );

/** What `find` answers when there is no telling: people then decide whether it goes out once more. */
export const cannotTell = Symbol('cannot tell');

export interface Delivery<R> {
  /** Comes first: "确认新增物品吗？". */
  question?: ReactNode;
  /** Stands above the question in place of "操作提示". */
  title?: string;
  /** The button that answers it with yes, in place of "确定". */
  ok?: string;
  /**
   * What is sent makes a new record, or decides something. When its answer gets lost, it is not sent again without
   * asking.
   */
  creates?: boolean;
  /** What people have filled in. What they changed after a lost answer is not in the record that came in. */
  content?: {};
  /** What it is about, where the page sends the same about several: a lost answer to one says nothing of the others. */
  about?: Id;
  /** Says that it has been done, and closes the page. */
  done?: string;
  /** The record that the page's files belong to. */
  record?: (answer: R) => Id | undefined;
  /**
   * The request that is led on by it, or the record that is changed, which the files belong to. When the app is closed
   * before the answer comes, its next start can tell by it where they go.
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
  /**
   * Follows a failure, which has been told by then. Otherwise the page shows its record anew where people have to look
   * whether something came in, or what somebody else has done.
   */
  failed?: (failure: unknown) => unknown;
  /** Stands before the message of a failure; the effect's name, unless another text is given. */
  context?: string;
}

interface Lookup<R> {
  /**
   * Asks the server, after a lost answer, whether what was sent came in; answers what the lost answer held, or
   * undefined when it didn't. With `isChanged`, something else is to be sent by now; with `isRefused`, the server has
   * turned it down.
   */
  find: (isChanged: boolean, isRefused: boolean) => Promise<R | undefined | typeof cannotTell>;
  content: {};
  /**
   * Whatever `find` finds was sent from this page. Browsers repeat a POST by themselves when its connection goes dead,
   * and the server refuses the second: so a refusal is looked up before it is told.
   */
  isOwn?: boolean;
  /**
   * For files that can't be added to their record later: they are kept until the page is left, and what got lost is
   * looked up then. This is said when it didn't come in.
   */
  unsent?: string;
}

export type Submission<R> = Delivery<R> &
  (Lookup<R> | { [K in keyof Omit<Lookup<R>, 'content'>]?: undefined });

/** A submission without an answer. Its `content` is kept as JSON: the page may change the object before the next try. */
interface Lost {
  submission: Submission<unknown>;
  text?: string;
}

/** Whether something else is to be sent by now. Without `content`, two submissions are told apart by `done`. */
const isOther = ({ content, done }: Delivery<never>, { submission, text }: Lost): boolean =>
  content === undefined ? done !== submission.done : JSON.stringify(content) !== text;

/** Whether somebody else has led the request on. */
const isGone = (failure: unknown): boolean => !!(failure as { isGone?: boolean } | undefined)?.isGone;

/** After a refusal only a look-up that got no answer leaves it open: where the server fails over it, the refusal stands. */
function noneIfRefused(failure: unknown): undefined {
  if (!isRefusal(failure) && ![404, 500].includes((failure as { status?: number }).status!)) throw failure;
}

/** The key in `lost` of all that can be looked up: a page leads on one request. */
const request = 'request';

/**
 * How a page sends something to the server: once, however often somebody taps, under the loading layer, with its
 * files kept until they are bound to what comes of it. A failure is told here, so the effect just does its work.
 *
 *     const sent = await this.send(visits.submit(this.postData), {
 *       question: '确认提交吗？', creates: true, record: ({ ID }) => ID, done: '提交成功',
 *     });
 *
 * It answers `{ answer }`, or nothing when nothing has been done.
 *
 * After a lost answer the next try first finishes what was sent, if that can be looked up: so `find`, `record`, `done`,
 * `after` and `files` hold what belongs to it, whatever stands on the page by then. What depends on the answer goes into
 * `after`.
 */
export class Sending {
  private isUnderWay = false;
  /** The page has done what it was opened for. */
  private isTaken = false;
  /** The page has been unmounted. */
  private isLeft = false;
  /** By the action's type and what it is about, or under `request`. */
  private readonly lost: Map<string, Lost>;
  private leave: () => unknown;

  /** Pages that lead on the same request share what got lost. */
  constructor(
    private readonly page: PageBase,
    below?: PageBelow,
  ) {
    this.lost = below?.sending?.lost ?? new Map();
    this.leave = () => page.goBack();
  }

  get isBusy(): boolean {
    return this.isUnderWay || this.isTaken;
  }

  async send<R>(
    action: Action & Answering<R>,
    options: Submission<R> = {},
  ): Promise<{ answer: R } | undefined> {
    const { find, about } = options;
    const key = find && about === undefined ? request : `${action.type} ${about}`;
    const tell = (failure: unknown) =>
      this.tell(failure, key, { context: action.type.split('/').pop(), ...options });
    return this.alone(tell, async () => {
      const found = await this.resume(key, options);
      if (found && found !== cannotTell) return found as { answer: R };
      const question = found ? againQuestion : options.question;
      // Whoever has gone on to another page meanwhile is asked nothing there.
      const ask = () => confirmDialog({ title: options.title, text: question, ok: options.ok });
      if (question && (this.isLeft || !(await ask()))) return undefined;
      const files = options.files ?? this.page;
      // Whoever waits for its end finds the files let go, or still held.
      const sent = this.dispatch(key, action, options, files.holdAttach(options.step)).catch(tell);
      files.keepFiles(sent);
      noteWork(sent);
      return sent;
    });
  }

  /**
   * Comes before people choose how a request goes on: what got lost may have led it on already, and is finished then.
   * Answers whether there is still something to choose.
   */
  async isOpen(options: Delivery<never>): Promise<boolean> {
    const tell = (failure: unknown) => this.tell(failure, request, options);
    return !!(await this.alone(tell, async () => {
      const found = await this.resume(request, options);
      return (!found || found === cannotTell) && !this.isLeft;
    }));
  }

  private async alone<T>(
    tell: (failure: unknown) => undefined,
    work: () => Promise<T>,
  ): Promise<T | undefined> {
    if (this.isBusy) return undefined;
    this.isUnderWay = true;
    try {
      return await work();
    } catch (failure) {
      return tell(failure);
    } finally {
      this.isUnderWay = false;
    }
  }

  /** Finishes what got lost, if it has come in after all. It `mayBeOlder` than what is to be sent by now. */
  private async resume(
    key: string,
    options: Delivery<never>,
    isRefused = false,
    mayBeOlder = false,
  ): Promise<{ answer: unknown } | typeof cannotTell | undefined> {
    const lost = this.lost.get(key);
    if (!lost) return undefined;
    const { find, record, done, after, files } = lost.submission;
    if (!find) return cannotTell;
    const isChanged = isOther(options, lost);
    const asking = this.cover(() => find(isChanged, isRefused));
    const found = await (isRefused ? asking.catch(noneIfRefused) : asking);
    if (found === undefined || found === cannotTell) return found;
    // Whoever submits what was only kept for later must not read that it was submitted.
    const other = done === options.done ? undefined : done;
    if (isChanged || mayBeOlder) await tellUnsent(mayBeOlder ? '之后的修改可能' : undefined, other);
    return this.settle(key, found, { record, done, after, files, leave: options.leave });
  }

  /**
   * Looks up what the server has refused: the browser may have sent it twice, or an earlier try came in late. Where it
   * was refused before it went out, only the latter can be.
   */
  private async resumeRefused(
    key: string,
    options: Delivery<never>,
    refused: Lost,
    failure: unknown,
  ): Promise<{ answer: unknown } | undefined> {
    const earlier = this.lost.get(key);
    const isSameStep = options.done === earlier?.submission.done;
    for (const lost of [isUnsent(failure) ? undefined : refused, earlier]) {
      if (!lost) continue;
      this.lost.set(key, lost);
      // The same step with another text: nobody can tell which of the two it was.
      const mayBeOlder = lost === refused && !!earlier && isSameStep && isOther(options, earlier);
      const found = await this.resume(key, options, true, mayBeOlder);
      if (found && found !== cannotTell) return found;
    }
    return undefined;
  }

  private dispatch<R>(
    key: string,
    action: Action & Answering<R>,
    options: Submission<R>,
    holding?: Promise<unknown>,
  ): Promise<{ answer: R }> {
    // Something may only be looked up: the live picture of a camera, the number of a contact.
    const text = options.creates || options.done ? '提交中...' : undefined;
    return this.cover(async () => {
      if (holding) await Promise.race([holding, tooLong()]);
      const { files = this.page, content } = options;
      const lost = {
        submission: { ...options, files } as Submission<unknown>,
        text: JSON.stringify(content),
      };
      let isThere = false;
      try {
        const answer = await this.page.dispatch(action);
        if (options.creates || options.done) requireTaken(answer);
        isThere = true;
        return await this.settle(key, answer, options);
      } catch (failure) {
        // What follows from it may have failed: then the next try begins there.
        if (options.creates && (isThere || mayHaveArrived(failure))) this.lost.set(key, lost);
        else if (isRefusal(failure)) {
          const found = options.isOwn && (await this.resumeRefused(key, options, lost, failure));
          if (found) return found as { answer: R };
          this.lost.delete(key);
        }
        throw failure;
      }
    }, text);
  }

  /** The loading layer lies over the page until the work has ended, and says what goes on. */
  async cover<T>(work: () => Promise<T>, text?: string): Promise<T> {
    const { page } = this;
    const { showloadingContent } = page;
    if (text) page.showloadingContent = text;
    void page.dispatch('showLoading');
    try {
      return await work();
    } finally {
      page.showloadingContent = showloadingContent;
      void page.dispatch('hideLoading');
    }
  }

  private async settle<R>(key: string, answer: R, options: Delivery<R>): Promise<{ answer: R }> {
    const { done, record, files, next, after } = options;
    const leave = next ? () => this.leadOn(next(answer)) : options.leave;
    await after?.(answer);
    this.lost.delete(key);
    if (done) this.finish(done, record?.(answer), leave, files);
    else if (record) await save(files ?? this.page, record(answer));
    else (files ?? this.page).letAttachGo();
    return { answer };
  }

  private tell(failure: unknown, key: string, options: Delivery<never>): undefined {
    const { failed, context, files = this.page } = options;
    if (this.isLeft && this.lookUpLeft()) return undefined;
    const lost = this.lost.get(key);
    const hasMovedOn = isGone(failure);
    if (hasMovedOn) this.lost.delete(key);
    const isInDoubt = !!lost && mayHaveArrived(failure);
    // Whoever has left the page meanwhile can't try again there.
    const isHere = this.page.isOnTop();
    const canLookUp = key === request;
    if (isInDoubt) {
      const advice = canLookUp && isHere ? '重新提交时会先核对。' : '请先查看记录，再决定是否重新提交。';
      const exception = hasPicked(files) ? '，但照片和附件还没有保存' : '';
      showAlert('没有收到服务器的答复', `提交可能已经成功${exception}。${advice}`, [{ text: '知道了' }]);
    } else {
      toastError(failure, context);
    }
    // The files stay on the device only if it can be found out later which record they belong to. When a request has left
    // its node meanwhile, they count as sent with it.
    const { step } = lost?.submission ?? options;
    const canTell = lost?.submission.unsent || (step && (!hasMovedOn || step.CurNodeID !== undefined));
    if (!canTell || !(lost || mayHaveArrived(failure))) files.letAttachGo();
    // Something may have come in after all, or somebody else was quicker.
    const isOutdated = isInDoubt || (options.creates && isRefusal(failure));
    if (failed) failed(failure);
    else if (isOutdated && !canLookUp && isHere) this.page.showAnew();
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

  /** The page has been unmounted, so that nobody tries again. */
  left(): void {
    this.isLeft = true;
    if (!this.isUnderWay) this.lookUpLeft();
  }

  private lookUpLeft(): boolean {
    const submission = this.lost.get(request)?.submission;
    if (!submission?.unsent) return false;
    this.lost.delete(request);
    submission.files!.keepFiles(quiet(this.bindLeft(submission)));
    return true;
  }

  /** Brings the files to their record. If that can't be found out, the device still has them, and tells of them. */
  private async bindLeft({ find, record, after, files, unsent }: Submission<unknown>): Promise<void> {
    const found = await untilSignOut(() => find!(false, false));
    if (found === undefined) {
      files!.letAttachGo();
      showAlert('上次提交没有得到答复', unsent, [{ text: '知道了' }], document.body);
      return;
    }
    await after?.(found);
    await save(files!, record?.(found));
  }

  /** The user comes back from a page that was opened when this one had done its work, or was about to. */
  returned(): void {
    if (this.isTaken) this.leave();
  }
}
