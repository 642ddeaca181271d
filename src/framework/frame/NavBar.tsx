import chevronLeft from '@tabler/icons/outline/chevron-left.svg?raw';
import type { ReactNode } from 'react';
import { Icon } from './Icon';

interface NavBarProps {
  back?: boolean;
  left?: ReactNode;
  right?: ReactNode;
  onBack?: () => void;
  className?: string;
  children?: ReactNode;
}

/** The bar at the top of a page. A tap anywhere on its left side goes back. */
export function NavBar({ back, left, right, onBack, className = '', children }: NavBarProps) {
  return (
    <header className={`adm-nav-bar ${className}`}>
      <div className="adm-nav-bar-left" onClick={() => onBack?.()}>
        {back && (
          <button type="button" className="adm-nav-bar-back" aria-label="返回">
            <Icon svg={chevronLeft} />
          </button>
        )}
        {left}
      </div>
      <h1 className="adm-nav-bar-title">{children}</h1>
      <div className="adm-nav-bar-right">{right}</div>
    </header>
  );
}
