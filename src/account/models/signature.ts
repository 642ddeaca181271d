/*
 * Registers a model whose one effect loads the account through loadAccount and puts it in the
 * state as info.
 */
import type { LoginUserEdit } from '@/api/account/records';
import type { ShownFile } from '@/components/attachments/files';
import { application } from '@/framework/application';
import { loading } from '@/framework/loading';
import { standardReducers } from '@/framework/models';
import { loadAccount } from '../loadAccount';
import { AccountNamespace } from '../namespaces';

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
      // The put waits for loadAccount, so a load that rejects puts nothing and info stays as it
      // was.
      tools.put({ type: 'input', data: { info: await loadAccount(tools) } });
    }),
  },
});
