/*
 * Checks that the chooser ticks the rows a form field already holds, and writes names and IDs back
 * on "确定". Each case fills a small form, mounts the chooser over a mocked list, compares the
 * ticks, taps and then compares the field's two values.
 */
import { expect, test, vi } from 'vitest';
import { flowProcessService } from '@/api/approvals/services';
import type { ControlOption, TriggerEvent } from '@/api/flowstate/records';
import { chosenRows, rowsPickedBefore } from '@/forms/choices';
import { wholeList } from '@/framework/pagedList';
import { mount, tap } from '../../../../tests/mount';
import { smallForm, valuesOf } from '../../../../tests/smallForm';
import { ApprovalFormSelectds } from './ApprovalFormSelectds';

/**
 * IDs follow the position, counted from 1: "远航国际" is 3 and "青柚文化" is 4. The second name contains a
 * comma itself, so it must not be split into two.
 */
const names = ['澄明数据', 'Voyage Co.,Ltd', '远航国际', '青柚文化'];
const ticked = () =>
  [...document.querySelectorAll('.choice')]
    .filter(row => row.querySelector('input')!.checked)
    .map(row => row.textContent);

// A tap on a ticked row unticks it, which leaves "青柚文化" and 4 in the second case. A held name
// without a loaded row is kept, with the name in place of its ID: "3,云栖生物".
test.each([
  { held: '远航国际', shown: ['远航国际'], taps: ['青柚文化'], sent: ['远航国际,青柚文化', '3,4'] },
  { held: '远航国际', shown: ['远航国际'], taps: ['远航国际', '青柚文化'], sent: ['青柚文化', '4'] },
  // The second stands on a page that has not been loaded.
  { held: '远航国际,云栖生物', shown: ['远航国际'], taps: [], sent: ['远航国际,云栖生物', '3,云栖生物'] },
  {
    held: '远航国际,青柚文化',
    ids: '3,青柚文化',
    shown: ['远航国际', '青柚文化'],
    taps: [],
    sent: ['远航国际,青柚文化', '3,4'],
  },
  { held: '远航国际,远航国际', ids: ',3', shown: ['远航国际'], taps: [], sent: ['远航国际', '3'] },
  { held: 'Voyage Co.,Ltd', shown: ['Voyage Co.,Ltd'], taps: [], sent: ['Voyage Co.,Ltd', '2'] },
  { held: '远航国际', isOne: true, shown: ['远航国际'], taps: [], sent: ['远航国际', '3'] },
  { held: '远航国际', isOne: true, shown: ['远航国际'], taps: ['青柚文化'], sent: ['青柚文化', '4'] },
])(
  '$held with the IDs "$ids" is ticked, and sent as $sent',
  async ({ held, ids, isOne, shown, taps, sent }) => {
    const rows = names.map((Name, index) => ({ ID: index + 1, Name }));
    vi.spyOn(flowProcessService, 'execPageSql').mockResolvedValue(wholeList(rows));
    const form = smallForm({ customer: { Value: held, HidValue: ids } });
    const triggerEvent = { ShowField: 'Name', BindField: 'ID', Multiple: !isOne } as TriggerEvent;
    const choice = {
      request: { type: 'source', source: { Name: '客户' }, params: {} } as any,
      triggerEvent,
      itemDatas: rowsPickedBefore(form, 'customer', !isOne),
    };
    const take = (chosen: ControlOption[]) => {
      for (const patch of chosenRows(form, 'customer', chosen)) form.write(patch);
    };
    const { render } = await mount(null);
    await render(
      <ApprovalFormSelectds isOpen={() => true} choice={choice} close={() => {}} confirmSelect={take} />,
    );
    // Compared before the taps, so this covers only what the held value ticks.
    expect(ticked()).toEqual(shown);
    for (const name of taps) await tap(name);
    await tap('确定');
    expect([valuesOf(form).customer, form.control('customer')!.HidValue]).toEqual(sent);
  },
);
