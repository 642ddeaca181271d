import { onSignOut } from '@/framework/application';
import type { Id } from '@/framework/http/HttpService';
import { failureText } from '@/framework/loading';
import { toast } from '@/framework/toast';
import { askAgain } from './askAgain';
import { listedFile, type ShownFile } from './files';
import { keepTrying } from './keepTrying';
import { PickedFile } from './PickedFile';
import { type AttachLimits, refusalOf } from './refusals';
import { type AttachBinding, type AttachFile, type AttachService, attachService } from './services';

export interface AttachOptions extends AttachLimits {
  /** The binding table. */
  tableName?: string;
  /** The record, when there is one already. */
  tableId?: number;
  /** The category of the files within the record. */
  customType?: number;
  /** When false, a new file takes the place of the one on show. */
  multiple: boolean;
  reencode: boolean;
  uid: string;
}

interface Events {
  /** Receives the IDs of all files uploaded so far. */
  uploadSuccess(addFileIDs: number[]): void;
  /** No upload is under way any more. */
  allEnded(last: ShownFile): void;
}

/** The user can go on meanwhile. */
const tell = (text: string, seconds = 3) => toast.fail(text, seconds, null, false);

const take = <T>(list: T[], entry: T) => {
  if (list.includes(entry)) list.splice(list.indexOf(entry), 1);
};

/**
 * The files of one category of one record: those that the server has and those that the user picks.
 * It outlives its component until what the page has asked to save is saved.
 */
export class AttachProvider {
  readonly files: ShownFile[] = [];
  /** The next commit binds these to the record, and releases the others from it. */
  readonly addFileIDs: number[] = [];
  readonly delFileIDs: number[] = [];
  tableId?: number;
  /** The listing of what the server has failed. */
  isLoadFailed = false;
  /** Grows with every change, for `useSyncExternalStore`. */
  version = 0;

  private readonly listeners = new Set<() => void>();
  private readonly stopping = new AbortController();
  private readonly forget = onSignOut(() => this.destroy());
  /** Files that a newer one is taking the place of: they stay bound until that one has arrived. */
  private replaced: ShownFile[] = [];
  private listings = 0;
  private commits = 0;
  private waiting?: Promise<void>;
  private isLeft = false;

  constructor(
    readonly options: AttachOptions,
    private readonly service: AttachService,
    private readonly events: Events,
  ) {
    this.tableId = options.tableId;
  }

  get isDestroyed(): boolean {
    return this.stopping.signal.aborted;
  }

  get isInProgress(): boolean {
    return this.picked.some(file => file.isUploading);
  }

  /** Whether something was picked that the server doesn't have yet. */
  get hasUnsent(): boolean {
    return this.picked.some(({ ID }) => !ID);
  }

  private get picked(): PickedFile[] {
    return this.files.filter(file => file instanceof PickedFile);
  }

  private get failed(): PickedFile[] {
    return this.picked.filter(file => file.isError);
  }

  subscribe = (listener: () => void): (() => void) => {
    this.listeners.add(listener);
    return () => this.listeners.delete(listener);
  };

  private changed = (): void => {
    this.version++;
    for (const listener of this.listeners) listener();
  };

  // ---- What is on show ----

  /** Takes in what the user has picked, and says why something stays out. */
  pick = (files: readonly File[]): void => {
    const refusals = new Set<string>();
    for (const file of files) {
      const refusal = refusalOf(file, this.options.multiple ? this.files : [], this.options);
      if (refusal) refusals.add(refusal);
      else this.addFile(file);
    }
    if (refusals.size) tell([...refusals].join('\n'), 1);
  };

  private addFile(file: File): void {
    if (!this.options.multiple) this.replace(this.files.splice(0));
    const picked = new PickedFile(file, {
      address: attachService.getUploadUrl(this.options.uid),
      reencode: this.options.reencode,
      onProgress: this.changed,
    });
    this.files.push(picked);
    void this.upload(picked);
  }

  private replace(old: ShownFile[], newer?: ShownFile): void {
    for (const file of old) {
      if (newer?.ID) this.release(file);
      else if (file.ID) this.replaced.push(file);
      else if (file instanceof PickedFile) file.stop();
    }
  }

  /** The server learns of it with the next commit. */
  delFile(file: ShownFile): void {
    take(this.files, file);
    if (file.ID) {
      this.release(file);
    } else {
      if (file instanceof PickedFile) file.stop();
      this.files.push(...this.replaced.splice(0));
    }
    this.changed();
  }

  private release({ ID }: ShownFile): void {
    take(this.addFileIDs, ID!);
    if (!this.delFileIDs.includes(ID!)) this.delFileIDs.push(ID!);
  }

