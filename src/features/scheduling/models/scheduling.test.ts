import { expect, test, vi } from 'vitest';
import { sheduleSetService } from '@/api/scheduling/services';
import { store } from '@/framework/application';
import { scheduling } from './scheduling';

test('an employee without a full name is offered by the group', async () => {
  const Items = [
    { AccountID: 7, RealName: '吴海峰', GroupName: '工程维修一班' },
    { AccountID: 8, GroupName: '夜班' },
  ];
  vi.spyOn(sheduleSetService, 'httpGet').mockResolvedValue({ Items });
  const accounts = await store.dispatch(scheduling.getAccounts());
  expect(accounts.map(({ label }) => label)).toEqual(['吴海峰-工程维修一班', '夜班']);
});
