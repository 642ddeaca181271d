/*
 * Lists work orders, shows their total in the header and lets the user narrow them by kind through
 * a menu there. The open menu, the chosen kind and its title are kept in the page's state beside
 * the list, so choosing writes them there and searches again. A tap on a record opens its detail
 * page, and coming back refreshes the list.
 */
import type { ReactNode } from 'react';
import { connectPage } from '@/framework/connectPage';
import { SearchListPage } from '@/shared/pages/SearchListPage';
import { HeaderMenu } from '@/shared/widgets/HeaderMenu';
import { OrderRecord } from '@/workorder/OrderRecord';
import { type OrderRow, workOrderTypeOptions } from '@/workorder/records';
import type { ProcessDispatchState } from '../models/processDispatch';
import '../models/processDispatch';

/**
 * The first entry is a real choice with a title of its own: once chosen, the header reads 全部 and
 * no longer 筛选.
 */
const types = [{ title: '全部', value: 0 }, ...workOrderTypeOptions];

/** The work orders that wait for somebody to be sent. */
export class ProcessDispatchPage extends SearchListPage<ProcessDispatchState> {
  static override namespace = 'processDispatch';
  override headerContent = '待派工单';

  override componentWillUnmount(): void {
    super.componentWillUnmount();
    // Clears the choice on leaving, so that the next visit does not start with the old kind.
    this.inputData({ codeName: undefined, CatalogueID: undefined, showType: false });
  }

  protected override onReturn(): void {
    void this.backRefreshList();
  }

  private choose = ({ title, value }: (typeof types)[number]): void => {
    this.inputData({ showType: false });
    // The menu is closed before this check, so a tap on the current kind still closes it but loads
    // nothing.
    if (value === this.getState('CatalogueID')) return;
    void this.inputSearchWithCur({ CatalogueID: value, codeName: title });
  };

  override renderHeaderContent(): ReactNode {
    const count = this.getState('TotalItems');
    // Only undefined hides the count; a total of 0 is shown, as 待派工单（0）.
    return count === undefined ? this.headerContent : `${this.headerContent}（${count}）`;
  }

  override renderHeaderRight(): ReactNode {
    return (
      <HeaderMenu
        title={this.getState('codeName') ?? '筛选'}
        options={types}
        isOpen={this.getState('showType')}
        onToggle={showType => this.inputData({ showType })}
        onChoose={this.choose}
      />
    );
  }

  renderItemsContent({ Order }: OrderRow): ReactNode {
    return (
      <OrderRecord
        order={Order}
        className="card"
        onClick={() => this.goTo(`workorderDetail/${Order.ID}?isDispatch=1`)}
      />
    );
  }
}

export const Page = connectPage(ProcessDispatchPage);
