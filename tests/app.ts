import { type Browser, type BrowserContextOptions, chromium, type Page } from 'playwright-core';
import { preview } from 'vite';
import { Backend } from '../dev/backend/backend.ts';
import { backendPlugin } from '../dev/backend/plugin.ts';
import { findChromium } from '../dev/chromium.mjs';

export const iPhone =
  'Mozilla/5.0 (iPhone; CPU iPhone OS 17_5 like Mac OS X) AppleWebKit/605.1.15 (KHTML, like Gecko) Mobile/15E148';

export interface App {
  page: Page;
  backend: Backend;
  /** Opens a route of the client, or of the gallery: `open('/login')`. */
  open(route: string): Promise<void>;
  /** A second phone at the same server. */
  newPage(options?: BrowserContextOptions): Promise<Page>;
  close(): Promise<void>;
}

interface Options extends BrowserContextOptions {
  /** Opens the pages of the gallery instead of the client. */
  gallery?: boolean;
}

/** Starts the built client against a stand-in server of its own, on a phone of 390 × 844. */
export async function openApp({ gallery, ...options }: Options = {}): Promise<App> {
  const backend = new Backend();
  const outDir = gallery ? (process.env.GALLERY_DIST ?? 'dist-gallery') : (process.env.APP_DIST ?? 'dist');
  const server = await preview({
    configFile: false,
    logLevel: 'error',
    build: { outDir },
    plugins: [backendPlugin(backend)],
    preview: { port: 0, host: '127.0.0.1', open: false },
  });
  const address = server.httpServer.address() as { port: number };
  const browser: Browser = await chromium.launch({ executablePath: findChromium() });
  const newPage = async (more?: BrowserContextOptions) => {
    const context = await browser.newContext({
      viewport: { width: 390, height: 844 },
      deviceScaleFactor: 2,
      hasTouch: true,
      isMobile: true,
      locale: 'zh-CN',
      ...options,
      ...more,
    });
    return context.newPage();
  };
  const page = await newPage();
  const start = `http://127.0.0.1:${address.port}/${gallery ? 'dev/gallery/index.html' : ''}`;
  return {
    page,
    backend,
    newPage,
    open: async route => {
      await page.goto(`${start}#${route}`);
    },
    close: async () => {
      await browser.close();
      await server.close();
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
