import type { LoginUserEdit } from '@/api/account/records';
import { authorizationService } from '@/api/account/services';
import type { EffectTools } from '@/framework/models';

/** The account of the person who is signed in now, as the server has it. */
export async function loadAccount({ call }: EffectTools): Promise<LoginUserEdit> {
  const { ID } = await call(authorizationService.getCurrentUser);
  const record = ID && (await call(authorizationService.getEdit, { id: ID }));
  if (!record) throw { errmsg: '请先登录' };
  return record;
}
