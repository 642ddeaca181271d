/*
 * Signs in with a four-digit code sent by SMS. The number comes from the login2 state, and a first
 * code is requested shortly after the page opens. One real input takes the typing, while four
 * boxes mirror its text and mark the next place. The fourth character stores the code as password
 * and starts login, which validates, submits and jumps to the start page; a failure empties the
 * boxes for another try.
 */
import { createRef } from 'react';
import { CountdownButton } from '@/components/CountdownButton';
import { connectPage } from '@/framework/connectPage';
import { PageBase } from '@/framework/PageBase';
import { toast } from '@/framework/toast';
import { toastError } from '@/framework/toastError';
import { composeControl, ValidatorControl, Validators } from '@/framework/validators';
import { type LoginState, LoginType } from '../loginState';
import { login2 } from '../models/login2';
import { sendCode } from '../sendCode';
import './login.css';

const digits = [1, 2, 3, 4];

/** Asks for the first code by itself. */
export class AutoCountdownButton extends CountdownButton {
  private first?: ReturnType<typeof setTimeout>;

  override componentDidMount(): void {
    // Half a second passes before the request; leaving the page sooner cancels it through
    // clearTimeout.
    this.first = setTimeout(() => this.props.start?.(this.start), 500);
  }

  override componentWillUnmount(): void {
    clearTimeout(this.first);
    super.componentWillUnmount();
  }
}

interface SmsCodeState extends LoginState {
  /** What has been typed. */
  codestr?: string;
  /** The sign-in with this code has begun. */
  isSubmit?: boolean;
  isLoading?: boolean;
}

export class SmsCodePage extends PageBase<SmsCodeState, {}, { cursor?: number }> {
  static override namespace = login2.namespace;
  override showloadingContent = '登录中';
  override bodyClass = 'bg-white1';
  private input = createRef<HTMLInputElement>();

  override componentDidMount(): void {
    this.inputData({ loginType: LoginType.sms, isLoading: false });
    this.input.current?.focus();
  }

  override componentWillUnmount(): void {
    // This state belongs to the model, not to the page. If isSubmit stayed true, checkSend would
    // ignore the code typed on the next visit.
    this.inputData({ codestr: undefined, password: '', isSubmit: false, loading: false });
  }

  /** Marks the box that the next digit goes into; 5 marks none. */
  tranformClass(cursor: number): void {
    this.setState({ cursor });
  }

  private markNext = (): void => {
    const { length } = this.getState('codestr') ?? '';
    // The next box is one past the typed length, at most the last: nothing typed marks 1, two
    // digits mark 3, four digits still mark 4.
    this.tranformClass(Math.min(length + 1, 4));
  };

  private type = (codestr: string): void => {
    // Must come first, as markNext reads the length back from the state.
    this.inputData({ codestr });
    this.checkSend(codestr);
    this.markNext();
  };

  /** The last digit signs in. */
  checkSend(text: string): void {
    // isSubmit keeps a further change of the text from starting a second sign-in while one is
    // under way.
    if (text.length !== 4 || this.getState('isSubmit')) return;
    this.inputData({ password: text, isSubmit: true });
    // Deferred, so that type finishes with markNext before login runs; a failed check then marks
    // box 1 last.
    setTimeout(this.login);
  }

  loginNameValidator = () =>
    composeControl([Validators.required, Validators.cellphone], {
      value: this.getState('mobile'),
      name: '手机号码',
    });

  /**
   * Gives the messages of what is wrong, or undefined. The mobile number is checked too, although
   * it cannot be edited here.
   */
  validator = (): string[] | undefined =>
    ValidatorControl(
      this.loginNameValidator(),
      composeControl([Validators.required, Validators.maxLength(4), Validators.minLength(4)], {
        value: this.getState('password'),
        name: '验证码',
      }),
    )?.();

  private login = async (): Promise<void> => {
    const wrong = this.validator();
    if (wrong) {
      this.startAnew();
      toast.fail(wrong.join(','), 1);
      return;
    }
    // Shows the loading layer through renderLoading; startAnew or unmounting turns it off again.
    this.inputData({ loading: true });
    try {
      await this.dispatch(login2.submit());
    } catch (failure) {
      this.startAnew();
      toastError(failure);
      return;
    }
    toast.success('登录成功', 1);
    // isSubmit stays true after success, so no further input can sign in again before the page is
    // gone.
    this.jump('/');
  };

  /** Makes room for another code. */
  private startAnew(): void {
    // Resetting isSubmit is what lets checkSend accept the next four digits; the mobile number is
    // kept.
    this.inputData({ codestr: '', isSubmit: false, loading: false });
    this.tranformClass(1);
    this.input.current?.focus();
  }

  sendVerifyCode = (start: CountdownButton['start']): void => {
    void sendCode(start, () => this.dispatch(login2.sendVerifyCode(this.getState('mobile') ?? '')));
  };

  /** The layer also shows while the code is checked. */
  override renderLoading() {
    return super.renderLoading(this.getState('loading'));
  }

  /**
   * The number is shown in groups: 12345678901 becomes 123 4567 8901. Box n shows character n - 1
   * of the text and stays blank beyond its end.
   */
  override renderBody() {
    const typed = this.getState('codestr') ?? '';
    return (
      <div className="login-step">
        <h2 className="login-title">输入手机验证码</h2>
        <p className="soft">验证码发送至 {this.getState('mobile')?.replace(/^(\d{3})(\d{4})/, '$1 $2 ')}</p>
        <div className="code">
          <div className="input-yzm-box" onClick={() => this.input.current?.focus()}>
            {digits.map(digit => (
              <span
                key={digit}
                id={`cursorspan${digit}`}
                className={digit === this.state.cursor ? 'cursorspan' : ''}
              >
                {typed[digit - 1]}
              </span>
            ))}
          </div>
          <div className="keyboard-input">
            <input
              ref={this.input}
              type="tel"
              maxLength={4}
              autoComplete="one-time-code"
              aria-label="验证码"
              value={typed}
              onChange={event => this.type(event.target.value)}
              // Wherever the finger touches the boxes, the next digit comes last.
              onSelect={({ currentTarget }) => currentTarget.setSelectionRange(4, 4)}
              onFocus={this.markNext}
              onBlur={() => this.tranformClass(5)}
            />
          </div>
        </div>
        <AutoCountdownButton content="获取验证码" start={this.sendVerifyCode} className="soft countdown" />
      </div>
    );
  }
}

export const Page = connectPage(SmsCodePage);
