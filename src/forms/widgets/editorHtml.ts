import DOMPurify from 'dompurify';

/** The tags that a text may have, and their attributes. */
const tags: Record<string, string[]> = {
  img: ['src', 'alt', 'width', 'height', 'data-non-image', 'style', 'class'],
  a: ['href', 'target', 'style', 'class'],
  font: ['color', 'style', 'class'],
  code: ['class', 'style'],
  table: ['cellspacing', 'cellpadding', 'width', 'border', 'bgcolor', 'style', 'class'],
  td: ['height', 'background', 'width', 'align', 'style', 'valign', 'class'],
  div: ['id', 'style', 'class'],
  span: ['style', 'class'],
};
const plainTags = 'br b strong i strike u p ul ol li blockquote pre h1 h2 h3 h4 hr tbody tr'.split(' ');

const purifier = DOMPurify(window);
purifier.addHook('uponSanitizeAttribute', (element, data) => {
  if (!tags[element.nodeName.toLowerCase()]?.includes(data.attrName)) data.keepAttr = false;
});

const options = {
  ALLOWED_TAGS: [...Object.keys(tags), ...plainTags, '#text'],
  ALLOWED_ATTR: Object.values(tags).flat(),
  ALLOW_ARIA_ATTR: false,
  ALLOW_DATA_ATTR: false,
};

/** What an editor takes in. Of a page made of frames there is nothing to take. */
export function editorFragment(html: string): DocumentFragment {
  const clean = purifier.sanitize(html, { ...options, RETURN_DOM_FRAGMENT: true }) as DocumentFragment | null;
  return clean ? document.importNode(clean, true) : document.createDocumentFragment();
}

/** What an editor gives. A text in which nothing can be seen is an empty one. */
export function editorHtml(html: string): string {
  // The editor has a newer name for this tag.
  const clean = purifier.sanitize(html.replace(/<(\/?)s>/g, '<$1strike>'), options);
  const { content } = Object.assign(document.createElement('template'), { innerHTML: clean });
  return content.textContent?.trim() || content.querySelector('img, hr, table') ? clean : '';
}
