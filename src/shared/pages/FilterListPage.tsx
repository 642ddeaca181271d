import { SearchBar } from 'antd-mobile';
import { Fragment, isValidElement, type ReactElement, type ReactNode } from 'react';
import {
  FilterAmounts,
  FilterButton,
  FilterDates,
  FilterDrawer,
  FilterGroup,
  FilterTags,
  switchChoice,
} from '@/components/FilterDrawer';
import type { ComponentProps } from '@/framework/ComponentBase';
import { listenForSwipes } from '@/framework/swipe';
import { toast } from '@/framework/toast';
import { isPlainNumber } from '@/framework/utils/numbers';
import type { FieldValue, TagClass } from './formFields';
import { SearchListPage } from './SearchListPage';

const edge = 24;

interface DrawerState {
  isOpenDrawer?: boolean;
}

interface FilterOption {
  label: string;
  value?: FieldValue;
  [more: string]: FieldValue;
}

/** Options, shown side by side. */
interface TagFilter<N extends string = string> {
  title: string;
  /** The entry of the model's state that holds the chosen value. */
  attr: N;
  /** Several can be chosen; the entry holds their values as a list. */
  several?: boolean;
  /** The entry that holds the options: a tag class loaded with `getTags`, for one. */
  code?: N | TagClass;
  dataSource?: readonly FilterOption[];
  /** Runs before a choice is stored, and may add to `change` what else it changes. */
  onClick?: (isSelected: boolean, option: FilterOption, change: Record<string, unknown>) => void;
}

/** Opens a picker of the page, which writes the value. */
interface ClickFilter<N extends string = string> {
  title: string;
  attr: N;
  /** The entry of the model's state that a tap sets to true. */
  openAttr: N;
}

interface SearchFilter<N extends string = string> {
  placeholder?: string;
  attr?: N;
}

/** From and to, each in an entry of its own. */
interface RangeFilter<N extends string = string> {
  title: string;
  from: N;
  to: N;
}

/** What stands in the drawer. `N` are the names that the page's state has: `FilterEntry<keyof BillsState>`. */
export type FilterEntry<N extends string = string> =
  | ({ type?: 'tags' } & TagFilter<N>)
  | ({ type: 'click' } & ClickFilter<N>)
  | ({ type: 'search' } & SearchFilter<N>)
  | ({ type: 'dates' | 'amounts' } & RangeFilter<N>)
  | ReactElement
  | false
  | null
  | undefined;

/**
 * A list with a drawer of filters. What is chosen there counts from the next request on, which "确定" sends at once.
 *
 *     override getFilters(): FilterEntry<keyof OrderListState>[] {
 *       return [
 *         { type: 'search', attr: 'CustomKey', placeholder: '提单人 | 工单编号' },
 *         { title: '报修类型', attr: 'RepairType', code: 'TICKET/baoxlx' },
 *         { type: 'click', title: '租户名称', attr: 'CustomerName', openAttr: 'openCompany' },
 *         { type: 'dates', title: '签订日期', from: 'minSignDate', to: 'maxSignDate' },
 *       ];
 *     }
 */
export abstract class FilterListPage<
  S extends object = Record<string, unknown>,
  P = {},
  O = {},
