import type { ReactNode } from 'react';
import type { ProjectRecord } from '@/api/approvals/records';
import { type ApprovalDetailPage, V3ApprovalDetail } from '@/features/approvals/pages/ApprovalDetail';
import { connectPage } from '@/framework/connectPage';
import { ModelPage } from '@/shared/pages/ModelPage';
import { type InterviewDetailsState, interviewdetails } from '../models/interviewdetails';

/** What one visit has brought. Whoever has written it may correct it. */
export class VisitRecordDetailPage extends ModelPage<InterviewDetailsState> {
  static override namespace = interviewdetails.namespace;
  private detail?: ApprovalDetailPage;

  private save = (visit: ProjectRecord) =>
    this.send(interviewdetails.tempProject(visit), {
      files: this.detail,
      record: ({ Project }) => Project.ID,
      done: '保存成功',
    });

  override render(): ReactNode {
    return (
      <>
        {this.renderEmbeddedView(V3ApprovalDetail, {
          id: this.props.match?.params.recordID,
          headerContent: '走访记录详情',
          isReadOnly: true,
          isShowEdit: true,
          onRef: (detail: ApprovalDetailPage) => {
            this.detail = detail;
          },
          operation: this.save,
        })}
        {this.renderLoading()}
      </>
    );
  }
}

export const Page = connectPage(VisitRecordDetailPage);
