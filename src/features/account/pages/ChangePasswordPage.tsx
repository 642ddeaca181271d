/*
 * Adapts the base password page: new texts and icon, a rule of 6 to 20 characters, and one more
 * check on the code field for at least a letter and a digit. After the change it logs the user
 * out.
 */
import shieldLock from '@tabler/icons/outline/shield-lock.svg?raw';
import { connectPage } from '@/framework/connectPage';
import { Icon } from '@/framework/frame/Icon';
import { Validators } from '@/framework/validators';
import { sharedCache } from '@/shared/currentUser';
import type { FormCheckItem } from '@/shared/pages/formFields';
import { login2 } from '../models/login2';
import { user } from '../models/user';
import { BaseChangePasswordPage } from './BaseChangePasswordPage';

const { required, pattern } = Validators;

export class ChangePasswordPage extends BaseChangePasswordPage {
  protected override submitText = '确认修改';
  protected override label = <Icon name="yanzhengma" svg={shieldLock} />;
  protected override rule = {
    checks: [required, pattern(/^.{6,20}$/)],
    errors: { pattern: '请输入6-20位新密码！' },
  };

  override getCheckData(): FormCheckItem[] {
    const checks = super.getCheckData();
    // The base list's last check is taken off and put back at the end, so the list must not be
    // empty.
    const sameTwice = checks.pop()!;
    const mixed: FormCheckItem = {
      text: '新密码',
      attr: 'code',
      checks: [pattern(/^(?=.*[a-z])(?=.*\d)/i)],
      errors: { pattern: '密码必须包含数字、字母或符号' },
    };
    return [...checks, mixed, sameTwice];
  }

  protected override afterChange(): void {
    // Read before logout is dispatched, so the name does not depend on what logout leaves in the
    // cache.
    const loginName = sharedCache.user?.LoginName;
    if (loginName) void this.dispatch(login2.input({ loginName, password: '' }));
    void this.dispatch(user.logout());
  }
}

export const Page = connectPage(ChangePasswordPage);
