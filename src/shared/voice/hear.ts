import { toast } from '@/framework/toast';
import { record } from './recorder';

interface Failure {
  errmsg?: string;
}

/** Does something with what was recorded, and tells what goes wrong. Answers whether it has been done. */
export async function attempt(work: () => unknown): Promise<boolean> {
  try {
    return (await work()) !== false;
  } catch (failure) {
    // The bridge rejects without a value when the shell stays silent.
    const { errmsg = '语音录入失败，请重新录入' } = (failure ?? {
      errmsg: '语音识别失败，请重新录入',
    }) as Failure;
    toast.fail(errmsg);
    return false;
  }
}

/**
 * Records while the finger is on the button, then passes the recording to `use`. Answers false when the recording was
 * called off, or something has failed.
 */
export const hear = (use: (recording: File) => unknown): Promise<boolean> =>
  attempt(async () => {
    const recording = await record();
    if (recording === undefined) return false;
    if (!recording) throw {};
    await use(recording);
    return true;
  });
