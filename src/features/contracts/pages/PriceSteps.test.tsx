/*
 * Mounts the price card of a business contract and checks its prices, its deposit and the title of
 * a rate without a product name.
 */
import { expect, test } from 'vitest';
import { ContractType } from '@/api/contracts/records';
import { mount } from '../../../../tests/mount';
import { PriceSteps } from './PriceSteps';

test('prices also come as texts, and none is a period that is free', async () => {
  // '0.00' is a text that is not empty and therefore truthy, so a plain truth test would take it
  // for a price.
  const Periods = ['3.20', '0.00'].map(DayPrice => ({ Period: { DayPrice } }));
  // The '0' of SalesAmount has to hide its line in the same way.
  const detail = {
    Contract: { ContractType: ContractType.BUSINESS, SalesAmount: '0', RentDepositAmount: '5000' },
    Subjects: [{ Periods }],
    ContractSalesRates: [{ ProductName: '餐饮', DeductionRate: 8 }, { DeductionRate: 5 }],
  };
  const { host } = await mount(<PriceSteps detail={detail as any} />);
  expect([...host.querySelectorAll('.price')].map(each => each.textContent)).toEqual(['3.2', '免租期']);
  expect(host.textContent).toContain('租赁保证金: 5000 元');
  expect(host.textContent).not.toContain('保底销售额');
  // One rate may be that of all sales.
  expect(host.textContent).not.toContain('undefined');
});
