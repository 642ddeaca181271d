import type { ReactNode } from 'react';
import type { WorkOrderCount } from '@/api/workorder/records';
import { connectPage } from '@/framework/connectPage';
import { joinNonEmpty } from '@/framework/utils/texts';
import { type WorkorderAllState, workorderAll } from '../models/workorderAll';
import { OrderFilterPage } from './OrderFilterPage';
import { StatusTabs } from './StatusTabs';

/** Counts all orders. Where no status is chosen they are listed, so its tab is open, wherever it stands. */
const total = '累计提交';

/** All orders, or those that a counter of the work-order center has counted. */
export class WorkorderAllPage extends OrderFilterPage<WorkorderAllState> {
  static override namespace = workorderAll.namespace;
  /** What the counter stood for. */
  static ownState = ['DisplayStatus', 'CatalogueID', 'InputTimeStart', 'InputTimeEnd', 'Year', 'Month'];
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
    return this.renderPart('tabs', this.renderTabs, null);
  }

  private renderTabs = (tabs: WorkOrderCount[]): ReactNode => {
    const [open, Year, Month] = [
      this.getState('DisplayStatus'),
      this.getState('Year'),
      this.getState('Month'),
    ];
    const counter = tabs.some(({ Status }) => Status === open) ? undefined : open;
    const month = joinNonEmpty([Year && `${Year}年`, Month && `${Month}月`], '');
    const counted = joinNonEmpty([counter, month], ' · ');
    return (
      <>
        {tabs.length > 0 && <StatusTabs tabs={tabs} by="Status" open={open ?? total} onOpen={this.open} />}
        {counted && <p className="counted soft">{counted}</p>}
      </>
    );
  };
}

export const Page = connectPage(WorkorderAllPage);
