/*
 * Uploads files on the edit page of record 2 under broken connections, refusals, a closed page and
 * a sign-out, and checks which of them the backend has bound to the record. `pick` writes files
 * into a temporary folder and hands them to a file input, a tap saves or leaves, and `bound`,
 * `names` and `chunks` read the result from the backend. Faults are set with `disturb` before the
 * step that is to meet them. The app and the folder are made anew for each test.
 */
import { randomBytes } from 'node:crypto';
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { FileAnswer } from '../dev/backend/backend.ts';
import type { StoredFile } from '../dev/backend/data/files.ts';
import { type App, openApp } from './app';
import { installShell } from './shell';

let app: App;
let folder: string;
beforeEach(async () => {
  folder = mkdtempSync(join(tmpdir(), 'photos-'));
  app = await openApp({ gallery: true });
});
afterEach(async () => {
  // The browser goes first, as it may still be reading files from the folder.
  await app.close();
  rmSync(folder, { recursive: true });
});

const megabyte = 1024 ** 2;
/**
 * Random bytes give each photo its own content, so a mixed-up or cut piece shows when buffers are
 * compared.
 */
const photo = (name: string, size = 6 * megabyte) => ({ name, buffer: randomBytes(size) });

/**
 * Positions of the file inputs on the page, not the `CustomType` the backend stores: documents are
 * 0 here and 2 there, pictures 1 and 1, the signature 2 and 3, quick pictures 3 and 4.
 */
const [documents, pictures, signature, quickPictures] = [0, 1, 2, 3];
/** From the disk: the browser takes its time over large files that are handed to it. */
const pick = (field: number, ...files: ReturnType<typeof photo>[]) => {
  const paths = files.map(({ name, buffer }) => {
    const path = join(folder, name);
    // Picking a name a second time overwrites the file with new bytes.
    writeFileSync(path, buffer);
    return path;
  });
  return app.page.locator('input[type=file]').nth(field).setInputFiles(paths);
};
const tap = (text: string) => app.page.getByText(text, { exact: true }).click();
const toast = (text: string) => app.page.locator('.adm-toast-main').getByText(text).waitFor();
const dialog = () => app.page.locator('.adm-dialog-body').last();

/**
 * Record 2 is the one the tests open; the quick form of record 1 has to be asked for by number.
 */
const bound = (customType: number, record = 2): StoredFile[] =>
  app.backend.data.files.filter(file => file.BindTableID === record && file.CustomType === customType);
const names = (customType: number, record?: number) => bound(customType, record).map(file => file.FileName);
const chunks = () => app.backend.received('POST File/Index/UploadChunk').length;

/** How many files the phone keeps until they are bound. */
async function countKept(): Promise<number> {
  const result = <T>(request: IDBRequest<T>) =>
    new Promise<T>(resolve => (request.onsuccess = () => resolve(request.result)));
  const [{ name }] = await indexedDB.databases();
  // Opened without a version, the database keeps the one it has and no upgrade starts.
  const database = await result(indexedDB.open(name!));
  const count = await result(database.transaction('files').objectStore('files').count());
  // A connection left open could block a later upgrade or deletion by the app.
  database.close();
  return count;
}

test('five photos arrive whole though the connection breaks and a free network asks for its login', async () => {
  await app.open('/attachments/edit/2');
  const photos = [1, 2, 3, 4, 5].map(number => photo(`IMG_${number}.jpg`));
  app.backend.disturb('UploadChunk', { drop: true });
  // A status of 200 is not enough: this answer is a login page, so the piece has not arrived and
  // must be sent again.
  app.backend.disturb('UploadChunk', { status: 200, body: new FileAnswer('text/html', '<html>登录</html>') });
  await pick(pictures, ...photos);
  await tap('保存');
  await toast('保存成功');
  // Photos may finish in another order than they were picked; sorted by name they line up with
  // `photos` by index.
  const stored = bound(1).sort((one, other) => one.FileName.localeCompare(other.FileName));
  expect(stored.map(({ FileName }) => FileName)).toEqual(photos.map(({ name }) => name));
  expect(stored.every(({ content }, index) => photos[index].buffer.equals(content as Buffer))).toBe(true);
  // Two pieces a photo, and once more each that was lost.
  expect(chunks()).toBe(12);
});

