import { PureComponent } from 'react';
import { type ClassValue, classnames } from './utils/classnames';

export interface WidgetProps {
  classPrefix?: string;
  active?: boolean;
  selected?: boolean;
  disabled?: boolean;
}

export const classOperations = {
  setClassNS: (props: WidgetProps, prefix?: string) => prefix ?? props.classPrefix ?? '',
  getClassSet: ({ classPrefix, active, selected, disabled }: WidgetProps, withoutPrefix?: boolean) => ({
    ...(classPrefix && !withoutPrefix && { [classPrefix]: true }),
    active: !!(active || selected),
    disabled: !!disabled,
  }),
};

/** The base of small widgets: they render again only when a property or their own state changes identity. */
export class WidgetBase<P = {}, O = {}> extends PureComponent<P & WidgetProps, O> {
  setClassNS(prefix?: string): string {
    return classOperations.setClassNS(this.props, prefix);
  }

  getClassSet(withoutPrefix?: boolean): Record<string, boolean> {
    return classOperations.getClassSet(this.props, withoutPrefix);
  }

  /** What the caller gave for the element itself: all properties but those of every widget. */
  getElementProps(): Omit<Readonly<P & WidgetProps>, keyof WidgetProps> {
    const { classPrefix: _, active: __, selected: ___, disabled: ____, ...attributes } = this.props;
    return attributes;
  }

  prefixClass(name: string): string {
    return `${this.setClassNS()}-${name}`;
  }

  classnames(...values: ClassValue[]): string {
    return classnames(...values);
  }
}
