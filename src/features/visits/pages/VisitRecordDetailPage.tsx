/*
 * Shows the visit from the route in the approval detail view, read-only at first but with editing
 * offered, and leaves saving to `VisitFormPage`.
 */
import type { ReactNode } from 'react';
import { V3ApprovalDetail } from '@/features/approvals/pages/ApprovalDetail';
import { connectPage } from '@/framework/connectPage';
import { type InterviewDetailsState, interviewdetails } from '../models/interviewdetails';
import { VisitFormPage } from './VisitFormPage';

/** What one visit has brought. Whoever has written it may correct it. */
export class VisitRecordDetailPage extends VisitFormPage<InterviewDetailsState> {
  static override namespace = interviewdetails.namespace;
  protected override readonly model = interviewdetails;

  override render(): ReactNode {
    // This is the `FlowProjectID` that `VisitRecordsPage` puts into its `record/...` path.
    const id = this.props.match?.params.recordID;
    return this.renderForm(V3ApprovalDetail, {
      id,
      headerContent: '走访记录详情',
      isReadOnly: true,
      isShowEdit: true,
    });
  }
}

export const Page = connectPage(VisitRecordDetailPage);
