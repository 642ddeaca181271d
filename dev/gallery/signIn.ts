import { authorizationService, passwordTokenService } from '@/api/account/services';

/** Signs a person of the sample firm in, for pages whose lists are for staff only. */
export async function signIn(username = 'chenzhiyuan'): Promise<void> {
  authorizationService.logout();
  passwordTokenService.refreshToken(
    await passwordTokenService.login({ username, password: 'Gongdan2026' }),
    true,
  );
}
