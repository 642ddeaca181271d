import type { Page } from 'playwright-core';
import { type Answer, connectShell, type ShellKind } from '../dev/shell/connectShell';
import { Shell } from '../dev/shell/Shell';

interface Options {
  kind: ShellKind;
  /** By action: `{ succeed: … }`, `{ refuse: … }` or 'silent'. Other actions succeed with something usual. */
  answers?: Record<string, Answer>;
}

/** Puts a page that isn't open yet into a native shell. `sent` and `calls` tell what the client asked of it. */
export async function installShell(page: Page, { kind, answers }: Options) {
  const shell = new Shell(answers);
  await page.exposeFunction('askShell', shell.ask);
  await page.addInitScript(connectShell, kind);
  if (kind === 'android') await page.addInitScript({ path: 'public/android-shell.js' });
  return Object.assign(shell, {
    /** The shell calls a hook of the client: `call('openJpush', notice)`. */
    call: (hook: string, data?: unknown) =>
      page.evaluate(([name, value]) => window.shellCalls(name as string, value), [hook, data]),
  });
}
