import { afterEach } from 'vitest';

Object.assign(globalThis, { server: { url: 'http://server/api/' }, client: {} });

document.body.innerHTML = '<div id="root"><div id="app"></div></div>';

afterEach(() => {
  localStorage.clear();
  sessionStorage.clear();
});
