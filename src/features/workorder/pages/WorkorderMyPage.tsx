/*
 * Shows orders page by page under a row of status tabs. Page one is fetched together with the tabs
 * and later pages without them, while a tap on a tab stores its status and asks for page one of
 * the list alone.
 */
import type { ReactNode } from 'react';
import { connectPage } from '@/framework/connectPage';
import { type WorkorderMyState, workorderMy } from '../models/workorderMy';
import { OrderFilterPage } from './OrderFilterPage';
import { StatusTabs } from './StatusTabs';

/** The orders that the user accepts, or has accepted. */
export class WorkorderMyPage extends OrderFilterPage<WorkorderMyState> {
  static override namespace = workorderMy.namespace;
  /** Each visit begins without filters. */
  static ownState = [];
  override headerContent = '我受理的';
  override needs = ['tabs'] as const;
  override orderQuery = '';

  override componentDidMount(): void {
    void this.dispatch(workorderMy.initPage());
    this.loadTags();
  }

  protected override onReturn(): void {
    void this.backRefreshList();
  }

  override getList(data?: { PageIndex?: number }): Promise<unknown> {
    // A call without a page number counts as page 1 and renews the tabs too; 2 goes to the list
    // alone.
    const isNext = (data?.PageIndex ?? 1) > 1;
    return this.dispatch(isNext ? workorderMy.getList(data) : workorderMy.getTabsAndList(data));
  }

  private open = (FlowStateStatuses: string): void => {
    // The status must be in the state first, since the request below passes nothing but the page
    // number.
    this.inputData({ FlowStateStatuses });
    void this.dispatch(workorderMy.getList({ PageIndex: 1 }));
  };

  override renderHeadBody(): ReactNode {
    const tabs = this.getState('tabs');
    if (!tabs?.length) return null;
    return (
      <StatusTabs tabs={tabs} by="QueryStatus" open={this.getState('FlowStateStatuses')} onOpen={this.open} />
    );
  }
}

export const Page = connectPage(WorkorderMyPage);
