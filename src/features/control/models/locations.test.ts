import { expect, test, vi } from 'vitest';
import { equipmentService } from '@/api/equipment/services';
import { store } from '@/framework/application';
import { loadsOf } from '@/framework/load';
import { accessControl } from './accessControl';

test('a building for which the server knows no floors has none', async () => {
  vi.spyOn(equipmentService, 'httpGet').mockResolvedValue(undefined);
  await store.dispatch(accessControl.getRoomFloorPagedList(5)).catch(() => {});
  const state = accessControl.state(store.getState());
  expect(loadsOf(state).floors?.hasFailed).toBeUndefined();
  expect(state.get('floors')).toEqual([]);
});
