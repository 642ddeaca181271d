import { readdir, readFile } from 'node:fs/promises';
import { gzipSync } from 'node:zlib';
import { chromium } from 'playwright-core';
import { preview } from 'vite';
import { measureUpload } from './bench/upload.mjs';
import { findChromium } from './chromium.mjs';

/** A mid-range phone: a quarter of this processor, 1.6 Mbit/s, 150 ms. */
const phone = { latency: 150, downloadThroughput: 200_000, uploadThroughput: 200_000, offline: false };
const slowdown = 4;

const lines = [];
const report = (what, figure) => lines.push([what, figure]);
const kilobytes = bytes => `${(bytes / 1024).toFixed(0)} KB`;
const milliseconds = time => `${time.toFixed(0)} ms`;

async function serve(outDir) {
  const server = await preview({
    logLevel: 'error',
    build: { outDir },
    preview: { port: 0, host: '127.0.0.1' },
  });
  return { url: `http://127.0.0.1:${server.httpServer.address().port}/`, close: () => server.close() };
}

async function openPhone(browser, { slowNetwork = false } = {}) {
  const context = await browser.newContext({
    viewport: { width: 390, height: 844 },
    deviceScaleFactor: 2,
    isMobile: true,
    hasTouch: true,
    locale: 'zh-CN',
  });
  const page = await context.newPage();
  const devtools = await context.newCDPSession(page);
  await devtools.send('Network.enable');
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: slowdown });
  if (slowNetwork) await devtools.send('Network.emulateNetworkConditions', phone);
  return { page, devtools, close: () => context.close() };
}

/** What a phone downloads for a page, and how long it takes until `ready` shows. */
async function firstPage(browser, url, route, ready) {
  const { page, devtools, close } = await openPhone(browser, { slowNetwork: true });
  const scripts = new Map();
  page.on('response', async response => {
    if (!response.url().endsWith('.js')) return;
    const body = await response.body().catch(() => undefined);
    if (body) scripts.set(response.url(), gzipSync(body).length);
  });
  const start = Date.now();
  await page.goto(`${url}#${route}`, { waitUntil: 'commit' });
  await page.locator(ready).first().waitFor();
  const time = Date.now() - start;
  const size = [...scripts.values()].reduce((sum, bytes) => sum + bytes, 0);
  report(`${route}: scripts, compressed`, kilobytes(size));
  report(`${route}: usable after`, milliseconds(time));
  await devtools.detach();
  await close();
}

/** The scripts of the build that no first page needs, largest first: one for each feature or heavy part. */
async function featureSizes() {
  const files = (await readdir('dist/assets')).filter(file => file.endsWith('.js'));
  const sizes = await Promise.all(
    files.map(async file => [file, gzipSync(await readFile(`dist/assets/${file}`)).length]),
  );
  for (const [file, size] of sizes.sort((a, b) => b[1] - a[1]).slice(0, 12))
    report(`script ${file}`, kilobytes(size));
}

async function storeChanges(browser, url) {
  const { page, close } = await openPhone(browser);
  const depth = 20;
  const route = Array.from({ length: depth }, (_, index) => `/order/${index + 1}`).join('');
  await page.goto(`${url}dev/gallery/index.html#/layers${route}`);
  await page
    .locator('.container-page h2')
    .nth(depth - 1)
    .waitFor();
  const time = await page.evaluate(async () => {
    const changes = 200;
    const start = performance.now();
    for (let change = 0; change < changes; change++) {
      window.gallery.store.dispatch({ type: 'layers/input', data: { note: String(change) } });
      await Promise.resolve();
    }
    return (performance.now() - start) / changes;
  });
  report(`a change to the store with ${depth} pages open`, `${time.toFixed(2)} ms`);
  await close();
}

async function longList(browser, url) {
  const { page, close } = await openPhone(browser);
  await page.goto(`${url}dev/gallery/index.html#/lists`);
  await page.locator('.record').first().waitFor();
  const { longest, rows, frames } = await page.evaluate(async () => {
    await window.gallery.store.dispatch({
      type: 'gallery-list/getList',
      data: { PageIndex: 1, PageSize: 5000 },
    });
    await new Promise(resolve => setTimeout(resolve, 500));
    let longest = 0;
    new PerformanceObserver(list => {
      for (const { duration } of list.getEntries()) longest = Math.max(longest, duration);
    }).observe({ type: 'longtask' });
    const body = document.querySelector('.body');
    let frames = 0;
    while (document.querySelectorAll('.record').length < 5000) {
      body.scrollTop += 600;
      frames++;
      await new Promise(requestAnimationFrame);
    }
    await new Promise(resolve => setTimeout(resolve, 200));
    return { longest, frames, rows: document.querySelectorAll('.record').length };
  });
  report(
    `scrolling ${rows} rows in ${frames} frames: longest task`,
    longest ? milliseconds(longest) : 'below 50 ms',
  );
  await close();
}

async function longForm(browser, url) {
  const { page, close } = await openPhone(browser);
  await page.goto(`${url}dev/gallery/index.html#/`);
  await page.getByText('填写大型表单').waitFor();
  const opening = await page.evaluate(async () => {
    const link = [...document.querySelectorAll('a')].find(row => row.textContent.includes('填写大型表单'));
    const start = performance.now();
    link.click();
    while (!document.querySelector('.form-body input')) await new Promise(requestAnimationFrame);
    return performance.now() - start;
  });
  report('a form of 300 fields and 50 rows shows after', milliseconds(opening));

  const quantity = page.getByPlaceholder('请输入数量').nth(20);
  await quantity.scrollIntoViewIfNeeded();
  await quantity.fill('1');
  await page.getByPlaceholder('请输入单价').nth(20).focus();
  await page.waitForTimeout(1000);
  await page.evaluate(() => {
    const keys = (window.keys = []);
    // From the key to the next picture, in steps of 8 ms; keys faster than 16 ms are left out.
    new PerformanceObserver(list => {
      for (const { name, duration } of list.getEntries()) if (name === 'input') keys.push(duration);
    }).observe({ type: 'event', durationThreshold: 16 });
  });
  for (const digit of '1234567890') {
    await page.keyboard.type(digit);
    await page.waitForTimeout(200);
  }
  const keys = (await page.evaluate(() => window.keys)).sort((one, other) => one - other);
  const middle = keys[Math.floor(keys.length / 2)] ?? 16;
  report('a key typed into one of its rows: until it and three totals are seen', milliseconds(middle));
  await close();
}

async function upload(browser, url) {
  const context = await browser.newContext();
  const times = await measureUpload(await context.newPage(), `${url}dev/gallery/index.html`);
  report('80 MB as attachments', milliseconds(times.component));
  report('the same files in plain requests', milliseconds(times.plain));
  report('memory that the page took for it at most', kilobytes(times.memory));
  await context.close();
}

const client = await serve('dist');
const gallery = await serve('dist-gallery');
const browser = await chromium.launch({ executablePath: findChromium() });
try {
  await firstPage(browser, client.url, '/login', 'button:has-text("登录")');
  await featureSizes();
  await storeChanges(browser, gallery.url);
  await longList(browser, gallery.url);
  await longForm(browser, gallery.url);
  await upload(browser, gallery.url);
} finally {
  await browser.close();
  await client.close();
  await gallery.close();
}
const width = Math.max(...lines.map(([what]) => what.length)) + 2;
for (const [what, figure] of lines) console.log(`${what.padEnd(width)}${figure}`);
