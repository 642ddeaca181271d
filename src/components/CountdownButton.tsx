import type { MouseEvent, ReactNode } from 'react';
import { WidgetBase } from '@/framework/WidgetBase';
import { Tap } from './Tap';

interface CountdownButtonProps {
  /** Called with each tap. It receives the function that starts the countdown, and calls it once the code is sent. */
  start?: (start: CountdownButton['start']) => void;
  content?: ReactNode;
  className?: string;
}

const seconds = 60;

/** A link that sends a code and counts down until the next one may be asked for. */
export class CountdownButton extends WidgetBase<CountdownButtonProps, { delay: number }> {
  static defaultProps = { className: 'size-14 grayColor3' };
  override state = { delay: 0 };
  private timer?: ReturnType<typeof setInterval>;

  override componentWillUnmount(): void {
    this.clearInterval();
  }

  /** Starts the countdown; answers the function that ends it, for when the sending fails. */
  start = (): (() => void) => {
    this.clearInterval();
    // Timers stand still while the user looks for the code in another app; the clock does not.
    const end = Date.now() + seconds * 1000;
    this.setState({ delay: seconds });
    this.timer = setInterval(() => {
      const delay = Math.max(0, Math.round((end - Date.now()) / 1000));
      this.setState({ delay });
      if (!delay) this.clearInterval();
    }, 1000);
    return this.cancel;
  };

  cancel = (): void => {
    this.clearInterval();
    this.setState({ delay: 0 });
  };

  clearInterval(): void {
    clearInterval(this.timer);
  }

  private ask = (event: MouseEvent): void => {
    // In the label of a field, a tap must not lead to that field.
    event.preventDefault();
    this.props.start?.(this.start);
  };

  override render() {
    const { content, className } = this.props;
    const { delay } = this.state;
    if (delay > 0) return <span className={className}>{delay} 秒</span>;
    return (
      <Tap className="link" onClick={this.ask}>
        {content}
      </Tap>
    );
  }
}
