import speakerphone from '@tabler/icons/outline/speakerphone.svg?raw';
import { useEffect, useRef } from 'react';
import { Icon } from '@/framework/frame/Icon';
import './widgets.css';

const pause = 1500;
const timePerPixel = 20;

/** A line of text that passes by again and again when it is longer than its place. */
export function PassingText({ text }: { text?: string }) {
  const line = useRef<HTMLDivElement>(null);
  useEffect(() => {
    const element = line.current!;
    let run: Animation | undefined;
    const pass = () => {
      const distance = element.scrollWidth - element.clientWidth;
      if (distance <= 0) return;
      const steps = [{ transform: 'none' }, { transform: `translateX(${-distance}px)` }];
      run = element.animate(steps, {
        duration: distance * timePerPixel,
        delay: pause,
        endDelay: pause,
        fill: 'both',
      });
      run.onfinish = pass;
    };
    pass();
    return () => run?.cancel();
  }, [text]);
  return (
    <div className="marquee-frame">
      <div ref={line}>{text}</div>
    </div>
  );
}

/** News, after the icon that says so. */
export const MarqueeText = ({ text }: { text?: string }) => (
  <div className="ticker marquee">
    <Icon svg={speakerphone} />
    <PassingText text={text} />
  </div>
);
