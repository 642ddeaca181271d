/*
 * Checks refusalOf in two tables: one for size, number and duplicates at their exact limits, the
 * other for the admitted types. Files are empty ones with a made-up size, so that 80 MB needn't be
 * allocated.
 */
import { expect, test } from 'vitest';
import type { ShownFile } from './files';
import { defaultLimits, refusalOf } from './refusals';

const megabyte = 1024 ** 2;
const file = (name: string, size = 1, type = '') => {
  // The fixed modification time makes two files with equal name and size count as the same one.
  const made = new File([], name, { type, lastModified: 1 });
  Object.defineProperty(made, 'size', { value: size });
  return made;
};
const shown = (...files: File[]) => files.map(file => ({ file }) as ShownFile);
const many = (count: number) => shown(...Array.from({ length: count }, (_, index) => file(`${index}.jpg`)));

// The totals include the added file: 10 bytes and 80 MB less 10 just fit, and less 9 is one too
// many. The number works likewise, as 119 present files leave room for one.
test.each([
  ['the largest file that may be', file('a.jpg', 12 * megabyte), [], undefined],
  ['one byte more', file('a.jpg', 12 * megabyte + 1), [], '文件大小超过限制！'],
  ['80 MB in all', file('a.jpg', 10), shown(file('b.jpg', 80 * megabyte - 10)), undefined],
  ['one byte more in all', file('a.jpg', 10), shown(file('b.jpg', 80 * megabyte - 9)), '文件大小超过限制！'],
  ['the 120th file', file('a.jpg'), many(119), undefined],
  ['the 121st', file('a.jpg'), many(120), '文件数量超过限制！'],
  ['the same file again', file('a.jpg'), shown(file('a.jpg')), '该文件已经存在！'],
  ['another of the same name', file('image.jpg', 2), shown(file('image.jpg', 3)), undefined],
  ['an empty file', file('a.jpg', 0), [], '文件是空的，请重新选择！'],
])('%s', (_, added, present, refusal) => {
  expect(refusalOf(added, present, defaultLimits)).toBe(refusal);
});

// A picture without a type is judged by the end of its name, so "photo.heic" passes and
// "photo.jpg.exe" doesn't.
test.each([
  ['image/*', file('a.JPG', 1, 'image/jpeg'), true],
  ['image/*', file('photo.heic'), true],
  ['image/*', file('photo.jpg.exe'), false],
  ['image/*', file('page.svg.html', 1, 'text/html'), false],
  ['.pdf, image/png', file('合同.PDF', 1, 'application/pdf'), true],
  ['.pdf, image/png', file('a.png', 1, 'image/png'), true],
  ['.pdf, image/png', file('a.jpg', 1, 'image/jpeg'), false],
])('admits by %s: %o', (accept, added, isAdmitted) => {
  expect(refusalOf(added, [], { ...defaultLimits, accept })).toBe(isAdmitted ? undefined : '文件类型错误！');
});
