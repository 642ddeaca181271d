import { createContext } from 'react';
import { loadNoticeNum, loadWorkOrderWaitNum } from '../counters';
import { hasRole, RoleCode, type SharedCache, sharedCache } from '../currentUser';
import { TabBar, type TabBarItemSetting } from './TabBar';

const counters: Record<string, keyof Pick<SharedCache, 'workOrderWaitNum' | 'noticeNum'>> = {
  工单: 'workOrderWaitNum',
  消息: 'noticeNum',
};

/** The tab bar of the main pages, with what waits for the user. */
export class AppTabBar extends TabBar {
  override componentDidMount(): void {
    void this.getNum();
  }

  async getNum(): Promise<void> {
    try {
      await Promise.all([loadWorkOrderWaitNum(), loadNoticeNum()]);
      this.setState({ tgx: Symbol() });
    } catch {
      // The counts stay as they were; the next main page asks again.
    }
  }

  override getItems(withMore?: boolean): TabBarItemSetting[] {
    const items = this.props.items ?? this.settings.items;
    const own = hasRole(RoleCode.qctz) ? items.filter(({ title }) => title !== '工单') : items;
    return this.attachMoreItem(own, withMore);
  }

  protected override getCount({ title = '' }: TabBarItemSetting): number | undefined {
    return sharedCache[counters[title]];
  }
}

/** The bar that the main pages show in their footer. */
export const TabBarContext = createContext(AppTabBar);
