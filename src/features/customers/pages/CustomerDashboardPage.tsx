/*
 * Draws a customer's main facts above a grid of entries that lead to the other pages. On mount it
 * loads the detail by the ID from the route, and nothing is drawn before that arrives, since the
 * heading and the name both read it. The grid comes from a fixed table, and each of its sections
 * names the state field that holds its counts. Those counts decide an entry's badge and whether it
 * is greyed.
 */
import { Badge } from 'antd-mobile';
import type { CSSProperties, ReactNode } from 'react';
import { Figures } from '@/components/Figures';
import { Labels } from '@/components/Labels';
import { RecordHead } from '@/components/RecordHead';
import { Tap } from '@/components/Tap';
import { connectPage } from '@/framework/connectPage';
import { Icon } from '@/framework/frame/Icon';
import { pathPart } from '@/framework/routing';
import { formatDate } from '@/framework/utils/dates';
import { formatAmount, readAmount } from '@/shared/money';
import { ModelPage } from '@/shared/pages/ModelPage';
import { type DashboardGridItem, dashboard } from '../dashboard';
import { type CustomerDetailState, customerDetail } from '../models/customerDetail';
import './CustomerDashboardPage.css';

/**
 * Stands in for an empty string as well as for a missing value, because the figures use || and not
 * ??.
 */
const none = '暂无';

/** How an enterprise is doing, at a glance, and the ways to all that is known about it. */
export class CustomerDashboardPage extends ModelPage<CustomerDetailState> {
  static override namespace = customerDetail.namespace;
  static ownState = [];
  override headerContent = '客户详情';
  override needs = ['detail'] as const;
  /**
   * Read once, when the page is constructed, so another customer needs a new instance of the page.
   */
  private readonly customerID: string = this.props.match?.params.customerID;

  override componentDidMount(): void {
    void this.dispatch(customerDetail.initPage({ ID: this.customerID }));
  }

  /**
   * May be used only once the detail is loaded. The name on the detail itself wins over the one
   * inside Customer, and an empty string is the last resort.
   */
  private get customerName(): string {
    const { CustomerName, Customer } = this.getState('detail')!;
    return CustomerName ?? Customer?.CustomerName ?? '';
  }

  private open = ({ route, type }: DashboardGridItem): void => {
    const { customerID, customerName } = this;
    const name = encodeURIComponent(customerName);
    if (route !== 'interviewDetail') {
      // The comparison with undefined keeps a type of 0. For customer 15, type 2 gives '15/2' and
      // no type gives '15'.
      const place = type === undefined ? customerID : `${customerID}/${type}`;
      this.goTo(`${route}/${place}?CustomerName=${name}`);
    } else if (this.props.match?.url.includes('interviewDetail')) {
      // The visits are the page below.
      this.goBack();
    } else {
      // Here the name is a segment of the path and not a query parameter, so it goes through
      // pathPart instead of the plain encoding used above.
      this.goTo(`interviewDetail/${customerID}/${pathPart(customerName)}`);
    }
  };

  private renderHead(): ReactNode {
    const { Customer, Company } = this.getState('detail')!;
    // A capital that reads as 0 is shown as 暂无, just like a missing one.
    const capital = readAmount(Company?.RegisteredCapital);
    return (
      <RecordHead title={this.customerName}>
        {Customer?.Identifying && <Labels labels={Customer.Identifying.split(',')} />}
        <p>
          <span className="soft">地址：</span>
          {Customer?.ParkName} {Customer?.ParkProjectName}
        </p>
        <Figures
          figures={[
            { label: '法定代表人', value: Company?.LegalPerson || none },
            { label: '注册资金', value: capital ? `${formatAmount(capital, false)}万` : none },
            { label: '成立时间', value: formatDate(Company?.RegistDate) || none },
          ]}
        />
      </RecordHead>
    );
  }

  /** Grey is what is known to be empty. Where nothing has been counted, there may be something. */
  private renderItem(item: DashboardGridItem, counts?: readonly number[]): ReactNode {
    const { text, icon, route, value, info } = item;
    // The entry's value is a position in its section's counts. With counts [3, 0], value 0 gives a
    // badge of 3 and value 1 gives 0. An entry without a value, or counts that have not arrived,
    // leave it undefined.
    const count = value === undefined ? undefined : counts?.[value];
    // The strict comparison keeps an undefined count from being greyed, and an entry with info is
    // never greyed. Grey changes only the look, as the entry can still be tapped. The arrearage
    // entry can turn grey too, but its count is never shown as a badge.
    const isEmpty = !info && count === 0;
    return (
      <Tap key={text} className={isEmpty ? 'none' : undefined} onClick={() => this.open(item)}>
        <Badge content={count && route !== 'arrearage' ? count : null}>
          <Icon svg={icon} className="iconoa" />
        </Badge>
        {text}
      </Tap>
    );
  }

  override renderBody(): ReactNode {
    // Guards renderHead and customerName, which both assert that the detail is there.
    if (!this.getState('detail')) return null;
    return (
      <>
        {this.renderHead()}
        <div className="grids">
          {dashboard.map(({ title, counts, columns, items }) => (
            <section key={title} className={columns ? 'card share' : 'card'}>
              <h2 className="title">{title}</h2>
              <nav className="entries" aria-label={title} style={{ '--columns': columns } as CSSProperties}>
                {items.map(item => this.renderItem(item, this.getState(counts)))}
              </nav>
            </section>
          ))}
        </div>
      </>
    );
  }
}

export const Page = connectPage(CustomerDashboardPage);
