import type { Plugin } from 'vite';

/** The first picture of the start page doesn't wait for the client's styles. */
export const lateStyles = (): Plugin => ({
  name: 'late-styles',
  apply: 'build',
  transformIndexHtml: {
    order: 'post',
    handler(html) {
      const links = html.match(/ *<link rel="stylesheet".*\n/g) ?? [];
      const rest = links.reduce((page, link) => page.replace(link, ''), html);
      return rest.replace(/ *<\/body>/, end => links.join('') + end);
    },
  },
});
