import type { CountdownButton } from '@/components/CountdownButton';
import { toastError } from '@/framework/toastError';

/** Has a code sent while the countdown runs. After a failure the user can ask again at once. */
export async function sendCode(
  startCountdown: CountdownButton['start'],
  send: () => Promise<unknown>,
): Promise<void> {
  const stopCountdown = startCountdown();
  try {
    await send();
  } catch (failure) {
    stopCountdown();
    toastError(failure);
  }
}
