/*
 * Runs the phone's features against a faked shell, spied services and a stubbed map, and checks
 * what the user is told as well as what the functions return. `shell` installs a message handler
 * that records each request in `asked` and answers it as the test wishes. Much of the outcome
 * shows only as a toast, which `toastText` reads from the page; therefore the toast is hidden and
 * `asked` emptied before each test.
 */
import { renderToStaticMarkup } from 'react-dom/server';
import { beforeEach, expect, test, vi } from 'vitest';
import type { BridgeRequest } from '@/framework/bridge';
import { toast } from '@/framework/toast';
import { device } from '@/framework/utils/device';
import { processCenterService } from '@/home/services';
import { type AttachFile, convertExtService } from './attachments/services';
import {
  checkFace,
  checkFaceFile,
  collectFace,
  confirmClearCache,
  getGeoPosition,
  openAttachment,
  picValidRemark,
  saveFace,
} from './device';

const toastText = () => document.querySelector('[role=status]')?.textContent;
const photo = 'data:image/jpg;base64,/9j/4A';
const faceCheck = vi.spyOn(processCenterService, 'faceCheck');
const preview = vi.spyOn(convertExtService, 'preview');

/** What the shell was asked, and how it answers: with "resolve", with "reject", or not at all. */
let asked: [action: string, data: unknown][];
/**
 * A request carries the names of two global functions, one for success and one for failure. The
 * fake calls the chosen one before `postMessage` returns, so the bridge must have both in place
 * before it posts. Without a `way` the request stays unanswered.
 */
function shell(way?: 'resolve' | 'reject', said?: unknown): void {
  const postMessage = (request: BridgeRequest) => {
    asked.push([request.action, request.data]);
    if (way) (globalThis as any)[request[way]](said);
  };
  window.webkit = { messageHandlers: { bridgeMessage: { postMessage } } };
}

beforeEach(() => {
  asked = [];
  toast.hide();
  faceCheck.mockReset().mockResolvedValue({ code: 200, message: '' });
});

test('a face photo comes from the shell; a plain browser has a sample', async () => {
  shell('resolve', '/9j/4A');
  expect(await collectFace()).toBe(photo);
  shell('reject', '没有相机权限');
  await expect(collectFace()).rejects.toBe('没有相机权限');
  // Without a message handler the bridge reports a simulated phone, and `collectFace` falls back
  // to the bundled sample.
  delete window.webkit;
  expect(await collectFace()).toMatch(/^data:image\/jpe?g;base64,/);
  expect(toastText()).toBe('模拟手机环境');
});

test('the server sees the picture without its prefix, and where to keep it', async () => {
  expect(await checkFace(photo)).toBe(true);
  expect(await saveFace(photo, 7)).toBe(true);
  const file = new File([''], 'my.face.PNG');
  expect(await checkFaceFile({ file, url: 'data:image/png;base64,iVBO' })).toBe(true);
  // Each call has a single argument, so flattening leaves just the queries. "my.face.PNG" yields
  // ".PNG": only the part after the last dot counts, and its case is kept. A URL that is given is
  // sent as it is, without reading the file.
  expect(faceCheck.mock.calls.flat()).toEqual([
    { ExtendName: '.jpg', Base64Str: '/9j/4A' },
    { ExtendName: '.jpg', Base64Str: '/9j/4A', TableID: 7, TableName: 'TQFlowState', CustomType: 0 },
    { ExtendName: '.PNG', Base64Str: 'iVBO' },
  ]);
  expect(toastText()).toBeUndefined();
});

test('without a photo there is nothing to ask', async () => {
  // The two checks differ on purpose: a missing photo fails `checkFace`, whereas an entry without
  // a file has nothing newly picked and passes.
  expect([await checkFace(''), await checkFaceFile(), await checkFaceFile({ url: '~/face.jpg' })]).toEqual([
    false,
    true,
    true,
  ]);
  expect(faceCheck).not.toHaveBeenCalled();
});

test('a refused photo says why', async () => {
  faceCheck.mockResolvedValue({ code: 500, message: '未检测到人脸' });
  expect(await checkFace(photo)).toBe(false);
  expect(toastText()).toBe('人脸验证失败，请重新上传（未检测到人脸）');
  expect(await saveFace(photo, 7)).toBe(false);
  expect(toastText()).toBe('保存人脸失败（未检测到人脸）');
  // For a picked file the server's reason is left out of the message.
  expect(await checkFaceFile({ file: new File([''], 'a.jpg'), url: photo })).toBe(false);
  expect(toastText()).toBe('人脸验证失败，请重新上传');
  faceCheck.mockRejectedValue({ errmsg: '网络不稳定，请稍后再试。' });
  // Undefined, not false: the server could not be asked, so nothing is known about the photo.
  expect(await checkFace(photo)).toBeUndefined();
  expect(toastText()).toBe('网络不稳定，请稍后再试。');
});

