import chevronDown from '@tabler/icons/outline/chevron-down.svg?raw';
import type { ReactNode } from 'react';
import { Icon } from '@/framework/frame/Icon';
import './Panel.css';

interface PanelProps {
  title: string;
  /** Stands at the right end of the title. */
  extra?: ReactNode;
  children: ReactNode;
}

/** One record among several; open until a tap on its title closes it. */
export const Panel = ({ title, extra, children }: PanelProps) => (
  <details className="panel mb10" open>
    <summary>
      <Icon svg={chevronDown} />
      {title}
      {extra}
    </summary>
    {children}
  </details>
);
