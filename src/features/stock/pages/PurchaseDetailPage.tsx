/*
 * Supplies the purchase side of an application's detail page: what to load, which rows to show and
 * how to list the goods with their total. The base class calls for these parts, and the
 * application comes from purchaseDetail in the state.
 */
import type { ReactNode } from 'react';
import type { MaterialApplication } from '@/api/stock/records';
import { ProcessItemType } from '@/api/workorder/records';
import type { DetailItem } from '@/components/DetailSections';
import { modelText } from '@/components/GoodsRow';
import { sumOf } from '@/forms/values';
import { connectPage } from '@/framework/connectPage';
import { storedTotal } from '../amounts';
import { spDetail } from '../models/spDetail';
import { ApplicationDetailPage } from './ApplicationDetailPage';
import { GoodsCard } from './GoodsCard';

export class PurchaseDetailPage extends ApplicationDetailPage {
  override headerContent = '采购申请';
  override needs = ['purchaseDetail'] as const;
  override id = this.props.match?.params.purchaseID;
  readonly type = ProcessItemType.cgsp;
  readonly formPlace = 'purchaseAdd';

  /**
   * Both requests start at once; neither waits for the other.
   */
  override load(): void {
    void this.dispatch(spDetail.getPurchaseDetail(this.id!));
    void this.loadAttach();
  }

  getApplication(): MaterialApplication | undefined {
    return this.getState('purchaseDetail');
  }

  getRows({ Remark }: MaterialApplication): DetailItem[] {
    const files = { tableName: 'Q7415Purchase', tableId: Number(this.id), customType: 0 };
    return [
      { label: '备注', value: Remark },
      { label: '附件', attachProps: files },
    ];
  }

  renderGoods({ GoodsDetails = [] }: MaterialApplication): ReactNode {
    // The sum is taken over the totals of the lines and rounded only for display: 59.7 and 10 show
    // as 69.70. Without lines a bare 0 is shown.
    const total = sumOf(GoodsDetails.map(storedTotal));
    return (
      <GoodsCard
        title="采购物品"
        type={this.type}
        lines={GoodsDetails}
        notesOf={line => [
          modelText(line),
          <>
            <span>单价：{line.Price}元</span>{' '}
            <span>
              数量：{line.PurchaseNum}
              {line.GoodsUnit}
            </span>
          </>,
        ]}
      >
        <p className="sum">
          采购总金额：<b>{GoodsDetails.length ? total.toFixed(2) : 0}</b> 元
        </p>
      </GoodsCard>
    );
  }
}

export const Page = connectPage(PurchaseDetailPage);
