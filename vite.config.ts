/*
 * Sets up Vite's dev server and the build from one function of the mode. In the mode "gallery" the
 * entry page and the output folder both change, so neither build overwrites the other's result,
 * and the slot of `compressedCopies` becomes `false`, which Vite skips. Any other mode gets the
 * ordinary build into `dist`.
 */
import { fileURLToPath } from 'node:url';
import { defineConfig } from 'vite';
import { backendPlugin } from './dev/backend/plugin.ts';
import { arrival } from './dev/build/arrival.ts';
import { compressedCopies } from './dev/build/compressed.ts';
import { fileOf } from './dev/build/files.ts';
import { kitStyles } from './dev/build/kitStyles.ts';
import { lateStyles } from './dev/build/startPage.ts';
import { shellPlugin } from './dev/shell/plugin.ts';

/**
 * Resolves against this module's URL, not the working directory, so the alias and the entry page
 * hold wherever the command starts. `fileURLToPath` also decodes escapes: a folder `my%20app` in
 * the URL becomes `my app` on disk.
 */
const path = (relative: string) => fileURLToPath(new URL(relative, import.meta.url));

// The mode "gallery" also builds the pages that no route mounts, for the browser tests.
export default defineConfig(({ mode }) => ({
  base: './',
  resolve: { alias: { '@': path('./src') } },
  plugins: [
    backendPlugin(),
    shellPlugin(),
    kitStyles(),
    arrival(),
    lateStyles(),
    mode !== 'gallery' && compressedCopies(),
  ],
  server: { host: true, port: 5173 },
  build: {
    outDir: mode === 'gallery' ? 'dist-gallery' : 'dist',
    target: 'es2020',
    license: { fileName: 'licenses.md' },
    chunkSizeWarningLimit: 900,
    rolldownOptions: {
      // What the component kit brings along for parts that a page doesn't show.
      treeshake: { moduleSideEffects: id => !/node_modules\/(dayjs|rc-util|@babel)\//.test(id) },
      output: {
        codeSplitting: {
          includeDependenciesRecursively: false,
          groups: [
            { name: 'index', tags: ['$initial'] },
            { debugName: 'features', name: fileOf },
          ],
        },
      },
      input: path(mode === 'gallery' ? './dev/gallery/index.html' : './index.html'),
    },
  },
}));
