import deviceMobile from '@tabler/icons/outline/device-mobile.svg?raw';
import eye from '@tabler/icons/outline/eye.svg?raw';
import eyeOff from '@tabler/icons/outline/eye-off.svg?raw';
import mail from '@tabler/icons/outline/mail.svg?raw';
import { Button, Input, type InputProps } from 'antd-mobile';
import type { ReactNode } from 'react';
import { CountdownButton } from '@/components/CountdownButton';
import { FormRow } from '@/components/FormRow';
import { Icon } from '@/framework/frame/Icon';
import { PageBase } from '@/framework/PageBase';
import { toast } from '@/framework/toast';
import { compose, type ValidationInput } from '@/framework/validators';
import { digitsOf } from './digitsOf';
import './AccountFormPage.css';

/** What a field must be; its value is the one in the model unless another is given. */
export interface Control extends ValidationInput {
  attr: string;
  checks: Parameters<typeof compose>[0];
}

interface TextField extends Omit<InputProps, 'value' | 'onChange'> {
  attr: string;
  title?: ReactNode;
  /** Takes digits only, and no more than these. */
  digits?: number;
  /** Stands at the right of the text. */
  extra?: ReactNode;
}

interface MobileField {
  attr: string;
  title?: ReactNode;
  readOnly?: boolean;
  /** Has a code sent to the number, and starts the countdown. */
  sendCode: CountdownButton['props']['start'];
}

interface PasswordField extends TextField {
  isMasked: boolean;
  /** The eye has been tapped. */
  onEye: () => void;
}

/** A page to type in and send. It says what is wrong, and marks that field until it is changed. */
export class AccountFormPage<S extends object = any> extends PageBase<S> {
  override showloading = false;
  private fault?: { control: Control; value: unknown; message: string };

  private typed(attr: string): any {
    return this.getState(attr as keyof S & string);
  }

  private messageOf({ attr, checks, ...input }: Control): string | undefined {
    return compose(checks)?.({ value: this.typed(attr), ...input })?.msg.join(',');
  }

  protected passes(controls: readonly Control[]): boolean {
    this.fault = undefined;
    for (const control of controls) {
      const message = this.messageOf(control);
      if (!message) continue;
      this.fault = { control, value: this.typed(control.attr), message };
      toast.fail(message, 1);
      break;
    }
    this.refresh();
    return !this.fault;
  }

  private faultAt(attr: string): string | undefined {
    if (this.fault?.control.attr !== attr) return undefined;
    const { control, value, message } = this.fault;
    return value === this.typed(attr) && message === this.messageOf(control) ? message : undefined;
  }

  /** Has an effect do it, which tells when it fails; the answer comes when it has ended. */
  protected async send(type: string, fields: object): Promise<void> {
    await Promise.allSettled([this.dispatch({ type, ...fields })]);
  }

  protected renderText({ attr, title, digits, extra, ...input }: TextField): ReactNode {
    const write = (text: string) => {
      const kept = digits ? digitsOf(text).slice(0, digits) : text;
      this.inputData({ [attr]: kept } as any);
    };
    return (
      <FormRow title={title} fault={this.faultAt(attr)} extra={extra}>
        <Input
          inputMode={digits ? 'numeric' : undefined}
          {...input}
          value={this.typed(attr) ?? ''}
          onChange={write}
        />
      </FormRow>
    );
  }

  /** A mobile number, and the link that has a code sent to it. */
  protected renderMobile({
    title = <Icon name="shouji01" svg={deviceMobile} />,
    sendCode,
    ...field
  }: MobileField): ReactNode {
    return this.renderText({
      ...field,
      title,
      placeholder: '请输入手机号',
      digits: 11,
      autoComplete: 'tel',
      extra: <CountdownButton content="获取验证码" start={sendCode} />,
    });
  }

  protected renderCode(attr: string, title: ReactNode = <Icon name="xinfeng8" svg={mail} />): ReactNode {
    return this.renderText({
      attr,
      title,
      placeholder: '请输入短信验证码',
      digits: 4,
      autoComplete: 'one-time-code',
    });
  }

  protected renderPassword({ isMasked, onEye, ...field }: PasswordField): ReactNode {
    return this.renderText({
      autoComplete: 'new-password',
      // A password that shows is no sentence: the keyboard must not change it.
      autoCapitalize: 'none',
      autoCorrect: 'off',
      ...field,
      type: isMasked ? 'password' : 'text',
      extra: (
        <button
          type="button"
          className="eye"
          aria-label={isMasked ? '显示密码' : '隐藏密码'}
          // The keyboard stays.
          onPointerDown={event => event.preventDefault()}
          onMouseDown={event => event.preventDefault()}
          onClick={onEye}
        >
          <Icon name={isMasked ? 'yanjing' : 'yanjing1'} svg={isMasked ? eyeOff : eye} />
        </button>
      ),
    });
  }

  /** The page's main action. It takes no second tap before the first has been dealt with. */
  protected renderSubmit(text: string, onTap: () => Promise<void>): ReactNode {
    return (
      <footer className="foot">
        <Button block color="primary" loading="auto" onClick={onTap}>
          {text}
        </Button>
      </footer>
    );
  }
}
