import { config } from '../config';
import type { Location } from '../history';
import { openWindow } from './addresses';
import { device } from './device';

export const PlatformType = { android: 1, ios: 2, iosAfter: 3 } as const;

/** The kinds of sign-in through another account. */
export const SocialLoginType = { qq: 0, wechat: 1, weibo: 2 } as const;

/** The accounts that can be linked, as the server names them. */
export const SocialPlatform = { WeChat: 'Wechat', QQ: 'QQ', WeiBo: 'Weibo', Alipay: 'Alipay' } as const;

type ValueOf<T> = T[keyof T];
export type PlatformType = ValueOf<typeof PlatformType>;
export type SocialLoginType = ValueOf<typeof SocialLoginType>;
export type SocialPlatform = ValueOf<typeof SocialPlatform>;

interface DingTalk {
  env?: { platform?: string };
  biz?: { navigation?: { setTitle?(options: { title: string }): void } };
}

const { dd } = globalThis as { dd?: DingTalk };
const dingTalk = dd?.env?.platform === 'notInDingTalk' ? undefined : dd;

/** Whether the client runs inside WeChat or DingTalk, which show a title bar of their own. */
export const isInHost = device.versions.weChat || !!dingTalk;

/** Opens an address in a window of WeChat or DingTalk; elsewhere `fallback` opens it. */
export function openUrlInHost(address: string, fallback: () => void): void {
  if (isInHost) openWindow(address);
  else fallback();
}

/** Phones only: a device that names neither system gives nothing. */
export function getPlatform(): PlatformType | undefined {
  const { android, ios, iPhone, iPad } = device.versions;
  if (android) return PlatformType.android;
  return ios || iPhone || iPad ? PlatformType.ios : undefined;
}

interface Page {
  props: { location?: Location };
}

/**
 * A page's own operation: gives the window around the client the page's title, when the page opens and, with the
 * `next` properties, when the user comes back to it from a deeper one.
 */
export function setPageTitle(this: Page, title: string, next?: Page['props']): void {
  const [path, nextPath] = [this.props.location?.pathname ?? '', next?.location?.pathname ?? ''];
  if (next && (next.location === this.props.location || nextPath.length >= path.length)) return;
  if (dingTalk) dingTalk.biz?.navigation?.setTitle?.({ title });
  else if (!config.client.showheader) document.title = title;
}

export const isAndroid = (): boolean => /android|linux/i.test(navigator.userAgent);

export const isProductionEnv = (): boolean => config.client.envFlag === 1;
