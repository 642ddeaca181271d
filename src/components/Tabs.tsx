import { Tabs as KitTabs } from 'antd-mobile';
import { type ReactNode, useLayoutEffect, useRef } from 'react';
import { tapByKey } from './Tap';

interface TabsProps {
  tabs: readonly { key: string | number; title: ReactNode }[];
  open?: string | number;
  onOpen: (key: string) => void;
  className?: string;
}

/** The kit's tabs, in reach of the keyboard as well. */
export function Tabs({ tabs, open, onOpen, className }: TabsProps) {
  const frame = useRef<HTMLDivElement>(null);
  // The kit takes nothing for the very element that is a tab.
  useLayoutEffect(() => {
    for (const tab of frame.current!.querySelectorAll<HTMLElement>('[role=tab]')) tab.tabIndex = 0;
  });
  return (
    <div ref={frame} onKeyDown={tapByKey}>
      <KitTabs className={className} activeKey={open === undefined ? open : String(open)} onChange={onOpen}>
        {tabs.map(({ key, title }) => (
          <KitTabs.Tab key={key} title={title} />
        ))}
      </KitTabs>
    </div>
  );
}
