/*
 * Loads the host helpers anew under different user agents and DingTalk objects, then checks what
 * they make of each surrounding. Platform, opening of addresses and page titles all depend on
 * facts fixed at load, so a case has to set its globals before importing. The last test reads
 * paths of a plain record and needs no host.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { config } from '../config';
import { getByPath } from './getByPath';

const agents = {
  wechat: 'Mozilla/5.0 (iPhone; CPU iPhone OS 17_5 like Mac OS X) Mobile/15E148 MicroMessenger/8.0',
  iPhone: 'Mozilla/5.0 (iPhone; CPU iPhone OS 17_5 like Mac OS X) Mobile/15E148',
  android: 'Mozilla/5.0 (Linux; Android 14; wv) Chrome/120',
  windows: 'Mozilla/5.0 (Windows NT 10.0)',
};

/** The facts are read when the module loads. */
async function loadIn(agent: keyof typeof agents, dd?: object) {
  // Without the reset a second import would return the module already loaded, with the former
  // agent and `dd`.
  vi.resetModules();
  vi.stubGlobal('dd', dd);
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue(agents[agent]);
  return import('./host');
}

const open = vi.fn();
beforeEach(() => void vi.stubGlobal('open', open));
afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
  // One mock serves all cases, and they count its calls, so the count has to start at zero each
  // time.
  open.mockClear();
});

test.each([
  ['android', 1],
  ['iPhone', 2],
  ['windows', undefined],
] as const)('the platform of %s is %s', async (agent, platform) =>
  expect((await loadIn(agent)).getPlatform()).toBe(platform),
);

// A `dd` whose platform is `notInDingTalk` counts as absent, so the fallback opens the address
// there, as in an ordinary browser.
describe('addresses', () => {
  test.each([
    ['wechat', undefined, 1, 0],
    ['android', { env: { platform: 'android' } }, 1, 0],
    ['android', { env: { platform: 'notInDingTalk' } }, 0, 1],
    ['iPhone', undefined, 0, 1],
  ] as const)('in %s with %j', async (agent, dd, windows, fallbacks) => {
    const { openUrlInHost } = await loadIn(agent, dd);
    const fallback = vi.fn();
    openUrlInHost('https://files.example/a.pdf', fallback);
    expect([open.mock.calls.length, fallback.mock.calls.length]).toEqual([windows, fallbacks]);
  });

  // The protocol is taken from a link element, which has already dropped the leading blank and
  // lowered the capitals.
  test('a script is no address', async () => {
    const { openUrlInHost } = await loadIn('wechat');
    for (const address of ['javascript:alert(1)', ' JavaScript:alert(1)', 'data:text/html,a']) {
      openUrlInHost(address, vi.fn());
    }
    expect(open).not.toHaveBeenCalled();
  });
});

test('the title follows the page that the user comes back to', async () => {
  const { setPageTitle } = await loadIn('iPhone');
  const [list, detail] = [{ pathname: '/home/file' }, { pathname: '/home/file/5' }] as any[];
  const page = { props: { location: detail } };
  setPageTitle.call(page, '文件');
  expect(document.title).toBe('文件');
  // Neither call may change the title: the first leads to a longer path, the second to the very
  // location that the page already has.
  setPageTitle.call(page, '更深', { location: { pathname: '/home/file/5/6' } as any });
  setPageTitle.call(page, '原处', { location: detail });
  expect(document.title).toBe('文件');
  // `/home/file` is shorter than the page's own `/home/file/5`, which counts as coming back.
  setPageTitle.call(page, '返回', { location: list });
  expect(document.title).toBe('返回');

  config.client.showheader = true;
  setPageTitle.call(page, '自带标题栏');
  delete config.client.showheader;
  expect(document.title).toBe('返回');

  const setTitle = vi.fn();
  // Inside DingTalk the title goes to its navigation bar instead of the document, which therefore
  // keeps the former one.
  const hosted = await loadIn('android', { env: { platform: 'android' }, biz: { navigation: { setTitle } } });
  hosted.setPageTitle.call(page, '钉钉里');
  expect(setTitle).toHaveBeenCalledWith({ title: '钉钉里' });
  expect(document.title).toBe('返回');
});

test('paths of the configuration', () => {
  const record = { auth: { url: 'OAuth2', login: null, retries: 0 }, name: 'a' };
  expect(getByPath(record, 'auth.url')).toBe('OAuth2');
  expect(getByPath(record, 'auth.retries', 3)).toBe(0);
  // The walk stops at the text `a`, before `length` is read from it.
  expect(getByPath(record, 'name.length.more')).toBe('a');
  expect([
    getByPath(record, 'auth.login.x', 'd'),
    getByPath(undefined, 'a', 'd'),
    getByPath(record, 'x', ''),
  ]).toEqual(['d', 'd', undefined]);
});
