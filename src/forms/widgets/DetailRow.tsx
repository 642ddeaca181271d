/*
 * Picks how a row is shown by its title: the template address gets two rows with a popup each, the
 * repair items a read-only row, and whatever else arrives here the parking plates. Titles are
 * compared as exact text, so a renamed row falls through to the plates.
 */
import phone from '@tabler/icons/outline/phone.svg?raw';
import qrcode from '@tabler/icons/outline/qrcode.svg?raw';
import { useState } from 'react';
import type { StateRecord } from '@/api/flowstate/records';
import { FormRow, ReadOnlyRow } from '@/components/FormRow';
import { Icon } from '@/framework/frame/Icon';
import type { ControlProps } from '../view/controls/ControlProps';
import { MaintenanceContactModal } from './MaintenanceContactModal';
import { ParkingPlateControl } from './ParkingPlateControl';
import { TemplateQrModal } from './TemplateQrModal';

/** What a work order shows in its own way. */
export default function DetailRow({ form, host, control, row }: ControlProps) {
  if (row.title === '模板地址') return <Template {...{ form, host, control }} />;
  // A null or empty HidValue also matches the pattern and adds no second line, while 合计费用：59.7 元
  // holds other characters and is shown.
  if (row.title === '维修项目') {
    // Where the items are chosen from a list, only their IDs stand behind them.
    const hasCosts = !/^[\d,]*$/.test(control.HidValue ?? '');
    return (
      <ReadOnlyRow label={row.title}>
        {control.Value}
        {hasCosts && <p className="size-14 orange1">{control.HidValue}</p>}
      </ReadOnlyRow>
    );
  }
  const detail = form.record as StateRecord;
  return <ParkingPlateControl control={control} OrderID={host.orderID} detail={detail} />;
}

function Template({ form, host, control }: Pick<ControlProps, 'form' | 'host' | 'control'>) {
  // One value serves both popups, so at most one is open. Both stay mounted while closed, so the
  // contractors are asked for before their row is tapped.
  const [open, setOpen] = useState<'code' | 'contact'>();
  const close = () => setOpen(undefined);
  return (
    <>
      <FormRow title="模板地址" extra={<Icon svg={qrcode} />} onClick={() => setOpen('code')}>
        <p className="ellipsis">{control.Value}</p>
      </FormRow>
      <FormRow title="维保厂商" extra={<Icon svg={phone} />} onClick={() => setOpen('contact')} />
      <TemplateQrModal show={open === 'code'} close={close} data={form.form.Controls} />
      <MaintenanceContactModal show={open === 'contact'} close={close} data={host.orderID} />
    </>
  );
}
