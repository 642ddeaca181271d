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

/** Which entry of a list stands at a position, when the list repeats for ever. */
export const indexAt = (position: number, { length }: readonly unknown[]): number =>
  ((position % length) + length) % length;

/** The positions around one, and what stands there. */
export const slotsAround = <T>(list: readonly T[], position: number, reach: number) =>
  Array.from({ length: 2 * reach + 1 }, (_, index) => {
    const at = position - reach + index;
    return { at, item: list[indexAt(at, list)] };
  });
