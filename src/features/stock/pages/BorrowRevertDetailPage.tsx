/*
 * Shows the return of borrowed goods and lets an auditor reject or pass it. The loaded
 * borrowRevertDetail supplies the rows, goods and log, and its CanConfirm decides whether there
 * are buttons.
 */
import type { ReactNode } from 'react';
import { MaterialAuditStatus } from '@/api/stock/records';
import { ProcessItemType } from '@/api/workorder/records';
import { AuditLog } from '@/components/AuditLog';
import { connectPage } from '@/framework/connectPage';
import { formatDate } from '@/framework/utils/dates';
import { AuditDetailPage, type Decision } from '@/shared/pages/AuditDetailPage';
import { pass, rejection } from '../decisions';
import { type SpDetailState, spDetail } from '../models/spDetail';
import { GoodsCard } from './GoodsCard';

const { Pass, Reject } = MaterialAuditStatus;
/**
 * This kind goes with the decision only. The goods card gets rkqr instead, because the popup has
 * no layout for ghsq and would fall back to its four plain rows.
 */
const orderType = ProcessItemType.ghsq;

const timeText = (time?: string) => formatDate(time, 'yyyy-MM-dd hh:mm');

/** Borrowed goods have come back. */
export class BorrowRevertDetailPage extends AuditDetailPage<SpDetailState> {
  static override namespace = spDetail.namespace;
  override headerContent = '归还审核';
  override needs = ['borrowRevertDetail'] as const;

  override load(): void {
    void this.dispatch(spDetail.getBorrowRevertDetail(this.id!));
  }

  override getDecisions(): Decision[] {
    // Whether this user may decide is taken from the answer, not worked out from a status here.
    // Until the answer is there, no buttons are offered.
    if (!this.getState('borrowRevertDetail')?.detail.CanConfirm) return [];
    const ID = this.id!;
    // The reason is named Reason here, whereas BorrowDetailPage sends ConfirmReturnReason to the
    // same action.
    const audit = (statusFlag: MaterialAuditStatus, Reason?: string) =>
      spDetail.conmonAudit({ ID, Reason }, { extra: { orderType, statusFlag } });
    return [
      rejection(reason => audit(Reject, reason), '确认驳回吗？'),
      pass(() => audit(Pass), { question: '确认审核通过吗？', done: '审核成功' }),
    ];
  }

  override renderBody(): ReactNode {
    const { detail, Logs = [] } = this.getState('borrowRevertDetail') ?? {};
    if (!detail) return null;
    return (
      <>
        {this.renderCommonDetail([
          {
            title: '归还信息',
            data: [
              { label: '归还名称', value: detail.Title },
              { label: '归还单号', value: detail.HousingCode },
              { label: '预计归还时间', value: timeText(detail.EstimateReturnTime) },
              { label: '实际归还时间', value: timeText(detail.ActualReturnTime) },
              { label: '备注', value: detail.Remark },
            ],
          },
        ])}
        <GoodsCard type={ProcessItemType.rkqr} lines={detail.GoodsDetails} />
        <AuditLog logs={Logs} />
      </>
    );
  }
}

export const Page = connectPage(BorrowRevertDetailPage);
