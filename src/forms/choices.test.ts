/*
 * Checks what a choice writes into a form: the names, the IDs behind them, and the controls linked
 * to them. The functions under test only return patches; `enter` applies these, and the tests then
 * read the form. As the patches are worked out from what the form holds at that moment, each has
 * to be entered before the next is made. Later tests cover scripts, leave units, dependent lists
 * and what the pickers start with.
 */
import { expect, test } from 'vitest';
import {
  ActionType,
  type ControlOption,
  DataType,
  EventType,
  type TriggerEvent,
} from '@/api/flowstate/records';
import { cell, smallForm, valuesOf } from '../../tests/smallForm';
import { enter } from './change';
import {
  chosenAll,
  chosenAmong,
  chosenRows,
  departmentsPicked,
  getEventDataSoure,
  onRadioClick,
  pickedBefore,
  toggled,
  usersPicked,
} from './choices';
import type { OpenForm } from './OpenForm';
import { projectDetail, projectFill, stateDetail } from './policies';
import { addRow } from './rows';

const on = (ActionType: ActionType, more: Partial<TriggerEvent> = {}): TriggerEvent => ({
  EventType: EventType.CHANGE,
  ActionType,
  ...more,
});
/**
 * Without `id` this is an option of the template, whose text stands in for the ID. The tag value
 * differs from the name, so a mix-up of the two would show.
 */
const option = (value: string, id?: number): ControlOption => ({
  label: value,
  value,
  id,
  tagValue: `${value}值`,
});
/**
 * The name of `light` holds a comma, and the ID 12 contains the digits of 1 and 2, so entries have
 * to be compared whole.
 */
const [ac, light, other] = [option('空调', 1), option('灯具,插座', 2), option('其他', 12)];

/**
 * The visible text and what is kept behind it, which have to change together.
 */
const kept = (form: OpenForm, code: string) => {
  const { Value, HidValue } = form.control(code)!;
  return [Value, HidValue];
};

test('several choices keep names and IDs in step, also where a name has a comma', () => {
  const form = smallForm({ kinds: {} });
  const toggle = (choice: ControlOption, isOn: boolean) => enter(form, toggled(form, 'kinds', choice, isOn));
  toggle(ac, true);
  toggle(light, true);
  // Ticking twice changes nothing: ID 2 is in the list already, so neither the name nor the ID is
  // added again.
  toggle(light, true);
  toggle(other, true);
  expect(kept(form, 'kinds')).toEqual(['空调,灯具,插座,其他', '1,2,12']);
  // Split at commas, the names give four parts for three IDs, so places can't be matched. The name
  // is then cut out as a whole text, leaving '空调,其他'.
  toggle(light, false);
  expect(kept(form, 'kinds')).toEqual(['空调,其他', '1,12']);
  enter(form, chosenAll(form, 'kinds', []));
  expect(kept(form, 'kinds')).toEqual(['', '']);
});

test('a row keeps the ID 0, and may be called so', () => {
  const form = smallForm({ level: {}, days: {} });
  const trigger: TriggerEvent = {
    EventType: EventType.CLICK,
    ActionType: ActionType.CUSTOM,
    ShowField: 'Name',
    BindField: 'Level',
  };
  // The first row's level 0 becomes the text '0', or `||` would pass it over for `row.ID`. The
  // second row has neither a level nor an ID, so its label '0' serves as both.
  const [common, none] = getEventDataSoure(trigger, [{ Name: '普通', Level: 0 }, { Name: 0 }]);
  enter(form, onRadioClick(form, 'level', common));
  enter(form, onRadioClick(form, 'days', none));
  expect([kept(form, 'level'), kept(form, 'days')]).toEqual([
    ['普通', '0'],
    ['0', '0'],
  ]);
});

test('two of one name are told apart by their IDs', () => {
  const namesakes = [option('周敏', 11), option('王磊', 12), option('周敏', 13), option('李娜', 14)];
  const [first, second, third] = namesakes;
  const form = smallForm({ one: {}, several: {} });
  // Reads back which options count as chosen, by ID, since two of them share a name.
  const ticked = (code: string) => chosenAmong(form, code, namesakes, code === 'several').map(({ id }) => id);
  enter(form, onRadioClick(form, 'one', third));
  expect(ticked('one')).toEqual([13]);
  // At the third option the name is in the list but ID 13 isn't, so the name is added once more.
  // That keeps names and IDs equally long.
  for (const each of namesakes) enter(form, toggled(form, 'several', each, true));
  expect(kept(form, 'several')).toEqual(['周敏,王磊,周敏,李娜', '11,12,13,14']);
  // ID 13 is at index 2, and the name at that index goes. Removing by name would take out both
  // namesakes.
  enter(form, toggled(form, 'several', third, false));
  expect([kept(form, 'several'), ticked('several')]).toEqual([
    ['周敏,王磊,李娜', '11,12,14'],
    [11, 12, 14],
  ]);
  enter(form, toggled(form, 'several', first, false));
  enter(form, toggled(form, 'several', second, false));
  expect(kept(form, 'several')).toEqual(['李娜', '14']);
});

