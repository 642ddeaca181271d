/*
 * Draws the home entries a user has as a grid of cells, and folds a long list behind a cell that
 * opens and closes it. It holds no state: isExpanded comes from outside, and taps are handed back
 * through onExpand and onOpen.
 */
import layoutGrid from '@tabler/icons/outline/layout-grid.svg?raw';
import layoutGridRemove from '@tabler/icons/outline/layout-grid-remove.svg?raw';
import { Tap } from '@/components/Tap';
import { Icon } from '@/framework/frame/Icon';
import { Counter } from '@/shared/Counter';
import type { Counts } from '@/shared/counters';
import { HomeMenu, homeMenu, type MenuEntry } from '../menu';

/** More entries than this stand behind "更多". */
const room = 8;

interface CellProps extends Pick<MenuEntry, 'title' | 'icon' | 'svg'> {
  count?: keyof Counts;
  onTap: () => void;
}

const Cell = ({ title, icon, svg, count, onTap }: CellProps) => (
  <Tap onClick={onTap}>
    <Counter of={count}>
      <Icon className={`iconoa ${icon}`} svg={svg} />
    </Counter>
    {title}
  </Tap>
);

interface MenuGridProps {
  menus: HomeMenu[];
  isExpanded?: boolean;
  onExpand: (isExpanded: boolean) => void;
  onOpen: (entry: MenuEntry) => void;
}

export function MenuGrid({ menus, isExpanded, onExpand, onOpen }: MenuGridProps) {
  const hasMore = menus.length > room;
  // Filtering homeMenu keeps its order, whatever the order in menus, and drops values it does not
  // know.
  const shown = homeMenu.filter(({ value }) => menus.includes(value));
  // Folded, one place goes to the 更多 cell: of 10 entries 7 show, making 8 cells. Exactly 8 entries
  // show whole, without that cell, and 10 unfolded entries make 11 cells.
  return (
    <nav className="menu">
      {shown.slice(0, hasMore && !isExpanded ? room - 1 : undefined).map(entry => (
        <Cell
          key={entry.value}
          {...entry}
          count={entry.value === HomeMenu.process ? 'processWaitNum' : undefined}
          onTap={() => onOpen(entry)}
        />
      ))}
      {hasMore &&
        (isExpanded ? (
          <Cell
            title="收起更多"
            icon="iconqc iconqc-shouqi1"
            svg={layoutGridRemove}
            onTap={() => onExpand(false)}
          />
        ) : (
          <Cell title="更多" icon="icon-oamore" svg={layoutGrid} onTap={() => onExpand(true)} />
        ))}
    </nav>
  );
}
