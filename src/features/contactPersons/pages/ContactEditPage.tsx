/*
 * Edits a contact person in a form that works directly on the model's state. The ID decides
 * whether there is somebody to load and save, and `isAllowed` guards both the form and its save
 * button. Tags are fetched in either case.
 */
import type { ReactNode } from 'react';
import { isMe } from '@/api/account/currentUser';
import { contactTagClass } from '@/api/contactPersons/records';
import { Foot } from '@/components/Foot';
import { connectPage } from '@/framework/connectPage';
import { NoData } from '@/framework/frame/NoData';
import { type ContactFields, contactFields } from '@/shared/contactFields';
import { FormPage } from '@/shared/pages/FormPage';
import type { FormEntry } from '@/shared/pages/formFields';
import { type ContactEditState, contactEdit } from '../models/contactEdit';

/** Changes a contact person, for whoever entered it. */
export class ContactEditPage extends FormPage<ContactEditState> {
  static override namespace = contactEdit.namespace;
  override headerContent = '编辑联系人';
  override inModel = true;
  /** The ID 0 stands for nobody. */
  private readonly isAnybody = Number(this.id) !== 0;
  /**
   * For ID 0 nothing is loaded, so the page must not wait for an ID. Reads `isAnybody`, which
   * therefore has to be declared first.
   */
  override needs = this.isAnybody ? (['ID'] as const) : [];

  override componentDidMount(): void {
    if (this.isAnybody) void this.dispatch(contactEdit.getContactDetail(this.id!));
    void this.getTags({ codes: contactTagClass });
  }

  override getFields(): FormEntry<keyof ContactFields>[] {
    return contactFields({ hasNoMobile: this.getState('hasNoMobile') });
  }

  private get isAllowed(): boolean {
    return !this.isAnybody || isMe(this.getState('InputerID'));
  }

  override submit(): unknown {
    // With ID 0 nothing is sent and the result is false.
    return this.isAnybody && this.send(contactEdit.editContact(this.id!), { done: '修改成功' });
  }

  override renderBody(): ReactNode {
    // Until the person is there `InputerID` is unknown, and the refusal could appear even to the
    // one who entered him.
    if (!this.hasLoaded) return null;
    return this.isAllowed ? super.renderBody() : <NoData text="只有录入人可以修改该联系人" />;
  }

  override renderFooter(): ReactNode {
    return this.isAllowed && <Foot buttons={[{ text: '保存', onTap: this.beforeSubmit, primary: true }]} />;
  }
}

export const Page = connectPage(ContactEditPage);
