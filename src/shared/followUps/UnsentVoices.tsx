import { dropVoice, type KeptVoice, useWaitingVoices } from '../voice/keptVoices';
import { WaitingVoice } from '../voice/WaitingVoice';
import { formatTrackTime } from './followUps';

interface UnsentVoicesProps {
  /** The record that is talked about. */
  about: string;
  isSaidHere: (voice: KeptVoice) => boolean;
  onAgain: (voice: KeptVoice) => unknown;
}

/** Stands over the bar to answer with, while something that was spoken there has not arrived. */
export function UnsentVoices({ about, isSaidHere, onAgain }: UnsentVoicesProps) {
  const voices = useWaitingVoices(about).filter(isSaidHere);
  if (!voices.length) return null;
  return (
    <section className="unsent">
      {voices.map(voice => {
        const { time, to, isUncertain } = voice;
        return (
          <WaitingVoice
            key={time}
            again="重新发送"
            onAgain={() => onAgain(voice)}
            onDrop={() => dropVoice(voice)}
          >
            {formatTrackTime(time)} {to && `回复${to.author}的`}语音
            {isUncertain ? '可能已经发出' : '没有发出'}
          </WaitingVoice>
        );
      })}
    </section>
  );
}
