/*
 * Opens small forms made from a few controls and checks what people would then meet: the values,
 * what is shown, what can be typed, and what an opinion sends. Most tests follow one path:
 * smallForm builds a record, a change callback bends its nodes, routes or template, and the form
 * that comes out is read through valuesOf and viewOf. The policy handed in decides much of the
 * outcome, so several tests run the same record under two or three policies. Steps such as enter,
 * addRow or startRouteInput act on the form in place, so their order within a test matters. Local
 * and session storage stand in for what the device remembers.
 */
import { describe, expect, test } from 'vitest';
import {
  ActionType,
  type ControlPermission,
  DataType,
  EventType,
  type FlowRoute,
  type FlowVariable,
  type FormControl,
  type StateRecord,
  type TriggerEvent,
} from '@/api/flowstate/records';
import { cell, smallForm, valuesOf } from '../../tests/smallForm';
import { enter } from './change';
import { onRadioClick } from './choices';
import { prefillDeviceTemplate, takeDevice } from './deviceTemplate';
import { isAllNormal, setAllNormal } from './formScripts';
import { getTips } from './nodes';
import { openForm } from './open';
import { type FormPolicy, preview, projectDetail, projectFill, stateDetail, stateFill } from './policies';
import { startRouteInput } from './routeInput';
import { addRow } from './rows';
import { opinionsOf } from './send';
import { viewOf } from './shown';
import { addUrlVariables, fillSystemVariables } from './variables';

/**
 * A permission is visible unless a test says otherwise, so two arguments describe a field that can
 * be read, and perhaps edited.
 */
const may = (ControlCode: string, IsEditable: boolean, IsVisible = true): ControlPermission => ({
  ControlCode,
  IsEditable,
  IsVisible,
});

describe('defaults', () => {
  // Each control covers one case: a default taken from variables, a plain text, one that a saved
  // value overrules, a variable that nobody supplies, and a hidden value without a visible one.
  const controls = {
    phone: { DefaultValue: '系统变量.手机', DefaultHidValue: '系统变量.编号' },
    text: { DefaultValue: '一般' },
    given: { DefaultValue: '一般' },
    park: { DefaultValue: 'Url参数.park', Value: 'Url参数.park' },
    alone: { DefaultHidValue: '系统变量.编号' },
  };
  // The same name stands here twice on purpose. The first entry has to win, so the phone must not
  // become 000.
  const variables: FlowVariable[] = [
    { Text: '系统变量.手机', Value: '13800138021' },
    { Text: '系统变量.手机', Value: '000' },
    { Text: '系统变量.编号', Value: '7' },
  ];
  // For park and phone the saved value is still the name of a variable, not an answer. Such a
  // value must be resolved like a default, whereas 紧急 counts as given and stays.
  const given = {
    Controls: [
      { ControlCode: 'given', Value: '紧急' },
      { ControlCode: 'park', Value: 'Url参数.park' },
      { ControlCode: 'phone', Value: '系统变量.手机' },
    ],
  } as StateRecord['Flow']['Form'];
  // The controls are cloned for each call, so that what one form writes into them cannot reach the
  // form opened next.
  const open = (policy = stateFill, saved = given, isNew = true) =>
    smallForm(structuredClone(controls), { policy, variables, saved, isNew });

  test('fill a new request, except for what the server has put into it', () => {
    // No variable is called Url参数.park, so the field ends up empty instead of showing the bare
    // name. The control alone has no visible default, hence undefined and not an empty text.
    const form = open();
    expect(valuesOf(form)).toEqual({
      phone: '13800138021',
      text: '一般',
      given: '紧急',
      park: '',
      alone: undefined,
    });
    expect([form.control('phone')?.HidValue, form.control('alone')?.HidValue]).toEqual(['7', '7']);
    // Under projectFill the defaults are not applied, neither the plain text nor the hidden value,
    // although controls and variables are the same.
    const project = open(projectFill);
    expect([project.control('text')?.Value, project.control('alone')?.HidValue]).toEqual([
      undefined,
      undefined,
    ]);
  });

  test('leave alone what somebody has emptied', () => {
    // The empty text is a saved answer of a request that is no longer new. If defaults were
    // applied here, the phone number would come back after somebody had deleted it.
    const saved = { Controls: [{ ControlCode: 'phone', Value: '', HidValue: '' }] } as typeof given;
    expect(open(stateFill, saved, false).control('phone')?.Value).toBe('');
  });
});

