import {
  type AttachBinding,
  type AttachFile,
  type AttachService,
  pictureService,
} from '@/api/files/services';
import { onSignOut } from '@/framework/application';
import { authProvider } from '@/framework/http/authProvider';
import { requireTaken } from '@/framework/http/failures';
import type { Id } from '@/framework/http/HttpService';
import type { FlowStep } from '@/framework/plugins';
import { failureText } from '@/framework/toastError';
import { type AttachEvents, AttachedFiles, type ProviderOptions } from './AttachedFiles';
import { askAgain } from './askAgain';
import { listedFile } from './files';
import { keepTrying } from './keepTrying';
import { dropFiles, isKept, type KeptFile, keepFile, resendFiles } from './keptFiles';
import { makeLine } from './makeLine';
import type { PickedFile } from './PickedFile';

/**
 * Brings the files of one category of one record from the server, and binds to the record what has changed.
 * It outlives its component until what the page has asked to save is saved.
 */
export class AttachProvider extends AttachedFiles {
  tableId = this.options.tableId;
  /** The category that the next commit gives the files. Until then they are listed under `options.customType`. */
  category = this.options.customType;
  isLoadFailed = false;
  /** The files of the record are known. */
  isLoaded = false;
  /** Settles once the device has what is to be saved; false when it could not keep all of it. */
  keeping = Promise.resolve(true);

