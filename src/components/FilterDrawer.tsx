import filter from '@tabler/icons/outline/filter.svg?raw';
import type { ReactNode } from 'react';
import { Icon } from '@/framework/frame/Icon';
import { NavBar } from '@/framework/frame/NavBar';
import { formatDate, parseDate } from '@/framework/utils/dates';
import { plainNumber } from '@/framework/utils/numbers';
import { DatePicker } from './DatePicker';
import { Foot } from './Foot';
import { Popup } from './Popup';
import './FilterDrawer.css';

interface FilterDrawerProps {
  visible: boolean;
  onClose: () => void;
  onReset: () => void;
  onOk: () => void;
  children: ReactNode;
}

/** What a page can be narrowed to. It counts once "确定" has been tapped. */
export const FilterDrawer = ({ visible, onClose, onReset, onOk, children }: FilterDrawerProps) => (
  <Popup name="筛选" position="right" className="my-drawer drawer-detail" visible={visible} onClose={onClose}>
    <NavBar className="park-nav">筛选</NavBar>
    <div className="container-fill container-scrollable">{children}</div>
    <Foot
      buttons={[
        { text: '重置', onTap: onReset },
        { text: '确定', onTap: onOk, primary: true },
      ]}
    />
  </Popup>
);

/** Opens the drawer, at the right end of a page's header. */
export const FilterButton = ({ onTap }: { onTap: () => void }) => (
  <button type="button" className="header-button" aria-label="筛选" onClick={onTap}>
    <Icon name="shaixuan" svg={filter} />
  </button>
);

export const FilterGroup = ({ title, children }: { title: string; children: ReactNode }) => (
  <section className="sidebar-list">
    <h2 className="title">{title}</h2>
    {children}
  </section>
);

interface TagOption {
  label: string;
  /** Nothing stands for all. */
  value?: unknown;
}

interface FilterTagsProps<O extends TagOption> {
  title: string;
  options?: readonly O[];
  /** The values that are chosen; none stands for all. */
  chosen?: readonly unknown[] | null;
  onTap: (option: O) => void;
  /** Long options, one below the other. */
  isWide?: boolean;
  /** How an option reads, where its label is not all. */
  renderLabel?: (option: O) => ReactNode;
  /** In place of options that are not there: why, and a way to try again. */
  missing?: ReactNode;
}

const isAll = (value: unknown) => value === undefined || value === null;

/** Options side by side. What a tap does is up to the page; see `switchChoice`. */
export const FilterTags = <O extends TagOption>({
  title,
  options,
  chosen,
  onTap,
  isWide,
  renderLabel = ({ label }) => label,
  missing,
}: FilterTagsProps<O>) => (
  <FilterGroup title={title}>
    {options ? (
      <div className={isWide ? 'tag-rows wide' : 'tag-rows'}>
        {options.map(option => {
          const isChosen = isAll(option.value) ? !chosen?.length : !!chosen?.includes(option.value);
          return (
            <button
              key={String(option.value ?? option.label)}
              type="button"
              className={`tag-row ${isChosen ? 'am-tag-active' : 'tag-normal'}`}
              aria-pressed={isChosen}
              onClick={() => onTap(option)}
            >
              {renderLabel(option)}
            </button>
          );
        })}
      </div>
    ) : (
      missing
    )}
  </FilterGroup>
);

/** Where several can be chosen: a tap adds a value or takes it back; the one that stands for all empties the list. */
export function switchChoice<V>(
  chosen: readonly V[] | null | undefined,
  value: V | null | undefined,
): V[] | null {
  if (isAll(value)) return null;
  const others = (chosen ?? []).filter(held => held !== value);
  return others.length === (chosen?.length ?? 0) ? [...others, value as V] : others;
}

interface RangeProps {
  title: string;
  from?: string;
  to?: string;
  onChange: (from: string | undefined, to: string | undefined) => void;
}

/** Days from and to, kept with the first and the last second that they hold. */
export function FilterDates({ title, from, to, onChange }: RangeProps) {
  const [first, last] = [parseDate(from), parseDate(to)];
  const label = (date?: Date) => (
    <button type="button" className={date ? 'sidebar-tag' : 'sidebar-tag placeholder'}>
      {date ? formatDate(date) : '请选择'}
    </button>
  );
  return (
    <FilterGroup title={title}>
      <div className="range">
        <DatePicker
          title="开始时间"
          value={first}
          maxDate={last}
          onConfirm={date => onChange(formatDate(date, 'yyyy-MM-dd 00:00:00'), to)}
          onClear={() => onChange(undefined, to)}
        >
          {label(first)}
        </DatePicker>
        -
        <DatePicker
          title="结束时间"
          value={last}
          minDate={first}
          onConfirm={date => onChange(from, formatDate(date, 'yyyy-MM-dd 23:59:59'))}
          onClear={() => onChange(from, undefined)}
        >
          {label(last)}
        </DatePicker>
      </div>
    </FilterGroup>
  );
}

/** Amounts from and to, as they are typed. */
export function FilterAmounts({ title, from = '', to = '', onChange }: RangeProps) {
  const field = (name: string, value: string, change: (text: string) => void) => (
    <input
      className="sidebar-tag"
      inputMode="decimal"
      placeholder="请输入"
      aria-label={title + name}
      value={value}
      onChange={event => change(plainNumber(event.target.value))}
    />
  );
  return (
    <FilterGroup title={title}>
      <div className="range">
        {field('从', from, text => onChange(text, to))}-{field('到', to, text => onChange(from, text))}
      </div>
    </FilterGroup>
  );
}
