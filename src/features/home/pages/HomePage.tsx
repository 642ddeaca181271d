/*
 * Draws the home page and reacts to what is tapped on it. On mounting it starts the home model's
 * handleMenus and initPage; the render methods then read the model's state part by part, so one
 * part can show while others are still loading or have failed. Taps on the grid go through open,
 * which checks some rights before it changes the page. Coming back from another page, or back into
 * view, renews the orders and the count of waiting processes but not the menu.
 */
import type { ReactNode } from 'react';
import { OrderRecord } from '@/components/OrderRecord';
import { SkeletonList } from '@/components/SkeletonList';
import { user } from '@/features/account/models/user';
import { openWaitingNotice } from '@/features/news/pushNotices';
import { connectPage } from '@/framework/connectPage';
import { Retry } from '@/framework/frame/NoData';
import { loadAreas } from '@/framework/lazy';
import { toast } from '@/framework/toast';
import { toastError } from '@/framework/toastError';
import { onBackInView } from '@/framework/utils/backInView';
import { loadProcessWaitNum } from '@/shared/counters';
import { currentUser, hasRole, markLookOnly, RoleCode } from '@/shared/currentUser';
import { ModelPage } from '@/shared/pages/ModelPage';
import { TabBarContext } from '@/shared/tabbar/AppTabBar';
import { HomeMenu, isOnDuty, type MenuEntry } from '../menu';
import { type HomeState, home } from '../models/home';
import { Banners } from './Banners';
import { Bell } from './Bell';
import { MenuGrid } from './MenuGrid';
import { Ticker } from './Ticker';
import './HomePage.css';

const rows = <SkeletonList count={2} height={84} />;

export class HomePage extends ModelPage<HomeState> {
  static override namespace = home.namespace;
  override bodyClass = 'bg-white1';
  /** Each part shows by itself that it is on its way. */
  override showloading = false;
  /** The duty accounts have no orders of their own. */
  showWait = !isOnDuty();
  private stopLooking?: () => void;

  override componentDidMount(): void {
    markLookOnly();
    this.dispatch(user.complete()).catch(() => {});
    void openWaitingNotice();
    // loadAreas starts only after both have ended, well or badly.
    void Promise.allSettled([this.dispatch(home.handleMenus()), this.dispatch(home.initPage())]).then(
      loadAreas,
    );
    // Only the page on top renews itself. The true marks the request for orders as unasked, which
    // the renewal in onReturn does not do.
    this.stopLooking = onBackInView(() => this.isOnTop() && this.renew(true));
  }

  override componentWillUnmount(): void {
    super.componentWillUnmount();
    // Ends the watch begun in componentDidMount, so that it does not outlive the page.
    this.stopLooking?.();
  }

  /** What was done on the page above shows here too. */
  protected override onReturn(): void {
    this.renew();
  }

  private renew(isUnasked?: boolean): void {
    void this.dispatch(home.getTimeoutOrder(undefined, { isUnasked }));
    loadProcessWaitNum().catch(() => {});
    // Asks for the park again only as long as none is stored, for example after the first getPics
    // failed.
    if (!sessionStorage.getItem('parkID')) this.dispatch(home.getPics()).catch(() => {});
  }

  private open = async ({ value, link }: MenuEntry): Promise<void> => {
    // After a new start the grid is there before the rights are.
    const authority = this.getState('authority') ?? (await this.dispatch(home.getControlMenuList()));
    // The user may have moved on while the rights were loading; a late answer must not lead away
    // from the page now on top.
    if (!this.isOnTop()) return;
    const isAllowed: Partial<Record<HomeMenu, boolean>> = {
      [HomeMenu.process]: authority.ProcessCenter || hasRole(RoleCode.qctz),
      [HomeMenu.wply]: authority.GoodsApply,
      [HomeMenu.wybx]: authority.GoodsRepair,
    };
    // Only the entries listed above are checked here; the others rely on menuOf having let them
    // into the grid. Without GoodsApply, wply ends in the toast, while equipment goes straight on.
    if (value in isAllowed && !isAllowed[value]) {
      toast.fail('暂无权限');
      return;
    }
    // The link of wybx already has a query, hence the &: it becomes
    // workorderAddList?code=weixiu&canTenant=1, or ends in an empty canTenant without the right.
    const query = value === HomeMenu.wybx ? `&canTenant=${authority.GoodsTenantRepair ? 1 : ''}` : '';
    this.goTo(link + query);
  };

  override renderHeader(): ReactNode {
    return (
      <header className="adm-nav-bar greeting">
        <span className="ellipsis">你好，{currentUser.name}</span>
        <Bell onClick={() => this.goTo('/news')} />
      </header>
    );
  }

  /** Moving things rest under other pages. */
  private get isMoving(): boolean {
    // A missing match counts as being in front; only an explicit isExact of false stops the
    // movement.
    return this.props.match?.isExact !== false;
  }

  renderBanner(): ReactNode {
    // undefined means still loading and gives the placeholder. A failure becomes an empty list,
    // for which Banners shows its default picture.
    const banners = this.getState('banners') ?? (this.hasFailed('banners') ? [] : undefined);
    if (!banners) return <div className="banners-place" />;
    return (
      <Banners
        banners={banners}
        isMoving={this.isMoving}
        start={this.getState('islideIndex')}
        onTurn={islideIndex => this.inputData({ islideIndex })}
      />
    );
  }

  renderNotice(): ReactNode {
    return this.renderPart(
      'informations',
      notices => (
        <Ticker notices={notices} isMoving={this.isMoving} onOpen={() => this.goTo('information')} />
      ),
      <Ticker isMoving={false} />,
    );
  }

  renderCommonFunctions(): ReactNode {
    // The Retry stands below a menu that can already be used. As a partial menu is not kept,
    // handleMenus finds nothing in storage and asks its questions again.
    return this.renderPart(
      'menus',
      menus => (
        <>
          <MenuGrid
            menus={menus}
            isExpanded={this.getState('showMoreMenu')}
            onExpand={isExpanded => void this.dispatch(home.showMore(isExpanded))}
            onOpen={entry => this.open(entry).catch(toastError)}
          />
          {this.getState('isMenuPartial') && (
            <Retry why="有的功能可能没有显示" onRetry={() => void this.dispatch(home.handleMenus())} />
          )}
        </>
      ),
      rows,
    );
  }

  renderTimeoutOrder(): ReactNode {
    return (
      <section className="card">
        <h2 className="title">
          即将超期待办 <span className="soft">更多</span>
        </h2>
        {this.renderPart(
          'timeoutOrders',
          orders =>
            orders.length ? (
              orders.map(({ Order: order }) => (
                <OrderRecord
                  key={order.ID}
                  order={order}
                  onClick={() => this.goTo(`workorderDetail/${order.ID}`)}
                />
              ))
            ) : (
              <p className="list-footer soft">暂无数据</p>
            ),
          rows,
        )}
      </section>
    );
  }

  override renderBody(): ReactNode {
    // showWait is worked out once, when the page object is made, so duty flags that change later
    // take effect with the next one.
    return (
      <>
        {this.renderBanner()}
        {this.renderNotice()}
        {this.renderCommonFunctions()}
        {this.showWait && this.renderTimeoutOrder()}
      </>
    );
  }

  override renderFooter(): ReactNode {
    return (
      <TabBarContext.Consumer>{TabBar => <TabBar {...this.props} type="home" />}</TabBarContext.Consumer>
    );
  }
}

export const Page = connectPage(HomePage);
