import { authorizationService } from '@/api/account/services';
import type { Action, Effect } from '@/framework/models';

/** An effect that signs out on this device, then does what is left and leads on. */
export const signOutEffect =
  (next: Action, finish?: () => void): Effect =>
  async (_, { call, put, run }) => {
    await call(authorizationService.logout, run);
    finish?.();
    put(next);
  };
