/*
 * Shows one write-off of goods with its log, and offers to send it back or to confirm it. `load`
 * asks for the record under the `scrapID` of the route. The header, the decisions and the body
 * then read it from `scrapDetail`; until it is there, the header is empty and the body draws
 * nothing.
 */
import type { ReactNode } from 'react';
import { ProcessItemType, ScrapSourceKind } from '@/api/workorder/records';
import { AuditLog } from '@/components/AuditLog';
import { connectPage } from '@/framework/connectPage';
import { formatDateTime } from '@/framework/utils/dates';
import { AuditDetailPage, type Decision } from '@/shared/pages/AuditDetailPage';
import { pass, registerDecisions, rejection } from '../decisions';
import { type SpDetailState, spDetail } from '../models/spDetail';
import { GoodsCard } from './GoodsCard';

/** Goods that are written off. */
export class ScrapDetailPage extends AuditDetailPage<SpDetailState> {
  static override namespace = spDetail.namespace;
  override needs = ['scrapDetail'] as const;
  override id = this.props.match?.params.scrapID;

  override load(): void {
    void this.dispatch(spDetail.getScrapDetail(this.id!));
  }

  override renderHeaderContent(): ReactNode {
    const register = this.getState('scrapDetail')?.detail;
    if (!register) return '';
    // Just `kcn` counts as inside the stock. Any other source, a missing one too, gets the title
    // for goods outside it.
    return register.SourceValue === ScrapSourceKind.kcn ? '库存内报废确认' : '库存外报废确认';
  }

  override getDecisions(): Decision[] {
    const ID = this.id!;
    // The requests are wrapped in functions, so building the list sends nothing. The reason typed
    // for a rejection arrives as the argument and goes out as `ConfirmReturnReason`.
    return registerDecisions(
      this.getState('scrapDetail')?.detail,
      rejection(ConfirmReturnReason => spDetail.returnHouseRegister({ ID, ConfirmReturnReason })),
      pass(() => spDetail.confirmHouseRegister(ID), { question: '是否报废确认？', done: '确认成功' }),
    );
  }

  override renderBody(): ReactNode {
    // The log lies beside the detail, not in it. The empty object lets this line run before the
    // record has come.
    const { detail, Logs = [] } = this.getState('scrapDetail') ?? {};
    if (!detail) return null;
    return (
      <>
        {this.renderCommonDetail([
          {
            title: '报废信息',
            data: [
              { label: '报废名称', value: detail.Title },
              { label: '申请人', value: detail.Receive },
              { label: '仓库管理员', value: detail.HouseAdmin },
              { label: '所属仓库', value: detail.WareHouse },
              { label: '报废时间', value: formatDateTime(detail.InputTime) },
              { label: '报废原因', value: detail.ApplyReason },
            ],
          },
        ])}
        <GoodsCard type={ProcessItemType.bfqr} lines={detail.GoodsRegisterDetails} />
        <AuditLog logs={Logs} />
      </>
    );
  }
}

export const Page = connectPage(ScrapDetailPage);
