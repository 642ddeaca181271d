/*
 * Checks which way a file is opened: by the shell's viewer, as a download, on a preview page or in
 * a browser window. The tests switch the shared `device` between Android and other phones and
 * compare what the shell, the router or `window.open` was asked for. Conversion on the server is
 * mocked, and its answers are used up in the order of the calls.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { type AttachFile, convertExtService } from '@/api/files/services';
import { device } from '@/framework/utils/device';
import { fakeShell } from '../../../tests/fakeShell';
import { toastText } from '../../../tests/toastText';
import { openAttachment, openRecordFile } from './openAttachment';

test('attachments open as the phone can', async () => {
  const file = {
    ID: 5,
    FileName: '巡检表.docx',
    FileType: 'application/msword',
    Url: '~/Files/5',
  } as AttachFile;
  const asked = fakeShell('reject', '文件已损坏');
  openAttachment({ ...file, FileType: 'video/mp4' });
  // A video ends in a toast before the shell is asked, so the list is still empty. The same list
  // fills up during the test and is compared as a whole at the end.
  expect([toastText(), asked]).toEqual(['暂不支持视频预览', []]);

  device.versions.android = true;
  vi.spyOn(convertExtService, 'preview')
    .mockResolvedValueOnce('http://server/preview/5')
    .mockRejectedValueOnce({ errmsg: '文件不存在' })
    .mockResolvedValueOnce(undefined);
  openAttachment(file);
  expect(toastText()).toBe('加载中...');
  await vi.waitFor(() => expect(toastText()).toBe('文件已损坏'));
  openAttachment(file);
  // Takes the newest dialog, as an earlier one may still be in the document.
  const dialog = () => [...document.querySelectorAll('[role=dialog]')].at(-1);
  await vi.waitFor(() => expect(dialog()?.textContent).toContain('文件不存在'));
  openAttachment(file);
  await vi.waitFor(() => expect(dialog()?.textContent).toContain('文件格式不支持预览'));
  // The last button downloads the file by its own path, which accounts for the first of the two
  // downloads of file 5 below.
  dialog()!.querySelector<HTMLElement>('button:last-child')!.click();

  device.versions.android = false;
  openAttachment(file);
  openAttachment({ ...file, FilePath: '~*Files*6' });
  openAttachment({ ...file, FilePath: '~\\Files\\7' });
  // In a stored path, stars stand for slashes, also in a full address.
  openAttachment({ ...file, FilePath: 'https:**store*Files*8' });
  expect(asked).toEqual([
    ['preview', JSON.stringify({ url: 'http://server/preview/5', title: '巡检表.docx' })],
    ['download', 'http://server/api/Files/5'],
    ['download', 'http://server/api/Files/5'],
    ['download', 'http://server/api/Files/6'],
    ['download', 'http://server/api/Files\\7'],
    ['download', 'https://store/Files/8'],
  ]);
});

test('files of a record open on a page above theirs on Android, and elsewhere in the shell', () => {
  const file = { ID: 7, FileName: '合同 1/2.pdf', Url: '~/Files/7.pdf' };
  const asked = fakeShell();
  const goTo = vi.fn();
  openRecordFile(file, goTo);
  device.versions.android = true;
  openRecordFile(file, goTo);
  device.versions.android = false;
  expect(asked).toEqual([['download', 'http://server/api/Files/7.pdf']]);
  // Slashes in the path become stars and the one in the name is encoded, so each stays a single
  // segment of the route.
  expect(goTo.mock.calls).toEqual([[`preview/~*Files*7.pdf/${encodeURIComponent(file.FileName)}/7`]]);
});

test('an older browser opens a document right after the tap, and with another one when it took long', async () => {
  // Fakes the clock but no timers; the mocked conversion moves it on by `seconds`, after the time
  // of the tap was noted.
  vi.useFakeTimers({ toFake: ['Date'] });
  onTestFinished(() => void vi.useRealTimers());
  window.webkit = undefined;
  device.versions.android = true;
  const open = vi.spyOn(window, 'open').mockReturnValue(null);
  const file = { ID: 5, FileName: '巡检表.docx', Url: '~/Files/5' } as AttachFile;
  // Without a word from the browser on user activation, 1000 ms after the tap is the limit: 900 ms
  // opens the window directly, 1100 ms asks for another tap.
  let seconds = 0.9;
  vi.spyOn(convertExtService, 'preview').mockImplementation(async () => {
    vi.setSystemTime(Date.now() + 1000 * seconds);
    return 'http://server/preview/5';
  });
  openAttachment(file);
  await vi.waitFor(() => expect(open).toHaveBeenCalledTimes(1));
  seconds = 1.1;
  openAttachment(file);
  const button = () =>
    [...document.querySelectorAll('button')].find(({ textContent }) => textContent === '打开');
  await vi.waitFor(() => expect(button()).toBeDefined());
  expect(open).toHaveBeenCalledTimes(1);
  button()!.click();
  expect(open).toHaveBeenCalledTimes(2);
});
