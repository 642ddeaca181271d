/*
 * Plays through two people filling in the same request at once. `share` opens one saved form
 * twice, applies a list of changes to each copy, and lets the first copy take in what the second
 * would save. The saved form serves as the common base that tells who has changed what. The tables
 * of cases then compare the values of the first copy, including totals and dependent fields, which
 * have to fit the merged entries.
 */
import { expect, test } from 'vitest';
import { ActionType, DataType, EventType, type FlowForm, type FormControl } from '@/api/flowstate/records';
import { cell, smallForm, valuesOf } from '../../tests/smallForm';
import { enter } from './change';
import { chosen } from './choices';
import type { OpenForm } from './OpenForm';
import { projectDetail } from './policies';
import { addRow, deleteTableRow } from './rows';
import { formDataOf } from './send';
import { takeChanges } from './takeChanges';

type Controls = Record<string, Partial<FormControl>>;
type Change = (form: OpenForm) => void;

/**
 * Rows count from 1, and the code of the cell is looked up only when the change is applied. So a
 * change can name a row that an earlier one in the same list has added.
 */
const type =
  (name: string, Value: string, row?: number): Change =>
  form =>
    enter(form, [{ code: row ? cell(form, name, row) : name, Value }]);
/**
 * `chosen` also gives the patches for the fields that go with the choice, such as the one that
 * holds its ID.
 */
const choose =
  (code: string, value: string, id: number): Change =>
  form =>
    enter(form, chosen(form, code, { label: value, value, id }));

/** Two people have one request open, and fill it in. The second one saves; the first takes it into his form. */
function share(controls: Controls, columns: Controls, [here, there]: [Change[], Change[]]) {
  const start = smallForm(controls, { columns });
  // Sub-tables get a second row before the form is saved, so that both people know both rows by
  // the same keys.
  if (start.tables[0]) addRow(start, 't');
  const saved: FlowForm = JSON.parse(formDataOf(start));
  // Each form gets its own clone: `saved` must stay as it was, as the base for the comparison.
  const open = () => smallForm(controls, { columns, policy: projectDetail, saved: structuredClone(saved) });
  const [own, other] = [open(), open()];
  for (const change of here) change(own);
  for (const change of there) change(other);
  return { own, isTaken: takeChanges(own, saved, JSON.parse(formDataOf(other))) };
}

/**
 * Untouched, each row has an amount of 1 * 5 = 5, so `sum` is 10 and `total` is 20 with the
 * labour. The cases below start from these numbers.
 */
const sums: Controls = {
  note: {},
  total: {
    TriggerEvent: [
      {
        EventType: EventType.CHANGE,
        ActionType: ActionType.SCRIPT,
        ActionArgs: "convertCurrency('total','words')",
      },
    ],
  },
  labour: { TotalTo: 'total', Value: '10' },
  sum: { TotalTo: 'total' },
  words: {},
};
const columns: Controls = {
  amount: {
    ColumnTo: 'sum',
    TriggerEvent: [
      { EventType: EventType.CHANGE, ActionType: ActionType.SCRIPT, ActionArgs: 'rowConvertMoney()' },
    ],
  },
  count: { Value: '1', MultiplyTo: 'amount' },
  price: { Value: '5', MultiplyTo: 'amount' },
  jedx: {},
};

