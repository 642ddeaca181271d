/*
 * Shows approval requests in three lists behind the foot tabs: those that wait for the user, his
 * own, and those he has handled. Tab, status, catalogue and search text live in the model's state.
 * Each control writes its choice there through inputSearchWithCur, and getList builds the query
 * from that state. A tap on a row leads to the detail page, with the open tab in the address.
 */
import plus from '@tabler/icons/outline/plus.svg?raw';
import type { ReactNode } from 'react';
import { type StatisticsEvent, trackEvent } from '@/api/analytics/analytics';
import { oaStatisticsEvents as events } from '@/api/analytics/oaEvents';
import type { ApprovalListItem } from '@/api/approvals/records';
import { ApprovalListStatus, TaskTab } from '@/api/flowstate/records';
import { FloatingButton } from '@/components/FloatingButton';
import { FootTabs } from '@/components/FootTabs';
import { TitleMenu } from '@/components/HeaderMenu';
import { RecordRow } from '@/components/RecordRow';
import { Tabs } from '@/components/Tabs';
import type { TaskListState } from '@/features/flowstate/models/taskLists';
import { connectPage } from '@/framework/connectPage';
import { Icon } from '@/framework/frame/Icon';
import { isAnonymous } from '@/framework/http/authProvider';
import { SearchListPage } from '@/shared/pages/SearchListPage';
import { approval } from '../models/approval';
import { approvalRows } from './approvalRows';
import './Approval.css';

const { TODO, MYSTART, MYHAND } = TaskTab;
const { APPROVALING, FINISH } = ApprovalListStatus;

export const TABs = [
  { title: '待办审批', value: TODO, event: events.p_app_oa_homepage_Application_Approval_Todo },
  { title: '我发起的', value: MYSTART, event: events.p_app_oa_homepage_Application_Approval_originator },
  { title: '我经手的', value: MYHAND, event: events.p_app_oa_homepage_Application_Approval_participation },
];

const startTabs = [
  { title: '审批中', key: APPROVALING },
  { title: '已办结', key: FINISH },
];

/** What waits for the user's decision, and the requests that he has made or handled. */
export class Approval extends SearchListPage<TaskListState<ApprovalListItem>> {
  static override namespace = approval.namespace;
  static ownState = [];
  override searchDelay = 0;
  protected readonly model = approval;

  /**
   * An anonymous visitor is sent to the login before anything is asked for. Otherwise the
   * catalogues load on their own, unawaited, while the tab that the state holds is opened.
   */
  override componentDidMount(): void {
    if (isAnonymous()) {
      this.goTo('/login');
      return;
    }
    void this.dispatch(this.model.getCatalogues());
    this.openTab(this.getState('tabIndex'));
  }

  /**
   * openTab would be wrong here: it would count one more visit and put the status back to
   * APPROVALING.
   */
  protected override onReturn(): void {
    void this.backRefreshList();
  }

  override getList(page?: { PageIndex?: number }): Promise<unknown> {
    const tabIndex = this.getState('tabIndex');
    const status = this.getState('status');
    const catalogueId = this.getState('catalogueId');
    // -1 stands for no choice of a catalogue and goes out as an empty text; a catalogue 5 goes out
    // as 5.
    const flowCatalogueIDs = catalogueId === -1 ? '' : catalogueId;
    const data = { ...page, Key: this.getState('Key'), flowCatalogueIDs };
    // What waits for the user comes from its own effect, which gets neither flag nor status.
    if (tabIndex === TODO) return this.dispatch(this.model.getMyWaitTasks(data));
    // The status is sent for own requests only. On MYHAND the state still holds one, but the query
    // has just the flag.
    return this.dispatch(
      this.model.getProjects({ ...data, flag: tabIndex, ...(tabIndex === MYSTART && { status }) }),
    );
  }

  protected track(event: StatisticsEvent): void {
    trackEvent(event);
  }

  /**
   * The status starts over with each tab: whoever leaves his own requests at FINISH and comes back
   * sees APPROVALING again. An arrow function, because FootTabs gets it as a bare callback.
   */
  protected openTab = (tabIndex: TaskTab): void => {
    this.track(TABs.find(({ value }) => value === tabIndex)!.event);
    void this.inputSearchWithCur({ tabIndex, status: APPROVALING });
  };

  private add = (): void => {
    this.track(events.c_app_oa_Approval_Add);
    this.goTo('catalogue/create');
  };

  /** What a request is known by. */
  protected numberOf({ ID }: ApprovalListItem): ReactNode {
    return ID;
  }

  override renderHeaderContent(): ReactNode {
    const catalogues = this.getState('catalogues') ?? [];
    const options = catalogues.map(({ ID, CatalogueName }) => ({ label: CatalogueName, value: ID }));
    // Until the catalogues are there, or when none has the chosen ID, the title falls back to 全部.
    const title = options.find(({ value }) => value === this.getState('catalogueId'))?.label ?? '全部';
    const choose = (catalogueId: number) => void this.inputSearchWithCur({ catalogueId });
    return (
      <TitleMenu
        title={title}
        chosen={title}
        options={options}
        missing={this.renderMissing('catalogues')}
        onChoose={({ value }) => choose(value)}
      />
    );
  }

  /**
   * Only own requests are divided by status. Their search text doesn't mention the maker either,
   * who would be the user himself each time.
   */
  override renderHeadBody(): ReactNode {
    const isOwn = this.getState('tabIndex') === MYSTART;
    return (
      <>
        {this.renderSearch({ placeholder: isOwn ? '搜索流水号、标题' : '搜索流水号、发起人、标题' })}
        {isOwn && (
          <Tabs
            tabs={startTabs}
            open={this.getState('status')}
            onOpen={status => void this.inputSearchWithCur({ status: Number(status) })}
          />
        )}
      </>
    );
  }

  override renderItemsContent(item: ApprovalListItem): ReactNode {
    const tab = this.getState('tabIndex');
    // Request 31 on tab 2 leads to detail/31/2; the detail page tells from the last part which
    // list it was opened from. Rows that wait for a decision go through openWaiting instead of
    // straight to the address.
    const route = `detail/${item.ID}/${tab}`;
    return (
      <RecordRow
        {...approvalRows[tab](item, this.numberOf(item))}
        className="card approval"
        onClick={() => (tab === TODO ? this.openWaiting(item, route) : this.goTo(route))}
      />
    );
  }

  override renderFooter(): ReactNode {
    return (
      <>
        <FloatingButton show>
          <button type="button" className="start" aria-label="发起申请" onClick={this.add}>
            <Icon svg={plus} />
          </button>
        </FloatingButton>
        <FootTabs tabs={TABs} open={this.getState('tabIndex')} onOpen={this.openTab} />
      </>
    );
  }
}

export const Page = connectPage(Approval);
