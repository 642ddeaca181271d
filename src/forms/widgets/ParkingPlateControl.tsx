/*
 * Lists the vehicles of a work order with the state of each request, and lets plates be added or
 * changed while that is allowed. Vehicles and approver names load separately on mount. Both add
 * and change go through ask, which prompts, sends, and reloads the list whatever the outcome.
 * After a lost answer, add also remembers the earlier list, so that a second try sends only what
 * has not arrived.
 */
import plus from '@tabler/icons/outline/circle-plus.svg?raw';
import { useCallback, useEffect, useRef, useState } from 'react';
import type { FormControl, StateRecord } from '@/api/flowstate/records';
import { processCenterService } from '@/api/home/services';
import type { VehicleEntry } from '@/api/workorder/records';
import { workOrderService } from '@/api/workorder/services';
import { busy } from '@/components/asking';
import { showPrompt } from '@/components/dialogs';
import { ReadOnlyRow } from '@/components/FormRow';
import { Icon } from '@/framework/frame/Icon';
import { Retry } from '@/framework/frame/NoData';
import { mayHaveArrived } from '@/framework/http/failures';
import { toast } from '@/framework/toast';
import { plateFault } from '@/shared/plates';
import { ReviewStatus, reviewStatusColor } from '@/shared/reviews';
import { parseFormDate } from '../values';

const couponDate = '7c43bac2-e842-456c-9714-1a96484c5267';
/** The role that passes parking coupons. */
const approverRole = 'tingcqspjs';

/** Plates may be changed until the day of the coupon has ended. */
function isOpenToday(detail: StateRecord): boolean {
  const control = detail.Flow.Form.Controls.find(({ ControlCode }) => ControlCode === couponDate);
  const day = parseFormDate(control?.Value) ?? new Date();
  // The limit is local midnight after the coupon's day: for 20 December it is 21 December 00:00,
  // so 23:00 on the 20th still passes. Date carries a day past the month's end into the next
  // month.
  return Date.now() < new Date(day.getFullYear(), day.getMonth(), day.getDate() + 1).getTime();
}

interface ParkingPlateControlProps {
  control: FormControl;
  /** The work order. */
  OrderID?: number | string;
  detail: StateRecord;
}

/** The cars that have asked for a parking coupon, and what has become of each request. */
export function ParkingPlateControl({ control, OrderID, detail }: ParkingPlateControlProps) {
  const [vehicles, setVehicles] = useState<VehicleEntry[]>([]);
  const [approvers, setApprovers] = useState('');
  const [hasFailed, setFailed] = useState(false);
  // Changes its identity only with OrderID, which makes the effect below load again. After a
  // failure the earlier vehicles stay on the screen beside the retry.
  const load = useCallback(async () => {
    setFailed(false);
    try {
      if (OrderID) setVehicles((await workOrderService.getVehicles(OrderID)) ?? []);
    } catch {
      setFailed(true);
    }
  }, [OrderID]);
  useEffect(() => {
    void load();
    // If the names cannot be loaded, the approver row merely stays blank.
    processCenterService.getRoleUsers(approverRole).then(
      names => setApprovers((names ?? []).join()),
      () => {},
    );
  }, [load]);

  const ask = (
    title: string,
    placeholder: string,
    send: (plates: string) => Promise<unknown>,
    value?: string,
  ) =>
    showPrompt({
      title,
      placeholder,
      value,
      check: text => (text ? plateFault(text) : '请输入车牌号'),
      // A failure of send passes on through finally, so the success toast is skipped and the
      // prompt receives the rejection.
      onOk: async text => {
        try {
          await busy('提交中', send(text));
        } finally {
          // It may have come in without an answer.
          void load();
        }
        toast.success('提交成功');
      },
    });
  // The order ID comes from the vehicle itself, not from the component's OrderID.
  const change = ({ WorkOrderID, PlateNumber }: VehicleEntry) =>
    ask(
      '变更车牌号',
      '请输入车牌号',
      plate => workOrderService.modifyOrder({ OrderID: WorkOrderID, PlateNumber: plate }),
      PlateNumber,
    );
  /** What was there when an answer got lost: the plates may have been added all the same. */
  const before = useRef<VehicleEntry[]>(undefined);
  const add = () =>
    ask('新增车牌号', '请输入车牌号，多个逗号分隔', async text => {
      // Without an earlier loss there is no extra request: known and now are undefined, both
      // counts are 0, and 0 <= 0 keeps each plate.
      const known = before.current;
      const now = known && (await workOrderService.getVehicles(OrderID!));
      const countOf = (plate: string, all: VehicleEntry[] = []) =>
        all.filter(({ PlateNumber }) => PlateNumber === plate).length;
      // Counts are compared because a refused plate may be listed already. With 1 entry before and
      // 2 now the request has arrived and the plate is dropped; with 1 before and 1 now it is sent
      // again.
      const missing = text.split(',').filter(plate => countOf(plate, now) <= countOf(plate, known));
      try {
        if (missing.length)
          await workOrderService.addTicket({ OrderID: OrderID!, PlateNumber: missing.join() });
        before.current = undefined;
      } catch (failure) {
        // Here vehicles is the list as rendered when the prompt was opened, so from before this
        // request. The ??= keeps the oldest list when several answers get lost in a row, so that
        // plates from the earlier tries are still recognised.
        if (mayHaveArrived(failure)) before.current ??= vehicles;
        throw failure;
      }
    });

  const isHandled = detail.State.CurNode === '处理中';
  const canChange = !isHandled && isOpenToday(detail);
  // Approvers are shown once there is a plate in the form or a vehicle in the list.
  const approval = (control.Value || vehicles.length > 0) && (
    <ReadOnlyRow label="停车券审批人">{approvers}</ReadOnlyRow>
  );
  if (isHandled) {
    return (
      <>
        <ReadOnlyRow label="车牌号码">{control.Value}</ReadOnlyRow>
        {approval}
      </>
    );
  }
  return (
    <>
      <ReadOnlyRow label="车牌号码">
        {vehicles.map((vehicle, index) => (
          // A plate that was refused may have been asked for again.
          <p key={index}>
            {vehicle.PlateNumber}{' '}
            <span className={reviewStatusColor(vehicle.Status)}>
              {vehicle.StatusName}
              {vehicle.Status === ReviewStatus.Reject && `：${vehicle.Reason ?? ''}`}
            </span>{' '}
            {canChange && vehicle.Status === ReviewStatus.Wait && (
              <button type="button" className="link" onClick={() => change(vehicle)}>
                变更车牌号
              </button>
            )}
          </p>
        ))}
        {hasFailed && <Retry onRetry={load} />}
        {canChange && (
          <button type="button" className="link" onClick={add}>
            <Icon svg={plus} className="size-20" /> 点击新增车牌号
          </button>
        )}
      </ReadOnlyRow>
      {approval}
    </>
  );
}
