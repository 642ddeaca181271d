/*
 * Drives the repair form through its page with mocked services: choosing charges, typing an amount
 * of one's own, searching, and which fields are asked. The mocked state carries two forms, the one
 * saved with the request and the one its flow has now. Most tests mount a subclass that already
 * says there are fees.
 */
import { act } from 'react';
import { expect, test, vi } from 'vitest';
import { stateFlowProcessService } from '@/api/flowstate/services';
import { repairFeeConfigService } from '@/api/workorder/services';
import { connectPage } from '@/framework/connectPage';
import { toast } from '@/framework/toast';
import { mount, tap, write } from '../../../../tests/mount';
import { RepairRegisterPage } from './RepairRegisterPage';

const formWith = (...names: string[]) => ({
  Controls: names.map(name => ({ ControlName: name, ControlCode: name })),
});

/** The fields that the request was saved with, and those that its flow has today. */
const answer = (saved: string[], today = saved) =>
  vi.spyOn(stateFlowProcessService, 'getState').mockResolvedValue({
    State: { ID: 7, FormData: JSON.stringify(formWith(...saved)) },
    Flow: { Form: formWith(...today) },
  } as any);
// Set once for the file: a form that takes fees, and no charges from the server. The custom item
// is offered all the same.
answer(['检查情况描述', '费用项目', '费用金额']);
vi.spyOn(repairFeeConfigService, 'getAll').mockResolvedValue([]);

/**
 * Starts with the answer yes, so that the block of charges is there without a tap.
 */
class ChargedRepair extends RepairRegisterPage {
  override postData = { 是否产生维修费用: '是' };
}
const Page = connectPage(ChargedRepair);

test('an amount that was typed goes with its item when the choice is reset', async () => {
  const { find } = await mount(<Page />);
  const amount = () => find('[placeholder=输入金额小于100]') as HTMLInputElement;
  const choose = async () => {
    await tap('自定义');
    await tap('确认选择');
  };
  await tap('选择');
  await choose();
  await write(amount(), '50');
  expect(find('.charge-total')!.textContent).toBe('费用合计： 50 元');
  await tap('选择');
  await tap('重置');
  await choose();
  // The reset has to clear the typed text as well as the item; otherwise 50 would come back with
  // the new choice.
  expect([amount().value, find('.charge-total')!.textContent]).toEqual(['', '费用合计： 0 元']);
});

test('a fee without an amount is asked for, and what is no amount stays and is refused', async () => {
  const fail = vi.spyOn(toast, 'fail');
  const { find } = await mount(<Page />);
  await tap('选择');
  await tap('自定义');
  await tap('确认选择');
  await write(find('textarea')!, '锁芯磨损');
  await tap('确认登记');
  expect(fail.mock.lastCall?.[0]).toBe('请输入自定义费用的金额');
  const amount = find('[placeholder=输入金额小于100]') as HTMLInputElement;
  // A comma makes this no plain number. The text stays in the field for correction, its price is
  // 0, and the tip differs from that for an empty amount.
  await write(amount, '7,50');
  await tap('确认登记');
  expect(fail.mock.lastCall?.[0]).toBe('自定义费用的金额不正确');
  expect([amount.value, find('.charge-total')!.textContent]).toEqual(['7,50', '费用合计： 0 元']);
});

test('what is searched for among the charges stands alone, also where two others have one name', async () => {
  // Two charges with one name but the IDs 0 and 1. With the custom item that makes three rows.
  const taps = [60, 85].map((Price, ID) => ({ ID, ProjectName: '更换水龙头', Price, FeeUnit: '个' }));
  vi.spyOn(repairFeeConfigService, 'getAll').mockResolvedValueOnce(taps);
  await mount(<Page />);
  await tap('选择');
  const rows = () => [...document.querySelectorAll('.popup-full .charge-item')].map(row => row.textContent);
  expect(rows()).toHaveLength(3);
  await write(document.querySelector('.popup-full input')!, '自定义');
  // Gives the search time to take effect before the rows are read.
  await act(() => new Promise(resolve => setTimeout(resolve, 600)));
  expect(rows()).toEqual(['自定义']);
});

test('only what the form of the repair has a field for is asked', async () => {
  const titles = async () => {
    const { host } = await mount(<Page />);
    const all = ['检查情况描述', '是否产生维修费用', '收费项目', '协助人', '预计维修时间'];
    return all.filter(title => host.textContent!.includes(title));
  };
  // An item field without an amount field can't hold fees, so the choice of fees is asked but the
  // charges are not.
  answer(['协助人', '是否产生维修费用', '费用项目']);
  expect(await titles()).toEqual(['是否产生维修费用', '协助人']);
  // The saved form lacks a field for fees and the flow's form has one: what the flow has today
  // counts too.
  answer(['检查情况描述'], ['检查情况描述', '维修项目']);
  expect(await titles()).toEqual(['检查情况描述', '是否产生维修费用', '收费项目']);
});
