import { fileURLToPath } from 'node:url';
import { defineConfig } from 'vitest/config';

/** From 25 on, Node has a storage of its own, which would hide that of the unit tests' browser. */
const noStorage = '--no-experimental-webstorage';

const alias = { '@': fileURLToPath(new URL('./src', import.meta.url)) };

export default defineConfig({
  test: {
    projects: [
      {
        resolve: { alias },
        test: {
          name: 'unit',
          environment: 'happy-dom',
          include: ['src/**/*.test.{ts,tsx}', 'dev/**/*.test.ts'],
          setupFiles: ['tests/unit-setup.ts'],
          execArgv: process.allowedNodeEnvironmentFlags.has(noStorage) ? [noStorage] : [],
          // No test counts what an earlier one has called.
          clearMocks: true,
          hookTimeout: 180_000,
          testTimeout: 180_000,
          expect: { poll: { timeout: 10_000 } },
        },
      },
      {
        resolve: { alias },
        test: {
          name: 'journeys',
          environment: 'node',
          include: ['tests/**/*.journey.ts'],
          // A busy machine takes its time. What hangs ends before, at the patience of a single step.
          testTimeout: 600_000,
          hookTimeout: 180_000,
          expect: { poll: { timeout: 10_000 } },
          maxWorkers: 4,
          // A machine that stalls for a moment refuses no change. The report names what needed a second run.
          retry: 1,
        },
      },
    ],
  },
});
