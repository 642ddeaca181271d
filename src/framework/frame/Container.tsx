/*
 * Lays out its children in one element whose classes are derived from the props, and can carry a
 * scroll position from one visit to the next. For that, a keeper made by initScrollable is passed
 * as scrollable: mounting applies its position to the element and unmounting reads it back. The
 * keeper has to outlive the component, so it must be created outside the render.
 */
import {
  type ComponentType,
  createElement,
  type HTMLAttributes,
  isValidElement,
  type ReactNode,
} from 'react';
import { WidgetBase } from '../WidgetBase';
import './Container.css';

interface ScrollKeeper {
  reset(): void;
  getPos(): { left: number; top: number };
  mount(element: Element): void;
  unmount(element: Element): void;
}

interface ContainerProps extends HTMLAttributes<HTMLElement> {
  direction?: 'row' | 'column';
  fill?: boolean;
  align?: 'start' | 'center' | 'end' | 'top' | 'bottom' | 'left' | 'right';
  justify?: 'start' | 'center' | 'end' | true;
  /** A scroll keeper brings the user back to where the last visit ended. */
  scrollable?: boolean | ScrollKeeper;
  body?: boolean;
  page?: boolean;
  component?: string | ComponentType<any>;
  children?: ReactNode;
}

/**
 * Turns side names into start or end along the given direction: top in a column becomes start.
 * Names without an entry, such as center, or top without a direction, go into the class as they
 * are.
 */
const sides: Record<string, Record<string, string>> = {
  column: { top: 'start', bottom: 'end' },
  row: { left: 'start', right: 'end' },
};

export class Container extends WidgetBase<ContainerProps> {
  static defaultProps = { classPrefix: 'container', component: 'div' };
  private element?: Element | null;

  static initScrollable({ left = 0, top = 0 } = {}): ScrollKeeper {
    let position = { left, top };
    return {
      reset: () => {
        position = { left, top };
      },
      // Hands out a copy, so callers cannot move the stored position.
      getPos: () => ({ ...position }),
      mount: element => {
        element.scrollLeft = position.left;
        element.scrollTop = position.top;
      },
      unmount: element => {
        position = { left: element.scrollLeft, top: element.scrollTop };
      },
    };
  }

  override componentDidMount(): void {
    // A plain true only adds the class; there is no position to restore. The content should have
    // its height by now, because browsers limit scrollTop to what can be scrolled.
    if (typeof this.props.scrollable === 'object' && this.element) this.props.scrollable.mount(this.element);
  }

  override componentWillUnmount(): void {
    if (typeof this.props.scrollable === 'object' && this.element)
      this.props.scrollable.unmount(this.element);
  }

  override render() {
    const { component, className, children, direction: given, ...more } = this.getElementProps();
    const { fill, align, justify, scrollable, body, page, ...attributes } = more;
    // Looks at direct children only, for a static mark on their component; one of them makes this
    // a column unless a direction is given.
    const fillsVertically = [children]
      .flat()
      .some(child => isValidElement(child) && (child.type as any).shouldFillVerticalSpace);
    const direction = given ?? (fillsVertically ? 'column' : undefined);
    const side = align && (sides[direction ?? '']?.[align] ?? align);
    const classes = this.classnames(this.getClassSet(), className, {
      'container-fill': fill || direction === 'column' || scrollable,
      'container-body': body,
      [`container-${direction}`]: direction,
      [`container-align-${side}`]: side,
      [`container-justify-${justify}`]: typeof justify === 'string',
      'container-justified': justify === true,
      'container-scrollable': scrollable,
      'container-page': page,
    });
    // This function is new at each render, so React calls the old one with null first. Ignoring
    // null keeps the element at hand for the unmount.
    const ref = (element: Element | null) => void (this.element = element ?? this.element);
    return createElement(component!, { ...attributes, className: classes, ref }, children);
  }
}