test('variables come from the address, then from the request; the device knows the company', () => {
  localStorage.setItem('CompanyName', '澄明数据');
  // Parameters stand both before and behind the hash, and room stands in both. The one behind the
  // hash wins, so 0101 gives way to 1206 but keeps its earlier position in the list. The empty
  // none is dropped, and A%26B is decoded to A&B.
  const address = 'https://app/?shell=ios&room=0101#/orders/new?name=A%26B&none=&room=1206';
  const variables = addUrlVariables([{ Text: '单元格.公司名称' }], address, { StateID: 8 });
  // This fills the entry that is already in the list, which came without a value, from CompanyName
  // in local storage; nothing is appended for it. The comparison below also fixes the order of the
  // entries and that StateID stays a number.
  fillSystemVariables(variables);
  expect(variables).toEqual([
    { Text: '单元格.公司名称', Value: '澄明数据' },
    { Text: 'Url参数.shell', Value: 'ios' },
    { Text: 'Url参数.room', Value: '1206' },
    { Text: 'Url参数.name', Value: 'A&B' },
    { Text: 'Url参数.StateID', Value: 8 },
  ]);
});

describe('permissions', () => {
  const open = (policy: typeof stateFill, options = {}, change: (record: StateRecord) => void = () => {}) =>
    smallForm(
      { a: {}, b: {} },
      {
        policy,
        columns: { c: {} },
        ...options,
        // The test's own change runs last, so it can still alter or remove the nodes that are set
        // up here.
        change: record => {
          const { Nodes, Routes = [] } = record.Flow.Process;
          // Here a is editable but not visible, and b is visible but not editable. Chosen as the
          // next node, it shows a and hides b: what counts then is what the node asks for, not
          // IsVisible.
          Nodes.push({ NodeID: 2, Permissions: [may('a', true, false), may('b', false), may('c', true)] });
          Nodes.push({ NodeID: 3 });
          Routes.push({ RouteID: 5, Permissions: [may('b', true)] } as FlowRoute);
          // An empty list means that the route says nothing. The node is then asked instead: with
          // node 2 the result is "at", without it the "abt" of the current node.
          Routes.push({ RouteID: 6, Permissions: [] as ControlPermission[] } as FlowRoute);
          record.PrimaryNode = { NodeID: 9, Permissions: [may('b', false)] };
          change(record);
        },
      },
    );
  // Gives the first letter of each code that is shown. The cell of column c has a code that begins
  // with its table, so it appears as t: "abt" means that both fields and the cell are there.
  const shown = (form: ReturnType<typeof open>) =>
    ['a', 'b', cell(form, 'c')]
      .filter(code => viewOf(form, code).isShown)
      .map(code => code[0])
      .join('');

  // The last two texts are what shows under stateFill and under stateDetail. They differ where a
  // route and a node are both given: filling follows the node (at), handling follows the route
  // (b). An unknown route shows nothing while filling, but leaves the current node in force while
  // handling. The next node's ID may also come as a text.
  test.each<[string, object, string, string]>([
    ['the node where the request stands', {}, 'abt', 'abt'],
    ['a route', { routeID: 5 }, 'b', 'b'],
    ['the next node', { nodeID: '2' }, 'at', 'at'],
    ['a node that asks for nothing', { nodeID: 3 }, '', ''],
    ['both', { routeID: 5, nodeID: 2 }, 'at', 'b'],
    ['a route that says nothing', { routeID: 6, nodeID: 2 }, 'at', 'at'],
    ['the node under a route that says nothing', { routeID: 6 }, 'abt', 'abt'],
    ['an unknown route', { routeID: 7 }, '', 'abt'],
  ])('come from %s', (_, options, filling, handling) => {
    expect([shown(open(stateFill, options)), shown(open(stateDetail, options))]).toEqual([filling, handling]);
  });

  test('come from the start node where there is none else, or where a handled request stands at the start', () => {
    // The start node, held in PrimaryNode, permits only b. A result of "b" therefore tells that
    // its permissions were used, and "abt" that those of the current node were.
    const isAtStart = (record: StateRecord) => {
      record.CurrentNode!.NodeType = 0;
    };
    expect([shown(open(stateFill, {}, isAtStart)), shown(open(stateDetail, {}, isAtStart))]).toEqual([
      'abt',
      'b',
    ]);
    // Under projectDetail a request at the start keeps the permissions of its current node, unlike
    // under stateDetail.
    expect(shown(open(projectDetail, {}, isAtStart))).toBe('abt');
    expect(shown(open(stateFill, {}, record => delete record.CurrentNode))).toBe('b');
  });

  test('of a route reach the rows that are added under it, and are not kept as the node’s own', () => {
    const form = open(stateFill, { nodeID: 2 });
    addRow(form, 't');
    // The second row did not exist when the form was opened, so its cell can only be editable if
    // the permission for column c is carried over to it.
    expect(viewOf(form, cell(form, 'c', 2)).isEditable).toBe(true);
    // A longer list would mean that the permission of the new cell had been written into the
    // record's own node.
    expect(form.record.CurrentNode!.Permissions).toHaveLength(3);
  });
});

