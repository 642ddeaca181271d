/*
 * Shows the goods of a purchase that have come in, batch by batch, and lets the arrival be
 * confirmed. `load` asks for the detail, the batches and the log, which lie together in
 * `warehousingDetail`, and for the attachments. With several batches there are tabs, and the
 * state's `tab` says which one is open; the log below is the same for all of them.
 */
import type { ReactNode } from 'react';
import type { WareHousing } from '@/api/stock/records';
import { ProcessItemType } from '@/api/workorder/records';
import { AuditLog } from '@/components/AuditLog';
import { modelText } from '@/components/GoodsRow';
import { Tabs } from '@/components/Tabs';
import { connectPage } from '@/framework/connectPage';
import { formatDate } from '@/framework/utils/dates';
import { joinNonEmpty } from '@/framework/utils/texts';
import { AuditDetailPage, type Decision } from '@/shared/pages/AuditDetailPage';
import { type SpDetailState, spDetail } from '../models/spDetail';
import { GoodsCard } from './GoodsCard';

/** Goods that were bought have come in, in one batch or in several. */
export class WarehousingDetailPage extends AuditDetailPage<SpDetailState & { tab?: string }> {
  static override namespace = spDetail.namespace;
  override headerContent = '入库确认';
  override needs = ['warehousingDetail'] as const;
  override id = this.props.match?.params.warehousingID;

  override load(): void {
    void this.dispatch(spDetail.getWarehousingDetail(this.id!));
    void this.loadAttach();
  }

  override getDecisions(): Decision[] {
    // `CanConfirm` comes with the loaded detail, so the button is missing until then.
    if (!this.getState('warehousingDetail')?.detail.CanConfirm) return [];
    return [
      {
        text: '确认入库',
        question: '是否入库确认？',
        // Confirms under the ID of the route, not that of the open batch: switching tabs doesn't
        // change what is confirmed.
        action: () => spDetail.confirmHousing(this.id!),
        done: '确认成功',
        primary: true,
      },
    ];
  }

  /**
   * The `key` makes React build the part anew when another batch is opened, so nothing kept inside
   * it carries over. The delivery note is looked up by the ID of the batch, as each batch has its
   * own.
   */
  private renderBatch(batch: WareHousing): ReactNode {
    const { ID, Title, HousingCode, PurchaseApplyNo, Applicant, Operator, InputTime, Remark } = batch;
    return (
      <div key={ID}>
        {this.renderCommonDetail([
          {
            title: '入库信息',
            data: [
              { label: '入库名称', value: Title },
              { label: '入库编号', value: HousingCode },
              { label: '采购申请单号', value: PurchaseApplyNo },
              { label: '采购人员', value: Applicant },
              { label: '仓库管理员', value: Operator },
              { label: '入库时间', value: formatDate(InputTime, 'yyyy.MM.dd hh:mm') },
              { label: '备注', value: Remark },
              { label: '送货单', picProps: { tableName: 'Q7415WareHousing', tableId: ID, customType: 0 } },
            ],
          },
        ])}
        <GoodsCard
          type={ProcessItemType.rkqr}
          lines={batch.GoodsDetails}
          nameOf={({ GoodsName, StockNum }) => `${GoodsName} * ${StockNum ?? ''}`}
          notesOf={line => [modelText(line), line.GoodsCategory]}
        />
      </div>
    );
  }

  override renderBody(): ReactNode {
    const { housings = [], Logs = [] } = this.getState('warehousingDetail') ?? {};
    // Has to come before the choice below, which relies on there being a first batch.
    if (housings.length === 0) return null;
    // `tab` is typed as text while the IDs are turned into text here, so that 2 and "2" match.
    // With no tab chosen, or one that fits no batch, the first batch is open.
    const open = housings.find(({ ID }) => String(ID) === this.getState('tab')) ?? housings[0];
    return (
      <>
        {housings.length > 1 && (
          <Tabs
            className="batches"
            tabs={housings.map(({ ID: key, HousingCode, Title }, index) => ({
              key,
              title: HousingCode || joinNonEmpty([Title, index + 1], '-'),
            }))}
            open={open.ID}
            onOpen={tab => this.inputData({ tab })}
          />
        )}
        {this.renderBatch(open)}
        <AuditLog logs={Logs} />
      </>
    );
  }
}

export const Page = connectPage(WarehousingDetailPage);
