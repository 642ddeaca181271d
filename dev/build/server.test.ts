/*
 * Has a development server transform the modules of the client and the gallery, and collects
 * failures and logged complaints, both of which must stay empty.
 */
import { readdir } from 'node:fs/promises';
import { createLogger, createServer } from 'vite';
import { expect, test } from 'vitest';

/**
 * Leaves out tests and type declarations.
 */
const modulesIn = async (folder: string) =>
  (await readdir(folder, { recursive: true }))
    .filter(name => /(?<!\.test|\.d)\.(tsx?|css)$/.test(name))
    .map(name => `/${folder}/${name}`);

test('the development server answers every module of the client and of the gallery, without a warning', {
  timeout: 180_000,
}, async () => {
  const complaints: string[] = [];
  const complain = (text: string) => complaints.push(text);
  const server = await createServer({
    customLogger: { ...createLogger('silent'), warn: complain, warnOnce: complain, error: complain },
    server: { middlewareMode: true, ws: false, watch: null },
  });
  const modules = [...(await modulesIn('src')), ...(await modulesIn('dev/gallery'))];
  // Waits for all answers even if some fail, so one run names every broken module.
  const answers = await Promise.allSettled(modules.map(url => server.transformRequest(url)));
  await server.close();
  expect(answers.flatMap(answer => (answer.status === 'rejected' ? String(answer.reason) : []))).toEqual([]);
  expect(complaints).toEqual([]);
  // With an empty list of modules, the checks above would pass without testing anything.
  expect(modules).toContain('/src/components/Tabs.tsx');
});
