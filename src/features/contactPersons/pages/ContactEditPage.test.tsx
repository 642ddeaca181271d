/*
 * Changes the position of a person who has a landline but no mobile number, and expects the save
 * to go through with the untouched name included.
 */
import { expect, test, vi } from 'vitest';
import type { PersonalContact } from '@/api/contactPersons/records';
import { personalService } from '@/api/contactPersons/services';
import { tagService } from '@/api/shared/services';
import { mount, tap, write } from '../../../../tests/mount';
import { Page as ContactEditPage } from './ContactEditPage';

test('somebody who has a landline alone can be changed', async () => {
  // Matches `InputerID` 9 below; for another user the page shows neither form nor save button.
  localStorage.setItem('userID', '9');
  // `Tel` without `Mobile` makes the model set `hasNoMobile`, which the form's fields depend on.
  const person = { ID: 12, InputerID: 9, FullName: '白露', Tel: '0571-88160320', TagIDs: '1' };
  vi.spyOn(tagService, 'httpGet').mockResolvedValue({});
  vi.spyOn(personalService, 'get').mockResolvedValue(person as PersonalContact);
  const put = vi.spyOn(personalService, 'editPersonal').mockResolvedValue(true);
  const match: any = { path: '', url: '', isExact: true, params: { id: '12' } };
  const { find } = await mount(<ContactEditPage match={match} />);
  await write(find('[placeholder=请输入职位]')!, '财务');
  await tap('保存');
  await expect.poll(() => put.mock.lastCall?.[0].data).toMatchObject({ FullName: '白露', Position: '财务' });
});
