/*
 * Draws an inspected item as a row whose status decides three things together: the icon and the
 * word, taken from the table here, and the class from `inspectionStatusClass`. The caller supplies
 * the content and, where there is something to open, a handler, which also brings the arrow at the
 * right end.
 */
import warning from '@tabler/icons/outline/alert-triangle.svg?raw';
import chevronRight from '@tabler/icons/outline/chevron-right.svg?raw';
import check from '@tabler/icons/outline/circle-check.svg?raw';
import dashed from '@tabler/icons/outline/circle-dashed.svg?raw';
import skip from '@tabler/icons/outline/player-skip-forward.svg?raw';
import type { ReactNode } from 'react';
import { InspectionStatus, inspectionStatusClass } from '@/api/workorder/records';
import { Icon } from '@/framework/frame/Icon';
import { Tap } from './Tap';
import './rows.css';
import './ResultRow.css';

const looks: Record<number, [svg: string, text: string] | undefined> = {
  [InspectionStatus.Normal]: [check, '正常'],
  [InspectionStatus.Abnormal]: [warning, '异常'],
  [InspectionStatus.Skip]: [skip, '跳过'],
};

interface ResultRowProps {
  status?: InspectionStatus;
  /** Absent where there is nothing to open. */
  onTap?: () => void;
  children: ReactNode;
}

/** Something that is inspected, and what was found: told by sign, colour and word. */
export function ResultRow({ status = InspectionStatus.Unregistered, onTap, children }: ResultRowProps) {
  // Unregistered has no entry in the table, so it takes the dashed circle, as does a number that
  // isn't listed. The default above covers undefined only; a null status ends up here as well.
  const [svg, text] = looks[status] ?? [dashed, '未登记'];
  return (
    <Tap className={`adm-list-item row result ${inspectionStatusClass(status)}`} onClick={onTap}>
      <div className="adm-list-item-content">
        <Icon svg={svg} />
        <div className="adm-list-item-content-main">{children}</div>
        <span className="state-style">{text}</span>
        {onTap && <Icon svg={chevronRight} className="adm-list-item-content-arrow" />}
      </div>
    </Tap>
  );
}
