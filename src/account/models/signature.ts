import { application } from '@/framework/application';
import { loading } from '@/framework/loading';
import { standardReducers } from '@/framework/models';
import type { ShownFile } from '@/shared/attachments/files';
import { loadAccount } from '../loadAccount';
import { AccountNamespace } from '../namespaces';
import type { LoginUserEdit } from '../records';

export interface SignatureState {
  info?: LoginUserEdit;
  /** The signature on show. */
  pictures?: ShownFile[];
}

application.model<SignatureState>({
  namespace: AccountNamespace.signature,
  state: {},
  reducers: standardReducers,
  effects: {
    getPersonInfoAction: loading(async (_, tools) => {
      tools.put({ type: 'input', data: { info: await loadAccount(tools) } });
    }),
  },
});
