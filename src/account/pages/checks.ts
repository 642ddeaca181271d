import { Validators } from '@/framework/validators';
import type { Control } from './AccountFormPage';

const { required, cellphone, maxLength, minLength, pattern } = Validators;

export const mobileCheck = (attr: string): Control => ({
  attr,
  name: '手机号码',
  checks: [required, cellphone],
});

/** The code from an SMS. */
export const codeCheck = (attr: string): Control => ({
  attr,
  name: '验证码',
  checks: [required, maxLength(4), minLength(4)],
});

/** 6 to 20 characters, neither digits only nor letters only. */
export const passwordRule = (attr: string): Control => ({
  attr,
  checks: [pattern(/^(?!\d+$)(?![a-z]+$).{6,20}$/i)],
  errors: { pattern: '密码长度6-20位,必须包含数字、字母或符号' },
});
