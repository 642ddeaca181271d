import { config } from './config';

/** The parts of the web map service; each plugin adds its own. */
export interface MapService {
  plugin(name: string, ready: () => void): void;
  [part: string]: any;
}

const patience = 15_000;
const failure = { errmsg: '地图服务没有加载出来，请检查网络后重试' };
const globals = globalThis as { AMap?: MapService };
let loading: Promise<MapService> | undefined;

/** Where the installation has no key for it, nobody can ever be located. */
export const hasMapService = (): boolean => !!(globals.AMap || config.client.map?.key);

function loadScript(): Promise<MapService> {
  if (globals.AMap) return Promise.resolve(globals.AMap);
  const { key, address = 'https://webapi.amap.com/maps?v=1.4.10' } = config.client.map ?? {};
  if (!key) return Promise.reject({ errmsg: '定位服务尚未开通，请联系管理员' });
  return new Promise((resolve, reject) => {
    const script = document.createElement('script');
    const fail = () => {
      clearTimeout(timer);
      script.remove();
      reject(failure);
    };
    const timer = setTimeout(fail, patience);
    script.onerror = fail;
    script.onload = () => {
      clearTimeout(timer);
      if (globals.AMap) resolve(globals.AMap);
      else fail();
    };
    script.src = `${address}${address.includes('?') ? '&' : '?'}key=${encodeURIComponent(key)}`;
    document.head.append(script);
  });
}

/** Loads the web map service on first use, with a plugin of it such as "AMap.Geolocation". */
export async function loadMapService(plugin: string): Promise<MapService> {
  loading ??= loadScript().catch(reason => {
    loading = undefined;
    throw reason;
  });
  const service = await loading;
  await new Promise<void>(ready => service.plugin(plugin, ready));
  return service;
}
