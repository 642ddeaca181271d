import { Tabs as KitTabs } from 'antd-mobile';
import { type MouseEvent, type ReactNode, useEffect, useEffectEvent, useLayoutEffect, useRef } from 'react';
import { listenForSwipes } from '@/framework/swipe';
import { tapByKey } from './Tap';

interface TabsProps {
  tabs: readonly { key: string | number; title: ReactNode }[];
  /** The first, unless another is named; null for none. */
  open?: string | number | null;
  onOpen: (key: string) => void;
  /** A tap on the tab that is open. */
  onAgain?: () => void;
  /** A swipe over the body of the page turns to the tab beside. */
  hasSwipe?: boolean;
  className?: string;
}

/** A swipe that begins here goes back a page. */
const edge = 40;

/** The kit's tabs, in reach of the keyboard as well. */
export function Tabs({ tabs, open, onOpen, onAgain, hasSwipe, className }: TabsProps) {
  const frame = useRef<HTMLDivElement>(null);
  // The kit has no prop for the tab elements themselves, which the keyboard has to reach.
  useLayoutEffect(() => {
    for (const tab of frame.current!.querySelectorAll<HTMLElement>('[role=tab]')) tab.tabIndex = 0;
  });
  const turn = useEffectEvent((way: -1 | 1) => {
    const at = tabs.findIndex(({ key }) => String(key) === String(open));
    const next = tabs[Math.max(at, 0) - way];
    if (next) onOpen(String(next.key));
  });
  useEffect(() => {
    const body = hasSwipe && frame.current!.closest('.view')?.querySelector('main');
    if (!body) return undefined;
    // Some browsers would leave the page for a swipe to the right.
    body.style.touchAction = 'pan-y pinch-zoom';
    return listenForSwipes(body, x => x > edge, turn);
  }, [hasSwipe]);
  const tap = ({ target }: MouseEvent) => {
    if ((target as Element).closest('[role=tab][aria-selected=true]')) onAgain?.();
  };
  return (
    <div ref={frame} className="tabs" onKeyDown={tapByKey} onClick={tap}>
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
