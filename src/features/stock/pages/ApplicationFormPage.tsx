import { type MaterialApplication, MaterialAuditStatus } from '@/api/stock/records';
import type { Saved } from '@/api/stock/services';
import type { Id } from '@/framework/http/HttpService';
import type { FormValues } from '@/shared/pages/FieldPage';
import type { FormEntry } from '@/shared/pages/formFields';
import { newApplication } from '../applicant';
import { type PurchaseAddState, purchaseAdd } from '../models/purchaseAdd';
import { recordID } from '../recordID';
import { DraftFormPage } from './DraftFormPage';

const { Temp, Cancel, Pending } = MaterialAuditStatus;

/** Applies for a purchase or a return. What was kept, withdrawn or sent back is changed here, too. */
export abstract class ApplicationFormPage extends DraftFormPage<PurchaseAddState> {
  static override namespace = purchaseAdd.namespace;
  override postData: FormValues = newApplication();
  /** Goods go back; otherwise they are bought. */
  protected readonly isReturn: boolean = false;
  /** Where the application stood when it was opened. */
  private status?: MaterialAuditStatus;

  /** Takes in what is stored. */
  protected fill(application: MaterialApplication): void {
    this.status = application.AuditStatus;
    this.inputPostData(application);
    void this.loadAttach(application.ID);
  }

  /** The server makes a name when there is none. */
  protected nameField(title: string): FormEntry<keyof MaterialApplication> {
    return { title, attr: 'Title', isLong: true, placeholder: '自动生成', required: true, checks: [] };
  }

  protected readonly applicantFields: FormEntry<keyof MaterialApplication>[] = [
    { type: 'readonly', title: '申请人', valueAttr: 'Applicant' },
    { type: 'readonly', title: '申请部门', valueAttr: 'Dept' },
  ];

  /** After a lost answer: a stored application has been sent once it can't be changed any more. */
  private async find(id: Id): Promise<Saved | undefined> {
    const { isReturn, status } = this;
    const { AuditStatus } = await this.dispatch(purchaseAdd.findSaved(id, { isReturn }));
    return [status, Temp, Cancel].includes(AuditStatus) ? undefined : Number(id);
  }

  /** A stored application goes back with all that came of it. */
  protected sendApplication(GoodsDetails: MaterialApplication['GoodsDetails']): Promise<unknown> {
    const { id } = this;
    const submit = this.isReturn ? purchaseAdd.returnSubmit : purchaseAdd.submit;
    const application = { ...this.postData, GoodsDetails, AuditStatus: this.isDraft ? Temp : Pending };
    const way = { creates: true, record: (answer: Saved) => id ?? recordID(answer) };
    return this.deliver(
      submit(application),
      id ? { ...way, find: () => this.find(id), content: application, step: { ID: Number(id) } } : way,
    );
  }
}