test('where IDs of several choices are not kept, none of an earlier choice stays beside the new names', () => {
  // Under this policy the control keeps no IDs for several choices. The old 9 has to go, as it
  // would stand beside two names.
  const form = smallForm({ kinds: { Value: '旧', HidValue: '9' } }, { policy: projectDetail });
  enter(form, toggled(form, 'kinds', ac, true));
  expect(kept(form, 'kinds')).toEqual(['旧,空调', '']);
});

test.each([
  [['空调值', '电梯值'], '空调值,电梯值'],
  [[undefined, undefined], ''],
])('rows with the tag values %s hand on "%s"', (tagValues, expected) => {
  // `ValueTo` names the control that receives the tag values. Two missing ones have to give an
  // empty text, not the ',' that a plain join would make.
  const form = smallForm({ kinds: { ValueTo: 'tags' }, tags: {} });
  const rows = tagValues.map((tagValue, id) => ({ label: `${id}`, value: `${id}`, id, tagValue }));
  enter(form, chosenRows(form, 'kinds', rows));
  expect(form.control('tags')?.Value).toBe(expected);
});

test('a choice out of the template has no ID to hand on', () => {
  const form = smallForm({ kind: { HiddenID: 'id' }, id: {} });
  const [yes, no] = [option('是'), option('否')];
  // Functions rather than finished patches: `toggled` has to see the '是' that the first step
  // entered in order to arrive at '是,否'.
  const changes = [
    () => onRadioClick(form, 'kind', yes),
    () => toggled(form, 'kind', no, true),
    () => chosenAll(form, 'kind', [yes, no]),
  ];
  const expected = ['是', '是,否', '是,否'];
  changes.forEach((change, index) => {
    enter(form, change());
    // The control keeps the texts in place of IDs, while the linked `id` stays empty, because a
    // text must not be handed on as an ID.
    expect([...kept(form, 'kind'), form.control('id')?.Value]).toEqual([
      expected[index],
      expected[index],
      '',
    ]);
  });
});

test('a choice in a row reaches the cells of that row', () => {
  const form = smallForm(
    {},
    { columns: { part: { HiddenID: 'partID', ValueTo: 'unit' }, partID: {}, unit: {} } },
  );
  // `HiddenID` and `ValueTo` hold bare column names. `form.linked` turns them into cells of the
  // row in which the choice was made.
  enter(form, onRadioClick(form, cell(form, 'part'), ac));
  expect(valuesOf(form)).toEqual({ 'part 1': '空调', 'partID 1': '1', 'unit 1': '空调值' });
});

test('a new province empties the city, and with it the district', () => {
  const controls = {
    province: { Value: '浙江', TriggerEvent: [on(ActionType.UnitedLevel, { SubordiLabel: 'city' })] },
    city: {
      Value: '杭州',
      HidValue: '3301',
      TriggerEvent: [on(ActionType.UnitedLevel, { SubordiLabel: 'district' })],
    },
    district: { Value: '滨江', HidValue: '330108' },
  };
  // Each form gets its own deep copy, so that entries into the first can't reach the values the
  // second starts with.
  const form = smallForm(structuredClone(controls));
  // Only the province is entered. Emptying the city is itself a change, which sets off the city's
  // own trigger and empties the district.
  enter(form, onRadioClick(form, 'province', option('江苏', 32)));
  expect(valuesOf(form)).toEqual({ province: '江苏', city: '', district: '' });
  expect(kept(form, 'district')).toEqual(['', '']);

  const shown = smallForm(structuredClone(controls), {
    policy: stateDetail,
    // Index 1 is the permission of `city`. A city that can't be edited keeps its value, and the
    // chain ends there, so the district stays too.
    change: ({ CurrentNode }) => {
      CurrentNode!.Permissions![1].IsEditable = false;
    },
  });
  enter(shown, onRadioClick(shown, 'province', option('江苏', 32)));
  expect(valuesOf(shown)).toMatchObject({ city: '杭州', district: '滨江' });
});

