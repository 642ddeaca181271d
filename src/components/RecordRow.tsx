import type { ReactNode } from 'react';
import { classnames } from '@/framework/utils/classnames';
import { Labels } from './Labels';
import { Tap } from './Tap';

export interface RecordLine {
  /** Stands before the value, with a colon. */
  text?: string;
  value?: ReactNode;
  /** A "headline" leads the record; the names in it are strong by themselves. */
  look?: 'strong' | 'soft' | 'headline';
  /** Takes two lines at most, however long it is. */
  isCut?: boolean;
}

interface RecordRowProps {
  mark?: ReactNode;
  lines: readonly RecordLine[];
  /** What it is marked with, side by side below the lines. */
  labels?: readonly ReactNode[];
  /** "card" for one that stands by itself. */
  className?: string;
  onClick?: () => void;
}

/** A record in a list: its round mark, and beside it what it says. */
export const RecordRow = ({ mark, lines, labels, className = '', onClick }: RecordRowProps) => {
  // What can't be opened may hold links of its own.
  const Row = onClick ? Tap : 'div';
  return (
    <Row className={`record ${className}`} onClick={onClick}>
      {mark}
      <div className="lines">
        {lines.map(({ text, value, look, isCut }, index) => (
          <p key={index} className={classnames({ 'two-lines': isCut, headline: look === 'headline' })}>
            {text && <span className="soft">{text}：</span>}
            {look === 'strong' ? (
              <strong>{value}</strong>
            ) : look === 'soft' ? (
              <span className="soft">{value}</span>
            ) : (
              value
            )}
          </p>
        ))}
        {labels && <Labels labels={labels} />}
      </div>
    </Row>
  );
};
