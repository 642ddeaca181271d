import { useEffect, useState } from 'react';

/** A position that moves on by itself every few milliseconds, for what shows one thing after another without an end. */
export function useTurns(pause: number, isMoving: boolean, start = 0) {
  const [position, turnTo] = useState(start);
  useEffect(() => {
    if (!isMoving) return;
    const timer = setTimeout(() => turnTo(position + 1), pause);
    return () => clearTimeout(timer);
  }, [pause, isMoving, position]);
  return [position, turnTo] as const;
}

/** The positions around one, and what stands there when the list repeats for ever. */
export const slotsAround = <T>(list: readonly T[], position: number, reach: number) =>
  Array.from({ length: 2 * reach + 1 }, (_, index) => {
    const at = position - reach + index;
    return { at, item: list[((at % list.length) + list.length) % list.length] };
  });
