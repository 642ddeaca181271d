import { type MaterialApplication, MaterialAuditStatus } from '@/api/stock/records';
import type { FormValues } from '@/shared/pages/FieldPage';
import type { FormEntry } from '@/shared/pages/formFields';
import { newApplication } from '../applicant';
import { type PurchaseAddState, purchaseAdd } from '../models/purchaseAdd';
import { recordID } from '../recordID';
import { DraftFormPage } from './DraftFormPage';

/** Applies for a purchase or a return. What was kept, withdrawn or sent back is changed here, too. */
export abstract class ApplicationFormPage extends DraftFormPage<PurchaseAddState> {
  static override namespace = purchaseAdd.namespace;
  override postData: FormValues = newApplication();

  /** Takes in what is stored. */
  protected fill(application: MaterialApplication): void {
    this.inputPostData(application);
    void this.loadAttach(application.ID);
  }

  /** The server makes a name when there is none. */
  protected nameField(title: string): FormEntry {
    return { title, attr: 'Title', isLong: true, placeholder: '自动生成', required: true, checks: [] };
  }

  protected readonly applicantFields: FormEntry[] = [
    { type: 'readonly', title: '申请人', valueAttr: 'Applicant' },
    { type: 'readonly', title: '申请部门', valueAttr: 'Dept' },
  ];

  /** A stored application goes back with all that came of it. */
  protected sendApplication(
    effect: typeof purchaseAdd.submit,
    GoodsDetails: MaterialApplication['GoodsDetails'],
  ): Promise<unknown> {
    const { Temp, Pending } = MaterialAuditStatus;
    const application = { ...this.postData, GoodsDetails, AuditStatus: this.isDraft ? Temp : Pending };
    return this.deliver(effect(application), {
      creates: !this.id,
      record: answer => this.id ?? recordID(answer),
    });
  }
}
