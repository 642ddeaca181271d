import { callBridge, hasShell, isSimulated } from '@/framework/bridge';
import { hasMapService, loadMapService } from '@/framework/mapService';
import { toast } from '@/framework/toast';
import { toastError } from '@/framework/toastError';
import { sleep } from '@/framework/utils/timing';
import { busy, confirmDialog } from './asking';

// ---- Cache ----

/** Cleaning takes less: a shell that is silent for so long has no answer to give. */
const cleaningTimeout = 30_000;

export function confirmClearCache(): void {
  if (!hasShell()) {
    toast.info('网页版无需清理缓存');
    return;
  }
  confirmDialog({
    text: '确认清理缓存？',
    onOk: async () => {
      try {
        await busy('清理中...', callBridge('cleanCache', undefined, { timeout: cleaningTimeout }));
        toast.success('清理成功');
      } catch (failure) {
        toastError(failure ?? '缓存没有清理，请稍后再试');
      }
    },
  });
}

// ---- Position ----

export interface GeoPosition {
  lng?: number;
  lat?: number;
  address?: string;
  /** Why it can't be told, where it isn't for the user to allow it. */
  obstacle?: string;
}

/** What the map service answers. */
interface Whereabouts {
  position?: { lng: number; lat: number };
  formattedAddress?: string;
  /** Why it could not tell. */
  message?: string;
}

async function locate(): Promise<GeoPosition> {
  const { Geolocation } = await loadMapService('AMap.Geolocation').catch(({ errmsg }) =>
    Promise.reject({ errmsg, obstacle: errmsg }),
  );
  const locator = new Geolocation({ enableHighAccuracy: true, timeout: 1000 });
  return new Promise((resolve, reject) =>
    locator.getCurrentPosition((status: string, answer?: Whereabouts) => {
      const { position, formattedAddress, message } = answer ?? {};
      if (status !== 'complete') return reject({ errmsg: message });
      return resolve({ lng: position?.lng, lat: position?.lat, address: formattedAddress });
    }),
  );
}

/** The user may first have to allow it, but a map service that has not loaded by then won't answer at all. */
const locatingTimeout = 20_000;

/** Where the phone is. When that can't be told, the user learns why and the record names no place. */
export async function getGeoPosition(): Promise<GeoPosition> {
  let reason: { errmsg?: string; obstacle?: string } = {};
  try {
    const position = await Promise.race([locate(), sleep(locatingTimeout)]);
    if (position) return position;
  } catch (failure) {
    reason = failure as typeof reason;
  }
  // Without a map service there is nothing that the user could do about it: the page shows the obstacle where it matters.
  if (hasMapService()) toast.fail(reason.errmsg || '没有取得当前位置，请稍后再试');
  return { obstacle: reason.obstacle };
}

// ---- Clipboard, fingerprint and instant messages ----

export async function copyText(text: string): Promise<void> {
  const answer = await callBridge('clipboard', text);
  if (isSimulated(answer)) await navigator.clipboard.writeText(text);
}

export const fingerprintSetting = { isFingerprint: 0 };
export const readFingerprint = () => callBridge('fingerPrint');
export const isFingerprint = () => callBridge('isFingerprint');
export const setFingerprintState = (state: unknown) => callBridge('setFingerPrintState', state);
export const setFingerprintData = (data: object) => callBridge('setFingerPrintData', JSON.stringify(data));

export const getJMessage = () => callBridge('getJMessage');
export const jMessageLogout = () => callBridge('jMessageLogout');
export const jMessageConversation = (data: unknown) => callBridge('jMessageConversation', data);
export const jMessageSendToUsername = (data: unknown) => callBridge('jMessageSendToUsername', data);
