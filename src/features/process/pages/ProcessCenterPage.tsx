/*
 * Puts three parts on one page: a ring of counts for a range of days, a menu of places with
 * counters, and the processes that are running late. Mounting loads them through the model, and
 * the ring and the late list are each drawn from their own field of the state, with a placeholder
 * beside it. Opening a page notes the tapped row; on the return that row is dropped from the list
 * at once, and then everything is loaded again.
 */
import checklist from '@tabler/icons/outline/checklist.svg?raw';
import userShare from '@tabler/icons/outline/user-share.svg?raw';
import type { ReactNode } from 'react';
import type { ProcessItem } from '@/api/home/records';
import { OrderMark } from '@/components/OrderMark';
import { RecordRow } from '@/components/RecordRow';
import { Segmented } from '@/components/Segmented';
import { SkeletonList } from '@/components/SkeletonList';
import { Tap } from '@/components/Tap';
import { connectPage } from '@/framework/connectPage';
import { Icon } from '@/framework/frame/Icon';
import { Counter } from '@/shared/Counter';
import { type Counts, loadProcessDispatchNum, loadProcessWaitNum } from '@/shared/counters';
import { hasRole, RoleCode } from '@/shared/currentUser';
import { ModelPage } from '@/shared/pages/ModelPage';
import { OpenedRow } from '@/shared/pages/OpenedRow';
import { type ProcessCenterState, processCenter } from '../models/processCenter';
import { describeDueItem, overStatusOf, processItemKey } from '../processItems';
import { processTypeOf } from '../processTypes';
import { StatusRing } from './StatusRing';

/**
 * The value is the position, from 0 on; loadCounts adds 1 to it for the request.
 */
const ranges = ['今日', '本周', '本月'].map((label, value) => ({ label, value }));

/**
 * An entry of the menu. The link is handed to goTo as it stands, and count names the shared
 * counter that is shown on the icon.
 */
interface Place {
  text: string;
  link: string;
  svg: string;
  count: keyof Counts;
}

/**
 * The order matters, because menus keeps only the first entry for one of the roles.
 */
const places: Place[] = [
  { text: '待办中心', link: 'processWait', svg: checklist, count: 'processWaitNum' },
  { text: '工单派单', link: 'processDispatch', svg: userShare, count: 'processDispatchNum' },
];

/** What waits for the user: counted, by its places, and what is running late. */
export class ProcessCenterPage extends ModelPage<ProcessCenterState, object, { dateTypeIndex: number }> {
  static override namespace = processCenter.namespace;
  override headerContent = '流程中心';
  /** The places can be opened at once; each part shows by itself that it is on its way. */
  override showloading = false;
  /**
   * Remembers which late row was tapped, so that the return can leave it out.
   */
  private readonly opened = new OpenedRow();

  override getInitState() {
    // Position 0 is "今日", the range that initPage asks for, so the first counts fit the switch.
    return { dateTypeIndex: 0 };
  }

  override componentDidMount(): void {
    void this.dispatch(processCenter.initPage());
  }

  /** What was handled on the page above is gone from here too. */
  protected override onReturn(): void {
    // The tapped row goes before the server has answered, so a handled process isn't shown for a
    // moment longer. If it is still due, the reload below brings it back. While no list has been
    // loaded, there is nothing to put in.
    const timeoutOrders = this.opened.others(this.getState('timeoutOrders'));
    if (timeoutOrders) this.inputData({ timeoutOrders });
    this.refreshNum();
    void this.loadCounts();
    void this.dispatch(processCenter.getTimeoutOrder());
  }

  private open(route: string, item?: ProcessItem): void {
    // A place from the menu passes no item, so undefined is noted for it.
    this.opened.note(item);
    this.goTo(route);
  }

  refreshNum(): void {
    // The counters are loaded independently, and a failure of either is dropped here.
    void Promise.allSettled([loadProcessWaitNum(), loadProcessDispatchNum()]);
  }

  /** A range counts the days that its place in the row stands for, from 1 on. */
  private loadCounts = () => this.dispatch(processCenter.getWorkOrderCountList(this.state.dateTypeIndex + 1));

  get menus(): Place[] {
    // With this role only the first place is offered, and the one for dispatching orders is left
    // out.
    return hasRole(RoleCode.qctz) ? places.slice(0, 1) : places;
  }

  /**
   * The counts are loaded in the callback of setState, because loadCounts reads the position from
   * the state and would otherwise ask for the previous range. Choosing "本月" sets 2 and then asks
   * for 3.
   */
  renderOverview(): ReactNode {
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
        <div className="status-ring-place">
          {this.renderPart(
            'countOption',
            counts => (
              <StatusRing counts={counts} />
            ),
            <StatusRing />,
          )}
        </div>
      </section>
    );
  }

  renderCommonFunctions(): ReactNode {
    return (
      <section className="card">
        <h2 className="title">常用功能</h2>
        <nav className="menu">
          {this.menus.map(({ text, link, svg, count }) => (
            <Tap key={link} onClick={() => this.open(link)}>
              <Counter of={count}>
                <Icon svg={svg} className="iconoa" />
              </Counter>
              {text}
            </Tap>
          ))}
        </nav>
      </section>
    );
  }

  /**
   * An arrow function, since map gets it without its page and it still needs this. An item without
   * a route is drawn as a row that can't be tapped.
   */
  private renderDueItem = (item: ProcessItem): ReactNode => {
    const { lines, route } = describeDueItem(item);
    // The order's own catalogue name comes first; an item without one is labelled by its process
    // type.
    const kind = item.orderObj?.CatalogueName ?? processTypeOf(item.type).label;
    return (
      <RecordRow
        key={processItemKey(item)}
        mark={<OrderMark kind={kind} overStatus={overStatusOf(item)} />}
        lines={lines}
        onClick={route ? () => this.open(route, item) : undefined}
      />
    );
  };

  /**
   * An empty list gets a text of its own, so it can't be taken for one that is still on its way.
   */
  renderTimeoutOrder(): ReactNode {
    return (
      <section className="card">
        <h2 className="title">即将超时</h2>
        {this.renderPart(
          'timeoutOrders',
          items =>
            items.length ? items.map(this.renderDueItem) : <p className="list-footer soft">暂无数据</p>,
          <SkeletonList count={2} height={84} />,
        )}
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
