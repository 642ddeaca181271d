/*
 * These tests dispatch the floor effect of accessControl against a stubbed httpGet and read the
 * outcome from the shared store. One answers with nothing at all, the other with as many rows as
 * the query asks for.
 */
import { expect, test, vi } from 'vitest';
import { equipmentService } from '@/api/equipment/services';
import { store } from '@/framework/application';
import type { PagedQuery } from '@/framework/http/HttpService';
import { loadsOf } from '@/framework/load';
import { accessControl } from './accessControl';

test('a building for which the server knows no floors has none', async () => {
  vi.spyOn(equipmentService, 'httpGet').mockResolvedValue(undefined);
  // A rejection is swallowed here, so that the checks below decide the result.
  await store.dispatch(accessControl.getRoomFloorPagedList(5)).catch(() => {});
  const state = accessControl.state(store.getState());
  expect(loadsOf(state).floors?.hasFailed).toBeUndefined();
  expect(state.get('floors')).toEqual([]);
});

test('a tower offers all its floors, not only the first page of them', async () => {
  const floors = Array.from({ length: 33 }, (_, index) => ({ ID: index + 1, FloorName: `${index + 1}层` }));
  vi.spyOn(equipmentService, 'httpGet').mockImplementation(async (_, options) => {
    // A query without PageSize gets 15 rows, so all 33 arrive when the effect asks for at least
    // that many.
    const { PageSize = 15 } = options!.params as PagedQuery;
    return { Items: floors.slice(0, PageSize) };
  });
  await store.dispatch(accessControl.getRoomFloorPagedList(6));
  expect(accessControl.state(store.getState()).get('floors')).toHaveLength(33);
});
