/*
 * Checks how equipments and rooms are named and at which steps a maintenance can be confirmed.
 */
import { expect, test } from 'vitest';
import type { EquipmentRecord, Order } from '@/api/workorder/records';
import { canBeConfirmed, equipmentName } from './equipment';

test('a room is named by its place, as far as that is known, and an equipment by whatever name it has', () => {
  const room = { BindTableName: 'TQRoom', EquipmentName: '污水泵房' } as EquipmentRecord;
  const place = { BuildingName: 'C座', RoomName: '污水泵房' };
  expect(equipmentName({ ...room, DeviceTemplateRelation: place })).toBe('C座-污水泵房');
  // Without a relation there is no place to join, so the name on the record itself is used.
  expect(equipmentName(room)).toBe('污水泵房');
  const pump = { ID: 7, DeviceTemplateRelation: { EquipmentName: '2号消防泵' } } as EquipmentRecord;
  expect([pump, { ID: 8 } as EquipmentRecord].map(equipmentName)).toEqual(['2号消防泵', '']);
});

test('a maintenance can be confirmed while it is handled, whatever the firm calls that', () => {
  const isOpen = (FlowStateStatus: string) => canBeConfirmed({ FlowStateStatus } as Order);
  // '延时审核驳回' contains '审核' but does not end in it, so it counts as open, whereas '延时审核' does not.
  expect(['处理中', '维保中', '延时驳回', '延时审核驳回', '关闭驳回'].filter(isOpen)).toHaveLength(5);
  const others = ['待派单', '待接单', '延时审核', '关闭审核', '关闭待审核', '主管确认', '完成', '已关闭'];
  expect(others.filter(isOpen)).toEqual([]);
});
