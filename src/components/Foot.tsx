import type { ReactNode } from 'react';
import { Icon } from '@/framework/frame/Icon';

export interface FootButton {
  text: string;
  /** A drawing before the text, and what both together say. */
  icon?: { svg: string; label: string };
  onTap: () => unknown;
  /** The one that goes on. */
  primary?: boolean;
  /** Takes twice the room, for a long text. */
  wide?: boolean;
  disabled?: boolean;
}

interface FootProps {
  buttons: readonly FootButton[];
  /** Why a button is pale. */
  reason?: ReactNode;
}

/** The buttons at the bottom of a page, within reach of the thumb. */
export const Foot = ({ buttons, reason }: FootProps) => (
  <>
    {reason && <p className="foot-reason">{reason}</p>}
    <footer className="foot flex-collapse">
      {buttons.map(({ text, icon, onTap, primary, wide, disabled }) => (
        <button
          key={text}
          type="button"
          className={`adm-button adm-button-block ${primary ? 'adm-button-primary' : ''} ${wide ? 'wide' : ''}`}
          disabled={disabled}
          aria-label={icon?.label}
          onClick={() => void onTap()}
        >
          {icon && (
            <>
              <Icon svg={icon.svg} />{' '}
            </>
          )}
          {text}
        </button>
      ))}
    </footer>
  </>
);
