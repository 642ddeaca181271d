import { loginExtService } from '@/account/services';
import { toast } from '@/framework/toast';
import { isMobileNumber } from '@/framework/validators';

/** Whether somebody may sign in with this mobile number; if not, the user is told why. */
export async function checkLoginMobile(mobile: string): Promise<boolean> {
  if (!isMobileNumber(mobile)) {
    toast.fail('手机号格式不正确');
    return false;
  }
  if (await loginExtService.isWebAppUser(mobile)) return true;
  toast.fail('您的手机号不允许登陆，请联系系统管理员');
  return false;
}