  /** Sends a file that has failed once more. */
  retry(file: ShownFile): void {
    if (file instanceof PickedFile) void this.upload(file);
  }

  private async upload(file: PickedFile): Promise<void> {
    const upload = file.upload();
    this.changed();
    await upload;
    if (file.isStopped) return;
    if (file.ID) {
      this.addFileIDs.push(file.ID);
      for (const old of this.replaced.splice(0)) this.release(old);
      this.events.uploadSuccess([...this.addFileIDs]);
    }
    this.changed();
    if (this.isInProgress) return;
    this.events.allEnded(file);
    if (this.failed.length && !this.waiting) tell(this.describeFailed());
  }

  private describeFailed(): string {
    const names = this.failed.map(({ name }) => name).join('、');
    return `${names} 没有上传成功：${failureText(this.failed[0].failure)}`;
  }

  // ---- What the server has ----

  /** Lists the files of the record; without an ID, of the one that is known already. */
  async loadAttach(id?: Id): Promise<void> {
    const listing = ++this.listings;
    this.setRecord(id);
    const { tableName, customType } = this.options;
    if (!tableName || !this.tableId || this.isDestroyed) return;
    const isCurrent = () => !this.isDestroyed && listing === this.listings;
    this.isLoadFailed = false;
    this.bindAttach([]);
    try {
      const query = { BindTableName: tableName, BindTableID: this.tableId, customType };
      const answer = await this.service.getAll(query);
      if (isCurrent()) this.bindAttach(answer);
    } catch (failure) {
      this.isLoadFailed = isCurrent();
      this.changed();
      throw failure;
    }
  }

  /** What the user has picked or removed meanwhile stays so. */
  private bindAttach(answer: unknown): void {
    const records: AttachFile[] = Array.isArray(answer) ? answer : [];
    const listed = records.filter(({ ID }) => !this.delFileIDs.includes(ID)).map(listedFile);
    const picked = this.picked.filter(({ ID }) => !listed.some(file => file.ID === ID));
    const isReplaced = !this.options.multiple && picked.length > 0;
    if (isReplaced) this.replace(listed, picked[0]);
    this.files.splice(0, this.files.length, ...(isReplaced ? [] : listed), ...picked);
    this.changed();
  }

  private setRecord(id?: Id): void {
    if (Number(id) > 0) this.tableId = Number(id);
  }

  /**
   * Binds the files to the record as soon as all have arrived. It settles when nothing is left to do;
   * whatever could not be saved, the user has been told and has chosen not to try again.
   */
  saveAttach(id?: Id): Promise<void> {
    this.setRecord(id);
    this.waiting ??= this.commit();
    return this.waiting;
  }

  private async commit(): Promise<void> {
    this.commits++;
    try {
      await this.settle();
      // What changes from here on needs a commit of its own.
      this.waiting = undefined;
      if (!this.isDestroyed) await this.post();
    } finally {
      this.commits--;
      if (this.isLeft) this.leave();
    }
  }

  /** Waits for the uploads, and sends those again that have failed until the user gives them up. */
  private async settle(): Promise<void> {
    let isWanted = true;
    while (!this.isDestroyed) {
      for (const file of this.failed) {
        if (isWanted) void this.upload(file);
        else this.delFile(file);
      }
      await this.idle();
      if (!this.failed.length) return;
      isWanted = await askAgain(this.describeFailed(), this.stopping.signal);
    }
  }

  private idle(): Promise<void> {
    return new Promise(resolve => {
      const check = () => {
        if (this.isInProgress && !this.isDestroyed) return;
        stopListening();
        resolve();
      };
      const stopListening = this.subscribe(check);
      check();
    });
  }

  private async post(): Promise<void> {
    const { signal } = this.stopping;
    for (;;) {
      try {
        await keepTrying(() => this.service.post(this.binding), signal);
        return;
      } catch (failure) {
        if (this.isDestroyed) return;
        if (!(await askAgain(`附件没有保存：${failureText(failure)}`, signal))) throw failure;
      }
    }
  }

  private get binding(): AttachBinding {
    return {
      BindTableName: this.options.tableName,
      BindTableID: this.tableId,
      UploadID: this.options.uid,
      IsChunk: true,
      CustomType: this.options.customType,
      DeleteIDs: this.delFileIDs,
      AddIDs: this.addFileIDs,
      FileUsage: this.files.map(({ ID, FileUsage = '' }) => ({
        AttachID: ID,
        FileUsage: [FileUsage].flat().join(','),
      })),
    };
  }

  /** The page has gone. What it asked to save goes on; anything else ends. */
  leave(): void {
    this.isLeft = true;
    if (!this.commits) this.destroy();
  }

  destroy(): void {
    this.stopping.abort();
    for (const file of this.picked) file.stop();
    this.forget();
    this.changed();
  }
}
