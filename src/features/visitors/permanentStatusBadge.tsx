/*
 * Renders the state of a permanent application as a small label, whose CSS class is looked up by
 * the very text that it shows.
 */
import type { ReactNode } from 'react';
import { type PermanentApplication, permanentStatusText } from '@/api/visitors/records';

const classes: Record<string, string> = {
  已过期: 'orderstatus7',
  审核中: 'orderstatus2',
  已通过: 'orderstatus6',
  已拒绝: 'orderstatus5',
  已取消: 'orderstatus7',
};

export function permanentStatusBadge(application: PermanentApplication): ReactNode {
  const text = permanentStatusText(application);
  return <span className={`state-style size-14 ${classes[text]}`}>{text}</span>;
}
