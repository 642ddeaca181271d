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
  reencode?: boolean;
  onProgress: () => void;
}

/** A file that the user has picked, on its way to the server. */
export class PickedFile implements ShownFile {
  readonly id = attachService.guid();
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
  private readonly stopping = new AbortController();

  constructor(
    readonly file: File,
    private readonly options: UploadOptions,
  ) {
    this.content = file;
    this.name = file.name;
    this.ext = /\.([^.]+)$/.exec(file.name)?.[1] ?? '';
    this.formatSize = formatSize(file.size);
  }

  get isUploading(): boolean {
    return this.percentage !== undefined;
  }

  get isStopped(): boolean {
    return this.stopping.signal.aborted;
  }

  stop(): void {
    this.stopping.abort();
  }

  /** Settles when the upload has ended, one way or another. After a failure it goes on where it was. */
  async upload(): Promise<void> {
    this.isError = false;
    this.percentage = 0;
    try {
      this.Info = await inLine(() => this.send());
      this.ID = this.Info.ID;
      this.Url = this.Info.Url;
    } catch (failure) {
      this.isError = true;
      this.failure = failure;
      if (isRefusal(failure)) this.nextChunk = 0;
    } finally {
      this.percentage = undefined;
    }
  }

  private async send(): Promise<UploadAnswer> {
    if (this.options.reencode && !this.isStopped) await this.reencode();
    const { size } = this.content;
    const chunks = Math.ceil(size / chunkSize) || 1;
    let answer: any;
    while (this.nextChunk < chunks) {
      answer = await keepTrying(() => this.sendNext(chunks), this.stopping.signal);
      this.nextChunk++;
    }
    return answer;
  }

  private async sendNext(chunks: number): Promise<any> {
    const { content, nextChunk: chunk } = this;
    const start = chunk * chunkSize;
    const body = new FormData();
    const facts = { id: this.id, name: this.name, type: content.type, size: content.size, chunks, chunk };
    for (const [name, value] of Object.entries(facts)) body.append(name, String(value));
    // A slice names a part of the file on the device: nothing is read before it is sent.
    body.append('file', content.slice(start, start + chunkSize, content.type), this.name);
    const answer = await sendChunk({
      address: this.options.address,
      body,
      signal: this.stopping.signal,
      onProgress: sent => this.showProgress(start + Math.min(sent, chunkSize)),
    });
    if (chunk < chunks - 1 || answer?.ID) return answer;
    throw answer?.errmsg ? answer : new RequestFailure(200, '服务器没有收下文件');
  }

  private showProgress(sent: number): void {
    const percentage = Math.min(99, Math.floor((100 * sent) / this.content.size));
    if (percentage === this.percentage || this.isStopped) return;
    this.percentage = percentage;
    this.options.onProgress();
  }

  private async reencode(): Promise<void> {
    this.options.reencode = false;
    if (isInHost) return;
    const stopped = new Promise<undefined>(resolve => {
      this.stopping.signal.addEventListener('abort', () => resolve(undefined));
    });
    // When the shell fails, the picture goes up as it is.
    const made = transformPic(this.file).catch(() => undefined);
    this.content = (await Promise.race([made, stopped])) ?? this.file;
  }
}
