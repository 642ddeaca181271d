/*
 * Measures how quickly the built client and gallery start, open pages and react on a slowed-down
 * phone, and prints a table of the figures. Both builds, `dist` and `dist-gallery`, have to exist,
 * as they are served from here. One browser runs all measurements one after another, mostly
 * through `onPhone`, which gives each run a context of its own. `report` repeats a measurement and
 * adds its figures to the shared `lines`, which are printed at the very end.
 */
import { readdir, readFile } from 'node:fs/promises';
import { gzipSync } from 'node:zlib';
import { chromium } from 'playwright-core';
import { preview } from 'vite';
import { measureUpload } from './bench/upload.mjs';
import { findChromium } from './chromium.mjs';

/** A mid-range phone: a quarter of this processor, 1.6 Mbit/s, 150 ms. */
const phone = { latency: 150, downloadThroughput: 200_000, uploadThroughput: 200_000, offline: false };
const slowdown = 4;
/**
 * An odd number, so that one run is the middle one: `5 >> 1` is 2, the third of five sorted
 * figures.
 */
const times = 5;

const lines = [];
/**
 * Short times keep two decimals: 0.4213 becomes "0.42 ms", while 1234.4 becomes "1234 ms" and 0
 * stays "0 ms".
 */
const milliseconds = time => `${time.toFixed(time > 0 && time < 10 ? 2 : 0)} ms`;
const kilobytes = bytes => `${(bytes / 1024).toFixed(0)} KB`;

/** Measures several times; each line shows the median of one figure, with the least and the most. */
async function report(measure, what) {
  const runs = [];
  // One run has to end before the next begins, or they would compete for the processor and the
  // network and spoil each other's figures.
  for (let run = 0; run < times; run++) runs.push(await measure());
  // The keys of `what` must be those of the object that `measure` answers; each gives one line of
  // the table.
  for (const [key, [text, format]] of Object.entries(what)) {
    const figures = runs.map(run => run[key]).sort((a, b) => a - b);
    const [least, median, most] = [0, times >> 1, times - 1].map(index => format(figures[index]));
    lines.push([text, `${median}  (${least} – ${most})`]);
  }
}

/**
 * Port 0 lets the system choose a free one, so the address can be read only once the server
 * listens. Two servers can thus run side by side.
 */
async function serve(outDir) {
  const server = await preview({
    logLevel: 'error',
    build: { outDir },
    preview: { port: 0, host: '127.0.0.1' },
  });
  return { url: `http://127.0.0.1:${server.httpServer.address().port}/`, close: () => server.close() };
}

const client = await serve('dist');
const gallery = await serve('dist-gallery');
const browser = await chromium.launch({ executablePath: findChromium() });

/** Opens a page on a phone of its own, and answers what `measure` does. */
async function onPhone(measure, { slowNetwork = false, storageState } = {}) {
  // A new context starts with an empty cache, so scripts are downloaded again in each run.
  // `storageState` is all that it knows from before, such as a signed-in person.
  const context = await browser.newContext({
    viewport: { width: 390, height: 844 },
    deviceScaleFactor: 2,
    isMobile: true,
    hasTouch: true,
    locale: 'zh-CN',
    storageState,
  });
  const page = await context.newPage();
  const devtools = await context.newCDPSession(page);
  await devtools.send('Network.enable');
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: slowdown });
  if (slowNetwork) await devtools.send('Network.emulateNetworkConditions', phone);
  try {
    return await measure(page, devtools);
  } finally {
    // Also closes after a failed measurement, whose error still goes on to the caller.
    await context.close();
  }
}

/** How long a cold start takes until something shows, and until all of `ready` does. */
function coldStart(route, ready, storageState) {
  const measure = async page => {
    // `commit` returns as soon as the answer begins to arrive; what counts as ready is decided by
    // the waits for `ready` alone.
    await page.goto(`${client.url}#${route}`, { waitUntil: 'commit' });
    for (const part of ready) await page.locator(part).first().waitFor();
    // Both figures count from the start of the navigation, which is the zero of the page's own
    // clock, so no start time needs to be taken here.
    return page.evaluate(() => ({
      usable: performance.now(),
      picture: performance.getEntriesByName('first-contentful-paint')[0].startTime,
    }));
  };
  return report(() => onPhone(measure, { slowNetwork: true, storageState }), {
    picture: [`${route}: something to see after`, milliseconds],
    usable: [`${route}: usable after`, milliseconds],
  });
}

