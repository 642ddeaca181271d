import { expect, test } from 'vitest';
import type { EquipmentRecord } from '@/api/workorder/records';
import { equipmentName } from './equipment';

test('a room is named by its place, as far as that is known, and an equipment by whatever name it has', () => {
  const room = { BindTableName: 'TQRoom', EquipmentName: '污水泵房' } as EquipmentRecord;
  const place = { BuildingName: 'C座', RoomName: '污水泵房' };
  expect(equipmentName({ ...room, DeviceTemplateRelation: place })).toBe('C座-污水泵房');
  expect(equipmentName(room)).toBe('污水泵房');
  const pump = { ID: 7, DeviceTemplateRelation: { EquipmentName: '2号消防泵' } } as EquipmentRecord;
  expect([pump, { ID: 8 } as EquipmentRecord].map(equipmentName)).toEqual(['2号消防泵', '']);
});
