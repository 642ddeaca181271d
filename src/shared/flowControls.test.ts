/*
 * Checks how controls are looked up by code and which values an inspection starts with. Each test
 * builds its own list, because presetting writes into the controls themselves.
 */
import { expect, test } from 'vitest';
import { findControls, presetInspectionValues } from './flowControls';

const controls = () => [
  { ControlCode: 'door', ControlName: '进/出通道干燥防滑', ControlType: 'RadioControl', Value: '' },
  {
    ControlCode: 'lift',
    ControlName: '电梯',
    ControlType: 'RadioControl',
    TriggerEvent: [{ ActionArgs: 'TICKET/zhengcyc' }],
    Value: '',
  },
  {
    ControlCode: 'note',
    ControlType: 'TextControl',
    TriggerEvent: [{ ActionArgs: 'TICKET/zhengcyc' }],
    Value: '',
  },
];

test('controls are found by code, and a missing one is an empty record', () => {
  const Controls = controls();
  expect(findControls({ Controls, ControlCode: 'lift' })).toBe(Controls[1]);
  expect(findControls({ Controls, ControlCode: 'none' })).toEqual({});
  expect(findControls({ Controls, codes: 'note,none,door' })).toEqual([Controls[2], {}, Controls[0]]);
  expect(findControls({ Controls })).toBeUndefined();
});

test('an inspection starts with everything in order', () => {
  const list = controls();
  presetInspectionValues(list);
  // "door" gets "否" through its name, "lift" gets "正常" as a radio with the tag class. "note" has
  // the same class but is a TextControl, so it stays blank.
  expect(list.map(({ Value }) => Value)).toEqual(['否', '正常', '']);
});
