import type { ReactNode } from 'react';
import './RecordHead.css';

interface RecordHeadProps {
  title: ReactNode;
  /** A status label, at the right end of the title. */
  status?: ReactNode;
  children?: ReactNode;
}

/** What stays in view of a record while its tabs change: whose it is, and its facts. */
export const RecordHead = ({ title, status, children }: RecordHeadProps) => (
  <section className="head">
    <h2 className="title">
      <span>{title}</span>
      {status}
    </h2>
    {children}
  </section>
);
