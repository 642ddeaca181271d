/*
 * Edits one visitor of a visit, either a new one or one found in the shared list by the idx of the
 * address. The form works on a copy, and the list gets the entry only after a successful save. A
 * face photo is checked when it is picked and, if no answer came, again on saving; its fault
 * blocks the form until then. Saving also uploads the pictures through bindPictures, which the
 * model is given as a callback.
 */
import type { ReactNode } from 'react';
import type { VisitorEntry } from '@/api/visitors/records';
import type { ShownFile } from '@/components/attachments/files';
import { Foot } from '@/components/Foot';
import { checkFaceFile, faceRequirements } from '@/components/faces';
import { connectPage } from '@/framework/connectPage';
import { FormPage } from '@/shared/pages/FormPage';
import type { FormCheckItem, FormEntry } from '@/shared/pages/formFields';
import { visitInviteVisitorAdd } from '../models/visitInviteVisitorAdd';
import { rememberVisitor } from '../rememberedVisitors';
import { visitorList } from '../visitorList';
import { NameInput } from './NameInput';

/**
 * The titles are also keys: faultAt compares with the face title, and codeChecks looks up the
 * picked files by the titles of the two codes.
 */
const faceTitle = '人脸信息';
const wrongFace = '请上传正确人脸';
/**
 * More than a message: save compares faceFault with this text to find out whether the check still
 * has to be made.
 */
const uncheckedFace = '人脸还没有验证，保存时会再次验证';
const numberTitle = '身份证号/护照号';
const healthTitle = '请上传访客最新随申码';
const travelTitle = '请上传访客最新行程码';

/** Enters a visitor of an invitation or of an application, with his pictures. */
export class VisitorEditPage extends FormPage<{ isLoading?: boolean }> {
  static override namespace = visitInviteVisitorAdd.namespace;
  override headerContent = '添加访客';
  private readonly stateID = this.getSearchParam('StateID') ?? '';
  private readonly isApplication = this.getSearchParam('isFKSQ') !== undefined;
  /**
   * The order of these fields matters, since initializers run from top to bottom: findVisitor
   * needs stateID, and postData needs known.
   */
  private readonly known = this.findVisitor();
  /**
   * The spread makes a copy, so abandoned edits don't show in the visitors' list.
   */
  override postData: Partial<VisitorEntry> = { ...(this.known ?? visitorList.newVisitor(this.stateID)) };
  private face?: ShownFile;
  /** Why the visitor can't be saved with the face on show. */
  private faceFault?: string;

  private findVisitor(): VisitorEntry | undefined {
    const index = this.getSearchParam('idx');
    // idx=2 gives the third visitor, and text that is no number counts as 0. A place beyond the
    // end gives undefined, and the page then starts with a new visitor.
    return index === undefined ? undefined : visitorList.of(this.stateID)[Number(index) || 0];
  }

  override componentDidMount(): void {
    if (this.known) void this.loadAttach(this.stateID);
  }

  /** Until a new photo has passed, the visitor can't be saved with it. */
  private checkFace = async ([photo]: ShownFile[]): Promise<void> => {
    // Remembered before the wait, so that a later photo can be noticed when the answer comes.
    this.face = photo;
    // A photo without a local file gets no fault at this point; a newly picked one is held back
    // until it has been checked.
    this.faceFault = photo?.file && uncheckedFace;
    const isPassed = await checkFaceFile(photo);
    // Another photo has been picked meanwhile, and the answer about the old one must not decide
    // about it.
    if (photo !== this.face) return;
    // Undefined means that there was no verdict. The fault set above then stays, and save will try
    // again.
    if (isPassed !== undefined) this.faceFault = isPassed ? undefined : wrongFace;
    this.refresh();
  };

  protected override faultAt(title: string, ...attrs: (string | undefined)[]): string | undefined {
    return title === faceTitle ? this.faceFault : super.faultAt(title, ...attrs);
  }

  override getFields(): FormEntry<keyof VisitorEntry>[] {
    const { customType, healthCustomType, travelCodeCustomType, Name } = this.postData;
    const picture = {
      type: 'pic',
      tableName: 'TQFlowState',
      tableId: Number(this.stateID),
      fileNumLimit: 1,
    } as const;
    return [
      {
        type: 'row',
        title: '访客姓名',
        attr: 'Name',
        required: true,
        children: (
          <NameInput
            name={Name}
            onType={text => this.inputPostData({ Name: text })}
            onChoose={visitor => this.inputPostData(visitor)}
          />
        ),
      },
      { title: '访客电话', attr: 'Mobile', required: true, isMobile: true },
      { title: '所属公司', attr: 'Company' },
      {
        title: numberTitle,
        attr: 'IDNumber',
        required: this.isApplication,
      },
      {
        ...picture,
        title: faceTitle,
        customType,
        capture: this.isApplication ? 'camera' : undefined,
        tip: faceRequirements(),
        fileSuccess: this.checkFace,
      },
      { ...picture, title: healthTitle, required: true, customType: healthCustomType },
      { ...picture, title: travelTitle, required: true, customType: travelCodeCustomType },
    ];
  }

  /** Somebody who was saved has his codes, also while their pictures are still to be listed. */
  private get codeChecks(): FormCheckItem[] {
    // A known visitor passes while fileOjb has no entry for a title. As soon as it has one, that
    // decides, so a false there counts as missing even for him.
    return [healthTitle, travelTitle].map(title => ({
      text: title,
      value: this.fileOjb[title] ?? !!this.known,
      tip: title,
    }));
  }

  /**
   * The ID number is checked for applications only. The face is not required as such: without a
   * photo there is no fault, and the item passes.
   */
  override getCheckData(): FormCheckItem[] {
    return [
      { text: '访客姓名', attr: 'Name' },
      { text: '访客电话', attr: 'Mobile', type: 'mobile' },
      { text: numberTitle, attr: 'IDNumber', ignore: !this.isApplication },
      { text: faceTitle, value: !this.faceFault, tip: this.faceFault },
      ...this.codeChecks,
    ];
  }

  /** A picture that didn't get through may have been given up meanwhile. */
  private bindPictures = async (): Promise<void> => {
    visitorList.keepNumber(this.postData as VisitorEntry);
    // The codes were checked before the upload, but the upload may change what fileOjb holds, so
    // they are looked at once more afterwards.
    await this.saveAttach(this.stateID);
    const missing = this.codeChecks.find(({ value }) => !value);
    if (missing) throw { errmsg: missing.tip };
  };

  /**
   * The visitor is copied, so typing during the save can't change what is sent. The page is left
   * only if send reports success.
   */
  override async submit(): Promise<void> {
    const { bindPictures } = this;
    const visitor = { ...this.postData } as VisitorEntry;
    const saved = await this.send(visitInviteVisitorAdd.save(visitor, { bindPictures }), {
      question: '确认保存？',
      context: '',
      // The entry that the save hands back goes into the list and among the remembered visitors,
      // rather than the copy made above.
      after: entry => {
        visitorList.put(entry);
        rememberVisitor(entry);
      },
    });
    if (saved) this.goBackAfter('保存成功');
  }

  /** Without a network the server could not be asked about the face. */
  private save = async (): Promise<void> => {
    // Repeats the check while the last one brought no verdict. If that fails too, the fault
    // remains and the check of the form stops the save.
    if (this.face && this.faceFault === uncheckedFace) await this.checkFace([this.face]);
    this.beforeSubmit();
  };

  override renderFooter(): ReactNode {
    return <Foot buttons={[{ text: '保存', onTap: this.save, primary: true }]} />;
  }
}

export const Page = connectPage(VisitorEditPage);
