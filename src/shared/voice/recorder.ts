import { chargeMicrophone, startRecord, stopRecord } from '@/framework/bridge';
import { quiet } from '@/framework/utils/quiet';

/** The bridge gives a call up after three minutes, and with it all that was said. */
const longest = 170_000;

interface Recording {
  /** The recording was called off: nothing is done with it. */
  isDropped?: boolean;
  over?: Promise<unknown>;
}

let current: Recording | undefined;

/** Asks the shell for the microphone. Some shells answer in texts. */
export async function mayRecord(): Promise<boolean> {
  const answer = await chargeMicrophone();
  return !!answer && answer !== 'false';
}

async function listen(own: Recording): Promise<File | '' | undefined> {
  const timer = setTimeout(stopRecording, longest);
  try {
    const recording = await startRecord();
    return own.isDropped ? undefined : recording;
  } catch (failure) {
    if (own.isDropped) return undefined;
    throw failure;
  } finally {
    clearTimeout(timer);
    if (current === own) current = undefined;
  }
}

/** Records until it is stopped. Answers an empty text when there was nothing to hear, and nothing when it was called off. */
export function record(): Promise<File | '' | undefined> {
  dropRecording();
  const own: Recording = (current = {});
  const recording = listen(own);
  own.over = recording.catch(() => {});
  return recording;
}

/** Settles when the current recording has ended; undefined when there is none. */
export const recordingEnd = (): Promise<unknown> | undefined => current?.over;

export function stopRecording(): void {
  if (current) quiet(stopRecord());
}

/** Closes the microphone, and forgets what was said. */
export function dropRecording(): void {
  if (!current) return;
  current.isDropped = true;
  current = undefined;
  quiet(stopRecord());
}
