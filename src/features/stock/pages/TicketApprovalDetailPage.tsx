/*
 * Shows a request for a parking ticket and lets it be passed or rejected while it is waiting.
 * `load` asks for the ticket, and the decisions and the body both read it from
 * `ticketApprovalDetail`. Its status decides whether there is anything to decide, which tag stands
 * in the title and whether a reason is shown.
 */
import type { ReactNode } from 'react';
import { connectPage } from '@/framework/connectPage';
import { formatDateTime } from '@/framework/utils/dates';
import { AuditDetailPage, type Decision } from '@/shared/pages/AuditDetailPage';
import { ReviewStatus, reviewStatusTag } from '@/shared/reviews';
import { pass, rejection } from '../decisions';
import { type SpDetailState, spDetail } from '../models/spDetail';

const { Wait, Pass, Reject } = ReviewStatus;

/** A visitor's car asks to be parked for a time. */
export class TicketApprovalDetailPage extends AuditDetailPage<SpDetailState> {
  static override namespace = spDetail.namespace;
  override headerContent = '停车券审批';
  override needs = ['ticketApprovalDetail'] as const;

  override load(): void {
    void this.dispatch(spDetail.getTicketApprovalDetail(this.id!));
  }

  override getDecisions(): Decision[] {
    // Covers two cases at once: a ticket that hasn't come yet has no status, and one that was
    // decided has another status. Neither offers a decision.
    if (this.getState('ticketApprovalDetail')?.Status !== Wait) return [];
    const ID = this.id!;
    // The new status goes out with the ID in one request. Just the rejection asks for a reason,
    // which the body shows again once the status is `Reject`.
    return [
      rejection(Reason => spDetail.ticketApproval({ ID, Status: Reject, Reason })),
      pass(() => spDetail.ticketApproval({ ID, Status: Pass })),
    ];
  }

  override renderBody(): ReactNode {
    // Nothing is drawn before the ticket is there, so the rows below can read its fields without
    // checking each time.
    const ticket = this.getState('ticketApprovalDetail');
    if (!ticket) return null;
    return (
      <>
        <section className="card">
          <h2 className="title">【停车券审批】{reviewStatusTag(ticket.Status)}</h2>
          {ticket.Status === Reject && <p className="color-red">驳回原因：{ticket.Reason}</p>}
        </section>
        {this.renderCommonDetail([
          {
            data: [
              { label: '申请编号', value: ticket.ApplyNo },
              { label: '访客姓名', value: ticket.VisiterName },
              { label: '联系电话', value: ticket.VisiterTel },
              { label: '公司单位', value: ticket.CompanyName },
              { label: '车牌号码', value: ticket.PlateNumber },
              { label: '开始时间', value: formatDateTime(ticket.StartDate) },
              { label: '到期时间', value: formatDateTime(ticket.EndDate) },
              { label: '申请人', value: ticket.Applyer },
            ],
          },
        ])}
      </>
    );
  }
}

export const Page = connectPage(TicketApprovalDetailPage);
