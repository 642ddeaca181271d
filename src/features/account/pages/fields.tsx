import deviceMobile from '@tabler/icons/outline/device-mobile.svg?raw';
import mail from '@tabler/icons/outline/mail.svg?raw';
import { CountdownButton } from '@/components/CountdownButton';
import { Icon } from '@/framework/frame/Icon';
import { Validators } from '@/framework/validators';
import type { Field, InputOptions } from '@/shared/pages/formFields';
import './account.css';

const { required, cellphone, maxLength, minLength, pattern } = Validators;

/** Where the wheels of a birthday stand at first: not far from most people's. */
export const usualBirthday = new Date(1990, 0, 1);

export const mobileChecks = { name: '手机号码', checks: [required, cellphone] };

/** The link that has a code sent. */
export const codeLink = (send: CountdownButton['props']['start']) => (
  <CountdownButton content="获取验证码" start={send} />
);

/** A mobile number, and the link that has a code sent to it. */
export const mobileField = (
  attr: string,
  send: CountdownButton['props']['start'],
  more?: Partial<InputOptions>,
): InputOptions => ({
  title: '手机号',
  label: <Icon name="shouji01" svg={deviceMobile} />,
  attr,
  ...mobileChecks,
  digits: 11,
  autoComplete: 'tel',
  extra: codeLink(send),
  ...more,
});

/** The code from an SMS. */
export const codeField = <N extends string>(attr: N, more?: Partial<InputOptions<N>>): InputOptions<N> => ({
  title: '短信验证码',
  label: <Icon name="xinfeng8" svg={mail} />,
  attr,
  name: '验证码',
  checks: [required, maxLength(4), minLength(4)],
  digits: 4,
  autoComplete: 'one-time-code',
  ...more,
});

/** A new password: 6 to 20 characters, neither digits only nor letters only. */
export const passwordChecks: Pick<Field, 'checks' | 'errors'> = {
  checks: [required, pattern(/^(?!\d+$)(?![a-z]+$).{6,20}$/i)],
  errors: { pattern: '密码长度6-20位,必须包含数字、字母或符号' },
};
