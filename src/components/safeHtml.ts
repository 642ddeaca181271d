import DOMPurify from 'dompurify';
import { config } from '@/framework/config';

const purifier = DOMPurify(window);
/** A link opens beside the client: in its place, all that is being filled in would be lost. */
purifier.addHook('afterSanitizeAttributes', element => {
  // Without it, screen readers read the address out.
  if (element.matches('img:not([alt])')) element.setAttribute('alt', '');
  const address = element.getAttribute('href');
  if (address === null || /^(tel|sms|mailto):/i.test(address)) return;
  if (!address || address.startsWith('#')) {
    element.removeAttribute('href');
    return;
  }
  element.setAttribute('target', '_blank');
  element.setAttribute('rel', 'noopener noreferrer');
});

const activeTags = 'iframe|script|link|style|frameset|frame';
const tags = new RegExp(`</?(?:${activeTags})(?=[\\s/>])(?:"[^"]*"|'[^']*'|[^'">])*>`, 'gi');
const tagTexts = new RegExp(`&lt;(/?(?:${activeTags})(?=[\\s/]|&gt;).*?)&gt;`, 'gis');

const withoutSlash = (address = '') => address.replace(/\/$/, '');

/** The whole of an address that lies at the picture server, or that names a picture of the server itself. */
function completed(address: string): string {
  const { imgURL, url } = config.server;
  if (address.startsWith('./')) return withoutSlash(imgURL || url) + address.slice(1);
  return address.startsWith('File/Picture/') ? `${withoutSlash(url)}/${address}` : address;
}

function completeAddresses(html: string): string {
  // What stands in a template neither loads nor runs.
  const template = document.createElement('template');
  template.innerHTML = html;
  for (const element of template.content.querySelectorAll('img[src], a[href]')) {
    const name = element.matches('img') ? 'src' : 'href';
    element.setAttribute(name, completed(element.getAttribute(name)!));
  }
  return template.innerHTML || html;
}

/** What has been typed without any markup keeps its lines. */
const withLines = (text: string) => (/<[a-z!/]/i.test(text) ? text : text.replace(/\r?\n/g, '<br>'));

const asText = (tag: string) => tag.replace(/</g, '&lt;').replace(/>/g, '&gt;');

/**
 * Makes HTML that others have written fit to be shown: styles, tables, pictures and links stay, nothing in it runs.
 * With `encode`, tags that would load or run something show as text; without it they are left out.
 */
export function safeHtml(html: string, encode = true): string {
  const complete = completeAddresses(withLines(html));
  const shown = encode ? complete.replace(tags, asText) : complete.replace(tagTexts, '<$1>');
  return purifier.sanitize(shown, {
    USE_PROFILES: { html: true },
    FORBID_TAGS: ['style', 'form'],
    // Names in it must not take the place of the client's own globals.
    SANITIZE_NAMED_PROPS: true,
  });
}
