/*
 * Shows one count of a warehouse with its log and lets those who may audit it pass or reject it.
 * `load` asks for the record, and the decisions and the body read it from `takeStockDetail`. The
 * goods that were counted aren't shown here but on a page of their own, reached by a link.
 */
import type { ReactNode } from 'react';
import { MaterialAuditStatus } from '@/api/stock/records';
import { AuditLog } from '@/components/AuditLog';
import { Tap } from '@/components/Tap';
import { connectPage } from '@/framework/connectPage';
import { formatDate } from '@/framework/utils/dates';
import { AuditDetailPage, type Decision } from '@/shared/pages/AuditDetailPage';
import { pass, rejection } from '../decisions';
import { type SpDetailState, spDetail } from '../models/spDetail';

const { Pass, Reject } = MaterialAuditStatus;

/** What was counted in a warehouse in one month. */
export class TakeStockDetailPage extends AuditDetailPage<SpDetailState> {
  static override namespace = spDetail.namespace;
  override headerContent = '库存盘点';
  override needs = ['takeStockDetail'] as const;

  override load(): void {
    void this.dispatch(spDetail.getTakeStockDetail(this.id!));
  }

  override getDecisions(): Decision[] {
    // The record itself says whether it can be audited. Before it has come there is nothing to
    // decide, and the list is empty too.
    if (!this.getState('takeStockDetail')?.CanAudit) return [];
    const ID = this.id!;
    // Both decisions send the same request and differ in `AuditStatus`; a rejection also carries
    // its reason.
    return [
      rejection(Reason => spDetail.takeStockAudit({ ID, AuditStatus: Reject, Reason })),
      pass(() => spDetail.takeStockAudit({ ID, AuditStatus: Pass })),
    ];
  }

  override renderBody(): ReactNode {
    const detail = this.getState('takeStockDetail');
    if (!detail) return null;
    const { ID, HouseID, Title, TakeTime, Operator, WareHouse, Logs = [] } = detail;
    // Both IDs travel in the address, since the goods page reads them from there under these same
    // names. Renaming one here means renaming it there.
    const openGoods = () => this.goTo(`takeStockGood?TakeStockID=${ID}&HouseID=${HouseID}`);
    return (
      <>
        {this.renderCommonDetail([
          {
            title: '基本信息',
            data: [
              { label: '标题名称', value: Title },
              { label: '盘点年月', value: formatDate(TakeTime, 'yyyy年MM月') },
              { label: '盘点人', value: Operator },
              { label: '盘点仓库', value: WareHouse },
              {
                label: '盘点物料',
                extra: (
                  <Tap className="link" onClick={openGoods}>
                    点击查看
                  </Tap>
                ),
              },
            ],
          },
        ])}
        <AuditLog logs={Logs} />
      </>
    );
  }
}

export const Page = connectPage(TakeStockDetailPage);
