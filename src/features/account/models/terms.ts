import { defineModel } from '@/framework/defineModel';
import { load } from '@/framework/load';

export interface TermsState {
  /** What the installation has put in the place of the standard terms. */
  text?: string;
}

export const terms = defineModel<TermsState>('terms')({
  getText: load('text', async ({ data: address }: { data: string }) => {
    const response = await fetch(address).catch(() => undefined);
    if (!response?.ok) throw { errmsg: '网络不稳定，请稍后再试。' };
    return response.text();
  }),
});
