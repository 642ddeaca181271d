import type { ReactNode } from 'react';
import './Figures.css';

interface Figure {
  label: string;
  value: ReactNode;
  /** Money that is still to come in. */
  isOwed?: boolean;
}

/** Figures side by side, each over its name: in a page's head or foot, or on a card. */
export const Figures = ({ figures }: { figures: readonly Figure[] }) => (
  <div className="figures">
    {figures.map(({ label, value, isOwed }) => (
      <p key={label} className={isOwed ? 'color-red' : undefined}>
        <b>{value}</b>
        {label}
      </p>
    ))}
  </div>
);
