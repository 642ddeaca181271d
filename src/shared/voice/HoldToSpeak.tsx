import {
  type KeyboardEvent,
  type PointerEvent,
  type ReactNode,
  useEffect,
  useEffectEvent,
  useRef,
  useState,
} from 'react';
import { hasShell } from '@/framework/bridge';
import { history } from '@/framework/history';
import { toast } from '@/framework/toast';
import { sleep } from '@/framework/utils/timing';
import { dropRecording, mayRecord, recordingEnd, stopRecording } from './recorder';
import { VoiceLayer } from './VoiceLayer';
import './voice.css';

interface HoldToSpeakProps {
  className: string;
  /** Records, and does with it what it is for. */
  onSpeak: () => unknown;
  /** Why nothing can be said now. */
  refusal?: string;
  /** Sliding the finger up calls off what is being said. */
  hasLayer?: boolean;
  children: (isSpeaking: boolean) => ReactNode;
}

interface Press {
  y: number;
  start: number;
  end?: number;
  /** The microphone has been opened. */
  isOpen?: boolean;
  isDropped?: boolean;
}

/** A shorter press is a tap. */
const shortest = 500;
/** How far up the finger calls off what is said. */
const wayUp = 100;

const isShort = ({ start, end = Date.now() }: Press) => end - start < shortest;

/** A button that is held while one speaks. The microphone is open only as long as a finger is on it. */
export function HoldToSpeak({ className, onSpeak, refusal, hasLayer, children }: HoldToSpeakProps) {
  const press = useRef<Press>(undefined);
  const button = useRef<HTMLButtonElement>(null);
  const [phase, setPhase] = useState<'speaking' | 'leaving'>();

  const begin = async (y = 0) => {
    if (press.current) return;
    const obstacle = hasShell() ? refusal : '请在手机 App 中使用语音输入';
    if (obstacle) {
      toast.fail(obstacle, 2);
      return;
    }
    const own: Press = { y, start: Date.now() };
    press.current = own;
    const [isAllowed] = await Promise.all([mayRecord().catch(() => false), sleep(shortest)]);
    if (own.isDropped) return;
    if (own.end) {
      if (isAllowed && isShort(own)) toast.fail('说话时间太短!');
    } else if (isAllowed) {
      own.isOpen = true;
      setPhase('speaking');
      onSpeak();
      void recordingEnd()?.then(() => press.current === own && setPhase(undefined));
    } else {
      toast.fail('无法使用麦克风，请在手机设置中允许后再试', 2);
    }
  };

  const end = (isDropped: boolean) => {
    const own = press.current;
    if (!own) return;
    press.current = undefined;
    Object.assign(own, { end: Date.now(), isDropped });
    if (own.isOpen) (isDropped ? dropRecording : stopRecording)();
    setPhase(undefined);
  };

  // A call that comes in, another page: nobody speaks to this button any more.
  const leave = useEffectEvent(() => end(true));
  useEffect(() => {
    const hide = () => document.hidden && leave();
    document.addEventListener('visibilitychange', hide);
    const unlisten = history.listen(() => leave());
    // The browser would scroll the page under the finger.
    const hold = (event: TouchEvent) => event.preventDefault();
    const held = button.current!;
    held.addEventListener('touchmove', hold, { passive: false });
    return () => {
      document.removeEventListener('visibilitychange', hide);
      unlisten();
      held.removeEventListener('touchmove', hold);
      leave();
    };
  }, []);

  const down = (event: PointerEvent) => {
    if (event.button !== 0) return;
    button.current!.setPointerCapture?.(event.pointerId);
    void begin(event.pageY);
  };
  const isCallingOff = ({ pageY }: PointerEvent): boolean =>
    !!hasLayer && !!press.current && press.current.y - pageY > wayUp;
  const move = (event: PointerEvent) => {
    if (phase) setPhase(isCallingOff(event) ? 'leaving' : 'speaking');
  };
  const byKey = (event: KeyboardEvent) => {
    if (event.key !== ' ' && event.key !== 'Enter') return;
    event.preventDefault();
    if (event.type === 'keyup') end(false);
    else if (!event.repeat) void begin();
  };
  return (
    <>
      <button
        ref={button}
        type="button"
        className={`${className} swipeable ${phase ? 'speaking' : ''}`}
        onPointerDown={down}
        onPointerMove={move}
        onPointerUp={event => end(isCallingOff(event))}
        onPointerCancel={() => end(true)}
        onKeyDown={byKey}
        onKeyUp={byKey}
        onBlur={() => end(true)}
        onContextMenu={event => event.preventDefault()}
      >
        {children(!!phase)}
      </button>
      {hasLayer && phase && <VoiceLayer state={phase} />}
    </>
  );
}