test('a route asks for its fields anew, except for those that are to be read again', () => {
  // The script works out the amount in words from fee whenever fee changes. The route does not
  // name words, so that field can only be emptied through this trigger.
  const ActionArgs = "convertCurrency('fee','words')";
  const TriggerEvent = [{ EventType: EventType.CHANGE, ActionType: ActionType.SCRIPT, ActionArgs }];
  const form = smallForm(
    {
      reason: { Value: '缺件', HidValue: '4', HiddenID: 'reasonID' },
      reasonID: { Value: '4' },
      fee: { Value: '350', TriggerEvent },
      words: { Value: '叁佰伍拾元整' },
      parts: { TotalTo: 'total' },
      total: { Value: '80' },
      TQWorkOrder_TransformReason: { Value: '换人' },
      other: { Value: '空调' },
    },
    {
      columns: { goods: { HidValue: '[{"ID":3}]' } },
      change: ({ Flow }) => {
        // The fields reasonID, words and total are left out on purpose: whatever happens to them
        // comes from their links to the fields that are listed.
        const Permissions = [
          may('reason', true),
          may('fee', true),
          may('parts', true),
          may('goods', true),
          may('TQWorkOrder_TransformReason', true),
          may('other', false),
        ];
        Flow.Process.Routes = [{ RouteID: 5, Permissions } as FlowRoute];
      },
    },
  );
  startRouteInput(form, 5);
  // Emptying reason also empties reasonID, which it names as its HiddenID, and emptying fee clears
  // words. The total stays at 80 although parts, which adds to it, is emptied.
  // TQWorkOrder_TransformReason keeps its value despite being editable, and other keeps its own
  // because the route does not ask for it.
  expect(valuesOf(form)).toEqual({
    reason: '',
    reasonID: '',
    fee: '',
    words: '',
    parts: '',
    total: '80',
    TQWorkOrder_TransformReason: '换人',
    other: '空调',
    'goods 1': undefined,
  });
  expect(form.control('reason')?.HidValue).toBe('');
  // All lines of a requisition stand behind a column.
  expect(form.control('goods')?.HidValue).toBe('[{"ID":3}]');
});

test('a total that a route asks for again is that of the rows, which stay', () => {
  const form = smallForm(
    { total: { Value: 80 } },
    {
      columns: { price: { ColumnTo: 'total' } },
      change: ({ Flow }) => {
        // Both the column and its total are asked for. Emptying the total would leave it at odds
        // with the price of 80 that still stands in the row.
        const Permissions = [may('price', true), may('total', true)];
        Flow.Process.Routes = [{ RouteID: 5, Permissions } as FlowRoute];
      },
    },
  );
  form.write({ code: cell(form, 'price'), Value: '80' });
  startRouteInput(form, 5);
  expect(valuesOf(form)).toEqual({ total: 80, 'price 1': '80' });
});

