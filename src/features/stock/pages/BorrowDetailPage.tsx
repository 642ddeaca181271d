/*
 * Shows one application to borrow goods, with its attachments, goods and audit log, and lets an
 * auditor reject or pass it. The loaded borrowDetail feeds both the body and the decisions, and
 * both decisions go through the same audit action with a different status.
 */
import type { ReactNode } from 'react';
import { type GoodsBorrow, MaterialAuditStatus } from '@/api/stock/records';
import { ProcessItemType } from '@/api/workorder/records';
import { AuditLog } from '@/components/AuditLog';
import { connectPage } from '@/framework/connectPage';
import { AuditDetailPage, type Decision } from '@/shared/pages/AuditDetailPage';
import { pass, registerDecisions, rejection } from '../decisions';
import { type SpDetailState, spDetail } from '../models/spDetail';
import { GoodsCard } from './GoodsCard';

const { Pass, Reject } = MaterialAuditStatus;
const orderType = ProcessItemType.jysq;

/** Somebody wants to borrow goods of a warehouse. */
export class BorrowDetailPage extends AuditDetailPage<SpDetailState> {
  static override namespace = spDetail.namespace;
  override headerContent = '借用申请审核';
  override needs = ['borrowDetail'] as const;

  override load(): void {
    // The attachments are looked up by the RegisterID from the answer, so they can't be requested
    // before the detail has arrived.
    const callback = ({ detail }: { detail: GoodsBorrow }) => void this.loadAttach(detail.RegisterID);
    void this.dispatch(spDetail.getBorrowDetail(this.id!, { callback }));
  }

  override getDecisions(): Decision[] {
    const ID = this.id!;
    // The reason travels in the body, the kind of document and the new status in `extra`.
    // Rejecting sends Reject with the typed reason; passing sends Pass and leaves
    // ConfirmReturnReason undefined.
    const audit = (statusFlag: MaterialAuditStatus, ConfirmReturnReason?: string) =>
      spDetail.conmonAudit({ ID, ConfirmReturnReason }, { extra: { orderType, statusFlag } });
    // The detail is undefined until it is loaded, and registerDecisions is handed it as it is,
    // along with both possible decisions.
    return registerDecisions(
      this.getState('borrowDetail')?.detail,
      rejection(reason => audit(Reject, reason), '确认驳回吗？'),
      pass(() => audit(Pass), { question: '确认审核通过吗？', done: '审核成功' }),
    );
  }

  override renderBody(): ReactNode {
    // The defaults cover the time before the answer: no detail renders nothing, and a missing log
    // becomes an empty list.
    const { detail, Logs = [] } = this.getState('borrowDetail') ?? {};
    if (!detail) return null;
    const files = { tableName: 'Q7415GoodsRegister', tableId: Number(this.id), customType: 8 };
    return (
      <>
        {this.renderCommonDetail([
          {
            title: '借用信息',
            data: [
              { label: '借用名称', value: detail.Title },
              { label: '借用单号', value: detail.RegisterCode || '待领导审批后生成编号' },
              { label: '申请人', value: detail.Receive },
              { label: '申请部门', value: detail.ReceiveDept },
              { label: '所属仓库', value: detail.WareHouse },
              { label: '仓库管理员', value: detail.HouseAdmin },
              { label: '借用时间', value: detail.ReceiveTimeStr },
              { label: '归还时间', value: detail.ReturnTimeStr },
              { label: '申请原因', value: detail.ApplyReason },
              { label: '附件', attachProps: files },
            ],
          },
        ])}
        <GoodsCard type={orderType} lines={detail.GoodsRegisterDetails} />
        <AuditLog logs={Logs} />
      </>
    );
  }
}

export const Page = connectPage(BorrowDetailPage);
