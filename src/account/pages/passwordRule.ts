import { Validators } from '@/framework/validators';
import type { Control } from './AccountFormPage';

/** 6 to 20 characters, neither digits only nor letters only. */
export const passwordRule = (attr: string): Control => ({
  attr,
  checks: [Validators.pattern(/^(?!\d+$)(?![a-z]+$).{6,20}$/i)],
  errors: { pattern: '密码长度6-20位,必须包含数字、字母或符号' },
});
