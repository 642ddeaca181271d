import type { ReactNode } from 'react';
import './ChoiceRow.css';

interface ChoiceRowProps {
  /** One of all rows, or any number of them. */
  type: 'radio' | 'checkbox';
  isChosen: boolean;
  onChoose: () => void;
  disabled?: boolean;
  /** Stands before the text. */
  mark?: ReactNode;
  children: ReactNode;
}

/** A row to be chosen by a tap anywhere on it. */
export const ChoiceRow = ({ type, isChosen, onChoose, disabled, mark, children }: ChoiceRowProps) => (
  <label className="choice">
    {/* Whoever taps the chosen one again has chosen, too: that is no change for a radio button. */}
    <input type={type} checked={isChosen} disabled={disabled} readOnly onClick={onChoose} />
    {mark}
    <span className="two-lines">{children}</span>
  </label>
);