test('an upload goes on with a newer token when its own has run out', async () => {
  await app.open('/attachments/edit/2');
  await app.page.waitForFunction(() => sessionStorage.length > 0);
  app.backend.disturb('UploadChunk', { status: 401 });
  await pick(pictures, photo('IMG_1.jpg'));
  await tap('保存');
  await toast('保存成功');
  expect(names(1)).toEqual(['IMG_1.jpg']);
  const tokens = app.backend.received('UploadChunk').map(({ headers }) => headers.authorization);
  // The 6 MB photo takes two pieces. The first is refused with 401 and repeated, so three requests
  // come in: old token, new token, and the new one again for the second piece.
  expect(tokens).toEqual([expect.any(String), expect.any(String), tokens[1]]);
  expect(tokens[1]).not.toBe(tokens[0]);
});

test('what was sent before the page closed is bound, what was not is given up', async () => {
  await app.open('/attachments/edit/2');
  // Slows every upload of this test, so that the page is left while pieces are still under way.
  app.backend.disturb('UploadChunk', { delay: 600, times: 99 });
  await pick(pictures, photo('saved.jpg'));
  await tap('提交并离开');
  await expect.poll(() => names(1)).toEqual(['saved.jpg']);

  await tap('填写新记录');
  await pick(quickPictures, photo('quick.jpg'));
  // Nobody taps 保存 for the quick picture; it has to be bound although the page is just left.
  await app.page.getByLabel('返回').last().click();
  await expect.poll(() => names(4)).toEqual(['quick.jpg']);

  await tap('填写新记录');
  await app.page.getByLabel('删除 quick.jpg').click();
  await expect.poll(() => names(4)).toEqual([]);
  // A piece is smaller than 6 MB, since a photo of that size takes two, so 12 MB needs at least
  // three and some are still unsent on leaving.
  await pick(pictures, photo('left.jpg', 12 * megabyte));
  await app.page.getByLabel('返回').last().click();
  await expect.poll(app.layers).toBe(1);
  const sent = chunks();
  // More than twice the delay of 600 ms, so a further piece would have shown up by then.
  await app.page.waitForTimeout(1500);
  expect(chunks()).toBe(sent);
  expect(names(1)).toEqual(['saved.jpg']);
});

test('photos of a saved record arrive though the phone closes the app', async () => {
  const { page, backend } = app;
  const context = page.context();
  // Set on the context and not on the page, so the page opened later starts with the same user.
  await context.addInitScript(() => localStorage.setItem('userID', '1001'));
  await app.open('/attachments/edit/2');
  const photos = [1, 2, 3].map(number => photo(`IMG_${number}.jpg`));
  backend.disturb('UploadChunk', { delay: 60_000, times: 3 });
  await pick(pictures, ...photos);
  await tap('提交并离开');
  await toast('提交成功，照片上传中');
  // Of these two, only the second belongs to a record.
  await tap('填写记录 1');
  await pick(signature, photo('not saved.jpg', 10));
  await pick(quickPictures, photo('quick.jpg', 10));
  // The three saved photos and quick.jpg; the signature was never saved and isn't among them.
  // Closing the page before all four are stored would lose some.
  await expect.poll(() => page.evaluate(countKept)).toBe(4);
  await page.close();
  expect([names(1), names(4, 1)]).toEqual([[], []]);

  const next = await context.newPage();
  await next.goto(page.url());
  await expect.poll(() => names(1)).toEqual(photos.map(({ name }) => name));
  await expect.poll(() => names(4, 1)).toEqual(['quick.jpg']);
  expect(names(3, 1)).toEqual([]);
  // What has been bound leaves the store, so another start finds nothing to send again.
  await expect.poll(() => next.evaluate(countKept)).toBe(0);
  expect(bound(1).every(({ content }, index) => photos[index].buffer.equals(content as Buffer))).toBe(true);
});

