/*
 * Wraps the entries in a navigation element and makes a new `TabBarItem` from the props of each.
 * An entry's own `onAction` or `eventKey` wins, because its props are spread last. Empty places
 * are skipped but still counted in the positions.
 */
import { Children, createElement, type ElementType, type HTMLAttributes, type ReactElement } from 'react';
import { WidgetBase } from '@/framework/WidgetBase';
import { type TabBarAction, TabBarItem, type TabBarItemProps } from './TabBarItem';

interface TabBarNavProps extends HTMLAttributes<HTMLElement> {
  component?: ElementType;
  /** Told of taps on entries that don't handle them. */
  onAction?: TabBarAction;
}

export class TabBarNav extends WidgetBase<TabBarNavProps> {
  /**
   * `render` relies on this default when it asserts that `component` is set.
   */
  static defaultProps = { classPrefix: 'tabbar', component: 'nav' };

  override render() {
    const { component, className, onAction, children, ...attributes } = this.getElementProps();
    return createElement(
      component!,
      { ...attributes, className: this.classnames(this.getClassSet(), className) },
      Children.map(
        children as ReactElement<TabBarItemProps>[],
        (entry, position) => entry && <TabBarItem onAction={onAction} eventKey={position} {...entry.props} />,
      ),
    );
  }
}
