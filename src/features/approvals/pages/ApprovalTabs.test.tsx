/*
 * Checks which picture addresses in a signed opinion are completed with the server's address. Each
 * case renders `ApprovalTabs` with one log and reads the `src` that ends up on the page: relative
 * addresses are completed, with or without a leading slash, while `https:` and `data:` ones stay
 * as they are.
 */
import { afterEach, expect, test } from 'vitest';
import type { TaskLogs } from '@/api/approvals/records';
import { mount } from '../../../../tests/mount';
import { ApprovalTabs } from './ApprovalTabs';

const globals = globalThis as { server?: object };
const { server } = globals;
// The server setting is global, so the earlier value is put back after each case.
afterEach(() => void Object.assign(globals, { server }));

test.each([
  [
    'File/Picture/GetPicture?BindTableID=4',
    'https://oa.example.com/api/File/Picture/GetPicture?BindTableID=4',
  ],
  ['Upload/sign/4.png', 'https://oa.example.com/api/Upload/sign/4.png'],
  ['/Upload/sign/4.png', 'https://oa.example.com/api/Upload/sign/4.png'],
  ['https://files.example.com/4.png', 'https://files.example.com/4.png'],
  ['data:image/png;base64,AAAA', 'data:image/png;base64,AAAA'],
])('a signature lies at the server, unless its address is whole: %s', async (address, whole) => {
  globals.server = { url: 'https://oa.example.com/api/' };
  const logs = { ProjectTaskWriteLogs: [{ SignContent: `同意<img class="img" src="${address}">` }] };
  const { find } = await mount(<ApprovalTabs logs={logs as TaskLogs} onOpen={() => {}} />);
  expect(find('.said img')!.getAttribute('src')).toBe(whole);
});