test('an upload waits for the network', async () => {
  await app.open('/attachments/edit/2');
  // The page has to be loaded before the network goes.
  await app.page.locator('.photo-add').first().waitFor();
  await app.page.context().setOffline(true);
  await pick(pictures, photo('basement.jpg'));
  await toast('手机没有连上网络，连上后接着上传');
  await app.page.waitForTimeout(2500);
  // The finger is on the photo when it arrives.
  await app.page.locator('.photo').hover();
  await app.page.mouse.down();
  await app.page.context().setOffline(false);
  await app.page.getByLabel('查看 basement.jpg').waitFor();
  // Letting go after the arrival still counts as a tap: it opens the viewer, which must be closed
  // before 保存 can be reached.
  await app.page.mouse.up();
  await app.page.locator('.image-viewer').click();
  await tap('保存');
  await toast('保存成功');
  expect(names(1)).toEqual(['basement.jpg']);
});

test('photos arrive also where the browser gives the app no database', async () => {
  // Has to be in place before the page is opened, because init scripts run ahead of the page's
  // own.
  await app.page.addInitScript(() => {
    indexedDB.open = () => {
      throw new DOMException('The operation is insecure.', 'SecurityError');
    };
  });
  await app.open('/attachments/edit/2');
  await pick(pictures, photo('IMG_1.jpg', 10));
  await tap('保存');
  await toast('保存成功');
  expect(names(1)).toEqual(['IMG_1.jpg']);
});

test('files that may not go up stay out, the others go on', async () => {
  await app.open('/attachments/edit/2');
  // The name is markup on purpose: it must come back letter for letter, and not be taken for HTML.
  const small = photo('"><img src=x onerror=alert(1)>.jpg', 1000);
  // One byte over the limit; exactly 12 MB goes up in the sign-out test.
  await pick(pictures, photo('large.jpg', 12 * megabyte + 1), small);
  await toast('文件大小超过限制！');
  await pick(pictures, photo('table.xlsx', 10), photo('second.jpg', 10));
  await toast('文件类型错误！');
  // Too many at once means that none is taken, unlike a wrong type or size, which keeps out just
  // the file concerned.
  await pick(quickPictures, ...Array.from({ length: 13 }, (_, index) => photo(`${index}.jpg`, 10)));
  await toast('图片数量超过12张限制');
  await tap('保存');
  await toast('保存成功');
  expect(names(1)).toEqual([small.name, 'second.jpg']);
  expect(names(4)).toEqual([]);
});

test('a file that the server refuses is named, and success waits for the answer', async () => {
  const refuse = () =>
    app.backend.disturb('UploadChunk', { status: 400, body: { errmsg: '文件没有通过安全检查' }, times: 1 });
  await app.open('/attachments/edit/2');
  app.backend.disturb('UploadChunk', { status: 413, body: new FileAnswer('text/html', '<html>413</html>') });
  await pick(pictures, photo('IMG_1.jpg', 10));
  await toast('IMG_1.jpg 没有上传成功：文件太大，服务器没有收下');
  await app.page.getByLabel('删除 IMG_1.jpg').click();
  // `chunks` counts from zero again: 合同.pdf and 清单.pdf make 2, the try on saving 3, 重试 4.
  app.backend.requests = [];
  refuse();
  await pick(documents, photo('合同.pdf', 10));
  await toast('合同.pdf 没有上传成功：文件没有通过安全检查');
  await pick(documents, photo('清单.pdf', 10));
  await expect.poll(chunks).toBe(2);

  // Saving tries once more before it asks.
  refuse();
  await tap('保存');
  await dialog().getByText('合同.pdf 没有上传成功').waitFor();
  // Success must not be announced while the question is still open.
  expect(await app.page.getByText('保存成功').count()).toBe(0);
  refuse();
  await dialog().getByText('重试').click();
  await expect.poll(chunks).toBe(4);
  // What has arrived is bound when the server has said yes.
  app.backend.disturb('File/Index/Post', { status: 200, body: false });
  await dialog().getByText('放弃').click();
  await dialog().getByText('附件没有保存：服务器没有接受').waitFor();
  await dialog().getByText('重试').click();
  await toast('保存成功');
  expect(names(2)).toEqual(['清单.pdf']);
});

