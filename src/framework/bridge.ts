import { config } from './config';
import { fileAddress } from './utils/addresses';
import { dataUrlToFile, dataUrlToJpgFile, dataUrlToWavFile, readAsDataUrl } from './utils/dataUrls';
import type { SocialLoginType } from './utils/host';
import { quiet } from './utils/quiet';

/** What the Android shell puts on the window. `client.androidBridge` names it. */
export interface AndroidBridge {
  init(onMessage: (message: unknown) => void): void;
  registerHandler(name: string, handler: (data: any) => void): void;
  callHandler(name: string, data: unknown): void;
}

export interface BridgeOptions {
  /** Milliseconds until the call fails; a negative number waits for ever. */
  timeout?: number;
  [more: string]: unknown;
}

/** The shell answers by calling the global function that `resolve` or `reject` names. */
export interface BridgeRequest {
  action: string;
  resolve: string;
  reject: string;
  data?: unknown;
  options: BridgeOptions;
}

declare global {
  interface Window {
    webkit?: {
      messageHandlers?: { bridgeMessage?: { postMessage(request: BridgeRequest): unknown } };
    };
    /** The shell calls these. Pages set them. */
    openJpush?(notice: string): void;
    closeModal?(data?: unknown): void;
    closeTips?(): void;
    iOSEnterForeground?(): void;
  }
}

type Call = [action: string, data?: unknown, options?: BridgeOptions];

const globals = globalThis as unknown as Record<string, any>;
let lastCallback = 0;

function request<A>([action, data, more]: Call, post: (request: BridgeRequest) => void): Promise<A> {
  return new Promise((resolve, reject) => {
    const options = { ...more, timeout: more?.timeout ?? 180_000 };
    const names = [resolve, reject].map(settle => {
      const name = `Global_Bridge_${++lastCallback}`;
      globals[name] = (value?: any) => {
        clearTimeout(timer);
        for (const each of names) delete globals[each];
        settle(value);
      };
      return name;
    });
    const fail = globals[names[1]];
    const timer = options.timeout >= 0 ? setTimeout(() => fail(), options.timeout) : undefined;
    try {
      post({ action, resolve: names[0], reject: names[1], data, options });
    } catch (error) {
      fail(error);
    }
  });
}

/** The browsers of other apps on iOS have message handlers of their own, but not this one. */
const iosBridge = () => window.webkit?.messageHandlers?.bridgeMessage;
const androidBridge = (): AndroidBridge | undefined =>
  globals[config.client.androidBridge?.name ?? 'nativeBridge'];

/** Whether there is a shell. In a plain browser, what people ask for and only a shell can do says so. */
export const hasShell = (): boolean => !!(iosBridge() ?? androidBridge());

async function askAndroid<A>(call: Call): Promise<A> {
  const bridge = androidBridge();
  if (!bridge) return { msg: '模拟通过' } as A;
  return request(call, message => bridge.callHandler('bridgeMessage', message));
}

/**
 * Asks the native shell and answers what it says. It rejects when the shell refuses, and without a value when the
 * shell stays silent. In a plain browser the answer is simulated: see `isSimulated`.
 */
export function callBridge<A = any>(action: string, data?: unknown, options?: BridgeOptions): Promise<A> {
  const call: Call = [action, data, options];
  const ios = iosBridge();
  return quiet(ios ? request<A>(call, message => ios.postMessage(message)) : askAndroid<A>(call));
}

/** Whether an answer comes from no shell, as in a plain browser. */
export function isSimulated(answer: unknown): boolean {
  return (answer as { msg?: unknown } | null | undefined)?.msg === '模拟通过';
}

// The app itself

/** What the shell said last; empty until then. */
export let cachedVersion = '';
export let cachedHotUpdateVersion = '';

async function askVersion(action: string, data: string, keep: (version: string) => void) {
  const version = await callBridge(action, data);
  if (typeof version !== 'string') return undefined;
  keep(version);
  return version;
}

export const getVersion = () =>
  quiet(
    askVersion('getVersion', '获取版本号', version => {
      cachedVersion = version;
    }),
  );
