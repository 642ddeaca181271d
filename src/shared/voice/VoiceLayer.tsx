import microphone from '@tabler/icons/outline/microphone.svg?raw';
import microphoneOff from '@tabler/icons/outline/microphone-off.svg?raw';
import { Icon } from '@/framework/frame/Icon';
import './voice.css';

const texts = { speaking: '正在说话', leaving: '松手取消说话', converting: '正在转文字' };

const Dots = () => (
  <span className="loading-spin-dot">
    <i />
    <i />
    <i />
    <i />
  </span>
);

/** Says over the page what letting go will do, or that the server is turning speech into text. */
export const VoiceLayer = ({ state }: { state: keyof typeof texts }) => (
  <div className={state === 'leaving' ? 'voice-layer cancel' : 'voice-layer'} role="status">
    <div>
      {state === 'converting' ? <Dots /> : <Icon svg={state === 'leaving' ? microphoneOff : microphone} />}
      {texts[state]}
    </div>
  </div>
);
