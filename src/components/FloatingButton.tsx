/*
 * Shows its children as floating buttons, either in the open or, with multiple, in a box that a
 * toggle button opens and closes. The toggle lives in state, but new props from the parent set it
 * anew. Nothing is drawn unless the configuration turns the header off or show is set.
 */
import chevronDown from '@tabler/icons/outline/chevron-down.svg?raw';
import { Component, type ReactNode } from 'react';
import { config } from '@/framework/config';
import { Icon } from '@/framework/frame/Icon';
import { markAround } from '@/framework/markAround';
import './FloatingButton.css';

interface FloatingButtonProps {
  /** A group behind a button that opens and closes it. */
  multiple?: boolean;
  /** Shows the buttons also beside a page's own header. */
  show?: boolean;
  open?: boolean;
  hideToggle?: boolean;
  children?: ReactNode;
}

interface FloatingButtonState {
  toggle: boolean;
  /**
   * The props of the last render, kept only to tell new ones from a change of state.
   */
  props?: FloatingButtonProps;
}

const floats = markAround('.container', 'data-floats');

/** Buttons over a page whose header is hidden, and with it what the header would offer. */
export class FloatingButton extends Component<FloatingButtonProps, FloatingButtonState> {
  override state: FloatingButtonState = { toggle: false };

  static getDerivedStateFromProps(props: FloatingButtonProps, state: FloatingButtonState) {
    // React calls this before every render. The same props object means that setState caused it,
    // so the user's toggle must stand.
    if (props === state.props) return null;
    // The first render starts closed even with open set; later props open or close the group.
    return { props, toggle: !!state.props && !!props.open };
  }

  override render() {
    const { multiple, show, hideToggle, children } = this.props;
    if (config.client.showheader !== false && !show) return null;
    const { toggle } = this.state;
    return (
      <div className={hideToggle ? 'suspend show' : 'suspend'} ref={floats}>
        {multiple ? (
          <>
            <div className={toggle ? 'floating-box open' : 'floating-box'}>{children}</div>
            {!hideToggle && (
              <button
                type="button"
                className={toggle ? 'suspend-button selected' : 'suspend-button'}
                aria-label={toggle ? '收起' : '展开'}
                onClick={() => this.setState({ toggle: !toggle })}
              >
                <Icon svg={chevronDown} />
              </button>
            )}
          </>
        ) : (
          <div className="floating-single">{children}</div>
        )}
      </div>
    );
  }
}
