/*
 * Draws the main bar from a list of entries and, when there is a modal page, adds an entry that
 * opens it in a popup. Entries come from the props or else from the settings; `renderItems`
 * decides which is active and hands each to `renderItem`. Whether the popup is open is kept in the
 * state, while the blur of the pages behind it is a class set directly on the document, so both
 * have to change together.
 */
import addressBook from '@tabler/icons/outline/address-book.svg?raw';
import clipboardList from '@tabler/icons/outline/clipboard-list.svg?raw';
import home from '@tabler/icons/outline/home.svg?raw';
import message from '@tabler/icons/outline/message-2.svg?raw';
import plus from '@tabler/icons/outline/plus.svg?raw';
import user from '@tabler/icons/outline/user.svg?raw';
import type { ComponentType, ElementType, MouseEvent, ReactNode } from 'react';
import { Popup } from '@/components/Popup';
import type { ComponentProps } from '@/framework/ComponentBase';
import { config } from '@/framework/config';
import { Icon } from '@/framework/frame/Icon';
import { WidgetBase } from '@/framework/WidgetBase';
import { RouteLink } from './RouteLink';
import { TabBarItem } from './TabBarItem';
import { TabBarNav } from './TabBarNav';
import './TabBarLayout.css';

/** One entry of `client.tabBar.items`. */
export interface TabBarItemSetting {
  icon?: ReactNode;
  selectedIcon?: ReactNode;
  title?: string;
  /**
   * With a path the entry is drawn as a `RouteLink`, without one as a `span`, unless the bar's
   * `component` prop decides for all entries.
   */
  path?: string;
  /** The type of page that makes the entry active. */
  type?: string;
}

type IsActive = (type: string | undefined, entry: TabBarItemSetting) => boolean;

export interface ModalPageProps extends Pick<ComponentProps, 'history' | 'location' | 'match' | 'wrap'> {
  showModal: (event?: MouseEvent) => void;
  hideModal: () => void;
}

export interface TabBarProps extends Omit<ComponentProps, 'children'> {
  type?: string;
  items?: TabBarItemSetting[];
  isActive?: IsActive;
  component?: ElementType;
  /** Opened by an entry of its own in the middle of the bar. */
  modalPage?: ComponentType<ModalPageProps>;
  /**
   * A function is called with the bar during each render, so it can use the bar's methods.
   */
  children?: ReactNode | ((bar: TabBarLayout) => ReactNode);
}

interface TabBarState {
  modal: boolean;
}

const defaultSettings = {
  items: [] as TabBarItemSetting[],
  isActive: ((type, entry) => entry.type === type) as IsActive,
  modalAnimationType: 'slide-up',
  modalClassName: 'fade-box',
};

/** The client's own drawings, by the type of page. */
const drawings: Record<string, string> = {
  home,
  workorderCenter: clipboardList,
  contact: addressBook,
  news: message,
  my: user,
};

/** The bar at the foot of the main pages. Its entries are settings of the installation. */
export class TabBarLayout extends WidgetBase<TabBarProps, TabBarState> {
  /** For subclasses whose bars always have the same one. */
  protected modalPage?: ComponentType<ModalPageProps>;
  /**
   * Merged once per instance, one level deep: a list of items in the configuration replaces the
   * default list as a whole.
   */
  protected settings: typeof defaultSettings = { ...defaultSettings, ...config.client.tabBar };

  override state: TabBarState = { modal: false };

  override componentWillUnmount(): void {
    // The blurred views are not drawn by this component, so React would not take the class off
    // them when the bar goes.
    if (this.state.modal) this.blurPages(false);
  }

  /**
   * Subclasses override this to give an entry a number; `renderItem` asks for it at each drawing.
   */
  protected getCount(_entry: TabBarItemSetting): number | undefined {
    return undefined;
  }

  renderItem(entry: TabBarItemSetting, position: number, active: boolean): ReactNode {
    const { icon, selectedIcon, title, path, type } = entry;
    return (
      <TabBarItem
        key={position}
        component={this.props.component ?? (path ? RouteLink : 'span')}
        selectedicon={selectedIcon}
        svg={drawings[type ?? '']}
        to={path}
        selected={active}
        count={this.getCount(entry)}
        {...{ icon, title }}
      />
    );
  }

