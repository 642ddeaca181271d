import type { ReactNode } from 'react';
import { V3ApprovalFrom } from '@/features/approvals/pages/ApprovalFrom';
import { connectPage } from '@/framework/connectPage';
import { type InterviewRegisterState, interviewregister } from '../models/interviewregister';
import { VisitFormPage } from './VisitFormPage';

/** The form for what a visit has brought. The address tells it whose visit it was, and to whom. */
export class VisitRegisterFormPage extends VisitFormPage<InterviewRegisterState> {
  static override namespace = interviewregister.namespace;
  protected override readonly model = interviewregister;
  /** Back to where the registration began. */
  protected override leave = () => this.goBackOver(2);

  override render(): ReactNode {
    const id = this.props.match?.params.flowID;
    return this.renderForm(V3ApprovalFrom, { id, headerContent: '走访登记单' });
  }
}

export const Page = connectPage(VisitRegisterFormPage);
