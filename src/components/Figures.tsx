import type { ReactNode } from 'react';
import { Tap } from './Tap';
import './Figures.css';

interface Figure {
  label: string;
  value: ReactNode;
  /** Money that is still to come in. */
  isOwed?: boolean;
  /** Leads to what it counts. */
  onTap?: () => void;
}

/** Figures side by side, each over its name: in a page's head or foot, or on a card. */
export const Figures = ({ figures }: { figures: readonly Figure[] }) => (
  <div className="figures">
    {figures.map(({ label, value, isOwed, onTap }) => (
      <p key={label} className={isOwed ? 'color-red' : undefined}>
        {onTap ? (
          <Tap onClick={onTap}>
            <b>{value}</b>
            {label}
          </Tap>
        ) : (
          <>
            <b>{value}</b>
            {label}
          </>
        )}
      </p>
    ))}
  </div>
);
