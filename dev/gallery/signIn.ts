import { authorizationService, passwordTokenService } from '@/api/account/services';
import { onSignOut } from '@/framework/application';

/** Who stands in the address, before or after its "#": "?as=zouminghui". */
function named(): string | null {
  const queries = [location.hash.split('?')[1], location.search].map(query => new URLSearchParams(query));
  return queries.map(query => query.get('as')).find(Boolean) ?? null;
}

async function enter(username: string): Promise<void> {
  authorizationService.logout();
  const login = { username, password: 'Gongdan2026' };
  passwordTokenService.refreshToken(await passwordTokenService.login(login), true);
}

/** Whom the first page of an address has signed in: the pages above it ask for the same. */
let entered: { name: string; done: Promise<void> } | undefined;
const forget = () => {
  entered = undefined;
};
onSignOut(forget);

/** Signs a person of the sample firm in, for pages whose lists are for staff only: the address may name another. */
export function signIn(username = 'chenzhiyuan'): Promise<void> {
  const name = named() ?? username;
  if (entered?.name !== name) {
    const done = enter(name);
    done.catch(forget);
    entered = { name, done };
  }
  return entered.done;
}
