import { attachService, type UploadAnswer } from '@/api/files/services';
import { transformPic } from '@/framework/bridge';
import { isRefusal, RequestFailure } from '@/framework/http/failures';
import { isInHost } from '@/framework/utils/host';
import { formatSize, type ShownFile } from './files';
import { keepTrying } from './keepTrying';
import { makeLine } from './makeLine';
import { sendChunk } from './sendChunk';

/** The server takes a file in pieces of this size. */
export const chunkSize = 5 * 1024 ** 2;

/** More at a time would not be faster, but all of them would be late on a weak network. */
const inLine = makeLine(3);

interface UploadOptions {
  address: string;
  /** Has the iOS shell re-encode pictures before they go up. */
  reencode: boolean;
  onProgress: () => void;
  /** Whether somebody waits for it, and has to hear of a failure that may pass. */
  isAwaited: () => boolean;
}

/** A file that the user has picked, on its way to the server. */
export class PickedFile implements ShownFile {
  readonly name: string;
  readonly ext: string;
  readonly formatSize: string;
  thumb?: string;
  percentage?: number;
  isError = false;
  failure?: unknown;
  ID?: number;
  Url?: string;
  Info?: UploadAnswer;
  /** What goes up: the picked file, or what the iOS shell has made of it. */
  private content: File;
  private nextChunk = 0;
  private running?: AbortController;

  constructor(
    readonly file: File,
    private readonly options: UploadOptions,
    readonly id: string = attachService.guid(),
  ) {
    this.content = file;
    this.name = file.name;
    this.ext = /\.([^.]+)$/.exec(file.name)?.[1] ?? '';
    this.formatSize = formatSize(file.size);
  }

  get isUploading(): boolean {
    return this.percentage !== undefined;
  }

  stop(): void {
    this.running?.abort();
    this.percentage = undefined;
  }

  /**
   * Resolves when the upload has ended: with false when it was stopped, else with true, even if it has failed. The next
   * upload goes on where this one was.
   */
  async upload(): Promise<boolean> {
    const { signal } = (this.running = new AbortController());
    this.isError = false;
    this.percentage = 0;
    try {
      const answer = await inLine(() => this.send(signal));
      if (signal.aborted) return false;
      this.Info = answer;
      this.ID = answer.ID;
      this.Url = answer.Url;
    } catch (failure) {
      if (signal.aborted) return false;
      this.isError = true;
      this.failure = failure;
      if (isRefusal(failure)) this.nextChunk = 0;
    }
    this.percentage = undefined;
    return true;
  }

  private async send(signal: AbortSignal): Promise<UploadAnswer> {
    if (this.options.reencode && !signal.aborted) await this.reencode(signal);
    const chunks = Math.ceil(this.content.size / chunkSize) || 1;
    for (;;) {
      const answer = await keepTrying(() => this.sendNext(chunks, signal), signal, this.options.isAwaited);
      if (answer && this.nextChunk === chunks - 1) return answer;
      this.nextChunk++;
    }
  }

  private async sendNext(chunks: number, signal: AbortSignal): Promise<UploadAnswer | undefined> {
    const { content, nextChunk: chunk } = this;
    const start = chunk * chunkSize;
    const body = new FormData();
    const facts = { id: this.id, name: this.name, type: content.type, size: content.size, chunks, chunk };
    for (const [name, value] of Object.entries(facts)) body.append(name, String(value));
    // A slice names a part of the file on the device: nothing is read before it is sent.
    body.append('file', content.slice(start, start + chunkSize, content.type), this.name);
    const sending = sendChunk({
      address: this.options.address,
      body,
      signal,
      onProgress: sent => !signal.aborted && this.showProgress(start + Math.min(sent, chunkSize)),
    });
    const answer = await sending.catch(async failure => {
      await this.checkContent();
      throw failure;
    });
    if (answer?.ID) return answer as UploadAnswer;
    if (chunk < chunks - 1) return undefined;
    throw answer?.errmsg ? answer : new RequestFailure(200, '服务器没有收下文件');
  }

  /** To the browser, a file that the phone has deleted since looks like a broken connection. */
  private async checkContent(): Promise<void> {
    try {
      await this.content.slice(0, 1).arrayBuffer();
    } catch {
      throw { errmsg: '手机上已经没有这个文件' };
    }
  }

  private showProgress(sent: number): void {
    const percentage = Math.min(99, Math.floor((100 * sent) / this.content.size));
    if (percentage === this.percentage) return;
    this.percentage = percentage;
    this.options.onProgress();
  }

  private async reencode(signal: AbortSignal): Promise<void> {
    if (isInHost) return;
    const stopped = new Promise<undefined>(resolve => {
      signal.addEventListener('abort', () => resolve(undefined));
    });
    // When the shell fails, the picture goes up as it is.
    const made = transformPic(this.file).catch(() => undefined);
    this.content = (await Promise.race([made, stopped])) ?? this.file;
    this.options.reencode = signal.aborted;
  }
}
