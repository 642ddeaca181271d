import pencil from '@tabler/icons/outline/pencil.svg?raw';
import volume from '@tabler/icons/outline/volume.svg?raw';
import { Icon } from '@/framework/frame/Icon';
import { playVoice } from '../voice/playVoice';
import { type FollowUp, formatTrackTime } from './followUps';
import './followUps.css';

interface ByProps {
  followUp: FollowUp;
  /** Changes its text, for whoever may. */
  onEdit?: () => void;
}

/** Who has said something, when, and how it sounds. */
export const By = ({ followUp: { time, author, method, recording }, onEdit }: ByProps) => (
  <p className={recording ? 'by spoken' : 'by'}>
    <span>{formatTrackTime(time)}</span>
    <b>[{author}]</b>
    {method && <span>{method}</span>}
    {onEdit && (
      <button type="button" className="icon edit-own" aria-label="修改" onClick={onEdit}>
        <Icon svg={pencil} />
      </button>
    )}
    {recording && (
      <button type="button" className="play" aria-label="播放录音" onClick={() => playVoice(recording)}>
        <Icon svg={volume} />
      </button>
    )}
  </p>
);
