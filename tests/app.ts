import {
  type Browser,
  type BrowserContextOptions,
  chromium,
  errors,
  type Locator,
  type Page,
} from 'playwright-core';
import { preview } from 'vite';
import { afterAll, afterEach, expect } from 'vitest';
import { Backend } from '../dev/backend/backend.ts';
import { backendPlugin } from '../dev/backend/plugin.ts';
import { findChromium } from '../dev/chromium.mjs';
import { checkAccess } from './accessibility';

export const iPhone =
  'Mozilla/5.0 (iPhone; CPU iPhone OS 17_5 like Mac OS X) AppleWebKit/605.1.15 (KHTML, like Gecko) Mobile/15E148';

export interface Phone {
  page: Page;
  /** Opens a route of the client, or of the gallery: `open('/login')`. */
  open(route: string): Promise<void>;
  /** The route that is open: "#/login". */
  route(): string;
  /** How many pages lie upon each other. */
  layers(): Promise<number>;
  /** The page that lies on top. */
  top(): Locator;
  /** Goes back by the header of the page on top, once that page can be used. */
  back(): Promise<void>;
  /** The last button of this name. */
  button(name: string): Locator;
  /** What the toast says. */
  message(): Promise<string | null>;
}

export interface App extends Phone {
  backend: Backend;
  /** A second phone at the same server. */
  newPhone(): Promise<Phone>;
  close(): Promise<void>;
}

interface Options extends BrowserContextOptions {
  /** Opens the pages of the gallery instead of the client. */
  gallery?: boolean;
}

let browser: Promise<Browser> | undefined;
const backends: Backend[] = [];

/** What a journey leaves on the screen must be of use to everybody. */
async function checkPhones(): Promise<void> {
  const contexts = (await browser)?.contexts() ?? [];
  for (const page of contexts.flatMap(context => context.pages())) await checkAccess(page);
}
afterEach(checkPhones);
afterAll(async () => {
  await (await browser)?.close();
  expect(backends.flatMap(({ mistakes }) => [...mistakes])).toEqual([]);
});

/** How far a tap had come when its time ran out: one that had begun must not be done again. */
const hasBegun = ({ message }: Error) =>
  message.lastIndexOf('performing') > message.lastIndexOf('intercepts pointer events');
const isDone = (failure: Error) => hasBegun(failure) && failure.message.includes('action done');

/** Opening a page can take a busy machine seconds, and the tap doesn't end before. */
const patience = 10_000;

/**
 * A tap that finds its button on a page that the next one is about to cover would hold on to it for good. People look
 * again.
 */
function lookAnew(page: Page): void {
  const locator: Locator = Object.getPrototypeOf(page.locator('html'));
  for (const name of ['click', 'tap'] as const) {
    const once = locator[name];
    if (once.name === 'untilItMeets') continue;
    locator[name] = async function untilItMeets(this: Locator, { timeout = 30_000, ...options } = {}) {
      for (let left = timeout; ; left -= patience) {
        try {
          return await once.call(this, { ...options, timeout: Math.min(left, patience) });
        } catch (failure) {
          if (!(failure instanceof errors.TimeoutError)) throw failure;
          if (isDone(failure)) return;
          if (left <= patience || hasBegun(failure)) throw failure;
        }
      }
    };
  }
}

/** A field can be filled in though something lies over it. People wait until they can tap it. */
function fillWhatIsFree(page: Page): void {
  const locator: Locator = Object.getPrototypeOf(page.locator('html'));
  const once = locator.fill;
  if (once.name === 'fillOnceFree') return;
  locator.fill = async function fillOnceFree(this: Locator, ...filling) {
    await this.click({ trial: true });
    return once.apply(this, filling);
  };
}

/** A client that is just going back cuts off the address that is opened meanwhile. People open it again. */
function openAnew(page: Page): void {
  const once = page.goto.bind(page);
  page.goto = (address, options) =>
    once(address, options).catch((failure: Error) => {
      if (!/net::ERR_ABORTED|interrupted by another navigation/.test(failure.message)) throw failure;
      return once(address, options);
    });
}

/** Starts the built client against a stand-in server of its own, on a phone of 390 × 844. */
export async function openApp({ gallery, ...options }: Options = {}): Promise<App> {
  const backend = new Backend();
  backends.push(backend);
  const outDir = gallery ? (process.env.GALLERY_DIST ?? 'dist-gallery') : (process.env.APP_DIST ?? 'dist');
  const server = await preview({
    configFile: false,
    logLevel: 'error',
    build: { outDir },
    plugins: [backendPlugin(backend)],
    preview: { port: 0, host: '127.0.0.1', open: false },
  });
  const address = server.httpServer.address() as { port: number };
  const start = `http://127.0.0.1:${address.port}/${gallery ? 'dev/gallery/index.html' : ''}`;
  browser ??= chromium.launch({ executablePath: findChromium() });
  const phones = await browser;
  const newPhone = async (): Promise<Phone> => {
    const context = await phones.newContext({
      viewport: { width: 390, height: 844 },
      deviceScaleFactor: 2,
      hasTouch: true,
      isMobile: true,
      locale: 'zh-CN',
      ...options,
    });
    const page = await context.newPage();
    lookAnew(page);
    fillWhatIsFree(page);
    openAnew(page);
    const pages = page.locator('.container-pages');
    return {
      page,
      open: async route => {
        await checkAccess(page);
        await page.goto(`${start}#${route}`);
      },
      route: () => new URL(page.url()).hash,
      layers: () => pages.count(),
      top: () => pages.last(),
      back: () => pages.last().getByLabel('返回').first().click(),
      button: name => page.getByRole('button', { name, exact: true }).last(),
      message: () => page.getByRole('status').last().textContent(),
    };
  };
  return {
    ...(await newPhone()),
    backend,
    newPhone,
    close: async () => {
      await checkPhones().finally(async () => {
        await Promise.all(phones.contexts().map(context => context.close()));
        await server.close();
      });
    },
  };
}

/** Signs a person of the sample firm in, on a page that shows the login. */
export async function signIn(page: Page, loginName = 'chenzhiyuan'): Promise<void> {
  await page.getByPlaceholder('请输入用户名').fill(loginName);
  await page.getByPlaceholder('请输入密码').fill('Gongdan2026');
  await page.locator('.adm-checkbox').click();
  await page.getByText('登录', { exact: true }).click();
  await page.getByText('你好，').waitFor();
}

/** Adds settings to those of the installation, from the next start of the client on. */
export async function addSettings(page: Page, client: object): Promise<void> {
  await page.route('**/config.js', async route => {
    const response = await route.fetch();
    const body = `${await response.text()}\nObject.assign(client, ${JSON.stringify(client)});`;
    await route.fulfill({ response, body });
  });
}
