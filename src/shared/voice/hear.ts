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
    // The bridge gives up without a word.
    const { errmsg = '语音录入失败，请重新录入' } = (failure ?? {
      errmsg: '语音识别失败，请重新录入',
    }) as Failure;
    toast.fail(errmsg);
    return false;
  }
}

/** Records while the finger is on the button, then does something with the recording. What was called off has not been done. */
export const hear = (use: (recording: File) => unknown): Promise<boolean> =>
  attempt(async () => {
    const recording = await record();
    if (recording === undefined) return false;
    if (!recording) throw {};
    await use(recording);
    return true;
  });
