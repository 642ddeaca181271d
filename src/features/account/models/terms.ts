import { defineModel } from '@/framework/defineModel';
import { load } from '@/framework/load';

export interface TermsState {
  /** What the installation has put in the place of the standard terms. */
  text?: string;
}

/** What a page shows, without what only its own browser window needs. Its addresses begin where it lies. */
function contentOf(page: string, address: string): string {
  const { head, body } = new DOMParser().parseFromString(page, 'text/html');
  head.append(Object.assign(document.createElement('base'), { href: address }));
  for (const element of body.querySelectorAll('script, style, link')) element.remove();
  for (const picture of body.querySelectorAll('img')) picture.setAttribute('src', picture.src);
  for (const link of body.querySelectorAll<HTMLAnchorElement>('a[href]:not([href^="#"])')) {
    link.setAttribute('href', link.href);
  }
  return body.innerHTML;
}

export const terms = defineModel<TermsState>('terms')({
  getText: load('text', async ({ data: address }: { data: string }) => {
    const response = await fetch(address).catch(() => undefined);
    if (!response?.ok) throw { errmsg: '网络不稳定，请稍后再试。' };
    return contentOf(await response.text(), response.url);
  }),
});
