import type { EquipmentRecord } from '@/api/workorder/records';
import { ResultRow } from '@/components/ResultRow';
import { equipmentName } from '../equipment';

interface EquipmentListProps {
  equipments: readonly EquipmentRecord[];
  /** Absent until the order has been accepted. */
  onOpen?: (record: EquipmentRecord) => void;
}

/** What an order looks after, and what was found. */
export const EquipmentList = ({ equipments, onOpen }: EquipmentListProps) =>
  equipments.map(record => (
    <ResultRow key={record.ID} status={record.Status} onTap={onOpen && (() => onOpen(record))}>
      {equipmentName(record)}
    </ResultRow>
  ));
