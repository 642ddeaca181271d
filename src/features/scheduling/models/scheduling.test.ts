/*
 * Runs getAccounts through the application store with only httpGet replaced, so the service's own
 * code above it takes part.
 */
import { expect, test, vi } from 'vitest';
import { sheduleSetService } from '@/api/scheduling/services';
import { store } from '@/framework/application';
import type { PagedQuery } from '@/framework/http/HttpService';
import { scheduling } from './scheduling';

test('an employee without a full name is offered by the group', async () => {
  const Items = [
    { AccountID: 7, RealName: '吴海峰', GroupName: '工程维修一班' },
    { AccountID: 8, GroupName: '夜班' },
  ];
  vi.spyOn(sheduleSetService, 'httpGet').mockResolvedValue({ Items });
  const accounts = await store.dispatch(scheduling.getAccounts());
  // Without a RealName the label is the group alone, with no "-" in front.
  expect(accounts.map(({ label }) => label)).toEqual(['吴海峰-工程维修一班', '夜班']);
});

test('a leader finds each of his people, however many there are', async () => {
  const people = Array.from({ length: 130 }, (_, index) => ({ AccountID: index + 1, RealName: '保安' }));
  // Cuts the list to the PageSize that was asked for, so a model asking for fewer than 130 would
  // lose people here.
  vi.spyOn(sheduleSetService, 'httpGet').mockImplementation(async (_, options) => ({
    Items: people.slice(0, Number((options!.params as PagedQuery).PageSize)),
  }));
  expect(await store.dispatch(scheduling.getAccounts())).toHaveLength(130);
});