  /** What the device keeps for a record that has been sent and not answered yet. */
  private held: PickedFile[] = [];
  private awaits?: KeptFile['awaits'];
  private readonly stopping = new AbortController();
  /** Commits go out one by one: one that arrived late would bind files again that the next one has released. */
  private readonly inTurn = makeLine();
  private readonly session = authProvider.session;
  private forget = onSignOut(() => this.destroy());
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
    this.isLoadFailed = this.isLoaded = false;
    this.bindAttach([]);
    try {
      const query = { BindTableName: tableName, BindTableID: this.tableId, customType };
      const answer = await this.service.getAll(query);
      if (!isCurrent()) return;
      this.isLoaded = true;
      this.bindAttach(answer);
    } catch (failure) {
      this.isLoadFailed = isCurrent();
      this.changed();
      throw failure;
    }
  }

  /** What the user has picked or removed meanwhile stays so. */
  private bindAttach(answer: unknown): void {
    const records: AttachFile[] = Array.isArray(answer) ? answer : [];
    const { owns = () => true } = this.options;
    const listed = records.filter(({ ID }) => owns(ID) && !this.delFileIDs.includes(ID)).map(listedFile);
    const picked = this.picked.filter(({ ID }) => !listed.some(file => file.ID === ID));
    const isReplaced = !this.options.multiple && picked.length > 0;
    if (isReplaced) this.replace(listed, picked[0]);
    this.files.splice(0, this.files.length, ...(isReplaced ? [] : listed), ...picked);
    this.changed();
  }

  /**
   * Binds the files to the record as soon as all have arrived. Until then the user is asked about each failure:
   * a file that is missing afterwards was given up. It fails when the binding itself was, or when a sign-out ends it.
   */
  saveAttach(id?: Id): Promise<void> {
    if (this.session !== authProvider.session) this.destroy();
    this.setRecord(id);
    this.waiting ??= this.stayFor(this.commit());
    this.keep();
    return this.waiting;
  }

  private async commit(): Promise<void> {
    await this.settle();
    this.checkSession();
    // What changes from here on needs a commit of its own.
    this.waiting = undefined;
    await this.inTurn(() => this.post());
  }

  /** Goes on until the promise has settled, also after the component's unmount. */
  async stayFor(work: Promise<unknown>): Promise<void> {
    if (this.tasks++ === 0 && this.isLeft) this.forget = onSignOut(() => this.destroy());
    try {
      await work;
    } finally {
      this.tasks--;
      if (this.isLeft) this.leave();
    }
  }

  /** Has the device keep the files of a record that is about to be sent: the app may be closed before the answer comes. */
  hold(step?: FlowStep): Promise<unknown> | undefined {
    const { picked } = this;
    if (!this.options.tableName || !picked.length || this.isDestroyed) return undefined;
    this.awaits = step ? { ID: step.ID, CurNodeID: step.CurNodeID } : this.tableId ? undefined : 'record';
    // Files of an earlier try that have been removed since are left out.
    this.held = picked.filter(file => this.held.includes(file) || !isKept(file.id));
    return Promise.all(this.held.map(file => this.store(file)));
  }

  letGo(): void {
    dropFiles(this.held.splice(0));
    this.awaits = undefined;
  }

  /** Has the device keep the files until they are bound. They belong to a record from now on. */
  keep(): void {
    if (!this.options.tableName || !this.tableId || this.isDestroyed) return;
    const held = this.held.splice(0);
    this.awaits = undefined;
    const unkept = this.picked.filter(file => held.includes(file) || !isKept(file.id));
    this.keeping = Promise.all([this.keeping, ...unkept.map(file => this.store(file))]).then(answers =>
      answers.every(Boolean),
    );
  }

  private store({ id, ID, file }: PickedFile): Promise<boolean> {
    const { tableName, uid, reencode } = this.options;
    const { category: customType, service, delFileIDs, replaced, awaits } = this;
    const tableId = typeof awaits === 'object' ? awaits.ID : this.tableId;
    return keepFile({
      id,
      tableName,
      tableId,
      customType,
      uid,
      reencode,
      awaits,
      ...(ID ? { ID } : { content: file }),
      place: this.files.findIndex(shown => shown.id === id),
      isPicture: service === pictureService,
      replaces: [...delFileIDs, ...replaced.flatMap(old => old.ID ?? [])],
    });
  }

  /** Takes in files that the device has kept. */
  restore(kept: readonly KeptFile[]): void {
    for (const { id, ID, content } of kept) {
      if (content) this.files.push(this.makePicked(content, id));
      else this.files.push({ id, ID, name: '', ext: '', formatSize: '' });
      if (ID) this.addFileIDs.push(ID);
    }
    const replaced = [...new Set(kept.flatMap(({ replaces }) => replaces))];
    if (this.addFileIDs.length) this.delFileIDs.push(...replaced);
    else this.replaced.push(...replaced.map(ID => ({ id: ID, ID, name: '', ext: '', formatSize: '' })));
  }

  protected override arrived(file: PickedFile): void {
    super.arrived(file);
    if (isKept(file.id)) void this.store(file);
  }

  protected override get isAwaited(): boolean {
    return !this.isLeft;
  }

  private async settle(): Promise<void> {
    let isWanted = true;
    while (!this.isDestroyed) {
      for (const file of this.missing) {
        if (isWanted) this.retry(file);
        else this.delFile(file);
      }
      await this.idle();
      if (!this.missing.length) return;
      isWanted = await askAgain(this.describeMissing(), this.stopping.signal);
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

  /** The files to bind: the new ones, or after a change of category all of them. */
  private get boundIDs(): number[] {
    if (this.category === this.options.customType) return this.addFileIDs;
    return this.files.flatMap(({ ID }) => ID ?? []);
  }

  private async post(): Promise<void> {
    const { signal } = this.stopping;
    while (this.isChanged) {
      try {
        const { binding } = this;
        await keepTrying(
          async () => requireTaken(await this.service.post(binding)),
          signal,
          () => this.isAwaited,
        );
        this.options.customType = binding.CustomType;
        dropFiles(this.files.filter(({ ID }) => binding.AddIDs.includes(ID!)));
        return;
      } catch (failure) {
        this.checkSession();
        if (await askAgain(`附件没有保存：${failureText(failure)}`, signal)) continue;
        this.checkSession();
        dropFiles(this.files);
        throw failure;
      }
    }
  }

  private checkSession(): void {
    if (this.isDestroyed) throw { errmsg: '附件没有保存' };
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

  /**
   * Called at the unmount. What the page has asked to save goes on; other uploads stop, unless the page still has them
   * saved. Files in `held` belong to a record whose answer got lost: `resendFiles` looks whether it came in.
   */
  leave(): void {
    this.isLeft = true;
    if (this.tasks) return;
    for (const file of this.picked) file.stop();
    this.forget();
    if (this.held.length) void resendFiles(this.held.splice(0));
  }

  private destroy(): void {
    this.stopping.abort();
    for (const file of this.picked) file.stop();
    this.forget();
    this.changed();
  }
}
