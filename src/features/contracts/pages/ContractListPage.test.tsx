/*
 * Mounts the contract list on a stubbed service and checks that a sales row with batch number 0
 * shows its deadline alone.
 */
import { expect, test, vi } from 'vitest';
import { contractService } from '@/api/contracts/services';
import { wholeList } from '@/framework/pagedList';
import { mount, tap } from '../../../../tests/mount';
import { Page as ContractListPage } from './ContractListPage';

test('a sale that is not paid in batches has no number of one', async () => {
  const row = { Contract: { ID: 1 }, Receviable: { ChargingMonth: 0, FeeDeadlineDate: '2026-10-10' } };
  vi.spyOn(contractService, 'httpGet').mockImplementation(
    async (action): Promise<any> => (action === 'GetPaged' ? wholeList([row]) : []),
  );
  const { find } = await mount(<ContractListPage />);
  await tap('租赁合同(1)');
  await tap('销售合同');
  // The anchor fails the test if anything, such as a stray 0, comes before the date.
  await expect.poll(() => find('.record .term > :last-child')?.textContent).toMatch(/^2026-10-10/);
});
