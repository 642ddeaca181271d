import { expect, test } from 'vitest';
import type { EquipmentRecord } from '@/api/workorder/records';
import { equipmentName } from './equipment';

test('a room is named by its place, as far as that is known', () => {
  const room = { BindTableName: 'TQRoom', EquipmentName: '污水泵房' } as EquipmentRecord;
  const place = { BuildingName: 'C座', RoomName: '污水泵房' };
  expect(equipmentName({ ...room, DeviceTemplateRelation: place })).toBe('C座-污水泵房');
  expect(equipmentName(room)).toBe('污水泵房');
});
