/*
 * Lets a list load overtake a door that is still being switched: the request is held open by hand,
 * and the store is read before and after it resolves.
 */
import { expect, test, vi } from 'vitest';
import type { DoorControlItem } from '@/api/control/records';
import { equipmentControlService } from '@/api/control/services';
import { store } from '@/framework/application';
import { accessControl } from './accessControl';

test('a door that opened shows so, though the list was loaded anew before it did', async () => {
  const Items = [{ ID: 7, DoorStatus: 0 }] as DoorControlItem[];
  const isOpen = () => !!store.getState()[accessControl.namespace].get('Items')[0].DoorStatus;
  // The executor of the promise below runs at once, so this holds the resolver before the change
  // is dispatched.
  let open = () => {};
  vi.spyOn(equipmentControlService, 'put').mockReturnValue(new Promise<void>(resolve => (open = resolve)));
  void store.dispatch(accessControl.input({ Items }));
  const changed = store.dispatch(accessControl.change({ ID: 7, DoorStatus: 1 }));
  expect(isOpen()).toBe(true);
  // Puts DoorStatus 0 back while the request is pending, so the last check needs the new state to
  // be written again afterwards.
  void store.dispatch(accessControl.input({ Items }));
  open();
  await changed;
  expect(isOpen()).toBe(true);
});
