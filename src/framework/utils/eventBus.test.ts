/*
 * Checks that listeners hear their events until they leave, and that events on one target stay off
 * another. The handlers record what reaches them, so a listener left behind would show as an extra
 * entry.
 */
import { expect, test, vi } from 'vitest';
import { eventBus } from './eventBus';

test('listeners for several names, until they leave', () => {
  const heard: unknown[] = [];
  const handler = (event: CustomEvent) => void heard.push(event.detail);
  const stop = eventBus.on('saved  removed', handler);
  expect(eventBus.emit('saved', 1)).toBe(true);
  eventBus.emit('removed', 2);
  stop();
  eventBus.emit('saved', 3);
  // `once` registers each name separately: hearing `saved` leaves the listener for `removed` in
  // place, so `off` has to end that one.
  eventBus.once('saved removed', handler).emit('saved', 4);
  eventBus.emit('saved', 5);
  eventBus.off('removed', handler);
  eventBus.emit('removed', 6);
  expect(heard).toEqual([1, 2, 4]);
});

test('a cancelled event answers false, and another target is another bus', () => {
  const target = new EventTarget();
  const onWindow = vi.fn();
  const stop = eventBus.on('leave', onWindow);
  eventBus.on('leave', event => event.preventDefault(), target);
  expect(eventBus.emit('leave', undefined, target)).toBe(false);
  expect(onWindow).not.toHaveBeenCalled();
  stop();
});
