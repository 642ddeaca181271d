import type { ReactNode } from 'react';
import { Letter } from './Letter';
import { Tap } from './Tap';
import './rows.css';

interface PersonRowProps {
  name?: string;
  /** The letter on the mark, when the server gives it. */
  letter?: string;
  /** In place of the letter. */
  mark?: ReactNode;
  /** Stands under the name. */
  note?: string;
  /** Stands at the right: a number to call, for one. */
  extra?: ReactNode;
  onTap?: () => void;
}

/** A person in a list. */
export const PersonRow = ({ name, letter, mark, note, extra, onTap }: PersonRowProps) => (
  <div className="adm-list-item row">
    <div className="adm-list-item-content">
      {mark ?? <Letter name={name} letter={letter} />}
      <Tap className="adm-list-item-content-main lines whole-row" onClick={onTap}>
        <strong>{name}</strong>
        {note && <p className="soft">{note}</p>}
      </Tap>
      {extra}
    </div>
  </div>
);