test('what a route asks for can be answered, also where the request had it fixed or hidden', () => {
  const form = smallForm(
    { category: { Value: '公区报修', disabled: true }, fault: { hide: true }, other: { hide: true } },
    {
      policy: stateDetail,
      routeID: 5,
      change: ({ Flow }) => {
        // All three fields start out fixed or hidden. Only the two that the route makes editable
        // are opened up; other has to stay hidden.
        const Permissions = [may('category', true), may('fault', true), may('other', false)];
        Flow.Process.Routes = [{ RouteID: 5, Permissions } as FlowRoute];
      },
    },
  );
  startRouteInput(form, 5);
  expect(['category', 'fault', 'other'].map(code => viewOf(form, code).isEditable)).toEqual([
    true,
    true,
    false,
  ]);
  expect(viewOf(form, 'other').isShown).toBe(false);
});

test('the chosen device fills one form', () => {
  // The stored device spells its key DetailAdress, while the control is called DetailAddress. The
  // text has to get from one to the other, so neither spelling can be changed alone.
  const device = { isRoom: true, RoomName: '配电间', DetailAdress: 'B1层' };
  sessionStorage.setItem('DeviceTemplateRelation', JSON.stringify(device));
  const form = smallForm({ EquipmentName: {}, EquipmentCode: {}, RoomName: {}, DetailAddress: {} });
  prefillDeviceTemplate(form, takeDevice()!);
  expect(valuesOf(form)).toMatchObject({ RoomName: '配电间', DetailAddress: 'B1层' });
  expect(viewOf(form, 'EquipmentName').isShown).toBe(false);
  // Taking the device also uses it up. Otherwise the next form would be filled with the same room.
  expect(takeDevice()).toBeUndefined();
});

test.each([
  ['a text', { Value: '缺照片' }, '退回原因：缺照片'],
  ['an opinion', { StorageRegion: 1, Value: '<p><b>缺照片</b></p><p>请补</p>' }, '退回原因：缺照片\n请补'],
])('the node tells why the request came back, in the words of %s', (_, reason, text) => {
  // In the second case the value is markup. A line break is put before each closing p, the tags
  // are dropped and the ends trimmed, so two paragraphs become two lines.
  const form = smallForm({ reason: { ControlName: '退回原因', ...reason } });
  // A node without TipsFormats gives an empty text, not undefined.
  expect(getTips(form)).toBe('');
  // Type 1 is taken literally, type 0 looks up a control by its name behind "单元格.". The third part
  // names a control that does not exist and must add nothing, not the word undefined.
  form.record.Flow.Process.Nodes[0].TipsFormats = [
    { DefaultValueType: 1, DefaultValue: '退回原因：' },
    { DefaultValueType: 0, DefaultValue: '单元格.退回原因' },
    { DefaultValueType: 0, DefaultValue: '单元格.无' },
  ];
  expect(getTips(form)).toBe(text);
});

test('only what follows a change shows and hides other fields', () => {
  const trigger = (type: EventType): TriggerEvent => ({
    EventType: type,
    ActionType: ActionType.TAG,
    DisplayField: [{ ControlCode: 'reason' }],
    Condition: { ParameterID: 'kind', Operation: 2, OperationType: 1, ValueText: '其他' },
  });
  // The field kind is empty, so the condition 其他 is not met. As a change trigger this hides
  // reason; as a click trigger it is not heeded, and reason stays visible.
  const isShown = (type: EventType) =>
    viewOf(smallForm({ kind: { TriggerEvent: [trigger(type)] }, reason: {} }), 'reason').isShown;
  expect([isShown(EventType.CLICK), isShown(EventType.CHANGE)]).toEqual([true, false]);
});

