import { Badge } from 'antd-mobile';
import type { CSSProperties, ReactNode } from 'react';

interface CountBadgeProps {
  num?: number | null;
  style?: CSSProperties;
  children?: ReactNode;
}

/** How many things wait behind what it stands on. */
export function CountBadge({ num, style, children }: CountBadgeProps) {
  return (
    <Badge content={num ? (num > 99 ? '99+' : num) : null} style={style}>
      {children}
    </Badge>
  );
}
