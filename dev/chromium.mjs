import { execFileSync } from 'node:child_process';
import { accessSync, constants } from 'node:fs';
import { delimiter, join } from 'node:path';
import { fileURLToPath } from 'node:url';

/** The browser of the tests: the one that CHROMIUM names, else the first on the path. */
export function findChromium() {
  const names = ['chromium', 'chromium-browser', 'google-chrome'];
  const places = (process.env.PATH ?? '')
    .split(delimiter)
    .flatMap(folder => names.map(name => join(folder, name)));
  return [process.env.CHROMIUM, ...places].find(place => {
    try {
      if (place) accessSync(place, constants.X_OK);
      return !!place;
    } catch {
      return false;
    }
  });
}

// Run by itself, it makes sure that there is one.
if (process.argv[1] === fileURLToPath(import.meta.url) && !findChromium()) {
  try {
    const install = { stdio: 'inherit', env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' } };
    execFileSync('apt-get', ['update'], install);
    execFileSync('apt-get', ['install', '-y', 'chromium', 'fonts-noto-cjk'], install);
  } catch {
    console.error('The browser tests need Chromium: install it, or name it in CHROMIUM.');
    process.exit(1);
  }
}