// In the last row the shell never answers. The request then fails without a reason of its own, and
// the fallback text is shown.
test.each([
  ['resolve', undefined, '清理成功'],
  ['reject', '正在更新', '正在更新'],
  [undefined, undefined, '缓存没有清理，请稍后再试'],
] as const)(
  'cleaning the cache ends, whether the shell does its part or not: %s',
  async (way, said, text) => {
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
    shell(way, said);
    confirmClearCache();
    await vi.waitFor(() => expect(document.querySelector('.adm-dialog-button-bold')).toBeTruthy());
    document.querySelector<HTMLElement>('.adm-dialog-button-bold')!.click();
    if (!way) {
      expect(toastText()).toBe('清理中...');
      // As long as `cleaningTimeout`; until then the loading toast stays.
      await vi.advanceTimersByTimeAsync(30_000);
    }
    await vi.waitFor(() => expect(toastText()).toBe(text));
    // Lets the remaining fake timers run out before the real ones return, so that none is left
    // hanging for later tests.
    await vi.runAllTimersAsync();
    vi.useRealTimers();
  },
);

test('attachments open as the phone can', async () => {
  const file = {
    ID: 5,
    FileName: '巡检表.docx',
    FileType: 'application/msword',
    Url: '~/Files/5',
  } as AttachFile;
  shell('reject', '文件已损坏');
  openAttachment({ ...file, FileType: 'video/mp4' });
  // A video is turned down before the shell is asked at all.
  expect([toastText(), asked]).toEqual(['暂不支持视频预览', []]);

  device.versions.android = true;
  // The first preview gets its URL and fails in the shell; the second fails on the server, so no
  // further "preview" request is recorded below.
  preview.mockResolvedValueOnce('http://server/preview/5').mockRejectedValueOnce({ errmsg: '文件不存在' });
  openAttachment(file);
  expect(toastText()).toBe('加载中...');
  await vi.waitFor(() => expect(toastText()).toBe('文件已损坏'));
  openAttachment(file);
  await vi.waitFor(() => expect(toastText()).toBe('文件不存在'));

  device.versions.android = false;
  openAttachment(file);
  openAttachment({ ...file, FilePath: '~*Files*6' });
  // Off Android the file is downloaded instead. `FilePath` takes precedence over `Url`, and its
  // stars become slashes: "~*Files*6" ends as "Files/6". Nothing is awaited before this check, so
  // the download must reach the shell synchronously.
  expect(asked).toEqual([
    ['preview', JSON.stringify({ url: 'http://server/preview/5', title: '巡检表.docx' })],
    ['download', 'http://server/api/Files/5'],
    ['download', 'http://server/api/Files/6'],
  ]);
});

test('the position is known, or the user learns why not', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const getCurrentPosition = vi.fn();
  class Geolocation {
    getCurrentPosition = getCurrentPosition;
  }
  // The stub reports its plugin as ready at once; the tests then decide through
  // `getCurrentPosition` what the locator says.
  vi.stubGlobal('AMap', { plugin: (_: string, ready: () => void) => ready(), Geolocation });

  const found = { position: { lng: 114.05, lat: 22.54 }, formattedAddress: '深南大道1号' };
  getCurrentPosition.mockImplementationOnce(tell => tell('complete', found));
  expect(await getGeoPosition()).toEqual({ lng: 114.05, lat: 22.54, address: '深南大道1号' });
  expect(toastText()).toBeUndefined();

  getCurrentPosition.mockImplementationOnce(tell => tell('error', { message: 'Get geolocation time out.' }));
  expect(await getGeoPosition()).toEqual({});
  expect(toastText()).toBe('Get geolocation time out.');

  // This time the locator has no answer prepared and stays silent. The promise is kept and awaited
  // only after the clock has moved by `locatingTimeout`; awaiting it here would never end.
  const silent = getGeoPosition();
  await vi.advanceTimersByTimeAsync(20_000);
  expect(await silent).toEqual({});
  expect(toastText()).toBe('没有取得当前位置，请稍后再试');
  vi.useRealTimers();
});

test('only an invalid face photo has a remark', () => {
  const remark = (record?: object) => renderToStaticMarkup(picValidRemark(record));
  // The flag decides, not the text: with 1 the remark is hidden although it is filled in.
  expect([remark(), remark({ IsValidPic: 1, PicValidRemark: '模糊' })]).toEqual(['', '']);
  expect(remark({ IsValidPic: -1, PicValidRemark: '模糊' })).toContain('模糊');
});