/**
 * Shared by both measurements of the home page, so that they agree on when it is there.
 */
const homeParts = ['.menu', '.record'];

/** How long the first page with a form takes, for somebody who taps as soon as the home page is there. */
function firstPage(what, target, storageState) {
  const measure = async page => {
    await page.goto(`${client.url}#/home`, { waitUntil: 'commit' });
    for (const part of homeParts) await page.locator(part).first().waitFor();
    // The clock starts after the home page is there; only the tap and the wait for the form's
    // first section are counted.
    const start = Date.now();
    await page.locator(target).first().tap();
    await page.locator('.form-body section').first().waitFor();
    return { opening: Date.now() - start };
  };
  return report(() => onPhone(measure, { slowNetwork: true, storageState }), {
    opening: [`${what} after the start shows after`, milliseconds],
  });
}

/** Somebody who is signed in, as the phone keeps it. */
async function signIn() {
  // This context is neither slowed down nor measured. It only yields the cookies and local storage
  // that later contexts start with.
  const context = await browser.newContext();
  const page = await context.newPage();
  await page.goto(`${client.url}#/login`);
  await page.getByPlaceholder('请输入用户名').fill('chenzhiyuan');
  await page.getByPlaceholder('请输入密码').fill('Gongdan2026');
  await page.locator('.adm-checkbox').click();
  await page.getByText('登录', { exact: true }).click();
  // The greeting shows that signing in has finished; a state taken earlier could lack what it
  // stores.
  await page.getByText('你好，').waitFor();
  const state = await context.storageState();
  await context.close();
  return state;
}

/** The scripts of the first download, then the largest of all others: one for each feature or heavy part. */
async function scriptSizes() {
  const start = await readFile('dist/index.html', 'utf8');
  const files = (await readdir('dist/assets')).filter(file => file.endsWith('.js'));
  const sizes = await Promise.all(
    files.map(async file => [file, gzipSync(await readFile(`dist/assets/${file}`)).length]),
  );
  // A script belongs to the first download if the start page's HTML mentions its file name.
  const isFirst = ([file]) => start.includes(file);
  const first = sizes.filter(isFirst).reduce((sum, [, bytes]) => sum + bytes, 0);
  lines.push(['first download: scripts, compressed', kilobytes(first)]);
  const others = sizes.filter(size => !isFirst(size)).sort((a, b) => b[1] - a[1]);
  for (const [file, size] of others.slice(0, 12)) lines.push([`script ${file}`, kilobytes(size)]);
}

const depth = 20;

/** What a change to the store costs with many pages open; and a tap, from the finger to the frame with the next page. */
function openPages() {
  return onPhone(async page => {
    // Gives "/order/1/order/2" and so on up to "/order/20": one page on top of another.
    const route = Array.from({ length: depth }, (_, index) => `/order/${index + 1}`).join('');
    await page.goto(`${gallery.url}dev/gallery/index.html#/layers${route}`);
    const titles = page.locator('.container-page h2');
    await titles.nth(depth - 1).waitFor();
    await page.waitForTimeout(1500);
    const change = await page.evaluate(async () => {
      const changes = 200;
      const start = performance.now();
      for (let change = 0; change < changes; change++) {
        window.gallery.store.dispatch({ type: 'layers/input', data: { note: String(change) } });
        // Lets the microtasks that a change has queued run before the next change, so their cost
        // is part of the figure.
        await Promise.resolve();
      }
      // The mean of one change: 100 ms for all 200 would be 0.5 ms.
      return (performance.now() - start) / changes;
    });
    await page.waitForTimeout(500);
    // The observer has to be in place before the tap. Each duration runs from the event to the
    // next picture after it.
    await page.evaluate(() => {
      window.taps = [];
      new PerformanceObserver(list => {
        window.taps.push(...list.getEntries().map(({ duration }) => duration));
      }).observe({ type: 'event', durationThreshold: 16 });
    });
    await page.getByText(`打开工单 ${depth + 1}`).tap();
    // Counting from 0, `depth` is the title after the last one so far: that of the page just
    // opened.
    await titles.nth(depth).waitFor({ state: 'attached' });
    // Entries are delivered only after the picture was painted, so they may come later than the
    // title.
    await page.waitForFunction(() => window.taps.length > 0);
    // One tap causes several events, such as those of the pointer and the click; the slowest
    // stands for the whole tap.
    return { change, tap: await page.evaluate(() => Math.max(...window.taps)) };
  });
}

