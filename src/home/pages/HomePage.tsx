/*
 * Draws the home page from the state of the home model and starts its loads when it opens. In most
 * sections undefined means still loading and null failed, with a button that repeats just that
 * load. A tap on an entry of the menu goes through `open`, which checks the user's rights before
 * it leaves the page. The number of new messages lies in `sharedCache`, outside the state, so the
 * footer has to ask for a redraw.
 */
import bell from '@tabler/icons/outline/bell.svg?raw';
import type { ReactNode } from 'react';
import { OrderRecord } from '@/components/OrderRecord';
import { SkeletonList } from '@/components/SkeletonList';
import { Tap } from '@/components/Tap';
import { connectPage } from '@/framework/connectPage';
import { Icon } from '@/framework/frame/Icon';
import { Retry } from '@/framework/frame/NoData';
import { toast } from '@/framework/toast';
import { openWaitingNotice } from '@/news/pushNotices';
import { hasRole, markLookOnly, RoleCode, sharedCache, syncUserIdentity } from '@/shared/currentUser';
import { ModelPage } from '@/shared/pages/ModelPage';
import { TabBarContext } from '@/shared/tabbar/AppTabBar';
import { type Authority, HomeMenu, isOnDuty, type MenuEntry } from '../menu';
import type { HomeState } from '../models/home';
import { Banners } from './Banners';
import { MenuGrid } from './MenuGrid';
import { Ticker } from './Ticker';
import '../models/home';
import './HomePage.css';

/**
 * The namespace ties the page to its model, which is registered by the bare import of
 * `../models/home`.
 */
export class HomePage extends ModelPage<HomeState> {
  static override namespace = 'home';
  override bodyClass = 'bg-white1';
  /** The duty accounts have no orders of their own. */
  showWait = !isOnDuty();

  /**
   * Nothing here is awaited, so the sections fill in whatever order the answers come. `getMenus`
   * has its own dispatch because `initPage` does not load the menu.
   */
  override componentDidMount(): void {
    markLookOnly();
    // The page works on without this answer, and a rejection must not be reported as unhandled.
    syncUserIdentity().catch(() => {});
    void openWaitingNotice();
    void this.dispatch('getMenus');
    void this.dispatch('initPage');
  }

  /** What was done on the page above shows here too. */
  protected override onReturn(): void {
    // Only the due orders and the count are loaded again; banners, notices and menu stay as they
    // are.
    void this.dispatch('getTimeoutOrder');
    void this.dispatch('getProcessWaitNum');
  }

  /**
   * An arrow function, so that `this` is still the page when `MenuGrid` calls it.
   */
  private open = async ({ value, link }: MenuEntry): Promise<void> => {
    // After a new start the grid is there before the rights are.
    const authority: Authority | undefined =
      this.getState('authority') ?? (await this.dispatch('getControlMenuList'));
    // The rights may have taken a while: if the user has gone on to another page by now, a late
    // answer must not move them.
    if (!authority || !this.isOnTop()) return;
    // Only entries with a condition stand here; the others open for everyone. `process` also opens
    // for a role, without the switch.
    const isAllowed: Partial<Record<HomeMenu, boolean>> = {
      [HomeMenu.process]: authority.ProcessCenter || hasRole(RoleCode.qctz),
      [HomeMenu.wply]: authority.GoodsApply,
      [HomeMenu.wybx]: authority.GoodsRepair,
    };
    // `in` tells an entry without a condition from one whose switch is missing: if `GoodsApply` is
    // undefined, `wply` is refused, while an entry not listed above goes on.
    if (value in isAllowed && !isAllowed[value]) {
      toast.fail('暂无权限');
      return;
    }
    // Begins with "&", so the link of this entry must have its "?" already. With the right it ends
    // in "canTenant=1", without it in "canTenant=".
    const query = value === HomeMenu.wybx ? `&canTenant=${authority.GoodsTenantRepair ? 1 : ''}` : '';
    this.goTo(link + query);
  };

