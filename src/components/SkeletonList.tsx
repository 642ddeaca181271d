/*
 * Draws `count` placeholder blocks, either bars of the size given or fixed circles, in colours
 * that reach the stylesheet as custom properties.
 */
import type { CSSProperties } from 'react';
import './SkeletonList.css';

export const SkeletonType = { list: 'list', circle: 'circle' } as const;
export type SkeletonType = (typeof SkeletonType)[keyof typeof SkeletonType];

interface SkeletonListProps {
  type?: SkeletonType;
  count?: number;
  color?: string;
  highlightColor?: string;
  height?: number | string;
  width?: number | string;
}

/** Stands in for rows or round pictures that are still on their way. */
export function SkeletonList({
  type = 'list',
  count = 1,
  color,
  highlightColor,
  ...size
}: SkeletonListProps) {
  // `size` is what the destructuring leaves over, width and height. A circle ignores both and is
  // 50 by 50 pixels.
  const isCircle = type === 'circle';
  // A colour that is undefined sets no property.
  const colors = { '--skeleton': color, '--skeleton-light': highlightColor } as CSSProperties;
  return (
    <div className={isCircle ? 'skeletons grid-box' : 'skeletons'} style={colors}>
      {Array.from({ length: count }, (_, index) => (
        <i
          key={index}
          className="skeleton"
          style={isCircle ? { width: 50, height: 50, borderRadius: '50%' } : size}
        />
      ))}
    </div>
  );
}
