/*
 * Folds its children out of a panel at the press of a button, and renders nothing unless
 * `config.client.showheader` is exactly false, so an unset value hides it too. The `toggle` state
 * drives the class and, through the getter, an inline height. A tap on the shadow can only close.
 */
import chevronDown from '@tabler/icons/outline/chevron-down.svg?raw';
import { createRef } from 'react';
import { config } from '@/framework/config';
import { Icon } from '@/framework/frame/Icon';
import { WidgetBase } from '@/framework/WidgetBase';
import './SelectPanel.css';

/** A panel that drops down where the page's own header is hidden. */
export class SelectPanel extends WidgetBase<{ children?: React.ReactNode }, { toggle: boolean }> {
  override state = { toggle: false };
  private content = createRef<HTMLDivElement>();

  toggle = (): void => this.setState(({ toggle }) => ({ toggle: !toggle }));

  /** As high as its content, but for one that would fill the screen. */
  private get height(): string | number | undefined {
    // Measured on the inner box, not on the element that receives the height. Before the first
    // mount the ref is null, and no height is set.
    const height = this.content.current?.offsetHeight;
    if (!this.state.toggle || height === undefined) return undefined;
    // With a body 700 high, content of 600 keeps its 600, while 601 becomes 65vh.
    return height > document.body.offsetHeight - 100 ? '65vh' : height;
  }

  override render() {
    if (config.client.showheader !== false) return null;
    return (
      <div className={this.state.toggle ? 'ding-select on' : 'ding-select'}>
        <button type="button" className="select-icon" aria-label="展开" onClick={this.toggle}>
          <Icon className="iconoa" name="xljtoa" svg={chevronDown} />
        </button>
        <div className="select-content">
          <div className="select-content-props" style={{ height: this.height }}>
            <div className="select-content-box" ref={this.content}>
              {this.props.children}
            </div>
          </div>
          <div className="select-content-shadow" onClick={() => this.setState({ toggle: false })} />
        </div>
      </div>
    );
  }
}