  override renderHeader(): ReactNode {
    return (
      <header className="adm-nav-bar greeting">
        <span className="ellipsis">你好，{localStorage.getItem('userName')}</span>
        <Tap className="adm-nav-bar-right" aria-label="消息" onClick={() => this.goTo('/news')}>
          <Icon svg={bell}>
            {sharedCache.noticeNum ? <b className="adm-badge adm-badge-fixed adm-badge-dot" /> : null}
          </Icon>
        </Tap>
      </header>
    );
  }

  /** Covers the page only as long as there is nothing to be done on it. */
  override renderLoading(): ReactNode {
    // Null does not count as loading: the button to try again must not be covered.
    return this.getState('menus') === undefined ? super.renderLoading() : null;
  }

  /** Moving things rest under other pages. */
  private get isMoving(): boolean {
    // Only an explicit false stops the movement; a page without a `match` counts as being on top.
    return this.props.match?.isExact !== false;
  }

  renderBanner(): ReactNode {
    const banners = this.getState('banners');
    // Holds the place until the banners are there. A failed load gives an empty list below and,
    // unlike the other sections, no button.
    if (banners === undefined) return <div className="banners-place" />;
    return (
      <Banners
        banners={banners ?? []}
        isMoving={this.isMoving}
        start={this.getState('islideIndex')}
        onTurn={islideIndex => this.inputData({ islideIndex })}
      />
    );
  }

  renderNotice(): ReactNode {
    const notices = this.getState('informations');
    // Only a failure is handled here; while the notices load, `Ticker` is given undefined.
    if (notices === null) return <Retry onRetry={() => void this.dispatch('getInformations')} />;
    return <Ticker notices={notices} isMoving={this.isMoving} onOpen={() => this.goTo('information')} />;
  }

  renderCommonFunctions(): ReactNode {
    const menus = this.getState('menus');
    // Undefined and null must be told apart before `MenuGrid`, which is given a list in any case.
    if (menus === undefined) return <SkeletonList count={2} height={84} />;
    if (menus === null) return <Retry onRetry={() => void this.dispatch('getMenus')} />;
    return (
      <MenuGrid
        menus={menus}
        isExpanded={this.getState('showMoreMenu')}
        onExpand={isExpanded => void this.dispatch('showMore', isExpanded)}
        onOpen={this.open}
      />
    );
  }

  renderTimeoutOrder(): ReactNode {
    return (
      <section className="card">
        <h2 className="title">
          即将超期待办 <span className="soft">更多</span>
        </h2>
        {this.renderDueOrders()}
      </section>
    );
  }

  /**
   * Goes through loading, failed and empty in turn, so that the last line has at least one order
   * to draw.
   */
  private renderDueOrders(): ReactNode {
    const orders = this.getState('timeoutOrders');
    if (orders === undefined) return <SkeletonList count={2} height={84} />;
    if (orders === null) return <Retry onRetry={() => void this.dispatch('getTimeoutOrder')} />;
    if (orders.length === 0) return <p className="list-footer soft">暂无数据</p>;
    return orders.map(({ Order: order }) => (
      <OrderRecord key={order.ID} order={order} onClick={() => this.goTo(`workorderDetail/${order.ID}`)} />
    ));
  }

  /**
   * The due orders are left out for the duty accounts, by `showWait`.
   */
  override renderBody(): ReactNode {
    return (
      <>
        {this.renderBanner()}
        {this.renderNotice()}
        {this.renderCommonFunctions()}
        {this.showWait && this.renderTimeoutOrder()}
      </>
    );
  }

  /** The bell shows whether there are new messages. */
  private onCount = (): void => this.refresh();

  /**
   * The tab bar comes from the context and gets `onCount`, through which a new count redraws the
   * header with its dot.
   */
  override renderFooter(): ReactNode {
    return (
      <TabBarContext.Consumer>
        {TabBar => <TabBar {...this.props} type="home" onCount={this.onCount} />}
      </TabBarContext.Consumer>
    );
  }
}

export const Page = connectPage(HomePage);
