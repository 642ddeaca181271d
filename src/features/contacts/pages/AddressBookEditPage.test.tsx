/*
 * Mounts the edit page on an existing entry with the service's get and put replaced, empties two
 * fields, fills a third and confirms. What counts is the body that put receives.
 */
import { act } from 'react';
import { expect, test, vi } from 'vitest';
import { firmAddressBookEntryService } from '@/api/contacts/services';
import { mount, write } from '../../../../tests/mount';
import { Page } from './AddressBookEditPage';

test('what is emptied in an entry goes out as null, so that the server empties it too', async () => {
  const entry = { ID: 7, Name: '许静怡', DeptID: 3, DeptName: '工程部', Tel: '88160110', SortWeight: 5 };
  vi.spyOn(firmAddressBookEntryService, 'get').mockResolvedValue(entry as any);
  const put = vi.spyOn(firmAddressBookEntryService, 'put').mockResolvedValue(entry as any);
  const place = { location: { search: '?id=7' }, match: { params: {} } } as object;
  const { host, click } = await mount(<Page {...place} />);
  const type = (title: string, text: string) =>
    write(host.querySelector(`input[placeholder="请输入${title}"]`)!, text);
  await type('排序', '');
  await type('座机直线', '');
  await type('岗位', '主管');
  await click('.foot button');
  // The button in the foot only brings up the question. Its dialog is looked up in the whole
  // document, not in the mounted host.
  await act(async () => document.querySelector<HTMLElement>('.adm-dialog-button-bold')!.click());
  // Comparing all calls also shows that put ran just once. The fields that were not touched, such
  // as DeptID, have to come through as they were loaded.
  expect(put.mock.calls).toEqual([[7, { ...entry, Tel: null, SortWeight: null, Position: '主管' }]]);
});
