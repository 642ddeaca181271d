/*
 * Shows the totals of what a customer owes and offers a way to the single debts. On mount it asks
 * for the arrears, and it draws nothing until they are in the state. The bills are a separate
 * state field: the link to them appears only when that list has entries, and where it leads
 * depends on how many there are.
 */
import type { ReactNode } from 'react';
import { DetailSections } from '@/components/DetailSections';
import { connectPage } from '@/framework/connectPage';
import { formatAmount, readAmount } from '@/shared/money';
import { type ArrearageState, arrearageData } from '../models/customerFees';
import { CustomerPage } from './CustomerPage';

/** What the customer owes in all. */
export class CustomerArrearsPage extends CustomerPage<ArrearageState> {
  static override namespace = arrearageData.namespace;
  override needs = ['arrearageData'] as const;

  override componentDidMount(): void {
    void this.dispatch(arrearageData.initPage({ PaymentStatus: -1, CustomerID: this.customerID }));
  }

  /** Several contracts have their bills, one has its receivables. */
  private openBills = (): void => {
    // The assertion holds because the button that calls this is drawn only when bills has a
    // length. Two or more entries open the list, a single one goes straight to its debts, and none
    // does nothing.
    const [first, ...others] = this.getState('bills')!;
    if (others.length) {
      this.open('bill');
    } else if (first) {
      // The name travels in a query string, so it has to be encoded: the & in 'A&B' would
      // otherwise end the parameter. A bill without a ContractID uses 0 in the path.
      const name = encodeURIComponent(this.customerName);
      this.goTo(`oweDetail/${this.customerID}/${first.ContractID ?? 0}?customerName=${name}`);
    }
  };

  override renderBody(): ReactNode {
    const arrears = this.getState('arrearageData');
    // The totals are read straight from the object below, so this must come before them. The total
    // owed turns red only when it reads as something other than zero.
    if (!arrears) return null;
    return (
      <>
        <DetailSections
          sections={[
            {
              title: (
                <>
                  合同账单-欠费
                  {!!this.getState('bills')?.length && (
                    <button type="button" className="link" onClick={this.openBills}>
                      欠费列表
                    </button>
                  )}
                </>
              ),
              data: [
                { label: '欠费天数', value: arrears.Days ?? 0 },
                { label: '累计应收金额', value: formatAmount(arrears.TotalActualReceivable) },
                { label: '累计实收金额', value: formatAmount(arrears.TotalActualAccount) },
                {
                  label: '累计欠费金额',
                  value: (
                    <span className={readAmount(arrears.TotalArrearsAmount) ? 'color-red' : undefined}>
                      {formatAmount(arrears.TotalArrearsAmount)}
                    </span>
                  ),
                },
                { label: '累计开票金额', value: formatAmount(arrears.TotalInvoiceAmount) },
              ],
            },
          ]}
        />
        {this.renderPart('bills', () => null, null)}
      </>
    );
  }
}

export const Page = connectPage(CustomerArrearsPage);
