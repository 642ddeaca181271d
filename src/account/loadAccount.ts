import type { EffectTools } from '@/framework/models';
import type { LoginUserEdit } from './records';
import { authorizationService } from './services';

/** The account of the person who is signed in now, as the server has it. */
export async function loadAccount({ call }: EffectTools): Promise<LoginUserEdit> {
  const { ID } = await call(authorizationService.getCurrentUser);
  const record = ID && (await call(authorizationService.getEdit, { id: ID }));
  if (!record) throw { errmsg: '请先登录' };
  return record;
}
