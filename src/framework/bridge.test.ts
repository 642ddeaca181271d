/*
 * Plays the native shell for the bridge module, once as iOS behind `window.webkit` and once as
 * Android behind a global object and the real `public/android-shell.js`. A call leaves a request
 * in `requests` that names two global functions, one for success and one for failure; the test, or
 * the fake shell, answers by calling one of them. The bridge module is loaded afresh for each
 * test, but the globals are shared, so whatever a test hangs there has to be taken away again.
 */
import { readFileSync } from 'node:fs';
import { runInThisContext } from 'node:vm';
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import type { AndroidBridge, BridgeRequest } from './bridge';

const globals = globalThis as unknown as Record<string, any>;
/**
 * Names of the callbacks that are still installed, two for each unanswered call. An empty list
 * shows that a call has cleaned up after itself.
 */
const waiting = () => Object.keys(globals).filter(name => name.startsWith('Global_Bridge_'));

let bridge: typeof import('./bridge');
let requests: BridgeRequest[];

beforeEach(async () => {
  requests = [];
  // Without this the import would return the same module again, with its callback numbers and
  // cached versions; a test that expects `Global_Bridge_1` would depend on those before it.
  vi.resetModules();
  bridge = await import('./bridge');
});
afterEach(() => {
  vi.useRealTimers();
  delete window.webkit;
  delete globals.nativeBridge;
});

/** An iOS shell that answers every call at once, when there is an answer. */
function startIOS(answer?: (request: BridgeRequest) => unknown) {
  const postMessage = (request: BridgeRequest) => {
    requests.push(request);
    // The answer comes only after `callBridge` has returned, as from a real shell. Without an
    // `answer` the call stays open, and the test calls the global function itself.
    if (answer) queueMicrotask(() => globals[request.resolve](answer(request)));
  };
  window.webkit = { messageHandlers: { bridgeMessage: { postMessage } } };
}

/**
 * Turns both outcomes into a value, so that failures can be compared like answers, and an answer
 * of `undefined` can be told from a failure with `undefined`.
 */
const ended = (answer: Promise<unknown>) =>
  answer.then(
    value => ['answered', value],
    failure => ['failed', failure],
  );

describe('requests', () => {
  test('each waits for its own answer, in any order, and leaves nothing behind', async () => {
    vi.useFakeTimers();
    startIOS();
    const [first, second] = [
      bridge.callBridge('scan'),
      bridge.callBridge('share', { url: 'a' }, { timeout: 9 }),
    ];
    // `Object.values` also fixes the order of the fields: action, success callback, failure
    // callback, data, options. Each call takes two numbers, hence 1 and 2, then 3 and 4.
    expect(requests.map(request => Object.values(request))).toEqual([
      ['scan', 'Global_Bridge_1', 'Global_Bridge_2', undefined, { timeout: 180_000 }],
      ['share', 'Global_Bridge_3', 'Global_Bridge_4', { url: 'a' }, { timeout: 9 }],
    ]);
    // The second call is ended first, and by its failure callback, which must leave the first one
    // waiting.
    globals.Global_Bridge_4('拒绝');
    globals.Global_Bridge_1('内容');
    expect([await ended(first), await ended(second)]).toEqual([
      ['answered', '内容'],
      ['failed', '拒绝'],
    ]);
    // An answer has to remove both callbacks and stop the timer, not just settle the promise.
    expect([waiting(), vi.getTimerCount()]).toEqual([[], 0]);
  });

  test.each([
    [undefined, 180_000],
    [300, 300],
    [0, 0],
  ])('with the time-out %s a silent shell fails the call after %d ms', async (timeout, after) => {
    vi.useFakeTimers();
    startIOS();
    const end = vi.fn();
    bridge.callBridge('scan', undefined, { timeout }).catch(end);
    // Goes to one millisecond before the end: 299 of 300, where nothing may have happened yet. For
    // 0 there is no such moment, so only the next step is taken; 0 means the next timer turn and
    // not "no limit".
    if (after) await vi.advanceTimersByTimeAsync(after - 1);
    expect(end).not.toHaveBeenCalled();
    await vi.advanceTimersByTimeAsync(1);
    expect(end).toHaveBeenCalledWith(undefined);
    expect(waiting()).toEqual([]);
  });

  test('a negative time-out waits for ever', () => {
    vi.useFakeTimers();
    startIOS();
    void bridge.callBridge('scan', undefined, { timeout: -1 });
    expect([waiting().length, vi.getTimerCount()]).toEqual([2, 0]);
    // Ends the call so that its two callbacks go away; later tests expect `waiting()` to be empty.
    globals.Global_Bridge_1();
  });

  // An exception from `postMessage` has to become a rejection with the same error, and the
  // callbacks installed before it must not stay.
  test('a shell that takes no messages fails the call', async () => {
    const broken = new Error('closed');
    const postMessage = () => {
      throw broken;
    };
    window.webkit = { messageHandlers: { bridgeMessage: { postMessage } } };
    expect(await ended(bridge.callBridge('scan'))).toEqual(['failed', broken]);
    expect(waiting()).toEqual([]);
  });

  // A `webkit` object alone doesn't make a shell; the `bridgeMessage` handler has to be there.
  // Otherwise a call is simulated or refused at once, and `isSimulated` isn't fooled by a text
  // that merely reads like a simulated answer.
  test.each([undefined, { messageHandlers: {} }])('a browser with %o answers by itself', async webkit => {
    window.webkit = webkit;
    expect(bridge.hasShell()).toBe(false);
    expect(bridge.isSimulated(await bridge.getLocation())).toBe(true);
    expect(await ended(bridge.scanBusinessCard())).toEqual(['failed', { errmsg: '请在手机 App 中扫描名片' }]);
    expect(bridge.isSimulated('模拟通过')).toBe(false);
    expect(waiting()).toEqual([]);
  });
});

