import { createContext } from 'react';
import { connectPage } from '@/framework/connectPage';
import { onBackInView } from '@/framework/utils/backInView';
import { type Counts, counters, loadNoticeNum, loadWorkOrderWaitNum } from '../counters';
import { hasRole, RoleCode } from '../currentUser';
import { type TabBarItemSetting, TabBarLayout, type TabBarProps } from './TabBarLayout';

/** What waits behind an entry, by its title. */
const countsBehind: Record<string, keyof Counts> = { 工单: 'workOrderWaitNum', 消息: 'noticeNum' };

/** The tab bar of the main pages, with what waits for the user. */
export class CountingTabBar extends TabBarLayout {
  private stopLooking?: () => void;

  override componentDidMount(): void {
    void this.getNum();
    this.stopLooking = onBackInView(() => this.props.match?.isExact && void this.getNum());
  }

  override componentWillUnmount(): void {
    super.componentWillUnmount();
    this.stopLooking?.();
  }

  /** The user has come back to the page, perhaps from what was counted. */
  override componentDidUpdate({ match }: TabBarProps): void {
    if (match && !match.isExact && this.props.match?.isExact) void this.getNum();
  }

  async getNum(): Promise<void> {
    // A count that fails stays as it was; the next main page asks again.
    await Promise.allSettled([loadWorkOrderWaitNum(), loadNoticeNum()]);
  }

  override getItems(withMore?: boolean): TabBarItemSetting[] {
    const items = this.props.items ?? this.settings.items;
    const own = hasRole(RoleCode.qctz) ? items.filter(({ title }) => title !== '工单') : items;
    return this.attachMoreItem(own, withMore);
  }

  protected override getCount({ title = '' }: TabBarItemSetting): number | undefined {
    const name = countsBehind[title];
    // Before it has been counted, too: an icon that is put into a badge only then is lost to the tap that it is under.
    return name && (this.props.state?.get(name) ?? 0);
  }
}

export const AppTabBar = connectPage(CountingTabBar, counters.state);

/** The bar that the main pages show in their footer. */
export const TabBarContext = createContext(AppTabBar);
