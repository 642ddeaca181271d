/*
 * Draws one entry of a tab bar, an icon above its title, as a link or as whatever `component`
 * says. `render` sorts the properties into those that the entry uses itself and those that go on
 * to the element, then puts together what `renderIcon` and `renderTitle` return. `renderIcon` adds
 * the badge and the count.
 */
import { createElement, type ElementType, type HTMLAttributes, type MouseEvent, type ReactNode } from 'react';
import { Badge } from '@/components/Badge';
import { CountBadge } from '@/components/CountBadge';
import { Icon } from '@/framework/frame/Icon';
import { WidgetBase } from '@/framework/WidgetBase';

type EventKey = string | number;
export type TabBarAction = (eventKey: EventKey | undefined, event: MouseEvent) => void;

export interface TabBarItemProps extends Omit<HTMLAttributes<HTMLElement>, 'title' | 'onClick'> {
  /** The name of an icon, or an element. */
  icon?: ReactNode;
  /** Takes the place of an element while the entry is active. */
  selectedicon?: ReactNode;
  /** The client's own drawing of a named icon. */
  svg?: string;
  title?: ReactNode;
  badge?: ReactNode;
  badgeStyle?: string;
  /** How much waits behind the entry. */
  count?: number;
  component?: ElementType;
  href?: string;
  to?: string;
  eventKey?: EventKey;
  /**
   * Used only when the entry has no `onClick` of its own.
   */
  onAction?: TabBarAction;
  onClick?: TabBarAction;
}

/** One entry of a tab bar. */
export class TabBarItem extends WidgetBase<TabBarItemProps> {
  static defaultProps = { classPrefix: 'tabbar', component: 'span' };

  renderBadge(): ReactNode {
    const { badge, badgeStyle = 'alert' } = this.props;
    return badge && <Badge amStyle={badgeStyle}>{badge}</Badge>;
  }

  renderIcon(): ReactNode {
    const { icon, selectedicon, svg, selected, count } = this.props;
    // The badge goes inside a named icon only; an element given as `icon` is shown without it.
    const drawn =
      typeof icon === 'string' ? (
        <Icon name={icon} svg={svg}>
          {this.renderBadge()}
        </Icon>
      ) : (
        (selected && selectedicon) || icon
      );
    // A count of 0 still gets its wrapper, so the icon keeps its place in the tree when the number
    // changes. Only undefined leaves the wrapper out.
    return count === undefined ? (
      drawn
    ) : (
      <CountBadge num={count} style={{ top: -3, right: -16 }}>
        {drawn}
      </CountBadge>
    );
  }

  renderTitle(): ReactNode {
    const { title } = this.props;
    return title && <span className={this.prefixClass('label')}>{title}</span>;
  }

  override render() {
    const { component, className, eventKey, onClick, onAction, ...properties } = this.getElementProps();
    // Taken out so that they do not end up as attributes of the element. `to` is left in, for a
    // component such as `RouteLink`.
    const { icon, selectedicon, svg, title, badge, badgeStyle, count, ...attributes } = properties;
    const act = onClick ?? onAction;
    // An `href` makes it an `a`, even if a `component` is given.
    return createElement(
      attributes.href ? 'a' : component!,
      {
        ...attributes,
        className: this.classnames(this.prefixClass('item'), this.getClassSet(true), className),
        onClick: act && ((event: MouseEvent) => act(eventKey, event)),
      },
      this.renderIcon(),
      this.renderTitle(),
    );
  }
}
