import type { CSSProperties } from 'react';
import type { ProcessCount } from '@/api/home/records';
import './StatusRing.css';

const colors = ['#ff7a00', '#67c23a', '#f20'];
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

/** How many processes stand in each status: as a ring with their sum, and as a legend. Empty until they are counted. */
export function StatusRing({ counts }: { counts?: readonly ProcessCount[] }) {
  const total = (counts ?? []).reduce((sum, { Count }) => sum + Count, 0);
  let start = 0;
  const sectors = (counts ?? []).map(({ Count, Status, StatusDesc }, index) => {
    const share = total && Count / total;
    const sector = {
      Status,
      label: `${StatusDesc} ${Count}`,
      color: colors[index % colors.length],
      start,
      share,
    };
    start += share;
    return sector;
  });
  return (
    <div className="status-ring">
      <svg viewBox="-60 -60 120 120" strokeWidth={outer - inner} fill="none">
        <circle r={radius} className="status-ring-track" />
        {sectors.map(
          ({ Status, color, start, share }) =>
            share > 0 && (
              <path
                key={Status}
                d={arc(start, share)}
                stroke={color}
                style={{ '--out': outwards(start, share) } as CSSProperties}
              />
            ),
        )}
        <text y="-5">流程总数</text>
        {counts && (
          <text y="16" className="status-ring-total">
            {total}
          </text>
        )}
      </svg>
      <ul>
        {sectors.map(({ Status, label, color }) => (
          <li key={Status}>
            <i style={{ background: color }} />
            {label}
          </li>
        ))}
      </ul>
    </div>
  );
}