describe('the Android shell', () => {
  // The path is relative to the working directory, so the tests have to be started from the
  // project's root.
  const script = readFileSync('public/android-shell.js', 'utf8');
  let handlers: Record<string, (data?: unknown) => void>;

  function startAndroid(name = 'nativeBridge') {
    handlers = {};
    globals[name] = {
      init: vi.fn(),
      registerHandler: (hook, handler) => {
        handlers[hook] = handler;
      },
      callHandler: (_, request) => void requests.push(request as BridgeRequest),
    } satisfies AndroidBridge;
  }

  const say = (way: 'resolve' | 'reject', callbackData?: string) => {
    const handler = way === 'resolve' ? 'bridgeSuccessCallback' : 'bridgeFailCallback';
    // `JSON.stringify` leaves out a key whose value is `undefined`, so an answer without data
    // arrives with no `callbackData` at all, unlike the empty text.
    handlers[handler](JSON.stringify({ [way]: requests[0][way], callbackData }));
  };

  // Data that parses as JSON arrives as its value, anything else as the text it is: `1.2.3` is no
  // JSON and stays a string. Failures are treated in the same way.
  test.each([
    ['resolve', '1.2.3', 'answered', '1.2.3'],
    ['resolve', '{"data":"a"}', 'answered', { data: 'a' }],
    ['resolve', undefined, 'answered', undefined],
    ['resolve', '', 'answered', ''],
    ['reject', '{"errmsg":"失败"}', 'failed', { errmsg: '失败' }],
    ['reject', '用户取消', 'failed', '用户取消'],
    ['reject', undefined, 'failed', undefined],
  ] as const)('%s with %s', async (way, callbackData, state, value) => {
    startAndroid();
    runInThisContext(script);
    const answer = bridge.callBridge('getVersion');
    say(way, callbackData);
    expect(await ended(answer)).toEqual([state, value]);
    say(way, callbackData); // too late
  });

  test('reaches waiting calls and the named hooks, nothing else', () => {
    startAndroid();
    runInThisContext(script);
    const openJpush = vi.fn();
    const alert = vi.fn();
    // Neither name may be called through the callback handlers: `alert` lacks the prefix, and
    // `Global_Bridge_x` has the prefix but no number.
    Object.assign(globals, { openJpush, alert, Global_Bridge_x: alert });
    handlers.openJpush('{"id":5}');
    // No global `refresh` was set by this test, so the handler has to bear a missing hook.
    handlers.refresh();
    handlers.bridgeSuccessCallback('{"resolve":"alert","callbackData":"1"}');
    handlers.bridgeFailCallback('{"reject":"Global_Bridge_x","callbackData":"1"}');
    expect(openJpush).toHaveBeenCalledWith('{"id":5}');
    expect(alert).not.toHaveBeenCalled();
    delete globals.openJpush;
    // Its prefix would make `waiting()` count it as an open call.
    delete globals.Global_Bridge_x;
  });

  test('can come later, under names of its own', async () => {
    // The order is the point: the names are set, then the script runs while there is no bridge
    // object, and only the event tells it that the object has come.
    globals.client.androidBridge = { name: 'firmBridge', readyEvent: 'firmReady' };
    runInThisContext(script);
    startAndroid('firmBridge');
    document.dispatchEvent(new Event('firmReady'));
    const answer = bridge.callBridge('getVersion');
    say('resolve', '1');
    expect(await answer).toBe('1');
    delete globals.client.androidBridge;
    delete globals.firmBridge;
  });
});

