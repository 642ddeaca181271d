import type { Plugin } from 'vite';

// The styles of a page come later than the theme, and count more.
const order = `<script>
      {
        const { head, body } = document;
        const append = head.appendChild;
        head.appendChild = node => append.call(node.rel === 'stylesheet' ? body : head, node);
      }
    </script>
`;

/** The first picture of the start page doesn't wait for the client's styles. */
export const lateStyles = (): Plugin => ({
  name: 'late-styles',
  apply: 'build',
  transformIndexHtml: {
    order: 'post',
    handler(html) {
      const links = html.match(/ *<link rel="stylesheet".*\n/g) ?? [];
      const rest = links.reduce((page, link) => page.replace(link, ''), html);
      return rest.replace(/ *<\/body>/, end => `${links.join('')}    ${order}${end}`);
    },
  },
});
