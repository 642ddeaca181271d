import { fileURLToPath } from 'node:url';
import type { Plugin } from 'vite';

const fetchFirst = fileURLToPath(new URL('../../src/framework/fetchFirst.ts', import.meta.url));

/** Has `fetchFirst` bring the files of every `import()`, in place of the build tool's preload links. */
export const arrival = (): Plugin => ({
  name: 'arrival',
  apply: 'build',
  enforce: 'pre',
  config: () => ({
    build: {
      modulePreload: {
        polyfill: false,
        resolveDependencies: (file, files, { hostType }) =>
          hostType === 'js' ? [...new Set([file, ...files])] : files,
      },
    },
  }),
  load: {
    filter: { id: /vite\/preload-helper/ },
    handler: () => `export { fetchFirst as __vitePreload } from ${JSON.stringify(fetchFirst)};`,
  },
});
