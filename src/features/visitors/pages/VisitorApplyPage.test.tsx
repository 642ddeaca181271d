/*
 * Mounts the application page with a company and a person already chosen, picks another company
 * through the popup, and reads the result from the store.
 */
import { act } from 'react';
import { expect, test, vi } from 'vitest';
import { pathService } from '@/api/shared/services';
import type { VisitedPerson } from '@/api/visitors/records';
import { serviceCenterOrderService } from '@/api/workorder/services';
import { store } from '@/framework/application';
import { config } from '@/framework/config';
import { wholeList } from '@/framework/pagedList';
import { mount, popupsGone, tap } from '../../../../tests/mount';
import { visitApplyAdd } from '../models/visitApplyAdd';
import { Page } from './VisitorApplyPage';

test('nobody stays chosen when another company is, whatever number that has among its own kind', async () => {
  config.server.openVisit = true;
  // This promise never settles, so whatever waits for the catalogue stays pending throughout the
  // test.
  vi.spyOn(serviceCenterOrderService, 'getCatalogDTO').mockReturnValue(new Promise(() => {}));
  const tenant = { RenantID: 1, RenantName: '云栖装饰', IsUnit: false };
  vi.spyOn(pathService, 'httpGetPage').mockResolvedValue(wholeList<unknown>([tenant]));
  // Both companies have RenantID 1 and differ in IsUnit. A comparison of the numbers alone would
  // take them for the same company and keep the person.
  const Company = { ...tenant, RenantName: '澜湾物业', IsUnit: true };
  const Person = { ID: 5, RealName: '陈志远' } as VisitedPerson;
  await mount(<Page />);
  // The state goes straight into the store, with the company popup already open, so the test
  // needn't choose the first company by hand.
  await act(() => store.dispatch(visitApplyAdd.input({ Company, Person, showCompanyModal: true })));
  await expect.poll(() => document.querySelector('.popup-body')?.textContent).toContain('云栖装饰');
  for (const name of ['云栖装饰', '确认']) await tap(name);
  await popupsGone();
  const state = visitApplyAdd.state(store.getState());
  expect([state.get('Company')?.RenantName, state.get('Person')]).toEqual(['云栖装饰', undefined]);
});