  /**
   * An empty list in the props counts as given: the settings are used only when there is no list
   * at all.
   */
  getItems(withMore?: boolean): TabBarItemSetting[] {
    return this.attachMoreItem(this.props.items ?? this.settings.items, withMore);
  }

  /** The entry that opens and closes the modal page. */
  getMoreItem(): TabBarItemSetting {
    const renderIcon = (className = '') => (
      <Icon name="jia-oa" className={`iconoa ${className}`} svg={plus} />
    );
    // The type is also the mark by which `attachMoreItem` knows such an entry. Only `icon` carries
    // the tap handler; `selectedIcon` has none.
    return {
      type: 'apply',
      icon: (
        <div className="apply-box" onClick={this.showModal}>
          {renderIcon(this.state.modal ? 'tel-l' : '')}
          <div className="back-xs" />
        </div>
      ),
      selectedIcon: <div className="apply-box">{renderIcon()}</div>,
    };
  }

  /** Puts that entry into the third place. The list given stays as it is: other bars are drawn from it too. */
  attachMoreItem(items: TabBarItemSetting[], withMore?: boolean): TabBarItemSetting[] {
    // Here the caller gets the very list that was passed in, possibly that of the settings, and
    // must not change it.
    if (!withMore) return items;
    const attached = [...items];
    // Five entries without `apply` in third place become six, the old third moving to fourth. An
    // `apply` entry already there is replaced, so the number stays. With one entry, the assignment
    // to index 2 leaves index 1 empty.
    const isFree = !attached[2] || attached[2].type === 'apply';
    if (isFree) attached[2] = this.getMoreItem();
    else attached.splice(2, 0, this.getMoreItem());
    return attached;
  }

  renderItems(withMore = false): ReactNode {
    const isActive = this.props.isActive ?? this.settings.isActive;
    // `map` passes over an empty place but keeps it, so the entries after it retain their
    // positions, which are also their keys.
    return this.getItems(withMore).map((entry, position) =>
      this.renderItem(entry, position, isActive(this.props.type, entry)),
    );
  }

  /**
   * Works as a switch: a second call closes the page again. The blur is set first, from the state
   * before the change. An arrow function keeps `this` when handed to the icon and the modal page,
   * and `preventDefault` stops a surrounding link from being followed.
   */
  showModal = (event?: MouseEvent): void => {
    event?.preventDefault();
    this.blurPages(!this.state.modal);
    this.setState(({ modal }) => ({ modal: !modal }));
  };

  /**
   * May be called when the modal is closed already, since it sets fixed values and toggles
   * nothing.
   */
  hideModal = (): void => {
    this.setState({ modal: false });
    this.blurPages(false);
  };

  /**
   * The second argument of `toggle` forces the class on or off, so repeated calls do no harm. Only
   * views in the document at that moment are reached.
   */
  private blurPages(isBlurred: boolean): void {
    for (const view of document.querySelectorAll('.container-page .view'))
      view.classList.toggle('filter', isBlurred);
  }

  override render() {
    const { children, history, location, match, wrap } = this.props;
    // The prop goes before the subclass's field. Without either, the bar has no extra entry, frame
    // or popup.
    const ModalPage = this.props.modalPage ?? this.modalPage;
    const content = typeof children === 'function' ? children(this) : children;
    if (!ModalPage) {
      return (
        <>
          <TabBarNav>{this.renderItems()}</TabBarNav>
          {content}
        </>
      );
    }
    const { modalAnimationType, modalClassName } = this.settings;
    return (
      <div className="tabbar-frame">
        <TabBarNav className="border-top-1px">{this.renderItems(true)}</TabBarNav>
        {content}
        <Popup
          name="更多"
          visible={this.state.modal}
          className={`tabbar-modal ${modalAnimationType} ${modalClassName}`}
          onClose={this.hideModal}
        >
          <ModalPage
            {...{ history, location, match, wrap }}
            showModal={this.showModal}
            hideModal={this.hideModal}
          />
        </Popup>
      </div>
    );
  }
}
