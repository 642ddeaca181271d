import { loginExtService } from '@/api/account/services';
import { busy } from '@/components/asking';
import { toast } from '@/framework/toast';
import { toastError } from '@/framework/toastError';
import { isMobileNumber } from '@/framework/validators';

/** Whether somebody may sign in with this mobile number; if not, the user is told why. */
export async function checkLoginMobile(mobile: string): Promise<boolean> {
  if (!isMobileNumber(mobile)) {
    toast.fail('手机号格式不正确');
    return false;
  }
  try {
    const isAllowed = await busy('请稍候...', loginExtService.isWebAppUser(mobile));
    if (!isAllowed) toast.fail('您的手机号不允许登陆，请联系系统管理员');
    return isAllowed;
  } catch (failure) {
    toastError(failure);
    return false;
  }
}
