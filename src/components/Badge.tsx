import { createElement, type ElementType, type HTMLAttributes } from 'react';
import { WidgetBase } from '@/framework/WidgetBase';

interface BadgeProps extends HTMLAttributes<HTMLElement> {
  component?: ElementType;
  href?: string;
  /** Accepted from callers, without effect. */
  amStyle?: unknown;
  rounded?: unknown;
}

/** A short text set off from what stands beside it. */
export class Badge extends WidgetBase<BadgeProps> {
  static defaultProps = { classPrefix: 'badge', component: 'span' };

  override render() {
    const { component, className, amStyle: _, rounded: __, ...attributes } = this.getElementProps();
    return createElement(attributes.href ? 'a' : component!, {
      ...attributes,
      className: this.classnames(this.getClassSet(), className),
    });
  }
}
