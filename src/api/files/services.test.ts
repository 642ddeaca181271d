/*
 * Checks the addresses that the file services build and the upload IDs that they make, without
 * sending a request.
 */
import { expect, test } from 'vitest';
import { attachService, pictureService } from './services';

const api = 'http://server/api';

test('addresses', () => {
  expect(attachService.getUploadUrl('attach1')).toBe(`${api}/File/Index/UploadChunk/attach1`);
  // Without an upload ID its parameter stays in the address, but empty; without a mark the ID
  // names the file.
  expect(attachService.getDownloadUrl(undefined, { ID: 5 })).toBe(
    `${api}/File/Index/Download/5?uploadID=&sid=&rid=`,
  );
  expect(attachService.getDownloadUrl('u', { ID: 5, mark: 'm' })).toContain('/Download/m?uploadID=u&sid=');

  const signature = { BindTableName: 'TQFlowSign', BindTableID: 7, CustomType: 1 };
  const src = `${api}/File/Picture/GetPicture?BindTableName=TQFlowSign&BindTableID=7&CustomType=1`;
  expect(pictureService.getPictureSrc(signature)).toBe(`${src}&FileWidth=512`);
  // The same record gives the same address every time.
  const twice = { ...signature, width: 2 };
  // The width factor 2 turns the default 512 into 1024, and is itself sent along too.
  expect([1, 2].map(() => pictureService.getPictureSrc(twice))).toEqual(
    [1, 2].map(() => `${src}&width=2&FileWidth=1024`),
  );
});

test('upload IDs are their prefix and base-32 digits, and never the same', () => {
  // IDs made in the same millisecond share their time digits; the random digits and the counter
  // tell them apart.
  const ids = Array.from({ length: 100 }, () => attachService.guid('attach'));
  expect(new Set(ids).size).toBe(100);
  expect(ids.every(id => /^attach[0-9a-v]+$/.test(id))).toBe(true);
  expect(attachService.guid()).toMatch(/^wu_/);
});
