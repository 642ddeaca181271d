/*
 * Shows the counts of work orders under a set of filters, a menu of the order lists, and the
 * orders that are close to their time limit. The filters live in the page's state: each picker
 * goes through `countChage`, which stores the choice and then asks for the counts anew. A tap on a
 * count copies the same filters into the state of the list of all orders before that page opens,
 * so both speak of the same orders. The sections draw their data through `renderPart`, each on its
 * own.
 */
import clipboard from '@tabler/icons/outline/clipboard-list.svg?raw';
import hand from '@tabler/icons/outline/hand-grab.svg?raw';
import send from '@tabler/icons/outline/send.svg?raw';
import userCheck from '@tabler/icons/outline/user-check.svg?raw';
import type { ReactNode } from 'react';
import {
  type OrderRow,
  orderStatusClass,
  type WorkOrderCount,
  workOrderTypeFilterOptions,
} from '@/api/workorder/records';
import { orderTypeSummaries } from '@/api/workorder/summaries';
import { DateRangePicker } from '@/components/DateRangePicker';
import { Picker } from '@/components/Picker';
import { PickerLabel } from '@/components/PickerLabel';
import { Tap } from '@/components/Tap';
import { YearMonthPicker } from '@/components/YearMonthPicker';
import { connectPage } from '@/framework/connectPage';
import { Icon } from '@/framework/frame/Icon';
import { formatDate, parseDate } from '@/framework/utils/dates';
import { Counter } from '@/shared/Counter';
import { ModelPage } from '@/shared/pages/ModelPage';
import { TabBarContext } from '@/shared/tabbar/AppTabBar';
import { noMonth } from '../models/orderLists';
import { workorderAll } from '../models/workorderAll';
import { type OverviewFilters, type WorkorderCenterState, workorderCenter } from '../models/workorderCenter';
import './WorkorderCenterPage.css';

/**
 * Keyed by the link of a menu entry, which is also the route it opens; a link that is missing here
 * gets no drawing.
 */
const icons: Record<string, string> = {
  workorderGrab: hand,
  workorderMy: userCheck,
  workorderMySubmit: send,
  workorderAll: clipboard,
};

/**
 * Spread into a change to clear both days. The keys have to be present with undefined, since a key
 * left out would not overwrite the stored day.
 */
const noDays = { StartDate: undefined, EndDate: undefined };

/**
 * Any text that isn't empty counts as set, even '0'. One flag of those given is enough.
 */
const hasDuty = (...flags: string[]) => flags.some(flag => localStorage.getItem(flag));

/** Work orders at a glance: how many stand where, the lists of them, and what is running late. */
export class WorkorderCenterPage extends ModelPage<WorkorderCenterState> {
  static override namespace = workorderCenter.namespace;
  override headerContent = '工单中心';
  /** Each part shows by itself that it is on its way. */
  override showloading = false;
  /**
   * Worked out once, when the page is built; a flag stored later has no effect until the page is
   * built again.
   */
  showTimeoutOrder = !hasDuty('IsBaoan', 'IsBaojie');
  workOrderTypes = workOrderTypeFilterOptions(true);

  override componentDidMount(): void {
    void this.dispatch(workorderCenter.initPage());
  }

  /** What was handled on the page above is gone from here too. */
  protected override onReturn(): void {
    void this.dispatch(workorderCenter.initPage());
  }

  /**
   * Reads the state at each call, so a caller that has just put something in gets the new values.
   */
  private get filters(): OverviewFilters {
    return {
      OrderTypeID: this.getState('OrderTypeID'),
      Year: this.getState('Year'),
      Month: this.getState('Month'),
      StartDate: this.getState('StartDate'),
      EndDate: this.getState('EndDate'),
    };
  }

  countChage(data: OverviewFilters): void {
    // The input has to come first: the request takes its filters from the state, not from `data`,
    // which holds just what was changed. Choosing a type, for instance, passes OrderTypeID alone,
    // and the year, month and days come from the state.
    this.inputData({ ...data });
    void this.dispatch(workorderCenter.getWorkOrderCountList(this.filters));
  }

  /** The list opens with what its counter has counted. */
  private openCounted({ Status }: WorkOrderCount): void {
    // The list names its filters differently: the type becomes CatalogueID, and the days become
    // InputTimeStart and InputTimeEnd. An empty type turns into undefined, so it isn't sent on as
    // a catalogue. Filters that are unset are passed as undefined too, which replaces what an
    // earlier counter left there.
    const { OrderTypeID, Year, Month, StartDate, EndDate } = this.filters;
    void this.dispatch(
      workorderAll.input({
        DisplayStatus: Status,
        CatalogueID: OrderTypeID || undefined,
        InputTimeStart: StartDate,
        InputTimeEnd: EndDate,
        Year,
        Month,
      }),
    );
    // Comes after the input, so that the list finds its filters when it starts to load.
    this.goTo('workorderAll');
  }

