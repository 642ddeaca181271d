import type { ReactNode } from 'react';
import { connectPage } from '@/framework/connectPage';
import { type WorkorderAllState, workorderAll } from '../models/workorderAll';
import { OrderFilterPage } from './OrderFilterPage';
import { StatusTabs } from './StatusTabs';

/** All orders, or those that a counter of the work-order center has counted. */
export class WorkorderAllPage extends OrderFilterPage<WorkorderAllState> {
  static override namespace = workorderAll.namespace;
  /** What the counter stood for. */
  static ownState = [
    'DisplayStatus',
    'CatalogueID',
    'InputTimeStart',
    'InputTimeEnd',
    'Year',
    'Month',
    'RepairCategory',
  ];
  override headerContent = '全部工单';
  override orderQuery = '?hideBtn=1';

  override componentDidMount(): void {
    void this.dispatch(workorderAll.initPage());
    this.loadTags();
  }

  protected override onReturn(): void {
    void this.backRefreshList();
  }

  /** The counts on the tabs are those of the list. */
  override getList(data?: { PageIndex?: number }): Promise<unknown> {
    if ((data?.PageIndex ?? 1) === 1) void this.dispatch(workorderAll.getTabs());
    return super.getList(data);
  }

  private open = (DisplayStatus: string): void => void this.inputSearchWithCur({ DisplayStatus });

  override renderHeadBody(): ReactNode {
    // Another try for the list asks for the tabs, too.
    if (!this.getState('tabs') && this.hasFailed('Items')) return null;
    const open = this.getState('DisplayStatus');
    return this.renderPart(
      'tabs',
      tabs => tabs.length > 0 && <StatusTabs tabs={tabs} by="Status" open={open} onOpen={this.open} />,
      null,
    );
  }
}

export const Page = connectPage(WorkorderAllPage);
