/*
 * Follows a face photo from the shell through the checks to the server, with the server's
 * `faceCheck` replaced by a spy. The spy both gives the verdict and records what was sent, so the
 * tests see the query as well as the answer. A verdict has three values: true for accepted, false
 * for refused, undefined when the server could not be asked. What the user learns is read from the
 * toast.
 */
import { renderToStaticMarkup } from 'react-dom/server';
import { beforeEach, expect, test, vi } from 'vitest';
import { processCenterService } from '@/api/home/services';
import { fakeShell } from '../../tests/fakeShell';
import { toastText } from '../../tests/toastText';
import { checkFace, checkFaceFile, collectFace, picValidRemark, saveFace } from './faces';

const photo = 'data:image/jpg;base64,/9j/4A';
const faceCheck = vi.spyOn(processCenterService, 'faceCheck');

beforeEach(() => {
  // The reset forgets the calls and answers of the test before, on which the exact list of queries
  // depends. By default each photo is accepted.
  faceCheck.mockReset().mockResolvedValue({ code: 200, message: '' });
});

test('a face photo comes from the shell; a plain browser has none', async () => {
  fakeShell('resolve', '/9j/4A');
  expect(await collectFace()).toBe(photo);
  fakeShell('reject', '没有相机权限');
  await expect(collectFace()).rejects.toBe('没有相机权限');
  // Without this object `hasShell()` is false, and `collectFace` throws before it calls the
  // bridge.
  delete window.webkit;
  await expect(collectFace()).rejects.toMatchObject({ errmsg: '请在手机 App 中拍摄人脸照片' });
});

test('the server sees the picture without its prefix, and where to keep it', async () => {
  expect(await checkFace(photo)).toBe(true);
  expect(await saveFace(photo, 7)).toBe(true);
  const file = new File([''], 'my.face.PNG');
  expect(await checkFaceFile({ file, url: 'data:image/png;base64,iVBO' })).toBe(true);
  // `flat` turns the list of argument lists into a list of queries. The second has the default
  // table name and type of `saveFace`; the third takes its extension after the last dot of
  // "my.face.PNG" and keeps the capitals.
  expect(faceCheck.mock.calls.flat()).toEqual([
    { ExtendName: '.jpg', Base64Str: '/9j/4A' },
    { ExtendName: '.jpg', Base64Str: '/9j/4A', TableID: 7, TableName: 'TQFlowState', CustomType: 0 },
    { ExtendName: '.PNG', Base64Str: 'iVBO' },
  ]);
  expect(toastText()).toBeUndefined();
});

test('without a photo there is nothing to ask', async () => {
  // An empty photo is refused, while an entry without a file counts as a stored picture and
  // passes. Neither reaches the server.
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
  // The refusal text for a picked file leaves out the server's reason, unlike the two above.
  expect(await checkFaceFile({ file: new File([''], 'a.jpg'), url: photo })).toBe(false);
  expect(toastText()).toBe('人脸验证失败，请重新上传');
  faceCheck.mockRejectedValue({ errmsg: '网络不稳定，请稍后再试。' });
  // A failed request is no verdict: the answer is undefined, not false, and the toast shows the
  // failure itself.
  expect(await checkFace(photo)).toBeUndefined();
  expect(toastText()).toBe('网络不稳定，请稍后再试。');
});

test('only an invalid face photo has a remark', () => {
  const remark = (record?: object) => renderToStaticMarkup(picValidRemark(record));
  expect([remark(), remark({ IsValidPic: 1, PicValidRemark: '模糊' })]).toEqual(['', '']);
  expect(remark({ IsValidPic: -1, PicValidRemark: '模糊' })).toContain('模糊');
});
