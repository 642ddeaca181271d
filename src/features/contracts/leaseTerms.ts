import { PayMonth } from '@/api/contracts/records';

/** A number of months stands between blanks, but a 0 and what is missing have none. */
const months = (count: number | undefined, whole: string): string => {
  if (count === PayMonth.AllPeriod) return ` ${whole} `;
  return count ? ` ${count} ` : String(count ?? '');
};

/** How a lease is paid: "[ 押 3 付 6 ]". Subjects with cycles of their own have none in common. */
export const leaseTerms = (
  { DepositMonth, PayMonth: cycle }: { DepositMonth?: number; PayMonth?: number },
  hasOneCycle: boolean,
): string => `[ 押${months(DepositMonth, '自定义')}${hasOneCycle ? `付${months(cycle, '整周期')}` : ''}]`;
