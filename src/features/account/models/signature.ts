/*
 * Holds the account record and the pictures of the signature page. The one effect fills info
 * through loadAccount; pictures starts unset and that effect doesn't name it, so both fields have
 * to be read as optional.
 */
import type { LoginUserEdit } from '@/api/account/records';
import type { ShownFile } from '@/components/attachments/files';
import { defineModel } from '@/framework/defineModel';
import { load } from '@/framework/load';
import { loadAccount } from '../loadAccount';
import { AccountNamespace } from '../namespaces';

export interface SignatureState {
  info?: LoginUserEdit;
  /** The signature on show. */
  pictures?: ShownFile[];
}

export const signature = defineModel<SignatureState>(AccountNamespace.signature)({
  getPersonInfoAction: load('info', (_, tools) => loadAccount(tools)),
});
