/*
 * Drives `loadMapService` through a missing key, a script that fails and one that loads, then
 * draws `MapCard` with the service. No script is fetched: `append` is mocked, and the test fires
 * the script's events itself. The steps build on each other, since the module keeps its `loading`
 * promise and the global `AMap` from one to the next.
 */
import { act } from 'react';
import { expect, test, vi } from 'vitest';
import { MapCard } from '@/components/MapCard';
import { mount } from '../../tests/mount';
import { config } from './config';
import { loadMapService } from './mapService';

test('the map service loads once, and again after a failure; an address that it does not know is told', async () => {
  await expect(loadMapService('AMap.Geocoder')).rejects.toHaveProperty('errmsg');
  config.client.map = { key: 'a key', address: 'http://maps/api?v=1' };
  const append = vi.spyOn(document.head, 'append').mockImplementation(() => {});
  const scripts = () => append.mock.calls.map(([script]) => script as HTMLScriptElement);

  const first = loadMapService('AMap.Geocoder');
  expect(scripts()[0]!.src).toBe('http://maps/api?v=1&key=a%20key');
  scripts()[0]!.dispatchEvent(new Event('error'));
  await expect(first).rejects.toHaveProperty('errmsg');

  const drawn: unknown[] = [];
  const service = {
    plugin: (_: string, ready: () => void) => ready(),
    Geocoder: class {
      getLocation(address: string, answer: (status: string, result?: object) => void) {
        if (address === '文三路 90 号') answer('complete', { geocodes: [{ location: [120, 30] }] });
        else answer('no_data');
      }
    },
    Map: class {
      constructor(_: Element, options: object) {
        drawn.push(options);
      }
    },
    Marker: class {},
  };
  const again = [loadMapService('AMap.Geocoder'), loadMapService('AMap.Geolocation')];
  // The global has to be there before the load event: `onload` looks for `AMap` and fails without
  // it.
  Object.assign(globalThis, { AMap: service });
  scripts()[1]!.dispatchEvent(new Event('load'));
  expect(await Promise.all(again)).toEqual([service, service]);
  // One script for the failed attempt and one for both later calls, which share the pending
  // `loading` promise; the failure had reset it.
  expect(scripts()).toHaveLength(2);

  const known = await mount(<MapCard address="文三路 90 号" />);
  expect(drawn).toEqual([{ zoom: 15, center: [120, 30] }]);
  expect(known.find('.nomap')).toBeNull();
  const unknown = await mount(<MapCard address="没有的路" />);
  await act(async () => {});
  expect(unknown.find('.nomap')!.textContent).toBe('未找到该地址，请确认该地址是否有误');
});
