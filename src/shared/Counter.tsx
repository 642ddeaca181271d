import type { ReactNode } from 'react';
import { CountBadge } from '@/components/CountBadge';
import { type Counts, useCount } from './counters';

/** Shows how much waits behind something, and follows the count by itself. */
export const Counter = ({ of, children }: { of?: keyof Counts; children: ReactNode }) => (
  <CountBadge num={useCount(of)}>{children}</CountBadge>
);
