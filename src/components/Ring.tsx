import type { CSSProperties, ReactNode } from 'react';
import './Ring.css';

const outer = 54;
const inner = 42;
const radius = (outer + inner) / 2;

const pointAt = (share: number, distance: number): [x: string, y: string] => {
  const angle = share * 2 * Math.PI;
  return [(distance * Math.sin(angle)).toFixed(2), (-distance * Math.cos(angle)).toFixed(2)];
};

/** An arc that ends where it begins would be none, so a whole ring stops just short of it. */
function arc(start: number, share: number): string {
  const end = start + Math.min(share, 0.9999);
  return `M${pointAt(start, radius)}A${radius} ${radius} 0 ${share > 0.5 ? 1 : 0} 1 ${pointAt(end, radius)}`;
}

/** Where a sector moves when it is touched: out from the middle. */
function outwards(start: number, share: number): string {
  const [x, y] = pointAt(start + share / 2, 4);
  return `translate(${x}px, ${y}px)`;
}

interface RingProps {
  /** What the sectors stand for, in their order. */
  values: readonly number[];
  colors: readonly string[];
  /** Stands in the middle. */
  children?: ReactNode;
}

/** Shares of a whole. The figures stand beside it: it is only looked at. */
export function Ring({ values, colors, children }: RingProps) {
  const total = values.reduce((sum, value) => sum + value, 0);
  let start = 0;
  const sectors = values.map((value, index) => {
    const share = total && value / total;
    const sector = { start, share, color: colors[index % colors.length] };
    start += share;
    return sector;
  });
  return (
    <svg className="ring-picture" viewBox="-60 -60 120 120" strokeWidth={outer - inner} fill="none">
      <circle r={radius} />
      {sectors.map(
        ({ color, start, share }, index) =>
          share > 0 && (
            <path
              key={index}
              d={arc(start, share)}
              stroke={color}
              style={{ '--out': outwards(start, share) } as CSSProperties}
            />
          ),
      )}
      {children}
    </svg>
  );
}