test('in a row, the cells beside a field decide whether it is shown', () => {
  const trigger: TriggerEvent = {
    EventType: EventType.CHANGE,
    ActionType: ActionType.TAG,
    DisplayField: [{ ControlCode: 'note' }],
    Condition: { ParameterID: 'state', Operation: 2, OperationType: 1, ValueText: '异常' },
  };
  const form = smallForm({}, { columns: { state: { TriggerEvent: [trigger] }, note: {} } });
  addRow(form, 't');
  // The condition names the column state, not a cell. It has to be read in each row by itself: 异常
  // in row 2 shows the note there, while row 1 stays without one.
  enter(form, [{ code: cell(form, 'state', 2), Value: '异常' }]);
  expect([1, 2].map(row => viewOf(form, cell(form, 'note', row)).isShown)).toEqual([false, true]);
});

test('"全部正常" fills in what an inspection finds as a rule', () => {
  const status = {
    ControlType: 'RadioControl',
    TriggerEvent: [{ EventType: 0, ActionType: 1, ActionArgs: 'TICKET/zhengcyc' }],
  };
  // The fields way and floor have similar names, but floor is a radio with the status trigger and
  // so gets 正常, while way gets 否. An earlier 异常 in pipes is overwritten.
  const form = smallForm({
    pump: status,
    pipes: { ...status, Value: '异常' },
    way: { ControlName: '进/出通道无阻碍物' },
    floor: { ...status, ControlName: '进/出通道干燥防滑' },
    note: { ControlName: '异常情况描述' },
    note2: { ControlName: '异常情况描述' },
  });
  setAllNormal(form, true, false);
  expect(valuesOf(form)).toMatchObject({ pump: '正常', pipes: '正常', way: '否', floor: '正常' });
  expect(isAllNormal(form)).toBe(true);
  // Of two fields with the same name only the first is hidden; the second is not touched at all.
  expect([form.control('note')?.hide, form.control('note2')?.hide]).toEqual([true, undefined]);
  // Choosing 异常 for a single item must bring the description back, since there is now something to
  // describe.
  enter(form, onRadioClick(form, 'pump', { label: '异常', value: '异常' }));
  expect(form.control('note')?.hide).toBe(false);
  setAllNormal(form, false, true);
  expect(valuesOf(form)).toMatchObject({ pump: '', way: '' });
});

test('"全部正常" leaves alone what others have found, where it can only be read', () => {
  const status = {
    ControlType: 'RadioControl',
    TriggerEvent: [{ EventType: 0, ActionType: 1, ActionArgs: 'TICKET/zhengcyc' }],
    Value: '异常',
  };
  const way = { ControlName: '进/出通道无阻碍物', Value: '是' };
  const fault = { ControlName: '异常情况描述', Value: '漏水' };
  // Locks pump, way and fault, the first three controls, and leaves again as the only one that can
  // be edited.
  const change = ({ CurrentNode }: StateRecord) => {
    for (const index of [0, 1, 2]) CurrentNode!.Permissions![index].IsEditable = false;
  };
  const form = smallForm({ pump: status, way, fault, again: status }, { change });
  setAllNormal(form, true, false);
  expect(valuesOf(form)).toEqual({ pump: '异常', way: '是', fault: '漏水', again: '正常' });
  expect(form.control('fault')?.hide).toBeFalsy();
  // The 异常 in pump does not count against the result, because nobody here can change it.
  expect(isAllNormal(form)).toBe(true);
});

test('"全部正常" answers for the rows that are there, not for those to come', () => {
  const columns = { way: { ControlName: '进/出通道无阻碍物' }, note: { ControlName: '异常情况描述' } };
  const form = smallForm({}, { columns });
  // This has to come before the row is added: row 1 gets 否 and loses its note, while row 2 begins
  // unanswered with its note visible.
  setAllNormal(form, true, false);
  addRow(form, 't');
  expect(valuesOf(form)).toMatchObject({ 'way 1': '否', 'way 2': undefined });
  expect([1, 2].map(row => viewOf(form, cell(form, 'note', row)).isShown)).toEqual([false, true]);
});

