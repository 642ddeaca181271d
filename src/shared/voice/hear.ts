import { toast } from '@/framework/toast';
import { record } from './recorder';

interface Failure {
  errmsg?: string;
}

/**
 * Records while the finger is on the button, then does something with the recording. What goes wrong is told.
 * Answers whether it has been done; what was called off has not.
 */
export async function hear(use: (recording: File) => unknown): Promise<boolean> {
  try {
    const recording = await record();
    if (recording === undefined) return false;
    if (!recording) throw {};
    await use(recording);
    return true;
  } catch (failure) {
    // The bridge gives up without a word.
    const { errmsg = '语音录入失败，请重新录入' } = (failure ?? {
      errmsg: '语音识别失败，请重新录入',
    }) as Failure;
    toast.fail(errmsg);
    return false;
  }
}
