/*
 * Mounts the parking rows with mocked services and a fixed clock, and checks when plates can be
 * changed, what is shown while the order is handled, and how failed or lost answers are dealt
 * with. The show helper builds a fresh form for each call, with the coupon's day and the current
 * node as the parts that vary.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { StateRecord } from '@/api/flowstate/records';
import { processCenterService } from '@/api/home/services';
import type { VehicleEntry } from '@/api/workorder/records';
import { workOrderService } from '@/api/workorder/services';
import { RequestFailure } from '@/framework/http/failures';
import { mount, popupsGone, tap, write } from '../../../tests/mount';
import { smallForm } from '../../../tests/smallForm';
import { toastText } from '../../../tests/toastText';
import { ParkingPlateControl } from './ParkingPlateControl';

/**
 * Must equal the code that the component searches for; otherwise it finds no date and takes today
 * instead.
 */
const couponDate = '7c43bac2-e842-456c-9714-1a96484c5267';
const vehicles = [
  { PlateNumber: '浙A12345', Status: 0, StatusName: '待审核' },
  { PlateNumber: '浙A54321', Status: -1, StatusName: '已驳回', Reason: '车位已满' },
] as VehicleEntry[];

beforeEach(() => {
  // Only Date is faked, so timers that popups or waiting helpers rely on keep running. One hour is
  // left of 20 December.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-12-20T23:00:00') });
  vi.spyOn(workOrderService, 'getVehicles').mockResolvedValue(vehicles);
  vi.spyOn(processCenterService, 'getRoleUsers').mockResolvedValue(['沈嘉宁', '周敏']);
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

async function show(day: string | undefined, CurNode = '待来访') {
  const form = smallForm({ plate: { Value: '浙A12345' }, [couponDate]: { Value: day } });
  const detail = form.record as StateRecord;
  detail.State.CurNode = CurNode;
  return mount(<ParkingPlateControl control={form.control('plate')!} OrderID={7} detail={detail} />);
}

// At 23:00 on the 20th a coupon for the 20th has an hour left, one for the 19th ended at the last
// midnight, and without a date today counts.
test.each([
  ['2026-12-20', true],
  ['2026/12/19', false],
  [undefined, true],
])('plates may be changed until the day of the coupon ends: %s', async (day, canChange) => {
  const text = (await show(day)).host.textContent;
  expect(text).toContain('已驳回：车位已满');
  expect(text?.includes('变更车牌号')).toBe(canChange);
  expect(text?.includes('点击新增车牌号')).toBe(canChange);
  expect(text).toContain('沈嘉宁,周敏');
});

test('while the request is handled, there is only the plate', async () => {
  const { host } = await show('2026-12-20', '处理中');
  // The mocked vehicles are loaded here as well, but neither their states nor the buttons may
  // show.
  expect(host.textContent).toBe('车牌号码浙A12345停车券审批人沈嘉宁,周敏');
});

test('plates that could not be loaded are not passed off as none', async () => {
  // Applies to one call only; the retry falls back to the vehicles from beforeEach.
  vi.mocked(workOrderService.getVehicles).mockRejectedValueOnce({});
  const { host, click } = await show('2026-12-20');
  expect(host.textContent).toContain('没有加载出来');
  await click('.list-footer button');
  expect(host.textContent).toContain('浙A54321');
  expect(host.textContent).not.toContain('没有加载出来');
});

test('plates whose answer got lost are not asked for twice', async () => {
  const send = vi
    .spyOn(workOrderService, 'addTicket')
    .mockRejectedValueOnce(new RequestFailure(504, '网关超时'));
  send.mockResolvedValue(true);
  const { host } = await show('2026-12-20');
  const add = async (plates: string) => {
    await tap('点击新增车牌号');
    await write(document.querySelector('[role=dialog] input')!, plates);
    await tap('确定');
  };
  const added = { PlateNumber: '浙A88888', Status: 0, StatusName: '待审核' } as VehicleEntry;
  // The service now lists the plate although addTicket failed: the request arrived, and only its
  // answer was lost.
  vi.mocked(workOrderService.getVehicles).mockResolvedValue([...vehicles, added]);
  await add('浙A88888');
  expect(document.querySelector('[role=dialog]')!.textContent).toContain('网关超时');
  // Whoever gives up finds them in the list.
  await tap('取消');
  expect(host.textContent).toContain('浙A88888');
  await popupsGone();
  await add('浙A88888,浙A99999');
  expect(toastText()).toContain('提交成功');
  // The second prompt names both plates, but 浙A88888 has gone from 0 entries to 1 since the
  // failure, so only 浙A99999 is sent.
  expect(send.mock.calls.map(([{ PlateNumber }]) => PlateNumber)).toEqual(['浙A88888', '浙A99999']);
});
