import { onSignOut } from '@/framework/application';
import { isRefusal } from '@/framework/http/failures';
import { toast } from '@/framework/toast';

/** Seconds between attempts; after the last one the failure counts. */
const pauses = [1, 2, 4, 8, 15];
const idlePause = 30;

/** Status 500: the server can be reached, but fails over this very request. */
const isBroken = (failure: unknown) => (failure as { status?: number }).status === 500;

let isOfflineTold = false;

function tellOffline(): void {
  if (navigator.onLine || isOfflineTold) return;
  isOfflineTold = true;
  window.addEventListener('online', () => (isOfflineTold = false), { once: true });
  toast.offline('手机没有连上网络，连上后接着上传');
}

/** Waits, but not longer than until the network is back or the app in front again. */
function pause(seconds: number, signal: AbortSignal): Promise<void> {
  return new Promise(resolve => {
    const over = new AbortController();
    const end = () => {
      clearTimeout(timer);
      over.abort();
      resolve();
    };
    const timer = setTimeout(end, seconds * 1000);
    const untilThen = { signal: over.signal };
    window.addEventListener('online', end, untilThen);
    document.addEventListener('visibilitychange', end, untilThen);
    signal.addEventListener('abort', end, untilThen);
  });
}

/**
 * Repeats what fails for want of a network or of a working server, until `signal` ends it. What the server turns down
 * fails at once. While the phone is offline, the app not in front or nobody waits, it doesn't give up.
 */
export async function keepTrying<T>(
  attempt: () => Promise<T>,
  signal: AbortSignal,
  isAwaited = () => true,
): Promise<T> {
  let failure: unknown;
  for (let failures = 0; !signal.aborted; ) {
    try {
      return await attempt();
    } catch (reason) {
      failure = reason;
      const isIdle = !navigator.onLine || document.hidden;
      const isEnough = failures === pauses.length && !isIdle && (isAwaited() || isBroken(reason));
      if (signal.aborted || isRefusal(reason) || isEnough) break;
      tellOffline();
      const isCounted = !isIdle && failures < pauses.length;
      await pause(isCounted ? pauses[failures++] : idlePause, signal);
    }
  }
  throw failure;
}

/** For what nobody waits for: it goes on until the server has answered, or the user has signed out. */
export async function untilSignOut<T>(attempt: () => Promise<T>): Promise<T> {
  const stopping = new AbortController();
  const forget = onSignOut(() => stopping.abort());
  try {
    return await keepTrying(attempt, stopping.signal, () => false);
  } finally {
    forget();
  }
}
