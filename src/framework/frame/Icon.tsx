import { type ComponentType, createElement, type HTMLAttributes } from 'react';
import { config } from '../config';
import { WidgetBase } from '../WidgetBase';

interface IconProps extends HTMLAttributes<HTMLElement> {
  /** The name in the icon font. Without one the drawing shows whatever font there is. */
  name?: string;
  /** The drawing that comes with the client: `import bell from '@tabler/icons/outline/bell.svg?raw'`. */
  svg?: string;
  component?: string | ComponentType<any>;
  href?: string;
}

/** An icon font is a setting. Until its styles have arrived, and where there is none, the client's own drawings show. */
const { iconFont } = config.client;
if (iconFont) {
  const link = document.createElement('link');
  link.rel = 'stylesheet';
  link.href = iconFont;
  link.onload = () => document.documentElement.classList.add('icon-font');
  document.head.append(link);
}

/** The drawings have the class "icon" themselves, and styles for `Icon` would apply twice. */
const withoutClass = (svg: string): string => svg.replace(/ class="[^"]*"/, '');

export class Icon extends WidgetBase<IconProps> {
  static defaultProps = { classPrefix: 'icon', component: 'span' };

  override render() {
    const { name, svg, component, className, children, ...attributes } = this.getElementProps();
    const classes = this.classnames(this.getClassSet(), name && `icon-${name}`, className);
    return createElement(
      attributes.href ? 'a' : component!,
      { ...attributes, className: classes },
      // biome-ignore lint/security/noDangerouslySetInnerHtml: the drawings come with the client
      svg && <i className="icon-drawing" dangerouslySetInnerHTML={{ __html: withoutClass(svg) }} />,
      children,
    );
  }
}
