import pencil from '@tabler/icons/outline/pencil.svg?raw';
import volume from '@tabler/icons/outline/volume.svg?raw';
import { Icon } from '@/framework/frame/Icon';
import { playVoice } from '../voice/playVoice';
import { type FollowUp, formatTrackTime } from './followUps';
import './followUps.css';

interface ByProps {
  followUp: FollowUp;
  /** It stands over its own talk: there the way of contact has the brackets. */
  isHead?: boolean;
  /** Changes its text, for whoever may. */
  onEdit?: () => void;
}

/** Who has said something, when, and how it sounds. */
export const By = ({ followUp: { time, author, method, recording }, isHead, onEdit }: ByProps) => (
  <p className={recording ? 'by spoken' : 'by'}>
    <span>{formatTrackTime(time)}</span>
    <b>{isHead ? author : `[${author}]`}</b>
    {method && <span>{isHead ? `[${method}]` : method}</span>}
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
