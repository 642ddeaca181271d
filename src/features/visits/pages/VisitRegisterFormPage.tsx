import type { ReactNode } from 'react';
import type { ProjectRecord } from '@/api/approvals/records';
import { type ApprovalFillPage, V3ApprovalFrom } from '@/features/approvals/pages/ApprovalFrom';
import { connectPage } from '@/framework/connectPage';
import { ModelPage } from '@/shared/pages/ModelPage';
import { type InterviewRegisterState, interviewregister } from '../models/interviewregister';

/** The form for what a visit has brought. The address tells it whose visit it was, and to whom. */
export class VisitRegisterFormPage extends ModelPage<InterviewRegisterState> {
  static override namespace = interviewregister.namespace;
  private form?: ApprovalFillPage;

  /** The request is there since the form was opened: sent again after a lost answer, it is still the same visit. */
  private save = (visit: ProjectRecord) =>
    this.send(interviewregister.tempProject(visit), {
      files: this.form,
      record: ({ Project }) => Project.ID,
      done: '保存成功',
      leave: () => this.goBackOver(2),
    });

  override render(): ReactNode {
    return (
      <>
        {this.renderEmbeddedView(V3ApprovalFrom, {
          id: this.props.match?.params.flowID,
          headerContent: '走访登记单',
          onRef: (form: ApprovalFillPage) => {
            this.form = form;
          },
          operation: this.save,
        })}
        {this.renderLoading()}
      </>
    );
  }
}

export const Page = connectPage(VisitRegisterFormPage);
