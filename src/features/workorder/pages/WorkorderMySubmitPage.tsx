/*
 * Lists reported orders under status tabs, with a header menu that narrows them to one type.
 * Choosing a type clears the tabs, the open status and the rows along with it, whereas choosing a
 * tab changes the status alone. Page one is fetched together with the tabs, later pages without
 * them.
 */
import type { ReactNode } from 'react';
import { type OrderRow, ProcessItemType } from '@/api/workorder/records';
import { HeaderMenu } from '@/components/HeaderMenu';
import { OrderRecord } from '@/components/OrderRecord';
import { connectPage } from '@/framework/connectPage';
import { SearchListPage } from '@/shared/pages/SearchListPage';
import { type WorkorderMySubmitState, workorderMySubmit } from '../models/workorderMySubmit';
import { StatusTabs } from './StatusTabs';

/**
 * The label is also what the state keeps as `type`, so labels must differ: of two alike, the
 * second could not be chosen after the first.
 */
const types: { label: string; value: number | undefined }[] = [
  { label: '全部', value: undefined },
  { label: '维修工单', value: ProcessItemType.wxgd },
  { label: '事件工单', value: ProcessItemType.sjgd },
];

/** The repairs and events that the user has reported. */
export class WorkorderMySubmitPage extends SearchListPage<WorkorderMySubmitState & { type?: string }> {
  static override namespace = workorderMySubmit.namespace;
  /** Each visit begins without filters. */
  static ownState = [];
  override headerContent = '我提交的';
  override needs = ['tabs'] as const;

  override componentDidMount(): void {
    void this.dispatch(workorderMySubmit.initPage());
  }

  protected override onReturn(): void {
    void this.backRefreshList();
  }

  override getList(data?: { PageIndex?: number }): Promise<unknown> {
    const isNext = (data?.PageIndex ?? 1) > 1;
    return this.dispatch(isNext ? workorderMySubmit.getList(data) : workorderMySubmit.getTabsAndList(data));
  }

  private choose = ({ label, value }: (typeof types)[number]): void => {
    // Before the first choice `type` is undefined, so even 全部 passes here once and starts a
    // search.
    if (label === this.getState('type')) return;
    // What was found of the last type must not stand under the name of this one.
    const nothing = { tabs: undefined, FlowStateStatuses: undefined, Items: undefined };
    // The open status goes too, because it came from the tabs of the former type: '1' there may
    // not be among the new ones.
    void this.inputSearchWithCur({ type: label, CatalogueID: value, ...nothing });
  };

  private open = (FlowStateStatuses: string): void => {
    this.inputData({ FlowStateStatuses });
    void this.dispatch(workorderMySubmit.getList({ PageIndex: 1 }));
  };

  override renderHeaderRight(): ReactNode {
    return <HeaderMenu title={this.getState('type') ?? '筛选'} options={types} onChoose={this.choose} />;
  }

  override renderHeadBody(): ReactNode {
    // While the tabs are cleared, StatusTabs still stands and gets an empty array.
    const tabs = this.getState('tabs') ?? [];
    return (
      <StatusTabs tabs={tabs} by="QueryStatus" open={this.getState('FlowStateStatuses')} onOpen={this.open} />
    );
  }

  override renderItemsContent({ Order }: OrderRow): ReactNode {
    return (
      <OrderRecord
        order={Order}
        className="card"
        onClick={() => this.goTo(`workorderDetail/${Order.ID}?isMySubmit=1`)}
      />
    );
  }
}

export const Page = connectPage(WorkorderMySubmitPage);