test('opinions are those that are given here: whoever writes one begins with an empty one', () => {
  const record = { opinion: { StorageRegion: 1 }, sign: { StorageRegion: 5 }, earlier: { StorageRegion: 1 } };
  const saved = {
    Controls: Object.entries({ opinion: '已阅', sign: '9', earlier: '已阅' }).map(([ControlCode, Value]) => ({
      ControlCode,
      Value,
      StorageRegion: ControlCode === 'sign' ? 5 : 1,
    })) as FormControl[],
  };
  const form = smallForm(record, {
    policy: projectDetail,
    saved,
    // The third permission is that of earlier. Since it cannot be edited, its saved 已阅 is kept,
    // while the two that can be are emptied.
    change: ({ CurrentNode }) => {
      CurrentNode!.Permissions![2].IsEditable = false;
    },
  });
  expect(valuesOf(form)).toEqual({ opinion: '', sign: '', earlier: '已阅' });
  enter(form, [{ code: 'opinion', Value: '同意' }]);
  // Opening the record again with the form as it now stands must keep 同意. Emptying it a second
  // time would lose what has just been written.
  const again = openForm(form.record, [], projectDetail, { saved: form.form });
  // The signature is listed even though it is empty, with SignFlag 1 in place of 0. The field
  // earlier is missing, because it is not given here.
  expect(opinionsOf(again, 'ControlCode')).toEqual([
    { OpinionControlID: 'opinion', SignContent: '同意', SignFlag: 0 },
    { OpinionControlID: 'sign', SignContent: '', SignFlag: 1 },
  ]);
  // Asked for by ControlID, the list has exactly one entry, so the empty signature is left out.
  expect(opinionsOf(again, 'ControlID')).toMatchObject([{ SignContent: '同意' }]);
});

test('an opinion stays when the request goes back to where it was given', () => {
  const opinion = { ControlCode: 'opinion', StorageRegion: 1, Value: '同意' } as FormControl;
  const form = smallForm(
    { opinion: { StorageRegion: 1 } },
    { policy: stateDetail, saved: { Controls: [opinion] }, routeID: 5, nodeID: 1 },
  );
  expect(valuesOf(form)).toEqual({ opinion: '同意' });
});

test('a form that is only tried out lets everybody type, hides nothing and works nothing out', () => {
  const on = (EventType: EventType, ActionType: ActionType) => ({ EventType, ActionType });
  const form = smallForm(
    {
      count: { DataType: DataType.Number, TriggerEvent: [on(EventType.LOAD, ActionType.API)] },
      sum: {},
      other: {},
    },
    {
      policy: preview,
      // The template is given a total and a rule that shows other only when count is 5. With 3
      // typed in, a working form would fill sum and hide other; the preview does neither. The load
      // trigger on count does not keep it from being typed into either.
      change: ({ Flow }) => {
        Flow.Template = Flow.Template.replace('id="count"', 'id="count" totalto="sum"').replace(
          'id="other"',
          'id="other" showid="count" showvalue="5"',
        );
      },
    },
  );
  enter(form, [{ code: 'count', Value: '3' }]);
  expect(valuesOf(form)).toMatchObject({ count: '3', sum: undefined });
  expect(viewOf(form, 'other').isShown).toBe(true);
  expect(viewOf(form, 'count').isTypable).toBe(true);
});

test('a new request shows single fields only to be filled in, and others where they stand in a group', () => {
  const change = ({ CurrentNode, Flow }: StateRecord) => {
    CurrentNode!.Permissions!.forEach(permission => void (permission.IsEditable = false));
    // Wraps only a in a titled group and leaves b standing alone. The lazy match ends at the first
    // closing div, so it relies on a holding no div of its own.
    Flow.Template = Flow.Template.replace(/(<div id="a".*?<\/div>)/, '<div title="费用">$1</div>');
  };
  const shown = (policy: FormPolicy) => {
    const form = smallForm({ a: {}, b: {} }, { policy, change });
    return ['a', 'b'].filter(code => viewOf(form, code).isShown);
  };
  // Nothing is editable, so only projectFill tells the two apart: it drops the single b and keeps
  // a for the sake of its group.
  expect([stateFill, projectFill, projectDetail].map(shown)).toEqual([['a', 'b'], ['a'], ['a', 'b']]);
});
