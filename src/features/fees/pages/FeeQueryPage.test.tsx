/*
 * Checks which name goes into the link to a customer's fees, from the search and from the list of
 * arrears. Both pages get the same mocked answer.
 */
import { expect, test, vi } from 'vitest';
import { billService } from '@/api/fees/services';
import { PageBase } from '@/framework/PageBase';
import { wholeList } from '@/framework/pagedList';
import { mount, tap, write } from '../../../../tests/mount';
import { Page as FeeCollectionPage } from './FeeCollectionPage';
import { Page as FeeQueryPage } from './FeeQueryPage';

test('a customer without a short name goes by the full one, and the other way round', async () => {
  const customers = [
    { CustomerID: 501, ContractID: 620_007, CustomerFullName: '澄明数据' },
    { CustomerID: 502, CustomerName: '远禾' },
  ];
  vi.spyOn(billService, 'httpGet').mockResolvedValue(wholeList(customers));
  // Replaced on the prototype, so that both pages record their target instead of leaving.
  const goTo = vi.spyOn(PageBase.prototype, 'goTo').mockImplementation(() => {});
  const { find } = await mount(<FeeQueryPage />);
  await write(find('input')!, '有限');
  // The first customer has a ContractID, yet 0 is expected: the search opens all contracts.
  for (const [index, name] of ['澄明数据', '远禾'].entries()) {
    await tap(name);
    const { CustomerID } = customers[index];
    expect(goTo).toHaveBeenLastCalledWith(
      `oweDetail/${CustomerID}/0?customerName=${encodeURIComponent(name)}`,
    );
  }

  const debts = await mount(<FeeCollectionPage />);
  // The first record has no CustomerName, and this page leaves the name empty.
  await debts.click('.record');
  expect(goTo).toHaveBeenLastCalledWith('oweDetail/501/620007?customerName=');
});
