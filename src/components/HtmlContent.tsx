import { createElement, type ElementType, type HTMLAttributes, type MouseEvent } from 'react';
import { WidgetBase } from '@/framework/WidgetBase';
import { ImageViewer } from './ImageViewer';
import { safeHtml } from './safeHtml';
import './HtmlContent.css';

interface HtmlContentProps extends HTMLAttributes<HTMLElement> {
  html?: string | null;
  component?: ElementType;
  /** Whether tags that would load or run something show as text; they never do what they say. */
  encode?: boolean;
}

interface HtmlContentState {
  /** The position of the picture that was tapped. */
  open?: number;
  imgs: string[];
}

/** Shows HTML that others have written: notices, form texts, opinions. A tapped picture opens in the viewer. */
export class HtmlContent extends WidgetBase<HtmlContentProps, HtmlContentState> {
  static defaultProps = { classPrefix: 'html-content', component: 'div', encode: true };
  override state: HtmlContentState = { imgs: [] };
  private cleaned?: { html: string; encode?: boolean; result: { __html: string } };

  handleCloseModal = (): void => this.setState({ open: undefined });

  private openPicture = (event: MouseEvent<HTMLElement>): void => {
    this.props.onClick?.(event);
    if (!(event.target instanceof HTMLImageElement)) return;
    const pictures = [...event.currentTarget.querySelectorAll('img')];
    this.setState({ open: pictures.indexOf(event.target), imgs: pictures.map(({ src }) => src) });
  };

  /** Cleaning is the dear part: it happens once for each text. */
  private clean(): { __html: string } {
    const { html, encode } = this.props;
    const text = html ?? '';
    if (this.cleaned?.html !== text || this.cleaned.encode !== encode) {
      this.cleaned = { html: text, encode, result: { __html: safeHtml(text, encode) } };
    }
    return this.cleaned.result;
  }

  override render() {
    const { html: _, component, encode: __, className, ...attributes } = this.getElementProps();
    return (
      <>
        {createElement(component!, {
          ...attributes,
          className: this.classnames(this.getClassSet(), className),
          onClick: this.openPicture,
          dangerouslySetInnerHTML: this.clean(),
        })}
        <ImageViewer images={this.state.imgs} start={this.state.open} onClose={this.handleCloseModal} />
      </>
    );
  }
}
