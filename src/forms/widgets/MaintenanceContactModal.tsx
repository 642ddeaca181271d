/*
 * Loads the equipment of a work order and lists each piece with its contractor and a button that
 * dials. Loading hangs on the order's ID and an attempt counter, not on whether the popup is
 * shown, so it starts with the mount. The outcome lands in records or hasFailed, which decide what
 * the popup contains.
 */
import phone from '@tabler/icons/outline/phone.svg?raw';
import { useEffect, useState } from 'react';
import type { EquipmentRecord } from '@/api/workorder/records';
import { equipmentRepairService } from '@/api/workorder/services';
import { dialPhone } from '@/components/asking';
import { Popup } from '@/components/Popup';
import { Icon } from '@/framework/frame/Icon';
import { NoData, Retry } from '@/framework/frame/NoData';
import './sheets.css';

interface MaintenanceContactModalProps {
  show: boolean;
  close: () => void;
  /** The work order. */
  data?: number | string;
}

/** Who maintains the equipment of a work order, to be called. */
export function MaintenanceContactModal({ show, close, data }: MaintenanceContactModalProps) {
  const [records, setRecords] = useState<EquipmentRecord[]>([]);
  const [hasFailed, setFailed] = useState(false);
  // Raising it is how a retry runs the effect again while the ID stays the same.
  const [attempt, setAttempt] = useState(0);
  useEffect(() => {
    let isCurrent = true;
    const query = { WorkOrderID: data! };
    setFailed(false);
    // Without an ID no request goes out, so the assertion above matters only inside this branch.
    if (data) {
      equipmentRepairService.getRecordEquipments(query).then(
        answer => isCurrent && setRecords(answer ?? []),
        () => isCurrent && setFailed(true),
      );
    }
    // Runs before the next load and on unmount, so a late answer for an earlier ID or attempt
    // cannot overwrite the newer one.
    return () => {
      isCurrent = false;
    };
  }, [data, attempt]);
  // Failure is looked at before the empty list: after a failed first load records is empty too,
  // and NoData would claim that there are no contractors.
  return (
    <Popup name="联系维保商" visible={show} onClose={close}>
      <h2 className="sheet-title">联系维保商</h2>
      {hasFailed ? <Retry onRetry={() => setAttempt(attempt + 1)} /> : records.length === 0 && <NoData />}
      {records.map(({ ID, EquipmentName, RepairUnit }) => (
        <div key={ID} className="adm-list-item row">
          <div className="adm-list-item-content">
            <div className="adm-list-item-content-main">
              {RepairUnit?.RepairUnitName}
              <p className="soft">{EquipmentName}</p>
            </div>
            <button
              type="button"
              className="link"
              aria-label={`拨打${RepairUnit?.RepairUnitName ?? ''}`}
              onClick={() => dialPhone(RepairUnit?.Mobile)}
            >
              <Icon svg={phone} />
            </button>
          </div>
        </div>
      ))}
      <footer className="foot">
        <button type="button" className="adm-button adm-button-block" onClick={close}>
          关闭
        </button>
      </footer>
    </Popup>
  );
}
