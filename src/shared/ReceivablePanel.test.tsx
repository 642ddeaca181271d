/*
 * Mounts the panel under a fixed clock, taps its summary and looks for texts in what is rendered.
 * The receivables all derive from `owed`, so the amounts stay equal while deadline, month and
 * status vary. With 25,000 due and 5,000 received, 20,000 is left, or 2.00 万元 when scaled.
 */
import { expect, test, vi } from 'vitest';
import { PaymentStatus } from '@/api/fees/records';
import { formatDate } from '@/framework/utils/dates';
import { mount } from '../../tests/mount';
import { ReceivablePanel } from './ReceivablePanel';

// Only `Date` is faked, so real timers still run during mounting and clicking.
vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 9, 1, 12) });
const inDays = (days: number) => formatDate(new Date(Date.now() + days * 86_400_000), 'yyyy-MM-dd 00:00:00');

const owed = {
  ID: 1,
  SubjectName: '租金',
  SubjectCode: '101',
  ChargingMonth: 202607,
  EstimateReceivable: 25_000,
  ActualReceivable: 25_000,
  ActualAccount: 5000,
  InvoiceAccount: 8000,
  PaymentStatus: PaymentStatus.Paymenting,
};
/**
 * A month below 1000 counts as a batch number, so 3 makes the scaled form show the month of the
 * deadline.
 */
const sold = { ...owed, ChargingMonth: 3, FeeDeadlineDate: '2026-10-10T00:00:00' };
const paid = { ...sold, PaymentStatus: PaymentStatus.Paymented };

test.each([
  [
    'scaled',
    { ...owed, FeeDeadlineDate: inDays(3) },
    ['收款月份2026年07月', '实收金额5,000.00 元', '未付金额2.00 万元（3天）', '开票金额8,000.00 元'],
  ],
  [
    'full',
    { ...owed, FeeDeadlineDate: inDays(0) },
    ['[租金]￥\u00a025,000.00', '未付金额20,000.00元 （0天）'],
  ],
  ['scaled', { ...owed, FeeDeadlineDate: inDays(-2) }, ['（-2天）']],
  // A batch has no month but that in which it is due.
  ['scaled', sold, ['收款月份2026年10月']],
  ['full', paid, ['已缴清', '到账日期2026年10月08日']],
] as const)('a receivable, %s, says what is owed and for when', async (form, Receivable, texts) => {
  const { host, click } = await mount(
    <ReceivablePanel form={form} item={{ Receivable, BillingDate: '2026-10-08T00:00:00' }} />,
  );
  await click('summary');
  for (const text of texts) expect(host.textContent).toContain(text);
  expect(host.textContent!.includes('未付金额')).toBe(Receivable.PaymentStatus !== PaymentStatus.Paymented);
});
