import type { ReactNode } from 'react';
import { Tap } from './Tap';
import './rows.css';
import './Entry.css';

interface EntryProps {
  mark?: ReactNode;
  title: ReactNode;
  /** Nothing about it is new any more. */
  isRead?: boolean;
  /** The soft line under the title. */
  children?: ReactNode;
  picture?: ReactNode;
  onClick: () => void;
}

/** A message or a notice: a row among others on one card, in a list of the class "row-list". */
export const Entry = ({ mark, title, isRead, children, picture, onClick }: EntryProps) => (
  <Tap className="entry" onClick={onClick}>
    {mark}
    <div className="lines">
      <strong className={isRead ? 'read' : undefined}>{title}</strong>
      <p className="soft">{children}</p>
    </div>
    {picture}
  </Tap>
);