  /**
   * A year or month clears the days, and a day starts from `noMonth`, so the two ways to name a
   * period don't mix. The range picker has the year and month as its key: when either changes,
   * React builds it anew, and nothing it held for itself lives on.
   */
  private renderFilters(): ReactNode {
    const { Year, Month, StartDate, EndDate } = this.filters;
    // A month needs a year to mean anything. If none is chosen and the user picks March during
    // 2025, the change holds Year 2025 and Month 3.
    const year = Year ?? new Date().getFullYear();
    // Days outside the month beside them would count nothing.
    return (
      <div className="filters">
        <YearMonthPicker
          mode="year"
          value={Year}
          onChange={chosen => this.countChage({ ...noDays, Year: chosen })}
        />
        <YearMonthPicker
          value={Month}
          onChange={month => this.countChage({ ...noDays, Year: year, Month: month })}
        />
        <DateRangePicker
          key={`${Year} ${Month}`}
          start={parseDate(StartDate)}
          end={parseDate(EndDate)}
          startChange={start => this.countChage({ ...noMonth, StartDate: formatDate(start) || undefined })}
          endChange={end => this.countChage({ ...noMonth, EndDate: formatDate(end) || undefined })}
        />
      </div>
    );
  }

  renderOverview(): ReactNode {
    // No chosen type is treated as '', so that the picker and the search for its label compare
    // with the same value.
    const type = this.getState('OrderTypeID') ?? '';
    return (
      <section className="card">
        <h2 className="title">
          工单总览
          <Picker
            options={this.workOrderTypes}
            value={type}
            onConfirm={OrderTypeID => this.countChage({ OrderTypeID })}
          >
            <PickerLabel>{this.workOrderTypes.find(({ value }) => value === type)?.label}</PickerLabel>
          </Picker>
        </h2>
        {this.renderFilters()}
        {this.renderPart('countList', counts => (
          <nav className="counts">
            {counts.map(entry => (
              <Tap
                key={entry.Status}
                className={entry.Count ? '' : 'none'}
                onClick={() => this.openCounted(entry)}
              >
                <strong>{entry.Count}</strong>
                {entry.Status}
              </Tap>
            ))}
          </nav>
        ))}
      </section>
    );
  }

  /**
   * The entries come from the loaded menus, so the user sees what the data grants. Just the entry
   * of workorderMy carries a number; the others pass undefined to the counter.
   */
  renderCommonFunctions(): ReactNode {
    return (
      <section className="card">
        <h2 className="title">常用功能</h2>
        {this.renderPart('menus', menus => (
          <nav className="menu">
            {menus.map(({ text, link }) => (
              <Tap key={link} onClick={() => this.goTo(link)}>
                <Counter of={link === 'workorderMy' ? 'workOrderWaitNum' : undefined}>
                  <Icon svg={icons[link]} className="iconoa" />
                </Counter>
                {text}
              </Tap>
            ))}
          </nav>
        ))}
      </section>
    );
  }

  renderTimeoutOrderItemDetail({ Order: order }: OrderRow): ReactNode {
    // The form can yield summaries for several catalogues; the one whose id is the order's
    // catalogue is shown. Without a match the result is undefined, and the card keeps its title
    // alone.
    const summary = orderTypeSummaries(order.FormXML).find(({ id }) => id === order.CatalogueID);
    return summary?.data.map(({ text, value }) => (
      <p key={text} className="two-lines">
        <span className="soft">{text}：</span>
        {value}
      </p>
    ));
  }

  /**
   * An arrow function because it is handed to `map` by itself, where a method would lose its
   * `this`.
   */
  private renderTimeoutOrderItem = (row: OrderRow): ReactNode => {
    const { ID, CatalogueName, Subject, FlowStateStatus } = row.Order;
    // As long as nobody knows, the order itself says what the user can do.
    const hideBtn = this.getState('isViewPrincipal') === false ? '1' : '';
    // An empty hideBtn counts as absent on the page of the order, which tests the parameter for
    // being non-empty; '1' counts as set.
    return (
      <Tap key={ID} className="summary" onClick={() => this.goTo(`workorderDetail/${ID}?hideBtn=${hideBtn}`)}>
        <p className="title">
          <span className="two-lines">
            [{CatalogueName}] {Subject}
          </span>
          <span className={`state-style ${orderStatusClass(FlowStateStatus)}`}>{FlowStateStatus}</span>
        </p>
        {this.renderTimeoutOrderItemDetail(row)}
      </Tap>
    );
  };

  /**
   * The function inside runs with the loaded orders, so the text for an empty list stands for a
   * real answer without orders, not for one that is still awaited.
   */
  renderTimeoutOrder(): ReactNode {
    return (
      <section className="card">
        <h2 className="title">即将超期工单</h2>
        {this.renderPart('timeoutOrders', orders =>
          orders.length ? (
            orders.map(this.renderTimeoutOrderItem)
          ) : (
            <p className="list-footer soft">暂无数据</p>
          ),
        )}
      </section>
    );
  }

  override renderBody(): ReactNode {
    return (
      <>
        {this.renderOverview()}
        {this.renderCommonFunctions()}
        {this.showTimeoutOrder && this.renderTimeoutOrder()}
      </>
    );
  }

  /**
   * The bar is taken from the context and gets the page's own props, with `type` last so that no
   * prop can replace it.
   */
  override renderFooter(): ReactNode {
    return (
      <TabBarContext.Consumer>
        {TabBar => <TabBar {...this.props} type="workorderCenter" />}
      </TabBarContext.Consumer>
    );
  }
}

export const Page = connectPage(WorkorderCenterPage);
