import type { ReactNode } from 'react';
import { type MaterialApplication, materialAuditLook } from '@/api/stock/records';

/** The status label of a purchase or return application; nothing for an unknown status. */
export function materialAuditBadge(application: MaterialApplication): ReactNode {
  const look = materialAuditLook(application);
  return look && <span className={`state-style ${look.className}`}>{look.text}</span>;
}
