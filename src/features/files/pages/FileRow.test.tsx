/*
 * Checks what a file row says about its attachments, and that a tap on any part of an attachment's
 * line opens it.
 */
import { expect, test, vi } from 'vitest';
import { FileFlag } from '@/api/files/records';
import type { AttachFile } from '@/api/files/services';
import { mount } from '../../../../tests/mount';
import { FileRow } from './FileRow';

test.each([
  ['folder', FileFlag.PaperFile, '图纸'],
  ['file', FileFlag.Papers, '图纸2个附件pdf平面图.pdf'],
])('a %s says what can be opened below it', async (_, flag, text) => {
  const file = { ID: 7, FileName: '平面图.pdf', FileType: 'application/pdf' } as AttachFile;
  const item = { ID: 3, Name: '图纸', FileFlag: flag, IsLook: true, AttachCount: 2 };
  // Both items claim two attachments by AttachCount, but only the file's row may say so; the
  // folder shows its bare name.
  const Attachs = flag === FileFlag.PaperFile ? undefined : [file];
  const { host } = await mount(
    <FileRow item={{ ...item, Attachs }} isOpen onTap={() => {}} onOpen={() => {}} />,
  );
  // Whitespace is removed, so that only the words and their order count.
  expect(host.textContent.replace(/\s+/g, '')).toBe(text);
});

test('an attachment opens wherever its line is tapped', async () => {
  const file = { ID: 7, FileName: '平面图.pdf', FileType: 'application/pdf', FileSize: 1024 } as AttachFile;
  const item = { ID: 3, Name: '图纸', FileFlag: FileFlag.Papers, Attachs: [file] };
  const onOpen = vi.fn();
  const { click } = await mount(<FileRow item={item} isOpen onTap={() => {}} onOpen={onOpen} />);
  // Type, name and size are tapped in turn, and each tap must hand over the same file.
  for (const part of ['.type-box', '.no-notice', '.soft']) await click(`.attach-file ${part}`);
  expect(onOpen.mock.calls).toEqual([[file], [file], [file]]);
});
