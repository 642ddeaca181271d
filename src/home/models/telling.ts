import type { Effect } from '@/framework/models';
import { toastError } from '@/shared/helpers';

/**
 * An effect that tells its failure, after its name, and then gives nothing: what was started beside it goes on.
 * After a sign-out it is silent.
 */
export const telling =
  (name: string, effect: Effect): Effect =>
  async (action, tools) => {
    try {
      return await effect(action, tools);
    } catch (failure) {
      void tools.call(toastError, failure, name);
    }
  };
