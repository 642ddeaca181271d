/*
 * Mounts a document list for one PDF and taps its name while the shell answers with a refusal. The
 * tap goes through openFile to the shell's viewer, and the refusal's errmsg has to come out as a
 * toast.
 */
import { expect, test, vi } from 'vitest';
import { type AttachFile, attachService } from '@/api/files/services';
import { PageContext, type PageContextValue } from '@/framework/PageContext';
import { device } from '@/framework/utils/device';
import { fakeShell } from '../../../tests/fakeShell';
import { mount } from '../../../tests/mount';
import { toastText } from '../../../tests/toastText';
import { AttachFileList } from './AttachFileList';

test('when the shell refuses to open a document, the user learns why', async () => {
  // Nobody knows its size.
  const contract = { ID: 5, FileName: '合同.pdf', Url: '~/5.pdf', Ext: 'pdf' } as AttachFile;
  vi.spyOn(attachService, 'getAll').mockResolvedValue([contract]);
  device.versions.android = false;
  fakeShell('reject', { errmsg: '没有权限打开文件' });

  // Without getAttachProvider in the context, the list wraps itself in an AttachUploader, whose
  // plugin gets load(7) as it registers.
  const page: PageContextValue = { registerPlugins: plugin => void plugin.load(7) };
  const { click, host } = await mount(
    <PageContext value={page}>
      <AttachFileList tableName="TQContract" canPreview />
    </PageContext>,
  );
  expect(host.querySelector('.attach-file')!.textContent!.trim()).toMatch(/合同.pdf$/);
  await click('.no-notice');
  expect(toastText()).toContain('没有权限打开文件');
});
