/*
 * Draws the process centre in three sections: the ring of counts, the entries to the lists, and
 * the items that are nearly due. Mounting dispatches `initPage`, and coming back from a page above
 * loads the three parts again. The chosen range lives in the component, the loaded data in the
 * `processCenter` model, and the numbers at the entries in `sharedCache`.
 */
import checklist from '@tabler/icons/outline/checklist.svg?raw';
import userShare from '@tabler/icons/outline/user-share.svg?raw';
import type { ReactNode } from 'react';
import type { ProcessItem } from '@/api/home/records';
import { CountBadge } from '@/components/CountBadge';
import { OrderMark } from '@/components/OrderMark';
import { RecordRow } from '@/components/RecordRow';
import { Segmented } from '@/components/Segmented';
import { SkeletonList } from '@/components/SkeletonList';
import { Tap } from '@/components/Tap';
import { connectPage } from '@/framework/connectPage';
import { Icon } from '@/framework/frame/Icon';
import { Retry } from '@/framework/frame/NoData';
import { StatusRing } from '@/home/pages/StatusRing';
import { hasRole, RoleCode, sharedCache } from '@/shared/currentUser';
import { ModelPage } from '@/shared/pages/ModelPage';
import type { ProcessCenterState } from '../models/processCenter';
import { describeDueItem, overStatusOf, processItemKey } from '../processItems';
import { processTypeOf } from '../processTypes';
import '../models/processCenter';

/**
 * The values are the places 0, 1 and 2; `dateType` turns them into 1, 2 and 3.
 */
const ranges = ['今日', '本周', '本月'].map((label, value) => ({ label, value }));

/** What waits for the user: counted, by its places, and what is running late. */
export class ProcessCenterPage extends ModelPage<ProcessCenterState, object, { dateTypeIndex: number }> {
  static override namespace = 'processCenter';
  override headerContent = '流程中心';
  /** The places can be opened at once; each part shows by itself that it is on its way. */
  override showloading = false;

  override getInitState() {
    // Has to be the range that `initPage` counts, as the ring shows only counts whose `DateType`
    // equals `dateType`.
    return { dateTypeIndex: 0 };
  }

  override componentDidMount(): void {
    void this.dispatch('initPage');
  }

  /** What was handled on the page above is gone from here too. */
  protected override onReturn(): void {
    // Not `initPage`: that would count the first range again, while another one may be chosen.
    this.refreshNum();
    this.loadCounts();
    this.loadDueItems();
  }

  /** A failure leaves the numbers as they are. */
  refreshNum(): void {
    this.dispatch('refreshNum').catch(() => {});
  }

  /** A range counts the days that its place in the row stands for, from 1 on. */
  private get dateType(): number {
    return this.state.dateTypeIndex + 1;
  }

  /**
   * Reads the range from the component's state. After a switch it therefore runs as the callback
   * of `setState`; called straight after it, `dateType` could still give the old range.
   */
  private loadCounts = (): void => void this.dispatch('getWorkOrderCountList', this.dateType);
  private loadDueItems = (): void => void this.dispatch('getTimeoutOrder');

  /**
   * A getter, so each render takes the current numbers. A `link` must match a path that
   * `processCenterRoutes` offers below this page.
   */
  get menus() {
    const { processWaitNum, processDispatchNum } = sharedCache;
    const waiting = { text: '待办中心', link: 'processWait', svg: checklist, num: processWaitNum };
    const dispatching = {
      text: '工单派单',
      link: 'processDispatch',
      svg: userShare,
      num: processDispatchNum,
    };
    // Whoever has this role is not offered the dispatching of orders.
    return hasRole(RoleCode.qctz) ? [waiting] : [waiting, dispatching];
  }

  renderOverview(): ReactNode {
    // After a switch from 1 to 2 the state still holds the counts of 1. They don't match, so the
    // ring gets `undefined` until those of 2 arrive. A failure, too, counts only for its own
    // range.
    const option = this.getState('countOption');
    return (
      <section className="card">
        <h2 className="title">
          流程总览
          <Segmented
            name="时间范围"
            options={ranges}
            value={this.state.dateTypeIndex}
            onChange={dateTypeIndex => this.setState({ dateTypeIndex }, this.loadCounts)}
          />
        </h2>
        {this.getState('failedDateType') === this.dateType ? (
          <div className="status-ring-missing">
            <Retry onRetry={this.loadCounts} />
          </div>
        ) : (
          <StatusRing counts={option?.DateType === this.dateType ? option.counts : undefined} />
        )}
      </section>
    );
  }

  renderCommonFunctions(): ReactNode {
    return (
      <section className="card">
        <h2 className="title">常用功能</h2>
        <nav className="menu">
          {this.menus.map(({ text, link, svg, num }) => (
            <Tap key={link} onClick={() => this.goTo(link)}>
              <CountBadge num={num}>
                <Icon svg={svg} className="iconoa" />
              </CountBadge>
              {text}
            </Tap>
          ))}
        </nav>
      </section>
    );
  }

  private renderDueItem = (item: ProcessItem): ReactNode => {
    // An item may have no page to open: without a `route` the row gets no tap handler.
    const { lines, route } = describeDueItem(item);
    // An item that carries an order is named by the order's catalogue; without an order or a name
    // there, the item's type gives the label.
    const kind = item.orderObj?.CatalogueName ?? processTypeOf(item.type).label;
    return (
      <RecordRow
        key={processItemKey(item)}
        mark={<OrderMark kind={kind} overStatus={overStatusOf(item)} />}
        lines={lines}
        onClick={route ? () => this.goTo(route) : undefined}
      />
    );
  };

  private renderDueItems(): ReactNode {
    const items = this.getState('timeoutOrders');
    // `undefined` is still on its way, `null` has failed with nothing to show, and an empty list
    // is a real answer. Both checks must come first, as `items.length` would throw on either.
    if (items === undefined) return <SkeletonList count={2} height={84} />;
    if (items === null) return <Retry onRetry={this.loadDueItems} />;
    return items.length ? items.map(this.renderDueItem) : <p className="list-footer soft">暂无数据</p>;
  }

  renderTimeoutOrder(): ReactNode {
    return (
      <section className="card">
        <h2 className="title">即将超时</h2>
        {this.renderDueItems()}
      </section>
    );
  }

  override renderBody(): ReactNode {
    return (
      <>
        {this.renderOverview()}
        {this.renderCommonFunctions()}
        {this.renderTimeoutOrder()}
      </>
    );
  }
}

export const Page = connectPage(ProcessCenterPage);
