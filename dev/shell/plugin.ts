import type { Plugin } from 'vite';

/** The development server starts the client in a stand-in shell when the address says "?shell=ios" or "?shell=android". */
export function shellPlugin(): Plugin {
  return {
    name: 'stand-in-shell',
    apply: 'serve',
    transformIndexHtml(_, { originalUrl }) {
      const kind = /[?&]shell=(ios|android)\b/.exec(originalUrl ?? '')?.[1];
      if (!kind) return;
      return [
        { tag: 'script', attrs: { type: 'module', src: '/dev/shell/start.ts' } },
        // Its settings come with config.js.
        ...(kind === 'android'
          ? [{ tag: 'script', attrs: { src: '/android-shell.js' }, injectTo: 'head' as const }]
          : []),
      ];
    },
  };
}
