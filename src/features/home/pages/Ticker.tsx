/*
 * Shows the titles of notices in a line that moves on by itself and is one tap target as a whole.
 * useTurns gives the position and slotsAround the titles near it; the styles receive both as
 * --position and --at.
 */
import speakerphone from '@tabler/icons/outline/speakerphone.svg?raw';
import type { CSSProperties } from 'react';
import type { ParkNotice } from '@/api/home/records';
import { Tap } from '@/components/Tap';
import { Icon } from '@/framework/frame/Icon';
import { slotsAround, useTurns } from './useTurns';

const pause = 4000;

interface TickerProps {
  /** Absent until they are known. */
  notices?: ParkNotice[];
  isMoving: boolean;
  onOpen?: () => void;
}

/** The newest notices, one after the other. */
export function Ticker({ notices, isMoving, onOpen }: TickerProps) {
  // A single notice has nothing to turn to, so it stays still. The hook stands before the early
  // return because React needs the same hooks on every render.
  const [position] = useTurns(pause, isMoving && !!notices && notices.length > 1);
  // Absent notices draw the icon alone, an empty list adds 暂无数据; neither can be tapped.
  if (!notices?.length) {
    return (
      <div className="ticker">
        <Icon svg={speakerphone} />
        {notices !== undefined && '暂无数据'}
      </div>
    );
  }
  return (
    <Tap className="ticker" onClick={onOpen}>
      <Icon svg={speakerphone} />
      <span className="ticker-window">
        <span className="ticker-track" style={{ '--position': position } as CSSProperties}>
          {slotsAround(notices, position, 1).map(({ at, item }) => (
            <span key={at} style={{ '--at': at } as CSSProperties} aria-hidden={at !== position}>
              {item.Title}
            </span>
          ))}
        </span>
      </span>
    </Tap>
  );
}
