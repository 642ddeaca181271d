/*
 * Checks the same rule on the clue form and the project form: choosing a park puts the current
 * user in charge if the staff list has him, and choosing again keeps whoever was put in charge
 * since. The staff come in two pages, and the user is on the second.
 */
import { act } from 'react';
import { expect, test, vi } from 'vitest';
import { roleConfigService } from '@/api/clues/services';
import type { Park } from '@/api/shared/records';
import { catalogueService, tagService } from '@/api/shared/services';
import { store } from '@/framework/application';
import { wholeList } from '@/framework/pagedList';
import { mount, popupsGone, tap } from '../../../tests/mount';
import { projectadd } from '../projects/models/projectadd';
import { Page as ProjectAddPage } from '../projects/pages/ProjectAddPage';
import { clueAdd } from './models/clueAdd';
import { Page as ClueEditPage } from './pages/ClueEditPage';

/**
 * Twenty people at 15 a page: 同事3 is on page 1, and 同事20, the current user, is on page 2.
 */
const staff = Array.from({ length: 20 }, (_, index) => ({ ID: index + 1, UserName: `同事${index + 1}` }));
const route: any = { match: { params: {} }, location: { search: '' } };

test.each([
  ['clue', '负责人', ClueEditPage, clueAdd.input({ OperatorID: 3, Operator: '同事3' })],
  ['project', '项目经理', ProjectAddPage, projectadd.input({ ProjectManagerID: 3, ProjectManager: '同事3' })],
])(
  'whoever is in charge of a %s is found among all people of another park, and stays with the same one',
  async (_, title, Page, handOver) => {
    localStorage.setItem('userID', '20');
    localStorage.setItem('userName', '同事20');
    vi.spyOn(tagService, 'getTagMutiple').mockResolvedValue({});
    vi.spyOn(catalogueService, 'getAllParks').mockResolvedValue([{ ID: 2, ParkName: '二期' }] as Park[]);
    vi.spyOn(roleConfigService, 'getProjectManager').mockImplementation(async ({ pageIndex }) => {
      // Page 1 gives `slice(0, 15)`, page 2 gives `slice(15, 30)`, which holds the last five. A
      // form that read the first page alone would miss 同事20.
      const end = 15 * Number(pageIndex ?? 1);
      return { ...wholeList(staff.slice(end - 15, end)), TotalPages: 2 };
    });
    const { host } = await mount(<Page {...route} />);
    // Looks the row up anew at each call, by the label its text starts with, so it reads what is
    // rendered now.
    const field = (name: string) =>
      [...host.querySelectorAll<HTMLElement>('.adm-list-item')].find(row =>
        row.textContent.startsWith(name),
      )!;
    const choosePark = async () => {
      await act(async () => field('所属园区').click());
      await tap('确定');
      await popupsGone();
    };
    await choosePark();
    expect(field('所属园区').textContent).toContain('二期');
    expect(field(title).textContent).toContain('同事20');
    // Puts 同事3 in charge through the store, without the form's own picker; the second choice of a
    // park must not bring 同事20 back.
    await act(async () => void store.dispatch(handOver));
    await choosePark();
    expect(field(title).textContent).toContain('同事3');
  },
);
