// No page uses this; pages load by `load`.
import { type Action, type Effect, standardEffects } from '@/framework/models';
import { failureText } from '@/framework/toastError';

/** What a page loads when it opens. */
export interface CommonPageLoad {
  /** Effects of the model by name. */
  names?: readonly string[];
  /** Whole actions; they take the place of `names`. */
  actions?: readonly Action[];
  /** Runs after the loads, still under the loading layer. */
  callback?: () => unknown;
  /** Learns the message of the first failure. */
  fail?: (message: string) => void;
}

/** Starts the loads of a page side by side, and ends its loading layer after the last one. */
const initCommonPage: Effect = async ({ data }: { data: CommonPageLoad }, { put }) => {
  const { names = [], actions = names.map(type => ({ type })), callback, fail } = data;
  try {
    const loads = await Promise.allSettled(actions.map(put));
    for (const load of loads) if (load.status === 'rejected') throw load.reason;
    await callback?.();
  } catch (failure) {
    fail?.(failureText(failure));
  } finally {
    put({ type: 'hideLoading' });
  }
};

/** For models whose page waits for all of its loads at once. */
export const commonEffects = { ...standardEffects, initCommonPage };
