import { adviceOf, gone, logFailure, unreadable } from './http/failures';
import { type Action, type EffectTools, type ModelState, pathOf } from './models';
import { toast } from './toast';
import { toastError } from './toastError';
import { isSame } from './utils/isSame';
import { quiet } from './utils/quiet';

/** How the loading of one key of a model's state stands. */
export interface LoadStatus {
  isLoading: boolean;
  hasFailed?: boolean;
  /** What the failure says. */
  errmsg?: string;
  retry: () => unknown;
  /** The newest request; answers to earlier ones don't count. */
  request: number;
  /** What was asked for: another question empties what the last one brought. */
  asked: unknown;
}

export type Loads = Partial<Record<string, LoadStatus>>;

export const loadsOf = (state?: ModelState): Loads => state?.get('loads') ?? {};

let requests = 0;

interface Tracked extends Pick<LoadStatus, 'asked' | 'retry'>, Pick<Action, 'keyPath'> {
  keys: readonly string[];
}

/** Stores a `LoadStatus` for each of the keys in `loads`, which stands beside them in the state or at `keyPath`. */
export function trackLoad({ put, getState }: EffectTools, { keys, keyPath, asked, retry }: Tracked) {
  const request = ++requests;
  const loads = () => loadsOf(getState().getIn(pathOf({ keyPath })) as ModelState | undefined);
  const store = (status: Partial<LoadStatus>, data?: object) => {
    const own = { isLoading: false, retry, request, asked, ...status };
    const noted = { ...loads(), ...Object.fromEntries(keys.map(key => [key, own])) };
    void put({ type: 'input', keyPath, data: { ...data, loads: noted } });
  };
  return {
    isNewest: () => loads()[keys[0]]?.request === request,
    begin: (data?: object) => store({ isLoading: true }, data),
    end: (data?: object) => store({}, data),
    fail: (failure: any, data?: object) => {
      logFailure(failure);
      // An exception in the effect itself: as a rule it could not read the answer.
      const errmsg = failure instanceof Error ? (adviceOf(failure) ?? unreadable) : failure?.errmsg;
      store({ hasFailed: true, errmsg }, data);
    },
  };
}

/**
 * Makes the effect that loads an entry of the model's state, and with a list of keys several at once. Only the
 * newest answer counts. Until it is there the page shows that it is coming; where it fails, why, with "重新加载":
 * `needs` of a page cover it, `renderPart` draws the others. What is held for the same question stays meanwhile.
 *
 *     getKinds: load('kinds', () => goodsService.getKinds()),
 *     getGoods: load('goods', ({ data }: { data: Id }) => goodsService.get(data)),
 *     getMonth: load(['days', 'classes'], async ({ data }: { data: Month }, { call }) => ({ … })),
 *
 * The action's `callback` receives the answer, also one that a later attempt brings, unless the server has nothing.
 * Where nobody has asked for it, `isUnasked` keeps a failure from being told over what is held.
 * Where the action says what is loaded, the keys are a function of it.
 */
export function load<V, A = unknown>(
  key: string | readonly string[] | ((action: A) => readonly string[]),
  ask: (action: A, tools: EffectTools) => V | Promise<V>,
): (
  action: NoInfer<A> & { callback?: (answer: V) => unknown; isUnasked?: boolean },
  tools: EffectTools,
) => Promise<V> {
  const run = async (action: Action, tools: EffectTools): Promise<V> => {
    const { call, getState, put } = tools;
    const { callback, isUnasked, ...fields } = action;
    const keys = typeof key === 'function' ? key(action as A) : [key].flat();
    const asked = Object.fromEntries(
      Object.entries(fields).filter(([, field]) => typeof field !== 'function'),
    );
    const former = loadsOf(getState())[keys[0]];
    const isOther = !!former && !isSame(asked, former.asked);
    const status = trackLoad(tools, { keys, asked, retry: () => put(action) });
    status.begin(isOther ? Object.fromEntries(keys.map(name => [name, undefined])) : undefined);
    let answer: V;
    try {
      answer = (await call(() => ask(action as A, tools))) as V;
    } catch (failure) {
      if (failure === gone) {
        if (status.isNewest()) status.end(Object.fromEntries(keys.map(name => [name, undefined])));
        return undefined as V;
      }
      if (status.isNewest()) {
        const isHeld = keys.some(name => getState().get(name) !== undefined);
        if (isHeld) {
          status.end();
          if (!isUnasked) void toast.whenFree().then(() => status.isNewest() && toastError(failure));
        } else {
          status.fail(failure);
        }
      }
      throw failure;
    }
    if (status.isNewest()) {
      status.end(typeof key === 'string' ? { [key]: answer } : (answer as object));
      if (answer !== undefined) await callback?.(answer);
    }
    return answer;
  };
  return ((action: Action, tools: EffectTools) => quiet(run(action, tools))) as any;
}