> extends SearchListPage<S & DrawerState, P, O> {
  override bodyClass = 'gray-bg container-no-white';
  /** What "重置" stores: every filter with its first value, or without one. */
  sliderResetData: Record<string, unknown> = {};

  getFilters(): readonly FilterEntry<keyof S & string>[] {
    return [];
  }

  constructor(props: P & ComponentProps<S>) {
    super(props as ConstructorParameters<typeof SearchListPage<S & DrawerState, P, O>>[0]);
    const { refScroll } = this;
    this.refScroll = element => {
      refScroll(element);
      // As the drawer itself: from the right edge.
      const isAtEdge = (x: number) => x > window.innerWidth - edge;
      if (element) listenForSwipes(element, isAtEdge, way => way === -1 && this.openDrawer());
    };
  }

  /** The next visit doesn't begin with an open drawer. */
  override componentWillUnmount(): void {
    super.componentWillUnmount();
    this.colseDrawer();
  }

  openDrawer(): void {
    this.inputAt({ isOpenDrawer: true });
  }

  /** What was typed in place of an amount goes with the drawer: the next request would take it along. */
  colseDrawer = (): void => {
    const dropped = this.wrongAmounts.map(({ attr }) => [attr, undefined]);
    this.inputAt({ isOpenDrawer: false, ...Object.fromEntries(dropped) });
  };

  private get wrongAmounts(): { title: string; attr: string }[] {
    return this.getFilters().flatMap(entry => {
      if (!entry || isValidElement(entry) || entry.type !== 'amounts') return [];
      const { title, from, to } = entry;
      const isWrong = (attr: string) => !isPlainNumber(String(this.valueAt(attr) || 0));
      return [from, to].filter(isWrong).map(attr => ({ title, attr }));
    });
  }

  sidebarOk(): void {
    const [wrong] = this.wrongAmounts;
    if (wrong) {
      toast.fail(`${wrong.title}格式不正确`, 1);
      return;
    }
    void this.inputSearchWithCur();
    this.colseDrawer();
  }

  sidebarReset(): void {
    this.inputAt(this.sliderResetData);
  }

  private valueAt(attr: string): FieldValue {
    return this.stateAt(attr);
  }

  renderSidebarTag({ title, code, dataSource, attr, several, onClick }: TagFilter): ReactNode {
    const options: readonly FilterOption[] | undefined = dataSource ?? (code ? this.valueAt(code) : []);
    const value = this.valueAt(attr) ?? undefined;
    const choose = (option: FilterOption) => {
      const isSelected = several ? !value?.includes(option.value) : value !== option.value;
      const next = several ? switchChoice(value, option.value) : isSelected ? option.value : undefined;
      const change = { [attr]: next };
      onClick?.(isSelected, option, change);
      this.inputAt(change);
    };
    return (
      <FilterTags
        title={title}
        options={options}
        chosen={several || value === undefined ? value : [value]}
        onTap={choose}
        missing={this.renderMissing(code)}
      />
    );
  }

  renderSidebarClickItem({ title, attr, openAttr }: ClickFilter): ReactNode {
    const value = this.valueAt(attr);
    return (
      <FilterGroup title={title}>
        <button type="button" className="sidebar-tag" onClick={() => this.inputAt({ [openAttr]: true })}>
          {value ? (
            <span className="black2">{value}</span>
          ) : (
            <span className="placeholder">请选择{title}</span>
          )}
        </button>
      </FilterGroup>
    );
  }

  private renderRange({ type, title, from, to }: RangeFilter & { type: 'dates' | 'amounts' }): ReactNode {
    const Range = type === 'dates' ? FilterDates : FilterAmounts;
    return (
      <Range
        title={title}
        from={this.valueAt(from)}
        to={this.valueAt(to)}
        onChange={(first, last) => this.inputAt({ [from]: first, [to]: last })}
      />
    );
  }

  renderSidebarSearch({ placeholder, attr = 'Key' }: SearchFilter): ReactNode {
    return (
      <SearchBar
        className="white-search"
        placeholder={placeholder}
        value={this.valueAt(attr) ?? ''}
        onChange={text => this.inputAt({ [attr]: text })}
      />
    );
  }

  renderSidebarBody(): ReactNode {
    return this.getFilters().map(
      (entry, index) => entry && <Fragment key={index}>{this.renderFilter(entry)}</Fragment>,
    );
  }

  private renderFilter(entry: Exclude<FilterEntry, false | null | undefined>): ReactNode {
    if (isValidElement(entry)) return entry;
    const filter = entry as Exclude<typeof entry, ReactElement>;
    switch (filter.type) {
      case 'click':
        return this.renderSidebarClickItem(filter);
      case 'search':
        return this.renderSidebarSearch(filter);
      case 'dates':
      case 'amounts':
        return this.renderRange(filter);
      default:
        return this.renderSidebarTag(filter);
    }
  }

  override renderHeaderRight(): ReactNode {
    return <FilterButton onTap={() => this.openDrawer()} />;
  }

  override render(): ReactNode {
    return (
      <>
        {super.render()}
        <FilterDrawer
          visible={!!this.valueAt('isOpenDrawer')}
          onClose={this.colseDrawer}
          onReset={() => this.sidebarReset()}
          onOk={() => this.sidebarOk()}
        >
          {this.renderSidebarBody()}
        </FilterDrawer>
      </>
    );
  }
}
