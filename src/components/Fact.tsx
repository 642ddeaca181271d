import calendar from '@tabler/icons/outline/calendar.svg?raw';
import type { ReactNode } from 'react';
import { Icon } from '@/framework/frame/Icon';
import { type DateValue, formatDate } from '@/framework/utils/dates';
import './Fact.css';

interface FactProps {
  icon: string;
  /** Takes one line, however long it is. */
  isCut?: boolean;
  className?: string;
  children?: ReactNode;
}

/** Something about a record, after the icon that says what it is. */
export const Fact = ({ icon, isCut, className = '', children }: FactProps) => (
  <span className={`fact ${className}`}>
    <Icon svg={icon} />
    <span className={isCut ? 'ellipsis' : undefined}>{children}</span>
  </span>
);

interface DaysProps {
  start: DateValue;
  end: DateValue;
}

/** From when until when. A line ends between the days only. */
export const Days = ({ start, end }: DaysProps) => (
  <span className="days">
    <span>{formatDate(start)} ~</span> <span>{formatDate(end)}</span>
  </span>
);

interface TermProps extends DaysProps, Pick<FactProps, 'className' | 'children'> {}

/** From when until when, after its icon; what follows stands in the same line. */
export const Term = ({ start, end, className, children }: TermProps) => (
  <Fact icon={calendar} className={`term ${className ?? ''}`}>
    <Days start={start} end={end} />
    {children}
  </Fact>
);
