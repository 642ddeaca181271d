/*
 * Adapts the password page to the app: other texts and an icon as label, other checks, and a
 * sign-out through the user model that first fills in the name on the login page.
 */
import shieldLock from '@tabler/icons/outline/shield-lock.svg?raw';
import { connectPage } from '@/framework/connectPage';
import { Icon } from '@/framework/frame/Icon';
import { toast } from '@/framework/toast';
import { Validators } from '@/framework/validators';
import { sharedCache } from '@/shared/currentUser';
import { AppAccountNamespace } from '../namespaces';
import type { Control } from './AccountFormPage';
import { BaseChangePasswordPage } from './BaseChangePasswordPage';
// The name goes to the login page.
import '../models/login2';

const { required, pattern } = Validators;

export class ChangePasswordPage extends BaseChangePasswordPage {
  protected override submitText = '确认修改';
  protected override label = <Icon name="yanzhengma" svg={shieldLock} />;

  protected override getControls(): readonly Control[] {
    // The length is checked ahead of the make-up. "abc12" has five characters and fails the first
    // pattern; "123456" passes it but has no letter and fails the second; "abc123" passes both.
    return [
      { attr: 'loginName', name: '旧密码', checks: [required] },
      { attr: 'code', checks: [pattern(/^.{6,20}$/)], errors: { pattern: '请输入6-20位新密码！' } },
      { attr: 'code', name: '新密码', checks: [required] },
      { attr: 'password', name: '确认密码', checks: [required] },
      {
        attr: 'code',
        checks: [pattern(/^(?=.*[a-z])(?=.*\d)/i)],
        errors: { pattern: '密码必须包含数字、字母或符号' },
      },
      this.sameTwice,
    ];
  }

  protected override afterChange(): void {
    const loginName = sharedCache.user?.LoginName;
    // The prefix sends this to the login2 model instead of this page's own; the password is
    // emptied along with it.
    if (loginName) void this.dispatch(`${AppAccountNamespace.login}/input`, { loginName, password: '' });
    toast.success('密码修改成功,请重新登录!', 1);
    // Goes to the user model by its prefix, where the base page dispatches a logout of its own
    // model.
    void this.dispatch('user/logout');
  }
}

export const Page = connectPage(ChangePasswordPage);