describe('operations', () => {
  // Push tags go out as one text joined by commas, and the count as a number even when given as
  // text. In a stored path `~` stands for the server's API address; the form used in routes has
  // `*` for each slash, so both spellings end at the same address.
  test.each<[string, () => unknown, string, unknown]>([
    ['an unread count', () => bridge.noReadCount('12'), 'noReadCount', 12],
    [
      'push tags',
      () => bridge.jpushRegisterTag(['Scene_12', 'Scene_15']),
      'jpushRegisterTag',
      'Scene_12,Scene_15',
    ],
    ['a stored path', () => bridge.download('~/files/a.pdf'), 'download', 'http://server/api/files/a.pdf'],
    [
      'a path of a route',
      () => bridge.download('~*files*a.pdf'),
      'download',
      'http://server/api/files/a.pdf',
    ],
    ['a whole address', () => bridge.download('https://files/a.pdf'), 'download', 'https://files/a.pdf'],
    ['WeChat', () => bridge.socialLogin(1, { isLogin: true }), 'wechatLogin', { isLogin: true }],
  ])('%s', (_, call, action, data) => {
    startIOS();
    call();
    expect(requests[0]).toMatchObject({ action, data });
  });

  test('nothing is sent for an unknown kind of account, nor for a modal on iOS', async () => {
    startIOS();
    bridge.isShowModal(true);
    expect(await bridge.socialLogin(7 as any, {})).toBeUndefined();
    expect(requests).toEqual([]);
  });

  test('the last version and gesture state are kept; a version that is no text is none', async () => {
    const answers: Record<string, unknown> = { getVersion: '3.2.1', getHotUpdateVersion: {}, isGesture: 1 };
    startIOS(({ action }) => answers[action]);
    expect([await bridge.getVersion(), await bridge.getHotUpdateVersion(), await bridge.isGesture()]).toEqual(
      ['3.2.1', undefined, 1],
    );
    // The caller gets `undefined` for a version that is no text, while the cached one stays an
    // empty string.
    expect([bridge.cachedVersion, bridge.cachedHotUpdateVersion, bridge.gestureState.isGusture]).toEqual([
      '3.2.1',
      '',
      1,
    ]);
  });

  const picture = new File(['abc'], '现场.png', { type: 'image/png' });
  // Both bytes lie above 0x7f, so reading the decoded data as UTF-8 text instead of bytes would
  // change them and fail the test.
  const jpeg = { data: `data:image/jpeg;base64,${btoa('\xff\xd8')}` };

  test('iOS re-encodes pictures, and only pictures', async () => {
    startIOS(() => jpeg);
    const file = await bridge.transformPic(picture, { isCompressed: true });
    expect([file.name, file.type, [...new Uint8Array(await file.arrayBuffer())]]).toEqual([
      '现场.png',
      'image/jpeg',
      [0xff, 0xd8],
    ]);
    expect(requests[0]).toMatchObject({
      data: `data:image/png;base64,${btoa('abc')}`,
      options: { isCompressed: true },
    });
    const text = new File(['a'], 'a.txt', { type: 'text/plain' });
    // `toBe` asks for the very same file: what can't be re-encoded is handed back, not copied. The
    // same holds below for an answer without data and for a missing shell.
    expect(await bridge.transformPic(text)).toBe(text);
    startIOS(() => ({}));
    expect(await bridge.transformPic(picture)).toBe(picture);
    delete window.webkit;
    expect(await bridge.transformPic(picture)).toBe(picture);
  });

  test('a recording is a file named by its time', async () => {
    // Only the clock stands still; timers stay real, so nothing needs to be advanced by hand while
    // the answers come in.
    vi.useFakeTimers({ now: new Date(2024, 0, 5, 8, 5, 9), toFake: ['Date'] });
    const answers: unknown[] = [{ data: 'data:audio/wav;base64,AAAA', name: '录音' }, {}];
    startIOS(() => answers.shift());
    // The time is padded to two digits each, so 8, 5 and 9 give `080509`. Four base64 characters
    // hold three bytes, hence the size. The second answer has no data and yields an empty text
    // instead of a file.
    expect(await bridge.startRecord()).toMatchObject({
      name: '录音20240105080509.wav',
      type: 'audio/wav',
      size: 3,
    });
    expect(await bridge.startRecord()).toBe('');
  });
});
