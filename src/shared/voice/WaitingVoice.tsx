import trash from '@tabler/icons/outline/trash.svg?raw';
import type { ReactNode } from 'react';
import { confirmDialog } from '@/components/asking';
import { Icon } from '@/framework/frame/Icon';
import './voice.css';

interface WaitingVoiceProps {
  /** What has not become of it. */
  children: ReactNode;
  again: string;
  onAgain: () => unknown;
  onDrop: () => void;
}

/** Something that was spoken and got no further: it is done again, or thrown away. */
export const WaitingVoice = ({ children, again, onAgain, onDrop }: WaitingVoiceProps) => (
  <p className="waiting-voice">
    <span>{children}</span>
    <button type="button" className="link" onClick={() => void onAgain()}>
      {again}
    </button>
    <button
      type="button"
      className="icon"
      aria-label="删除录音"
      onClick={() => void confirmDialog({ text: '确定删除这段录音吗？', onOk: onDrop })}
    >
      <Icon svg={trash} />
    </button>
  </p>
);
