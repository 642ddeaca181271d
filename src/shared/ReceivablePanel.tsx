import { memo } from 'react';
import { formatChargingMonth } from '@/api/contracts/records';
import { PaymentStatus, paymentStatusLook, type Receivable, type ReceivableItem } from '@/api/fees/records';
import { Term } from '@/components/Fact';
import { ReadOnlyRow } from '@/components/FormRow';
import { Panel } from '@/components/Panel';
import { daysUntil, formatDate } from '@/framework/utils/dates';
import { formatAmount, scaledAmount } from './money';
import './ReceivablePanel.css';

/** How the amounts of a receivable are written, and the month that they are for. */
interface AmountForm {
  title(receivable: Receivable): string;
  amount(value?: number): string;
  month(receivable: Receivable): string;
  /** Stands between what is still to be paid and the days that are left for it. */
  gap: string;
}

const monthDue = ({ FeeDeadlineDate }: Receivable): string => formatDate(FeeDeadlineDate, 'yyyy年MM月');

const amountForms = {
  /** Among those of other subjects: [租金]￥ 262,442.88. */
  full: {
    title: ({ SubjectName, ActualReceivable }) => `[${SubjectName}]￥\u00a0${formatAmount(ActualReceivable)}`,
    amount: value => `${formatAmount(value)}元`,
    month: monthDue,
    gap: ' ',
  },
  /** Under the title of its subject: ￥ 26.24 万元. */
  scaled: {
    title: ({ ActualReceivable }) => `￥\u00a0${scaledAmount(ActualReceivable)}`,
    amount: scaledAmount,
    // What is paid in batches has the number of its batch there.
    month: receivable =>
      receivable.ChargingMonth! < 1000 ? monthDue(receivable) : formatChargingMonth(receivable.ChargingMonth),
    gap: '',
  },
} satisfies Record<string, AmountForm>;

interface ReceivablePanelProps {
  item: ReceivableItem;
  form: keyof typeof amountForms;
}

function Rest({ item: { Receivable: receivable, BillingDate }, form }: ReceivablePanelProps) {
  const { EstimateReceivable = 0, ActualAccount = 0, InvoiceAccount, FeeDeadlineDate } = receivable;
  const { amount, month, gap }: AmountForm = amountForms[form];
  const isPaid = receivable.PaymentStatus === PaymentStatus.Paymented;
  const day = 'yyyy年MM月dd日';
  return (
    <>
      <ReadOnlyRow label="收款月份">{month(receivable)}</ReadOnlyRow>
      <ReadOnlyRow label="应收金额">{amount(EstimateReceivable)}</ReadOnlyRow>
      <ReadOnlyRow label="实收金额">{amount(ActualAccount)}</ReadOnlyRow>
      {!isPaid && (
        <ReadOnlyRow label="未付金额">
          <span className="color-red">
            {amount(EstimateReceivable - ActualAccount)}
            {FeeDeadlineDate && `${gap}（${daysUntil(FeeDeadlineDate)}天）`}
          </span>
        </ReadOnlyRow>
      )}
      <ReadOnlyRow label="开票金额">{amount(InvoiceAccount)}</ReadOnlyRow>
      <ReadOnlyRow label="付费截止日期">{formatDate(FeeDeadlineDate, day)}</ReadOnlyRow>
      {isPaid && <ReadOnlyRow label="到账日期">{formatDate(BillingDate, day)}</ReadOnlyRow>}
    </>
  );
}

/** How much is owed, for when, and whether it has been paid; a tap shows the rest. A page may hold hundreds of them. */
export const ReceivablePanel = memo(function ReceivablePanel({ item, form }: ReceivablePanelProps) {
  const { Receivable: receivable } = item;
  const look = paymentStatusLook(receivable.PaymentStatus);
  return (
    <Panel
      className="receivable"
      isClosed
      title={
        <span className="lines">
          <strong>{amountForms[form].title(receivable)}</strong>
          {receivable.StartDate && (
            <Term className="soft" start={receivable.StartDate} end={receivable.EndDate} />
          )}
        </span>
      }
      extra={look && <span className={`state-style ${look.className}`}>{look.text}</span>}
    >
      <Rest item={item} form={form} />
    </Panel>
  );
});
