/*
 * Drives the playback page through its own methods, with a fake player and a fake clock. One test
 * leaves the page while the recording is still being fetched, the other changes the chosen span
 * during playback and then seeks.
 */
import { act } from 'react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { cameraService } from '@/api/control/services';
import { connectPage } from '@/framework/connectPage';
import { mount } from '../../../../tests/mount';
import { VideoPlaybackPage } from './VideoPlaybackPage';

const player = { stop: vi.fn(), play: vi.fn(async () => {}), seek: vi.fn(async () => {}) };
// vi.mock is hoisted above the imports; player is read when createPlayer is called, by which time
// it has been set.
vi.mock('../cameraKit', () => ({ createPlayer: async () => player }));

let page: VideoPlaybackPage;
/**
 * Hands the mounted instance to the tests, which call its methods directly.
 */
class CaughtPage extends VideoPlaybackPage {
  override componentDidMount(): void {
    super.componentDidMount();
    page = this;
  }
}
const Page = connectPage<any>(CaughtPage);
const answer = { Code: 200, Data: { Url: '/clip', StartDate: '', EndDate: '' } } as any;
/**
 * Months count from 0, so 4 is May.
 */
const at = (hour: number) => new Date(2025, 4, 6, hour);

beforeEach(() => vi.useFakeTimers());
afterEach(() => {
  vi.useRealTimers();
  // The player is shared by the tests, so its calls are forgotten after each.
  vi.clearAllMocks();
});

test('a recording that arrives after the page was left does not play', async () => {
  let isOnTop = true;
  let arrive = (_: any) => {};
  vi.spyOn(cameraService, 'getHikCameraRealPlay').mockReturnValue(new Promise(resolve => (arrive = resolve)));
  const { unmount } = await mount(<Page wrap={{ isOnTop: () => isOnTop }} />);
  await act(async () => page.dateChange(at(8), at(9)));
  const playing = page.playLookBack();
  await unmount();
  isOnTop = false;
  arrive(answer);
  await playing;
  expect(player.play).not.toHaveBeenCalled();
  // No interval may be left running for a page that is gone.
  expect(vi.getTimerCount()).toBe(0);
});

test('the slider seeks in the span that plays, also when another one has been chosen since', async () => {
  vi.spyOn(cameraService, 'getHikCameraRealPlay').mockResolvedValue(answer);
  await mount(<Page />);
  await act(async () => page.dateChange(at(8), at(9)));
  await act(() => page.playLookBack());
  // Overwrites the chosen start and clears the end, while 8 to 9 o'clock goes on playing.
  await act(async () => page.dateChange(at(12), undefined));
  // 600 seconds after 8:00 is 08:10, and the end remains that of the playing span.
  await act(() => page.postionPaly(600));
  expect(player.seek).toHaveBeenCalledWith(0, '2025-05-06T08:10:00Z', '2025-05-06T09:00:00Z');
});
