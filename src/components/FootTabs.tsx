/*
 * Draws a bar of buttons, one for each tab, and reports a tap through onOpen. It keeps no state:
 * the bar changes only when the caller passes another open value.
 */
import { Icon } from '@/framework/frame/Icon';
import { markAround } from '@/framework/markAround';
import './FootTabs.css';

interface FootTabsProps<V> {
  tabs: readonly { title: string; value: V; svg?: string }[];
  open: V;
  onOpen: (value: V) => void;
}

/**
 * Made once, outside the component, so React sees the same ref at each render and doesn't detach
 * and attach it again.
 */
const standInPage = markAround('.container-page', 'data-foot-tabs');

/** The parts of a page, at its foot. */
export const FootTabs = <V extends string | number>({ tabs, open, onOpen }: FootTabsProps<V>) => (
  <nav className="tabbar foot-tabs" ref={standInPage}>
    {tabs.map(({ title, value, svg }) => (
      <button
        key={value}
        type="button"
        className={`tabbar-item ${value === open ? 'active' : ''}`}
        aria-current={value === open ? 'page' : undefined}
        onClick={() => onOpen(value)}
      >
        {svg && <Icon svg={svg} />}
        {title}
      </button>
    ))}
  </nav>
);
