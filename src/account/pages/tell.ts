import { failureText } from '@/framework/loading';
import { toast } from '@/framework/toast';

/** Says what is wrong, and lets the user correct it meanwhile. */
export function tell(failure: unknown, seconds?: number): void {
  toast.fail(failureText(failure), seconds);
}

/** Shows that an answer is awaited, and takes no taps until it is there; tells when none comes. */
export async function whileWaiting<T>(ask: () => Promise<T>): Promise<T | undefined> {
  const hide = toast.loading('请稍候...', 0);
  try {
    return await ask();
  } catch (failure) {
    tell(failure);
    return undefined;
  } finally {
    hide();
  }
}
