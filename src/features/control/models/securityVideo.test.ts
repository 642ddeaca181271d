/*
 * Runs the preview effect of securityVideo with a service that answers nothing, and reads from the
 * store that the popup opens all the same.
 */
import { expect, test, vi } from 'vitest';
import { equipmentService } from '@/api/equipment/services';
import { store } from '@/framework/application';
import { securityVideo } from './securityVideo';

test('a camera without a live picture opens, for its recording and for a report', async () => {
  vi.spyOn(equipmentService, 'getVideoPreview').mockResolvedValue(undefined);
  // Without a url of its own the camera makes the effect ask the service.
  const camera = { OriginalDeviceID: 'c7', EquipmentName: 'B2层3号车道' };
  await store.dispatch(securityVideo.getVideoPreview(camera));
  const state = securityVideo.state(store.getState());
  expect(state.get('showModal')).toBe(true);
  expect(state.get('curItem')).toMatchObject(camera);
});
