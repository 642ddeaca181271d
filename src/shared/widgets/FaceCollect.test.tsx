/*
 * Checks when a face photo is stored: one that comes with the record, and one that is captured
 * here. The device functions for taking, checking and saving a photo are replaced by spies, so the
 * tests decide what each answers.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { mount } from '../../../tests/mount';
import * as device from '../device';
import { FaceCollect } from './FaceCollect';

afterEach(() => vi.restoreAllMocks());

const photo = 'data:image/jpg;base64,/9j/';
/**
 * Hands back the spy on saving alone, since the tests count its calls.
 */
const spies = (isAccepted: boolean) => {
  vi.spyOn(device, 'collectFace').mockResolvedValue(photo);
  vi.spyOn(device, 'checkFace').mockResolvedValue(isAccepted);
  return vi.spyOn(device, 'saveFace').mockResolvedValue(true);
};

test('the photo that a record has already is stored once, when the record is known', async () => {
  const save = spies(true);
  const changes = vi.fn();
  const { render, click } = await mount(<FaceCollect defaultImg="/9j/" imgChange={changes} />);
  expect(save).not.toHaveBeenCalled();
  await render(
    <FaceCollect defaultImg="/9j/" BindTableID={7} BindTableName="TQVisitor" imgChange={changes} />,
  );
  // The record holds the bare base64 text. It is saved with the data prefix in front of it.
  expect(save.mock.calls).toEqual([[photo, 7, 'TQVisitor', undefined]]);
  await click('.face-collect-remove');
  // The removal is reported as undefined and causes no second save.
  expect(changes.mock.calls).toEqual([[undefined], [photo], [undefined]]);
  expect(save).toHaveBeenCalledTimes(1);
});

test.each([
  [true, 1],
  [false, 0],
])('a captured photo whose check gives %s is kept and stored %i times', async (isAccepted, times) => {
  const save = spies(isAccepted);
  const { host, click } = await mount(<FaceCollect BindTableID={7} />);
  await click('.face-collect-btn');
  expect(host.querySelectorAll('.face-collect-img')).toHaveLength(times);
  expect(save).toHaveBeenCalledTimes(times);
});