// Amounts are worked out again from the merged entries, not taken from either side: a count of 3
// from here and a price of 7 from there make 21, where the two forms had 15 and 7. With the other
// row that gives 26, and 36 with the labour. A row deleted on either side stays deleted, even if
// the other side changed it, and the rows after it move up in the names used here.
test.each<[string, Change[], Change[], object]>([
  ['what was typed here stays', [type('note', '加急')], [type('labour', '20')], { note: '加急', total: 30 }],
  ['what both have filled in is theirs', [type('note', '加急')], [type('note', '不急')], { note: '不急' }],
  [
    'the two factors of an amount',
    [type('count', '3', 1)],
    [type('price', '7', 1)],
    { 'amount 1': 21, 'jedx 1': '贰拾壹元整', sum: 26, total: 36 },
  ],
  [
    'the same in one row, something else in the other',
    [type('count', '3', 1), type('count', '2', 2)],
    [type('count', '3', 1)],
    { sum: 25, total: 35 },
  ],
  [
    'a number that they have only kept as a text',
    [type('labour', '20')],
    [form => void form.write({ code: 'labour', Value: 10 })],
    { labour: '20', total: 30 },
  ],
  [
    'two parts of a total, which also stands there in words',
    [type('count', '2', 2)],
    [type('labour', '20')],
    { sum: 15, total: 35, words: '叁拾伍元整' },
  ],
  [
    'a row that they have added',
    [type('count', '2', 1), type('note', '加急')],
    [form => void addRow(form, 't'), type('price', '100', 3)],
    { note: '加急', 'amount 3': 100, sum: 115, total: 125 },
  ],
  [
    'a row that they have deleted, and that was changed here',
    [type('count', '9', 1), type('count', '2', 2)],
    [form => deleteTableRow(form, 't', form.tables[0].rows[0])],
    { 'amount 1': 10, 'amount 2': undefined, sum: 10, total: 20 },
  ],
  [
    'a row that was deleted here, and that they have changed',
    [form => deleteTableRow(form, 't', form.tables[0].rows[0])],
    [type('count', '9', 1)],
    { 'amount 1': 5, 'amount 2': undefined, sum: 5, total: 15 },
  ],
])('two have filled in one form, and its totals are those of both: %s', (_, here, there, expected) => {
  const { own, isTaken } = share(sums, columns, [here, there]);
  expect(isTaken).toBe(true);
  const values = valuesOf(own);
  // Only the named values are compared. A row that is gone has no value, which is what the
  // undefined ones stand for.
  expect(Object.fromEntries(Object.keys(expected).map(name => [name, values[name]]))).toEqual(expected);
});

/**
 * `subject` depends on `kind`: another kind empties it. `kindID` holds the ID behind the name.
 */
const kinds: Controls = {
  kind: {
    Value: '办公',
    HiddenID: 'kindID',
    TriggerEvent: [
      { EventType: EventType.CHANGE, ActionType: ActionType.UnitedLevel, SubordiLabel: 'subject' },
    ],
  },
  kindID: { Value: '1' },
  subject: {},
};

// A subject chosen under the former kind must not survive beside the new one, whichever side chose
// it. In the last case their name equals the one in the saved form, and only the ID has gone from
// 1 to 4; that still counts as their change and wins over the choice made here.
test.each<[string, Change[], Change[], object]>([
  [
    'what was chosen for the former one is gone',
    [choose('subject', '纸张', 11)],
    [choose('kind', '差旅', 2)],
    { kind: '差旅', kindID: '2', subject: '' },
  ],
  [
    'what they have chosen for the former one stays away',
    [choose('kind', '差旅', 2)],
    [choose('subject', '纸张', 11)],
    { kind: '差旅', kindID: '2', subject: '' },
  ],
  [
    'the ID behind it is theirs, too',
    [choose('kind', '维修', 3)],
    [choose('kind', '办公', 4)],
    { kind: '办公', kindID: '4' },
  ],
])('others have chosen something that other fields follow: %s', (_, here, there, expected) => {
  expect(valuesOf(share(kinds, {}, [here, there]).own)).toMatchObject(expected);
});

test('files that were added here stay, those removed here stay away, and opinions are left to each', () => {
  const controls: Controls = {
    papers: { DataType: DataType.File, Value: '1,2,3' },
    opinion: { StorageRegion: 1 },
  };
  const here = [type('papers', '1,3,7'), type('opinion', '同意')];
  const there = [type('papers', '1,2,8'), type('opinion', '不同意')];
  // Starting from 1,2,3, file 2 was removed here and 3 there, while 7 was added here and 8 there.
  // That leaves 1 and 8 of theirs, followed by 7. The opinion was changed on both sides, yet the
  // one written here stays, unlike an ordinary field.
  expect(valuesOf(share(controls, {}, [here, there]).own)).toEqual({ papers: '1,8,7', opinion: '同意' });
});

test('a form whose fields are others by now is left as it is', () => {
  const form = smallForm({ note: { Value: '加急' } });
  const saved = (...codes: string[]) => ({
    Controls: codes.map(ControlCode => ({ ControlCode, Value: '不急' })) as FormControl[],
  });
  // The field `reason` is new since the form was loaded, so nothing is taken over, not even the
  // changed value of `note`, and the caller learns of it by the false.
  expect(takeChanges(form, saved('note'), saved('note', 'reason'))).toBe(false);
  expect(valuesOf(form)).toEqual({ note: '加急' });
});