export const getHotUpdateVersion = () =>
  quiet(
    askVersion('getHotUpdateVersion', '获取热更新版本号', version => {
      cachedHotUpdateVersion = version;
    }),
  );

export const checkNewVersion = () => callBridge('checkNewVersion', '版本更新');
export const clearCache = () => callBridge('clearCache');
export const openUrlAPP = (address: string) => callBridge('openUrlAPP', address);
export const share = (what: { title: string; content: string; logo: string; url: string }) =>
  callBridge('share', what);

// The screen

export const shake = (): void => void callBridge('shake');
export const setStutasBlack = (): void => void callBridge('setStutasBlack');
export const setScrollViewZoomOpen = () => callBridge('setScrollViewZoomOpen', '开启');
export const setScrollViewZoomClose = () => callBridge('setScrollViewZoomClose', '关闭');

/** Tells the Android shell whether a modal covers the page. */
export const isShowModal = (isOpen: boolean): void => void quiet(askAndroid(['isShowModal', isOpen]));

// The gesture lock

/** `isGusture` is what the shell said last. */
export const gestureState: { isGusture: any } = { isGusture: 0 };

async function askGesture() {
  gestureState.isGusture = await callBridge('isGesture', '获取手势密码是否开启');
  return gestureState.isGusture;
}

export const isGesture = () => quiet(askGesture());
export const gesture = (isOn: unknown) => callBridge('gesture', isOn);
export const modifyGusture = () => callBridge('modifyGusture');

// Camera, position and microphone

export interface ShellPosition {
  Latitude?: number | string;
  Longitude?: number | string;
  Address?: string;
  DeviceID?: string;
  /** Set when there is no position. */
  msg?: string;
}

/** The shell itself handles what was scanned. */
export const scan = () => callBridge('scan');
export const getLocation = () => callBridge<ShellPosition>('getLocation');

/** Answers the picture of the card as a data address. */
export async function scanBusinessCard(): Promise<string | undefined> {
  if (!hasShell()) throw { errmsg: '请在手机 App 中扫描名片' };
  return (await callBridge('scanBusinessCard'))?.data;
}

export async function corpPic(): Promise<File | ''> {
  return dataUrlToJpgFile((await callBridge('corpPic'))?.data);
}

/** Has the iOS shell re-encode a picture. Any other file, and every file elsewhere, comes back unchanged. */
export async function transformPic(file: File, options?: BridgeOptions): Promise<File> {
  if (!file) throw new Error('There is no picture.');
  if (!iosBridge() || !file.type.startsWith('image/')) return file;
  const answer = await callBridge('transformPic', await readAsDataUrl(file), options);
  return answer?.data ? dataUrlToFile(answer.data, file.name) : file;
}

/** The microphone may be used when this answers true, or "true". */
export const chargeMicrophone = () => callBridge('chargeMicrophone');
export const stopRecord = () => callBridge('stopRecord');

/** Answers when the recording has ended; an empty text when there is none. */
export async function startRecord(): Promise<File | ''> {
  const answer = await callBridge('startRecord');
  return dataUrlToWavFile(answer?.data, answer?.name);
}

// Files

export const download = (path: string) => callBridge('download', fileAddress(path));

/** A text answer is the address of the shell's own copy. */
export const imageCacheAccess = (address: string) => callBridge('imageCacheAccess', address);

// Messages

export const noReadCount = (count: number | string) =>
  callBridge('noReadCount', Number.parseInt(String(count), 10) || 0);
export const jpush = (isOn: unknown): void => void callBridge('jpush', isOn);
export const jpushRegister = (userID: unknown): void => void callBridge('jpushRegister', userID);
export const jpushRegisterTag = (tags: string[]): void => void callBridge('jpushRegisterTag', tags.join(','));
export const jpushRemove = (): void => void callBridge('jpushRemove');
export const jMessageLogin = (account: unknown) => callBridge('jMessageLogin', account);
export const jMessageAddGroupList = (list: unknown) => callBridge('jMessageAddGroupList', list);

// Sign-in through another account

const socialActions = ['qqLogin', 'wechatLogin', 'weiboLogin'];

export async function socialLogin(kind: SocialLoginType, data: unknown): Promise<any> {
  return socialActions[kind] && callBridge(socialActions[kind], data);
}
