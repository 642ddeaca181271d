/*
 * Lets the first request for contractors fail, then retries in the open popup and expects the
 * second answer to appear.
 */
import { act } from 'react';
import { expect, test, vi } from 'vitest';
import type { EquipmentRecord } from '@/api/workorder/records';
import { equipmentRepairService } from '@/api/workorder/services';
import { mount } from '../../../tests/mount';
import { MaintenanceContactModal } from './MaintenanceContactModal';

test('contractors that could not be loaded are not passed off as none', async () => {
  // The spy must be in place before the mount, since the component asks at once. Only the first
  // call is rejected; the retry gets the value set below.
  const ask = vi.spyOn(equipmentRepairService, 'getRecordEquipments').mockRejectedValueOnce({});
  await mount(<MaintenanceContactModal show close={() => {}} data={7} />);
  const sheet = document.querySelector('.popup-body')!;
  expect(sheet.textContent).not.toContain('暂无数据');
  const RepairUnit = { RepairUnitName: '恒通电梯', Mobile: '13800138000' };
  ask.mockResolvedValue([{ ID: 1, EquipmentName: '1号客梯', RepairUnit }] as EquipmentRecord[]);
  await act(async () => sheet.querySelector<HTMLElement>('.list-footer button')!.click());
  expect(sheet.textContent).toContain('恒通电梯');
});
