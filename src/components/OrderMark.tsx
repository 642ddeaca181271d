import type { ReactNode } from 'react';
import { OrderOverStatus } from '@/api/workorder/records';

const warnings: Record<number, [className: string, text: string] | undefined> = {
  [OrderOverStatus.WillTimeout]: ['soon', '即将超期'],
  [OrderOverStatus.Timeout]: ['overdue', '工单超期'],
};

interface OrderMarkProps {
  /** Two characters of it are shown, unless an icon takes their place. */
  kind?: string;
  children?: ReactNode;
  overStatus?: number;
}

/** The round mark at the left of a record: its kind, and whether its time runs out. */
export function OrderMark({ kind, children, overStatus = OrderOverStatus.Normal }: OrderMarkProps) {
  const [className = '', text] = warnings[overStatus] ?? [];
  return (
    <span className={`mark ${className}`}>
      {children ?? kind?.slice(0, 2)}
      {text && <b>{text}</b>}
    </span>
  );
}
