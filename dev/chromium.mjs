import { execFileSync } from 'node:child_process';
import { accessSync, constants } from 'node:fs';
import { delimiter, join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { chromium } from 'playwright-core';

function isThere(place) {
  try {
    if (place) accessSync(place, constants.X_OK);
    return !!place;
  } catch {
    return false;
  }
}

/** The browser of the tests: the one that CHROMIUM names, else the first on the path, else Playwright's own. */
export function findChromium() {
  const names = ['chromium', 'chromium-browser', 'google-chrome'];
  const places = (process.env.PATH ?? '')
    .split(delimiter)
    .flatMap(folder => names.map(name => join(folder, name)));
  return [process.env.CHROMIUM, ...places].find(isThere) ?? [chromium.executablePath()].find(isThere);
}

/** Only Linux may come without a font for the client's texts, and empty boxes have other widths. */
function hasChineseFont() {
  try {
    return execFileSync('fc-list', [':lang=zh']).length > 0;
  } catch {
    return process.platform !== 'linux';
  }
}

function run(command, ...options) {
  const env = { ...process.env, DEBIAN_FRONTEND: 'noninteractive' };
  execFileSync(command, options, { stdio: 'inherit', env });
}

function installPackages() {
  const packages = ['fontconfig', 'fonts-noto-cjk', ...(findChromium() ? [] : ['chromium'])];
  try {
    run('apt-get', 'update');
    run('apt-get', 'install', '-y', ...packages);
  } catch {
    // Another system, or somebody who may install nothing.
  }
}

// Run by itself, it makes sure that both are there.
if (process.argv[1] === fileURLToPath(import.meta.url)) {
  if (!findChromium() || !hasChineseFont()) installPackages();
  try {
    const playwright = fileURLToPath(new URL('cli.js', import.meta.resolve('playwright-core')));
    if (!findChromium()) run(process.execPath, playwright, 'install', 'chromium');
  } catch {
    console.error('The browser tests need Chromium: install it, or name it in CHROMIUM.');
    process.exit(1);
  }
}
