import { authorizationService, passwordTokenService } from '@/api/account/services';

/** Who stands in the address, before or after its "#": "?as=zouminghui". */
function named(): string | null {
  const queries = [location.hash.split('?')[1], location.search].map(query => new URLSearchParams(query));
  return queries.map(query => query.get('as')).find(Boolean) ?? null;
}

/** Signs a person of the sample firm in, for pages whose lists are for staff only: the address may name another. */
export async function signIn(username = 'chenzhiyuan'): Promise<void> {
  authorizationService.logout();
  const login = { username: named() ?? username, password: 'Gongdan2026' };
  passwordTokenService.refreshToken(await passwordTokenService.login(login), true);
}
