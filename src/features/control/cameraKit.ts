import { config } from '@/framework/config';

interface PlayerOptions {
  /** The ID of the element to draw into. */
  element: string;
  splitCount: number;
  /** Where the kit finds its decoders. */
  basePath: string;
  debug: boolean;
}

interface PlayOptions {
  playURL: string;
  mode: number;
}

/** The player kit of the camera maker. Window 0 is the only one. */
export interface CameraPlayer {
  stop(): void;
  play(url: string, options: PlayOptions, window: 0, start: string, end: string): Promise<unknown>;
  seek(window: 0, start: string, end: string): Promise<unknown>;
}

type Kit = new (options: PlayerOptions) => CameraPlayer;

let loading: Promise<Kit> | undefined;

/** The kit belongs to the installation: a setting names its script, which puts `CameraPlayer` on the window. */
function loadKit(): Promise<Kit> {
  const { cameraKit } = config.client;
  if (!cameraKit) return Promise.reject({ errmsg: '此客户端没有安装录像播放组件' });
  loading ??= new Promise<Kit>((resolve, reject) => {
    const script = document.createElement('script');
    const fail = () => reject({ errmsg: '录像播放组件没有加载出来，请稍后再试' });
    script.src = cameraKit;
    script.onload = () => {
      const { CameraPlayer } = window as { CameraPlayer?: Kit };
      if (CameraPlayer) resolve(CameraPlayer);
      else fail();
    };
    script.onerror = fail;
    document.head.append(script);
  }).catch(failure => {
    loading = undefined;
    throw failure;
  });
  return loading;
}

/** Makes the player that draws into an element of the page. */
export async function createPlayer(element: string): Promise<CameraPlayer> {
  const Player = await loadKit();
  return new Player({ element, splitCount: 1, basePath: './assets/js/', debug: import.meta.env.DEV });
}
