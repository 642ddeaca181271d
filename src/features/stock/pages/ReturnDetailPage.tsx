/*
 * Shows one return application: its reason and the goods that go back. The ID comes from the
 * route, load fetches the record into returnDetail, and getApplication reads it from there for the
 * inherited page, which getRows and renderGoods supply with content.
 */
import type { ReactNode } from 'react';
import type { MaterialApplication } from '@/api/stock/records';
import { ProcessItemType } from '@/api/workorder/records';
import type { DetailItem } from '@/components/DetailSections';
import { modelText } from '@/components/GoodsRow';
import { connectPage } from '@/framework/connectPage';
import { spDetail } from '../models/spDetail';
import { ApplicationDetailPage } from './ApplicationDetailPage';
import { GoodsCard } from './GoodsCard';

export class ReturnDetailPage extends ApplicationDetailPage {
  override headerContent = '退货申请';
  override needs = ['returnDetail'] as const;
  /**
   * Undefined without a route match, yet load relies on it being set.
   */
  override id = this.props.match?.params.returnID;
  readonly type = ProcessItemType.thsp;
  readonly formPlace = 'returnAdd';

  override load(): void {
    void this.dispatch(spDetail.getReturnDetail(this.id!));
  }

  getApplication(): MaterialApplication | undefined {
    return this.getState('returnDetail');
  }

  getRows({ ReturnReason }: MaterialApplication): DetailItem[] {
    return [{ label: '退货理由', value: ReturnReason }];
  }

  /**
   * A line without a quantity shows 0, and one without a unit shows the number alone, so undefined
   * never gets into the text.
   */
  renderGoods({ GoodsDetails }: MaterialApplication): ReactNode {
    return (
      <GoodsCard
        title="退货物品"
        type={this.type}
        lines={GoodsDetails}
        notesOf={line => [modelText(line), `退货数量：${line.StockNum ?? 0} ${line.GoodsUnit ?? ''}`]}
      />
    );
  }
}

export const Page = connectPage(ReturnDetailPage);
