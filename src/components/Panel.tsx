import chevronDown from '@tabler/icons/outline/chevron-down.svg?raw';
import { type ReactNode, useState } from 'react';
import { Icon } from '@/framework/frame/Icon';
import './Panel.css';

interface PanelProps {
  title: ReactNode;
  /** Stands at the right end of the title. */
  extra?: ReactNode;
  isClosed?: boolean;
  /** Of the panels that share one, a single one is open. */
  name?: string;
  className?: string;
  children: ReactNode;
}

/** One record among several; a tap on its title closes and opens it. What it holds is drawn when it first opens. */
export function Panel({ title, extra, isClosed, name, className = '', children }: PanelProps) {
  const [isTapped, setIsTapped] = useState(false);
  return (
    <details className={`panel mb10 ${className}`} open={!isClosed} name={name}>
      <summary onClick={() => setIsTapped(true)}>
        <Icon svg={chevronDown} />
        {title}
        {extra}
      </summary>
      {(isTapped || !isClosed) && children}
    </details>
  );
}
