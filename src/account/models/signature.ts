import { application } from '@/framework/application';
import { loading } from '@/framework/loading';
import { type Action, standardReducers } from '@/framework/models';
import type { ShownFile } from '@/shared/attachments/files';
import { loadAccount } from '../loadAccount';
import type { LoginUserEdit } from '../records';

export interface SignatureState {
  info?: LoginUserEdit;
  /** The signature on show. */
  pictures?: ShownFile[];
}

application.model<SignatureState>({
  namespace: 'signature',
  state: {},
  reducers: standardReducers,
  effects: {
    getPersonInfoAction: loading(async ({ callback }: Action, tools) => {
      const info = await loadAccount(tools);
      tools.put({ type: 'input', data: { info } });
      callback?.(info);
      return info;
    }),
  },
});
