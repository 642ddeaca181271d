/*
 * Draws a list row that is one single tap target, from the optional icon to the closing arrow. It
 * keeps no state and knows no destination: where a tap leads is up to `onTap`.
 */
import chevronRight from '@tabler/icons/outline/chevron-right.svg?raw';
import type { ReactNode } from 'react';
import { Icon } from '@/framework/frame/Icon';
import { Tap } from './Tap';
import './rows.css';

interface LinkRowProps {
  icon?: ReactNode;
  /** Stands at the right, before the arrow. */
  extra?: ReactNode;
  /**
   * Runs for a tap anywhere in the row, `icon` and `extra` included, unless they stop the click
   * themselves.
   */
  onTap: () => void;
  children: ReactNode;
}

/** A row that leads somewhere. */
export const LinkRow = ({ icon, extra, onTap, children }: LinkRowProps) => (
  <Tap className="adm-list-item row" onClick={onTap}>
    <div className="adm-list-item-content">
      {icon}
      <div className="adm-list-item-content-main">{children}</div>
      {extra && <div className="adm-list-item-content-extra soft">{extra}</div>}
      <Icon svg={chevronRight} className="adm-list-item-content-arrow" />
    </div>
  </Tap>
);
