import type { ReactNode } from 'react';
import { Letter } from './Letter';
import './PersonHead.css';

interface PersonHeadProps {
  name?: string;
  letter?: string;
  /** In place of the letter. */
  mark?: ReactNode;
  /** How to reach the person. */
  children?: ReactNode;
}

/** Whose page it is. */
export const PersonHead = ({ name, letter, mark, children }: PersonHeadProps) => (
  <div className="person-head">
    {mark ?? <Letter name={name} letter={letter} />}
    {name}
    {children && <div className="person-actions">{children}</div>}
  </div>
);