test('a signature stays until its successor has arrived', async () => {
  await app.open('/attachments/edit/2');
  await pick(signature, photo('old.jpg', 10));
  await tap('保存');
  await toast('保存成功');
  // Two refusals are needed: one for the upload that starts on picking, one for the try that
  // saving adds.
  app.backend.disturb('UploadChunk', { status: 400, body: { errmsg: '空间不足' }, times: 2 });
  await pick(signature, photo('new.jpg', 10));
  await toast('new.jpg 没有上传成功：空间不足');
  await tap('保存');
  await dialog().getByText('放弃').click();
  await toast('保存成功');
  expect(names(3)).toEqual(['old.jpg']);
  await pick(signature, photo('new.jpg', 10));
  await tap('保存');
  // Polled, as a 保存成功 from the save before may still be on show. The exact list also proves that
  // the old signature is gone.
  await expect.poll(() => names(3)).toEqual(['new.jpg']);
});

test('a sign-out ends uploads and what was to be saved', async () => {
  await app.open('/attachments/edit/2');
  app.backend.disturb('UploadChunk', { delay: 60_000 });
  await pick(quickPictures, photo('mine.jpg', 12 * megabyte));
  await expect.poll(chunks).toBe(1);
  // Listens before the tap, or the abort could pass unnoticed.
  const ended = app.page.waitForEvent('requestfailed', request => request.url().includes('UploadChunk'));
  await tap('退出登录');
  await ended;
  // Another attempt would follow after a second.
  await app.page.waitForTimeout(1500);
  expect(chunks()).toBe(1);
  // With 12 MB there were more pieces to send, and the record's pictures were still to be bound;
  // neither may happen once the person has signed out.
  expect(app.backend.received('File/Picture/Post')).toEqual([]);
});

test('on Android a document that was just picked opens under its name', async () => {
  const shell = await installShell(app.page, { kind: 'android' });
  await app.open('/attachments/edit/2');
  await pick(documents, photo('合同.pdf', 10));
  await app.page.locator('.attach-file').waitFor();
  // The upload is over by then, yet the document has not been saved; it must open under its own
  // name all the same.
  await app.page.locator('.progress').waitFor({ state: 'detached' });
  await tap('合同.pdf');
  await expect.poll(() => shell.sent('preview')).toEqual([expect.stringContaining('"title":"合同.pdf"')]);
});

test('on iOS a picture goes up as the shell re-encodes it, or as it is when that fails', async () => {
  // Four base64 characters carry 3 bytes, so a `FileSize` of 3 marks the re-encoded picture and
  // 100 the original.
  const jpeg = 'data:image/jpeg;base64,AAAA';
  const answers = { transformPic: { succeed: { data: jpeg } } };
  const shell = await installShell(app.page, { kind: 'ios', answers });
  await app.open('/attachments/edit/2');
  await pick(pictures, photo('re-encoded.jpg', 100));
  await tap('保存');
  await toast('保存成功');
  // Replaces the shell's answer for the next picture, without reloading the page.
  shell.answers.transformPic = { refuse: '无法转换' };
  await pick(pictures, photo('original.jpg', 100));
  await tap('保存');
  await expect.poll(() => bound(1).map(({ FileSize }) => FileSize)).toEqual([3, 100]);
});
