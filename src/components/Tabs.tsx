import { Tabs as KitTabs } from 'antd-mobile';
import { type MouseEvent, type ReactNode, useLayoutEffect, useRef } from 'react';
import { tapByKey } from './Tap';

interface TabsProps {
  tabs: readonly { key: string | number; title: ReactNode }[];
  /** The first, unless another is named; null for none. */
  open?: string | number | null;
  onOpen: (key: string) => void;
  /** A tap on the tab that is open. */
  onAgain?: () => void;
  className?: string;
}

/** The kit's tabs, in reach of the keyboard as well. */
export function Tabs({ tabs, open, onOpen, onAgain, className }: TabsProps) {
  const frame = useRef<HTMLDivElement>(null);
  // The kit takes nothing for the very element that is a tab.
  useLayoutEffect(() => {
    for (const tab of frame.current!.querySelectorAll<HTMLElement>('[role=tab]')) tab.tabIndex = 0;
  });
  const tap = ({ target }: MouseEvent) => {
    if ((target as Element).closest('[role=tab][aria-selected=true]')) onAgain?.();
  };
  return (
    <div ref={frame} onKeyDown={tapByKey} onClick={tap}>
      <KitTabs
        className={className}
        activeKey={open === undefined ? open : String(open ?? '')}
        onChange={onOpen}
      >
        {tabs.map(({ key, title }) => (
          <KitTabs.Tab key={key} title={title} />
        ))}
      </KitTabs>
    </div>
  );
}
