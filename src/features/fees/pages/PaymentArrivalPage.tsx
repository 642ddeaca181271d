/*
 * Shows one payment: its amount, date and payee in the header, and below it a card for each fee
 * that it went to. A single request fills Bill, and both parts are drawn from it. Amounts on the
 * cards go through plain(), which rounds to cents and turns NaN into 0.00; a tiny negative rest
 * such as -0.001 also comes out as 0.00, not -0.00.
 */
import type { ReactNode } from 'react';
import type { ReceivableProcess } from '@/api/fees/records';
import { Days } from '@/components/Fact';
import { Figures } from '@/components/Figures';
import { RecordHead } from '@/components/RecordHead';
import { connectPage } from '@/framework/connectPage';
import { NoData } from '@/framework/frame/NoData';
import { formatDate } from '@/framework/utils/dates';
import { CommonDetailPage } from '@/shared/pages/CommonDetailPage';
import { type AccountDetailState, accountDetail } from '../models/accountDetail';

/** With two decimals, and nothing else. */
const plain = (amount = 0): string => (Math.round(amount * 100) / 100 || 0).toFixed(2);

/**
 * Missing amounts count as 0, so that the open rest can be worked out: 300 due with 120 settled
 * shows 180.00. The period is left out when there is no start date.
 */
const Fee = ({
  SubjectName,
  StartDate,
  EndDate,
  ActualReceivable = 0,
  ActualAccount = 0,
  Amount,
}: ReceivableProcess) => (
  <section className="card">
    <h2 className="title loose">
      {SubjectName}
      {StartDate && (
        <span className="soft">
          <Days start={StartDate} end={EndDate} />
        </span>
      )}
    </h2>
    <Figures
      figures={[
        { label: '应收', value: plain(ActualReceivable) },
        { label: '已收', value: plain(ActualAccount) },
        { label: '未收', value: plain(ActualReceivable - ActualAccount) },
        { label: '本期', value: plain(Amount) },
      ]}
    />
  </section>
);

/** A payment, and what it has settled. */
export class PaymentArrivalPage extends CommonDetailPage<AccountDetailState> {
  static override namespace = accountDetail.namespace;
  override headerContent = '到账详情';
  override needs = ['Bill'] as const;

  override componentDidMount(): void {
    void this.dispatch(accountDetail.getBill(this.id!));
  }

  override renderHeadBody(): ReactNode {
    const bill = this.getState('Bill');
    // The header has nothing to show before the payment arrives; bill.Billing below relies on this
    // check.
    if (!bill) return null;
    const { PaymentMethodDesc, CustomerName, RoomFullNames, BillingAmount, BillingDate, ChargeUnit } =
      bill.Billing;
    // The contract is taken from the first fee. A payment without fees leaves that value
    // undefined, and the line keeps only its label.
    const facts: { label: string; value?: ReactNode; className?: string }[] = [
      { label: '关联合同编号', value: bill.ReceivableProcessList?.[0]?.ReceivableBindTableTitle },
      { label: '物业位置', value: RoomFullNames, className: 'long' },
      { label: '到账金额', value: <span className="orange1">{BillingAmount} 元</span> },
      { label: '到账日期', value: formatDate(BillingDate) },
      { label: '收款单位', value: ChargeUnit },
    ];
    // The brackets come only with a payment method, as in "[现金] 远禾"; without one the title is the
    // name alone.
    return (
      <RecordHead title={`${PaymentMethodDesc ? `[${PaymentMethodDesc}] ` : ''}${CustomerName ?? ''}`}>
        {facts.map(({ label, value, className }) => (
          <p key={label} className={className}>
            <span className="soft">{label}：</span>
            {value}
          </p>
        ))}
      </RecordHead>
    );
  }

  override renderBody(): ReactNode {
    const bill = this.getState('Bill');
    if (!bill) return null;
    const { ReceivableProcessList: fees = [] } = bill;
    // The position serves as key, which holds as long as the fees stay in the order of the answer.
    return fees.length ? fees.map((fee, index) => <Fee key={index} {...fee} />) : <NoData />;
  }
}

export const Page = connectPage(PaymentArrivalPage);
