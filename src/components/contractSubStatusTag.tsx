import type { ReactNode } from 'react';
import { ContractStatus } from '@/api/contracts/records';

const tags: Record<number, [text: string, className: string] | undefined> = {
  [ContractStatus.RUNNING]: ['执行中', 'green2'],
  [ContractStatus.WAITTING]: ['待确认', 'orange1'],
  [ContractStatus.BACK]: ['退回', 'red1'],
  [ContractStatus.MEMORY]: ['暂存', 'gray9'],
  [ContractStatus.CHECKOUT]: ['退房中', 'orange1'],
  [ContractStatus.RELET]: ['已续租', 'green2'],
  [ContractStatus.SURRENDER]: ['已退租', 'green2'],
};

/** Leads the name of the tenant; nothing for a contract that is over without him. */
export function contractSubStatusTag(status: ContractStatus): ReactNode {
  const [text, className] = tags[status] ?? [];
  return text && <span className={className}>[ {text} ]</span>;
}
