/*
 * Lists a customer's payments in three levels: a card for each group of rooms, a closed panel for
 * each payment, and a row for each fee that the payment covered. One load on mount fills both the
 * groups and their total. The total, not the number of groups, decides whether the empty notice is
 * shown.
 */
import type { ReactNode } from 'react';
import { ReadOnlyRow } from '@/components/FormRow';
import { Panel } from '@/components/Panel';
import { connectPage } from '@/framework/connectPage';
import { NoData } from '@/framework/frame/NoData';
import { formatDate } from '@/framework/utils/dates';
import { formatAmount } from '@/shared/money';
import { type ReceivedState, receivedData } from '../models/customerFees';
import { CustomerPage } from './CustomerPage';

/** What the customer has paid, by the rooms that it was for. */
export class CustomerArrivalsPage extends CustomerPage<ReceivedState> {
  static override namespace = receivedData.namespace;
  override needs = ['receivedData'] as const;

  override componentDidMount(): void {
    const { customerID: CustomerID } = this;
    // The codes and flags are fixed; only the customer differs between calls. The promise is not
    // awaited, as the page redraws from the state.
    void this.dispatch(
      receivedData.initPage({ CustomerID, NoSubjectCode: 105, NeedCheckRole: true, Status: 999 }),
    );
  }

  override renderBody(): ReactNode {
    const groups = this.getState('receivedData');
    // Missing groups mean that the answer is not in yet, so the page stays blank. Testing the
    // total first would show the empty notice while the load is still running.
    if (!groups) return null;
    const total = this.getState('total');
    if (!total) return <NoData />;
    // The heading gives the total from the state, which need not equal the number of cards. Groups
    // and fee rows use their position as key, which suits lists that are only shown; payments use
    // their ID. A group without Billings still gets its card, and a fee without a StartDate leaves
    // out the whole period.
    return (
      <>
        <h2 className="group-title">合同账单-到账({total})</h2>
        {groups.map(({ RoomFullNames, Billings = [] }, index) => (
          <section key={index} className="card">
            <h3 className="title">{RoomFullNames}</h3>
            {Billings.map(({ Billing: billing, ReceivableProcessList = [] }) => (
              <Panel
                key={billing.ID}
                isClosed
                name="arrivals"
                title={
                  <span className="lines">
                    [{billing.PaymentMethodDesc}] ￥&nbsp;{formatAmount(billing.BillingAmount)}
                  </span>
                }
                extra={<span className="soft">{formatDate(billing.BillingDate)}</span>}
              >
                {ReceivableProcessList.map(({ SubjectName, StartDate, EndDate, Amount }, row) => (
                  <ReadOnlyRow key={row} label={SubjectName}>
                    ￥&nbsp;{formatAmount(Amount)}
                    {StartDate && (
                      <div className="soft">
                        <span className="phrase">（{formatDate(StartDate)} -</span>{' '}
                        <span className="phrase">{formatDate(EndDate)}</span>）
                      </div>
                    )}
                  </ReadOnlyRow>
                ))}
              </Panel>
            ))}
          </section>
        ))}
      </>
    );
  }
}

export const Page = connectPage(CustomerArrivalsPage);
