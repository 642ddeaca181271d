import type { Plugin } from 'vite';
import { Backend } from './backend.ts';
import { defaultPassword } from './data/people.ts';

/** Serves the stand-in backend under /api, beside the client. */
export function backendPlugin(backend = new Backend()): Plugin {
  const announce = () => {
    const accounts = backend.data.people.filter(({ LoginName }) => LoginName);
    console.log('\n  示例账号：');
    for (const { LoginName, Password, RealName, Position } of accounts) {
      console.log(`    ${LoginName.padEnd(14)} ${Password.padEnd(12)} ${RealName}  ${Position}`);
    }
    console.log('');
  };
  return {
    name: 'stand-in-backend',
    // The settings that come with the client name no first password; the sample firm has one.
    transformIndexHtml: (_, { server }) =>
      server && [
        { tag: 'script', children: `client.defaultPassword = '${defaultPassword}';`, injectTo: 'head' },
      ],
    configureServer(server) {
      server.middlewares.use('/api', backend.handle);
      server.httpServer?.once('listening', () => setTimeout(announce, 300));
    },
    configurePreviewServer(server) {
      server.middlewares.use('/api', backend.handle);
    },
  };
}
