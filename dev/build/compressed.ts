/*
 * Stores compressed copies of a build's scripts, styles and pictures, and lets the preview answer
 * with them. Vite calls the hooks: the resolved configuration sets `folder`, which writing and
 * serving both rely on.
 */
import { readdir, readFile, writeFile } from 'node:fs/promises';
import { join, resolve } from 'node:path';
import { promisify } from 'node:util';
import zlib from 'node:zlib';
import type { Plugin } from 'vite';

const [brotli, gzip] = [promisify(zlib.brotliCompress), promisify(zlib.gzip)];
const types: Record<string, string> = { js: 'text/javascript', css: 'text/css', svg: 'image/svg+xml' };
/**
 * Also serves as the filter for what to compress: `app.js` has a type, while `photo.png` and a
 * copy such as `app.js.br` give undefined.
 */
const typeOf = (file: string) => types[file.split('.').pop()!];

/** Writes compressed copies beside the files in `assets`, and has the preview serve them as a web server should. */
export function compressedCopies(): Plugin {
  let folder = '';
  return {
    name: 'compressed-copies',
    configResolved: ({ root, build }) => {
      folder = resolve(root, build.outDir, 'assets');
    },
    async writeBundle() {
      const files = (await readdir(folder)).filter(typeOf).map(file => join(folder, file));
      await Promise.all(
        files.map(async file => {
          const content = await readFile(file);
          await writeFile(`${file}.br`, await brotli(content));
          await writeFile(`${file}.gz`, await gzip(content, { level: 9 }));
        }),
      );
    },
    configurePreviewServer({ middlewares }) {
      middlewares.use('/assets', async ({ url = '', headers }, response, next) => {
        const mayCompress = String(headers['accept-encoding']).includes('br');
        // `url` lacks the `/assets` prefix here, so "/app.js" leads to `app.js.br` in `folder`.
        // Without such a copy, the next handler answers.
        const copy = mayCompress && (await readFile(join(folder, `${url}.br`)).catch(() => undefined));
        if (!copy) return next();
        response.writeHead(200, {
          'Content-Type': typeOf(url),
          'Content-Encoding': 'br',
          'Content-Length': copy.length,
          'Cache-Control': 'public, max-age=31536000, immutable',
        });
        response.end(copy);
      });
    },
  };
}
