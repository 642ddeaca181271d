import { attachService } from '@/api/files/services';
import { toast } from '@/framework/toast';
import { failureText } from '@/framework/toastError';
import type { FileBinding, ShownFile } from './files';
import { dropFiles } from './keptFiles';
import { PickedFile } from './PickedFile';
import { type AttachLimits, refusalOf } from './refusals';

export interface ProviderOptions extends FileBinding, AttachLimits {
  /** When false, a new file takes the place of the one on show. */
  multiple: boolean;
  reencode: boolean;
  /** The upload ID. */
  uid: string;
}

export interface AttachEvents {
  /** Receives the IDs of all files uploaded so far. */
  uploadSuccess(addFileIDs: number[]): void;
  /** No upload is under way any more. */
  allEnded(last: ShownFile): void;
}

const take = <T>(list: T[], entry: T) => {
  if (list.includes(entry)) list.splice(list.indexOf(entry), 1);
};

/** The files on show. What is picked goes up at once; `addFileIDs` and `delFileIDs` are what the next commit tells. */
export class AttachedFiles {
  readonly files: ShownFile[] = [];
  readonly addFileIDs: number[] = [];
  readonly delFileIDs: number[] = [];
  /** Grows with every change, for `useSyncExternalStore`. */
  version = 0;
  /** Somebody waits for the uploads, and will tell of those that fail. */
  protected waiting?: Promise<void>;
  /** Files that a newer one is taking the place of: they stay bound until that one has arrived. */
  protected readonly replaced: ShownFile[] = [];
  private readonly listeners = new Set<() => void>();

  constructor(
    readonly options: ProviderOptions,
    private readonly events: AttachEvents,
  ) {}

  get isInProgress(): boolean {
    return this.picked.some(file => file.isUploading);
  }

  /** Whether something was picked that the server doesn't have yet. */
  get hasUnsent(): boolean {
    return this.picked.some(({ ID }) => !ID);
  }

  protected get picked(): PickedFile[] {
    return this.files.filter(file => file instanceof PickedFile);
  }

  /** Picked files that are neither on the server nor on their way: the upload has failed, or was stopped. */
  protected get missing(): PickedFile[] {
    return this.picked.filter(file => !file.ID && !file.isUploading);
  }

  /** Whether the user still waits for the uploads. Otherwise nobody has to hear of a failure that may pass. */
  protected get isAwaited(): boolean {
    return true;
  }

  subscribe = (listener: () => void): (() => void) => {
    this.listeners.add(listener);
    return () => this.listeners.delete(listener);
  };

  protected changed = (): void => {
    this.version++;
    for (const listener of this.listeners) listener();
  };

  /** Takes in what the user has picked, and says why something stays out. */
  pick = (files: readonly File[]): void => {
    const refusals = new Set<string>();
    for (const file of files) {
      const refusal = refusalOf(file, this.options.multiple ? this.files : [], this.options);
      if (refusal) refusals.add(refusal);
      else this.addFile(file);
    }
    if (refusals.size) toast.fail([...refusals].join('\n'), 1);
  };

  private addFile(file: File): void {
    if (!this.options.multiple) this.replace(this.files.splice(0));
    const picked = this.makePicked(file);
    this.files.push(picked);
    void this.upload(picked);
  }

  protected makePicked(file: File, id?: string): PickedFile {
    const options = {
      address: attachService.getUploadUrl(this.options.uid),
      reencode: this.options.reencode,
      onProgress: this.changed,
      isAwaited: () => this.isAwaited,
    };
    return new PickedFile(file, options, id);
  }

  protected replace(old: ShownFile[], newer?: ShownFile): void {
    for (const file of old) {
      if (newer?.ID) this.release(file);
      else if (file instanceof PickedFile && !file.ID) this.discard(file);
      else if (!this.replaced.some(({ ID }) => ID === file.ID)) this.replaced.push(file);
    }
  }

  /** The server learns of it with the next commit. */
  delFile(file: ShownFile): void {
    take(this.files, file);
    if (file.ID) {
      this.release(file);
    } else {
      if (file instanceof PickedFile) this.discard(file);
      this.files.push(...this.replaced.splice(0));
    }
    this.changed();
  }

  private discard(file: PickedFile): void {
    file.stop();
    dropFiles([file]);
  }

  private release(file: ShownFile): void {
    const ID = file.ID!;
    take(this.addFileIDs, ID);
    if (!this.delFileIDs.includes(ID)) this.delFileIDs.push(ID);
    dropFiles([file]);
  }

  /** The server has a file. */
  protected arrived(file: PickedFile): void {
    this.addFileIDs.push(file.ID!);
    for (const old of this.replaced.splice(0)) this.release(old);
  }

  /** Sends a file that has failed once more. */
  retry(file: ShownFile): void {
    if (file instanceof PickedFile) void this.upload(file);
  }

  private async upload(file: PickedFile): Promise<void> {
    const upload = file.upload();
    this.changed();
    if (!(await upload)) return;
    if (file.ID) {
      this.arrived(file);
      this.events.uploadSuccess([...this.addFileIDs]);
    }
    this.changed();
    if (this.isInProgress) return;
    this.events.allEnded(file);
    if (this.missing.length && !this.waiting) toast.fail(this.describeMissing());
  }

  protected describeMissing(): string {
    const names = this.missing.map(({ name }) => name).join('、');
    return `${names} 没有上传成功：${failureText(this.missing[0].failure)}`;
  }
}
