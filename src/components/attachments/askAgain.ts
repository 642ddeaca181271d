import { showAlert } from '../dialogs';
import { makeLine } from './makeLine';

const inLine = makeLine();

/**
 * Tells of a failure and asks whether to try again. The question stays when the page leaves, as the answer still
 * matters; several questions come one after the other.
 */
export const askAgain = (text: string, signal: AbortSignal): Promise<boolean> =>
  inLine(() => !signal.aborted && ask(text, signal));

function ask(text: string, signal: AbortSignal): Promise<boolean> {
  return new Promise(resolve => {
    const answer = (isWanted: boolean) => () => {
      signal.removeEventListener('abort', cancel);
      resolve(isWanted);
    };
    const close = showAlert(
      '上传没有完成',
      text,
      [
        { text: '放弃', onTap: answer(false) },
        { text: '重试', onTap: answer(true) },
      ],
      document.body,
    );
    const cancel = () => {
      close();
      resolve(false);
    };
    signal.addEventListener('abort', cancel);
  });
}
