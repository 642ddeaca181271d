/*
 * Drives the face photo field with the functions of `faces` replaced by spies, so that no shell or
 * server is needed. The cases cover a given photo, the outcome of the check, and a camera that
 * answers too late.
 */
import { act } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import { mount } from '../../tests/mount';
import { pending } from '../../tests/pending';
import { FaceCollect } from './FaceCollect';
import * as faces from './faces';

afterEach(() => vi.restoreAllMocks());

const photo = 'data:image/jpg;base64,/9j/';
/**
 * Returns only the spy on `saveFace`, the one whose calls the tests count.
 */
const spies = (isAccepted: boolean) => {
  vi.spyOn(faces, 'collectFace').mockResolvedValue(photo);
  vi.spyOn(faces, 'checkFace').mockResolvedValue(isAccepted);
  return vi.spyOn(faces, 'saveFace').mockResolvedValue(true);
};

test('the photo that a record has already is stored once, when the record is known', async () => {
  const save = spies(true);
  const changes = vi.fn();
  const { render, click } = await mount(<FaceCollect defaultImg="/9j/" imgChange={changes} />);
  expect(save).not.toHaveBeenCalled();
  await render(
    <FaceCollect defaultImg="/9j/" BindTableID={7} BindTableName="TQVisitor" imgChange={changes} />,
  );
  // The bare "/9j/" has gained its data prefix by the time it is saved.
  expect(save.mock.calls).toEqual([[photo, 7, 'TQVisitor', undefined]]);
  await click('.face-collect-remove');
  // The first undefined comes from mounting, before the given photo is set; the last comes from
  // the removal, which saves nothing.
  expect(changes.mock.calls).toEqual([[undefined], [photo], [undefined]]);
  expect(save).toHaveBeenCalledTimes(1);
});

// The number stands for both the images shown and the saves: a refused photo leaves neither.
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

test('a camera that stays silent can be opened again, and its late answer changes nothing', async () => {
  spies(true);
  // The first capture hangs on this promise until the test resolves it; the second gets its photo
  // at once.
  const late = pending<string>();
  vi.spyOn(faces, 'collectFace').mockReturnValueOnce(late.promise).mockResolvedValueOnce(photo);
  vi.useFakeTimers();
  const { find, click } = await mount(<FaceCollect />);
  await click('.face-collect-btn');
  // This tap falls on a disabled button, hence the single call below.
  await click('.face-collect-btn');
  expect(faces.collectFace).toHaveBeenCalledTimes(1);
  // Three seconds is the wait after which the button is enabled again.
  await act(() => vi.advanceTimersByTimeAsync(3000));
  await click('.face-collect-btn');
  // By now a newer capture has finished, so this answer must not replace its photo.
  await act(async () => late.resolve(`${photo}late`));
  expect(find('.face-collect-img')?.getAttribute('src')).toBe(photo);
  vi.useRealTimers();
});
