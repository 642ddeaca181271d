import filter from '@tabler/icons/outline/filter.svg?raw';
import { SearchBar } from 'antd-mobile';
import { Fragment, isValidElement, type ReactElement, type ReactNode } from 'react';
import { Foot } from '@/components/Foot';
import { Popup } from '@/components/Popup';
import type { ComponentProps } from '@/framework/ComponentBase';
import { Icon } from '@/framework/frame/Icon';
import { NavBar } from '@/framework/frame/NavBar';
import { type Finger, fingerAt, swipeSince } from '@/framework/swipe';
import type { FieldValue } from './formFields';
import { SearchListPage } from './SearchListPage';
import './FilterListPage.css';

const edge = 24;

interface DrawerState {
  isOpenDrawer?: boolean;
}

interface FilterOption {
  label: string;
  value?: FieldValue;
  [more: string]: FieldValue;
}

/** One of several options, shown side by side. */
interface TagFilter {
  title: string;
  /** The entry of the model's state that holds the chosen value. */
  attr: string;
  /** The entry that holds the options: a tag class loaded with `getTags`, for one. */
  code?: string;
  dataSource?: readonly FilterOption[];
  /** Runs before a choice is stored, and may add to `change` what else it changes. */
  onClick?: (isSelected: boolean, option: FilterOption, change: Record<string, unknown>) => void;
}

/** Opens a picker of the page, which writes the value. */
interface ClickFilter {
  title: string;
  attr: string;
  /** The entry of the model's state that a tap sets to true. */
  openAttr: string;
}

interface SearchFilter {
  placeholder?: string;
  attr?: string;
}

export type FilterEntry =
  | ({ type?: 'tags' } & TagFilter)
  | ({ type: 'click' } & ClickFilter)
  | ({ type: 'search' } & SearchFilter)
  | ReactElement
  | false
  | null
  | undefined;

/** A swipe that comes in from the right edge, as a drawer does. */
function listenForEdgeSwipe(element: HTMLElement, open: () => void): void {
  let start: Finger | undefined;
  const begin = ({ touches: [touch] }: TouchEvent) => {
    start = touch.pageX > window.innerWidth - edge ? fingerAt(touch) : undefined;
  };
  const end = ({ changedTouches: [touch] }: TouchEvent) => {
    if (swipeSince(start, touch) === -1) open();
  };
  element.addEventListener('touchstart', begin, { passive: true });
  element.addEventListener('touchend', end);
}

/**
 * A list with a drawer of filters. What is chosen there counts from the next request on, which "确定" sends at once.
 *
 *     override getFilters(): FilterEntry[] {
 *       return [
 *         { type: 'search', attr: 'CustomKey', placeholder: '提单人 | 工单编号' },
 *         { title: '报修类型', attr: 'RepairType', code: 'TICKET/baoxlx' },
 *         { type: 'click', title: '租户名称', attr: 'CustomerName', openAttr: 'openCompany' },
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

  getFilters(): readonly FilterEntry[] {
    return [];
  }

  constructor(props: P & ComponentProps<S>) {
    super(props as ConstructorParameters<typeof SearchListPage<S & DrawerState, P, O>>[0]);
    const { refScroll } = this;
    this.refScroll = element => {
      refScroll(element);
      if (element) listenForEdgeSwipe(element, () => this.openDrawer());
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

  colseDrawer = (): void => {
    this.inputAt({ isOpenDrawer: false });
  };

  sidebarOk(): void {
    void this.inputSearchWithCur();
    this.colseDrawer();
  }

  sidebarReset(): void {
    this.inputAt(this.sliderResetData);
  }

  private valueAt(attr: string): FieldValue {
    return this.stateAt(attr);
  }

  renderSidebarTag({ title, code, dataSource, attr, onClick }: TagFilter): ReactNode {
    const options: readonly FilterOption[] | undefined = dataSource ?? (code ? this.valueAt(code) : []);
    const choose = (option: FilterOption) => {
      const isSelected = this.valueAt(attr) !== option.value;
      const change = { [attr]: isSelected ? option.value : undefined };
      onClick?.(isSelected, option, change);
      this.inputAt(change);
    };
    return (
      <section className="sidebar-list filtrate-tag">
        <h2 className="title">{title}</h2>
        {options ? (
          <div className="tag-rows">
            {options.map(option => (
              <button
                key={option.label}
                type="button"
                className={`tag-row ${this.valueAt(attr) === option.value ? 'am-tag-active' : 'tag-normal'}`}
                onClick={() => choose(option)}
              >
                {option.label}
              </button>
            ))}
          </div>
        ) : (
          this.renderMissing(code)
        )}
      </section>
    );
  }

  renderSidebarClickItem({ title, attr, openAttr }: ClickFilter): ReactNode {
    const value = this.valueAt(attr);
    return (
      <section className="sidebar-list">
        <h2 className="title">{title}</h2>
        <button type="button" className="sidebar-tag" onClick={() => this.inputAt({ [openAttr]: true })}>
          {value ? (
            <span className="black2">{value}</span>
          ) : (
            <span className="placeholder">请选择{title}</span>
          )}
        </button>
      </section>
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
      default:
        return this.renderSidebarTag(filter);
    }
  }

  renderSidebar(): ReactNode {
    return (
      <>
        <NavBar className="park-nav">筛选</NavBar>
        <div className="container-fill container-scrollable">{this.renderSidebarBody()}</div>
        <Foot
          buttons={[
            { text: '重置', onTap: () => this.sidebarReset() },
            { text: '确定', onTap: () => this.sidebarOk(), primary: true },
          ]}
        />
      </>
    );
  }

  override renderHeaderRight(): ReactNode {
    return (
      <button type="button" className="header-button" aria-label="筛选" onClick={() => this.openDrawer()}>
        <Icon name="shaixuan" svg={filter} />
      </button>
    );
  }

  override render(): ReactNode {
    return (
      <>
        {super.render()}
        <Popup
          name="筛选"
          position="right"
          className="my-drawer drawer-detail"
          visible={!!this.valueAt('isOpenDrawer')}
          onClose={this.colseDrawer}
        >
          {this.renderSidebar()}
        </Popup>
      </>
    );
  }
}
