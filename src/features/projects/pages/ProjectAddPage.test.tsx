/*
 * Mounts the real page for an existing project with its services replaced by spies, then drives it
 * through the telephone field and the save button. It shows both sides of the check: a malformed
 * number sends nothing, and the number that was loaded can be saved again.
 */
import { expect, test, vi } from 'vitest';
import { roleConfigService } from '@/api/clues/services';
import type { PersonalContact } from '@/api/contactPersons/records';
import { rentalProjectService } from '@/api/projects/services';
import { catalogueService, tagService } from '@/api/shared/services';
import { wholeList } from '@/framework/pagedList';
import { mount, tap, write } from '../../../../tests/mount';
import { Page as ProjectAddPage } from './ProjectAddPage';

test('a project can be changed though its contact has a telephone with an area code', async () => {
  const RentalProject = {
    ID: 7,
    ProjectName: '影像摄影棚',
    ParkName: '二期',
    EntryModelValue: '1',
    FirstVisitDate: '2026-12-01',
    DemandArea: 320,
    IntentionLevel: '高',
    ContactPerson: '沈佳怡',
  };
  const Contacts = [{ FullName: '沈佳怡', Tel: '0571-88160320' }] as PersonalContact[];
  vi.spyOn(tagService, 'httpGet').mockResolvedValue({});
  vi.spyOn(catalogueService, 'getAllParks').mockResolvedValue([]);
  vi.spyOn(roleConfigService, 'getProjectManager').mockResolvedValue(wholeList([]));
  vi.spyOn(rentalProjectService, 'httpGet').mockResolvedValue({ RentalProject, Contacts });
  const put = vi.spyOn(rentalProjectService, 'putProjectDetail').mockResolvedValue(true);
  // Route parameters are strings, hence '7' for the record with ID 7. Its presence makes the page
  // change a project rather than create one.
  const match: any = { path: '', url: '', isExact: true, params: { projectID: '7' } };
  const { host } = await mount(<ProjectAddPage match={match} location={{ search: '' } as any} />);
  // Mobile and telephone share this placeholder, so the first match is skipped to get the
  // telephone.
  const [, telephone] = host.querySelectorAll('[placeholder=手机和电话至少填写一个]');
  // Seven digits, one too few for the page's pattern.
  await write(telephone, '8816032');
  await tap('保存');
  expect(put).not.toHaveBeenCalled();
  await write(telephone, '0571-88160320');
  await tap('保存');
  // Saving goes on after the tap, so the call is polled for. Until it comes lastCall is undefined,
  // and `?.` lets the poll try again instead of throwing.
  await expect.poll(() => put.mock.lastCall?.[0].Contacts).toMatchObject(Contacts);
});