test('a choice runs the script that its control names, and sets the unit of a leave', () => {
  const form = smallForm({
    kind: { TriggerEvent: [on(ActionType.SCRIPT, { ActionArgs: 'bxlbChange' })] },
    TQWorkOrder_ContactPerson: {},
    txtsc: {},
    txtLieuUseUnit: { Datas: [option('小时')] },
  });
  // The script takes the contact's name and ID from here, so both must be stored before the choice
  // is made.
  localStorage.setItem('userName', '吴海峰');
  localStorage.setItem('userID', '1002');
  enter(form, onRadioClick(form, 'kind', option('公区报修', 5)));
  expect(kept(form, 'TQWorkOrder_ContactPerson')).toEqual(['吴海峰', '1002']);
  expect(form.control('txtsc')?.Value).toBe('天');
  // For 调休 the unit is 小时, the one option that `txtLieuUseUnit` offers; the kind chosen before
  // gave 天.
  enter(form, onRadioClick(form, 'kind', option('调休', 6)));
  expect(form.control('txtsc')?.Value).toBe('小时');
});

test('a leave without rows keeps its duration when its kind is chosen after it', () => {
  // Here `txtsc` is a number that holds a duration, and the 3 must not be overwritten by a unit as
  // in the test above.
  const form = smallForm({ kind: {}, txtsc: { DataType: DataType.Number, Value: '3' } });
  enter(form, onRadioClick(form, 'kind', option('年假', 5)));
  expect(valuesOf(form)).toEqual({ kind: '年假', txtsc: '3' });
});

test('a choice beside the rows of a leave leaves alone what new rows begin with', () => {
  const form = smallForm({ urgency: {} }, { columns: { kind: {}, txtsc: {}, sctitle: {} } });
  enter(form, onRadioClick(form, 'urgency', option('紧急', 5)));
  // The row is added after the choice, as only a new row would show a unit left behind for rows to
  // begin with.
  addRow(form, 't');
  expect(form.control(cell(form, 'txtsc', 2))?.Value).toBeUndefined();
});

test('what is wrong has to be described only in the rows where something is', () => {
  const status = {
    ControlType: 'RadioControl',
    TriggerEvent: [
      on(ActionType.TAG, { ActionArgs: 'TICKET/zhengcyc' }),
      on(ActionType.SCRIPT, { ActionArgs: 'xjChangeStatus' }),
    ],
  };
  // The script is found by the first trigger of type SCRIPT, so the TAG trigger before it doesn't
  // get in the way.
  const form = smallForm({}, { columns: { status, note: { ControlName: '异常情况描述' } } });
  enter(form, onRadioClick(form, cell(form, 'status'), option('正常')));
  expect(form.control(cell(form, 'note'))?.hide).toBe(true);
  // The same row is switched back, which shows that the note is hidden by the current choice and
  // not for good.
  enter(form, onRadioClick(form, cell(form, 'status'), option('异常')));
  expect(form.control(cell(form, 'note'))?.hide).toBe(false);
});

test('pickers begin with the earlier picks', () => {
  const form = smallForm({ who: {}, where: {} });
  const users = [
    { ID: 11, RealName: '吴海峰', Name: '吴海峰', UserName: 'wuhaifeng' },
    { ID: 12, RealName: '周敏', Name: '周敏', UserName: 'zhoumin' },
  ];
  enter(form, usersPicked(form, 'who', users));
  enter(
    form,
    departmentsPicked(form, 'where', [
      { ID: 21, DeptName: '工程部' },
      { ID: 22, DeptName: '保洁部' },
    ]),
  );
  // Nothing is held in `pickedUsers`, so the users are rebuilt by pairing names and IDs by place.
  // The login name is lost on the way, hence the loose match.
  expect(pickedBefore(form, 'who').users).toMatchObject([
    { ID: 11, Name: '吴海峰' },
    { ID: 12, Name: '周敏' },
  ]);
  // Of two departments only the first is taken under this policy, so the second was never written.
  expect(pickedBefore(form, 'where').departments).toEqual([{ ID: 21, DeptName: '工程部' }]);
});

test('where other IDs are kept than people are picked by, those who were picked here are known all the same', () => {
  const form = smallForm({ who: {} }, { policy: projectFill });
  const users = [{ ID: 11, UserID: 501, RealName: '吴海峰', Name: '吴海峰', UserName: 'wuhaifeng' }];
  enter(form, usersPicked(form, 'who', users));
  // The IDs kept here are not those the picker works with, and no `HiddenID` holds the others.
  // Nobody is offered rather than the wrong people.
  expect(pickedBefore(form, 'who').users).toEqual([]);
  // The held users count only while their joined names equal the control's value.
  form.pickedUsers.set('who', users);
  expect(pickedBefore(form, 'who').users).toEqual(users);
  // Emptying the value makes the held names differ from it, so they are ignored although they are
  // still in the map.
  enter(form, [{ code: 'who', Value: '', HidValue: '' }]);
  expect(pickedBefore(form, 'who').users).toEqual([]);
});
