import { toastError } from '@/framework/loading';
import type { Action, Effect } from '@/framework/models';

/**
 * An effect that has a code sent. The action's `delay` starts the countdown and answers what ends it:
 * after a failure the user can ask again at once.
 */
export const sendCodeEffect =
  (send: (action: Action) => Promise<unknown>): Effect =>
  async (action: Action, { call }) => {
    const stopCountdown = action.delay();
    try {
      await call(send, action);
    } catch (failure) {
      stopCountdown();
      toastError(failure);
    }
  };
