import type { ReactNode } from 'react';
import './widgets.css';

/** Its text and the dot before it take the colour given. */
export function DotLabel({ color, children }: { color?: string; children?: ReactNode }) {
  return (
    <div className="dot-comp" style={{ color }}>
      <div>{children}</div>
    </div>
  );
}
