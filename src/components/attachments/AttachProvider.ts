import type { AttachBinding, AttachFile, AttachService } from '@/api/files/services';
import { onSignOut } from '@/framework/application';
import type { Id } from '@/framework/http/HttpService';
import { failureText } from '@/framework/loading';
import { type AttachEvents, AttachedFiles, type ProviderOptions } from './AttachedFiles';
import { askAgain } from './askAgain';
import { listedFile } from './files';
import { keepTrying } from './keepTrying';
import { makeLine } from './makeLine';

/**
 * Brings the files of one category of one record from the server, and binds to the record what has changed.
 * It outlives its component until what the page has asked to save is saved.
 */
export class AttachProvider extends AttachedFiles {
  tableId = this.options.tableId;
  /** Where the files belong from the next commit on. They are listed where the last one has put them. */
  category = this.options.customType;
  isLoadFailed = false;

  private readonly stopping = new AbortController();
  /** A commit that arrived after a later one would bind anew what that one has released. */
  private readonly inTurn = makeLine();
  private readonly forget = onSignOut(() => this.destroy());
  private listings = 0;
  private tasks = 0;
  private isLeft = false;

  constructor(
    options: ProviderOptions,
    private readonly service: AttachService,
    events: AttachEvents,
  ) {
    super(options, events);
  }

  get isDestroyed(): boolean {
    return this.stopping.signal.aborted;
  }

  private setRecord(id?: Id): void {
    if (Number(id) > 0) this.tableId = Number(id);
  }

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

  /**
   * Binds the files to the record as soon as all have arrived. Until then the user is asked about each failure:
   * a file that is missing afterwards was given up. It fails when the binding itself was.
   */
  saveAttach(id?: Id): Promise<void> {
    this.setRecord(id);
    this.waiting ??= this.stayFor(this.commit());
    return this.waiting;
  }

  private async commit(): Promise<void> {
    await this.settle();
    // What changes from here on needs a commit of its own.
    this.waiting = undefined;
    await this.inTurn(() => this.post());
  }

  /** The page may go before the work has ended; the files stay. */
  async stayFor(work: Promise<unknown>): Promise<void> {
    this.tasks++;
    try {
      await work;
    } finally {
      this.tasks--;
      if (this.isLeft) this.leave();
    }
  }

  private async settle(): Promise<void> {
    let isWanted = true;
    while (!this.isDestroyed) {
      for (const file of this.failed) {
        if (isWanted) this.retry(file);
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

  private get isChanged(): boolean {
    return this.boundIDs.length > 0 || this.delFileIDs.length > 0;
  }

  /** What is new here; after a change of category that is all there is. */
  private get boundIDs(): number[] {
    if (this.category === this.options.customType) return this.addFileIDs;
    return this.files.flatMap(({ ID }) => ID ?? []);
  }

  private async post(): Promise<void> {
    const { signal } = this.stopping;
    while (this.isChanged && !this.isDestroyed) {
      try {
        const { binding } = this;
        await keepTrying(() => this.service.post(binding), signal);
        this.options.customType = binding.CustomType;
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
      CustomType: this.category,
      DeleteIDs: this.delFileIDs,
      AddIDs: this.boundIDs,
      FileUsage: this.files.map(({ ID, FileUsage = '' }) => ({
        AttachID: ID,
        FileUsage: [FileUsage].flat().join(','),
      })),
    };
  }

  /** The page has gone. What it asked to save goes on; anything else ends. */
  leave(): void {
    this.isLeft = true;
    if (!this.tasks) this.destroy();
  }

  destroy(): void {
    this.stopping.abort();
    for (const file of this.picked) file.stop();
    this.forget();
    this.changed();
  }
}