/** Scrolls to the end of a long list; answers its longest task and the memory that it takes. */
function longList() {
  return onPhone(async (page, devtools) => {
    const memory = async () => {
      // Collecting garbage before each reading leaves only what is still in use, so the difference
      // is what the rows hold on to.
      await devtools.send('HeapProfiler.collectGarbage');
      return (await devtools.send('Runtime.getHeapUsage')).usedSize;
    };
    await page.goto(`${gallery.url}dev/gallery/index.html#/lists`);
    await page.locator('.record').first().waitFor();
    const before = await memory();
    const longest = await page.evaluate(async () => {
      await window.gallery.store.dispatch({
        type: 'gallery-list/getList',
        data: { PageIndex: 1, PageSize: 5000 },
      });
      // Observing starts after this pause, so that fetching the 5000 rows doesn't count as
      // scrolling.
      await new Promise(resolve => setTimeout(resolve, 500));
      let longest = 0;
      new PerformanceObserver(list => {
        for (const { duration } of list.getEntries()) longest = Math.max(longest, duration);
      }).observe({ type: 'longtask' });
      const body = document.querySelector('.body');
      // Goes on until all rows are in the document, 600 pixels per frame; with fewer rows than
      // 5000 it wouldn't end.
      while (document.querySelectorAll('.record').length < 5000) {
        body.scrollTop += 600;
        await new Promise(requestAnimationFrame);
      }
      // Gives the observer time to hear of the last tasks.
      await new Promise(resolve => setTimeout(resolve, 200));
      return longest;
    });
    return { longest, memory: (await memory()) - before };
  });
}

/** How long a form of 300 fields takes to open, and a key typed into one of its rows, until three totals are seen. */
function longForm() {
  return onPhone(async page => {
    await page.goto(`${gallery.url}dev/gallery/index.html#/`);
    await page.getByText('填写大型表单').waitFor();
    const opening = await page.evaluate(async () => {
      const link = [...document.querySelectorAll('a')].find(row => row.textContent.includes('填写大型表单'));
      const start = performance.now();
      link.click();
      // Looks once per frame, so the time is exact to about one frame.
      while (!document.querySelector('.form-body input')) await new Promise(requestAnimationFrame);
      return performance.now() - start;
    });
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
      // Leaves each key time for its own picture before the next one is typed.
      await page.waitForTimeout(200);
    }
    const keys = (await page.evaluate(() => window.keys)).sort((one, other) => one - other);
    // Of ten figures this takes the sixth. If no key was slow enough to be reported, the list is
    // empty and 16 stands for "at most 16 ms".
    return { opening, key: keys[Math.floor(keys.length / 2)] ?? 16 };
  });
}

/**
 * Uses a plain context, not `onPhone`: neither the processor nor the network is slowed down here.
 */
async function upload() {
  const context = await browser.newContext();
  const figures = await measureUpload(await context.newPage(), `${gallery.url}dev/gallery/index.html`);
  await context.close();
  return figures;
}

// Signing in comes before the measurements that need `person`. If any step fails, the browser and
// both servers are still closed, but the error ends the script before the table is printed.
try {
  await scriptSizes();
  const person = await signIn();
  await coldStart('/login', ['button:has-text("登录")']);
  await coldStart('/home', homeParts, person);
  await firstPage('the first order', '.record', person);
  await firstPage('the first repair form', '.menu :text("物业报修")', person);
  await report(openPages, {
    tap: [`a tap with ${depth} pages open`, milliseconds],
    change: ['a change to the store with them', milliseconds],
  });
  await report(longList, {
    longest: ['scrolling 5000 rows: longest task (0: below 50 ms)', milliseconds],
    memory: ['memory that they take', kilobytes],
  });
  await report(longForm, {
    opening: ['a form of 300 fields and 50 rows shows after', milliseconds],
    key: ['a key typed into one of its rows', milliseconds],
  });
  await report(upload, {
    component: ['80 MB as attachments', milliseconds],
    plain: ['the same files in plain requests', milliseconds],
    memory: ['memory that the page took for it at most', kilobytes],
  });
} finally {
  await browser.close();
  await client.close();
  await gallery.close();
}
/**
 * The longest text plus two spaces sets where the column of figures begins.
 */
const width = Math.max(...lines.map(([what]) => what.length)) + 2;
for (const [what, figure] of lines) console.log(`${what.padEnd(width)}${figure}`);
