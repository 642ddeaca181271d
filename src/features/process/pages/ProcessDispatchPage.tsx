/*
 * Shows work orders as cards, with their total in the header and a menu that narrows them by order
 * type. The chosen type lives in the state as CatalogueID: a choice writes it by starting a new
 * search, the header reads it back for its title, and unmounting resets it.
 */
import type { ReactNode } from 'react';
import { type OrderRow, workOrderTypeOptions } from '@/api/workorder/records';
import { HeaderMenu } from '@/components/HeaderMenu';
import { OrderRecord } from '@/components/OrderRecord';
import { connectPage } from '@/framework/connectPage';
import { SearchListPage } from '@/shared/pages/SearchListPage';
import { type ProcessDispatchState, processDispatch } from '../models/processDispatch';

const types = [
  { label: '全部', value: 0 },
  ...workOrderTypeOptions.map(({ title: label, value }) => ({ label, value })),
];

/** The work orders that wait for somebody to be sent. */
export class ProcessDispatchPage extends SearchListPage<ProcessDispatchState> {
  static override namespace = processDispatch.namespace;
  override headerContent = '待派工单';

  override componentWillUnmount(): void {
    super.componentWillUnmount();
    // Undefined matches no entry of types, so the menu title falls back to 筛选; the value 0 would
    // show 全部 instead.
    this.inputData({ CatalogueID: undefined });
  }

  protected override onReturn(): void {
    void this.backRefreshList();
  }

  private choose = ({ value }: (typeof types)[number]): void => {
    // Choosing the current type again starts no search. Choosing 全部 while nothing is set does,
    // since 0 differs from undefined.
    if (value !== this.getState('CatalogueID')) void this.inputSearchWithCur({ CatalogueID: value });
  };

  override renderHeaderContent(): ReactNode {
    const count = this.getState('TotalItems');
    // A total of 0 still shows, as 待派工单（0）; only an undefined one leaves the bare title.
    return count === undefined ? this.headerContent : `${this.headerContent}（${count}）`;
  }

  override renderHeaderRight(): ReactNode {
    const chosen = types.find(({ value }) => value === this.getState('CatalogueID'));
    return <HeaderMenu title={chosen?.label ?? '筛选'} options={types} onChoose={this.choose} />;
  }

  renderItemsContent(row: OrderRow): ReactNode {
    const { Order } = row;
    return (
      <OrderRecord
        order={Order}
        className="card"
        onClick={() => this.openWaiting(row, `workorderDetail/${Order.ID}?isDispatch=1`)}
      />
    );
  }
}

export const Page = connectPage(ProcessDispatchPage);
