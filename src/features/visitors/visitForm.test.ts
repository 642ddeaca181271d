/*
 * Checks how visitors are written into a flow form: which controls are added, what their value and
 * hidden value become, and when filling is refused. The forms are built from bare control codes,
 * and each control starts with the hidden value 'before', so that an untouched one can be told
 * from an overwritten one.
 */
import { expect, test } from 'vitest';
import type { FlowForm } from '@/api/flowstate/records';
import type { VisitorEntry } from '@/api/visitors/records';
import { fillVisitForm } from './visitForm';

const codes = [
  'TQWorkOrder_Subject',
  '6912f6ad-ac8d-4f1d-8b60-59c2a14519e9',
  '22dff613-79b2-45ce-928c-9b938a17599e',
  'photo',
];
const formWith = (...all: string[]) =>
  ({
    Controls: all.map(ControlCode => ({
      ControlCode,
      ControlName: `名称${ControlCode}`,
      HidValue: 'before',
    })),
  }) as FlowForm;
/**
 * The first has no company and the second no picture: both gaps must come out as empty strings.
 */
const visitors: VisitorEntry[] = [
  { Name: '许静怡', Mobile: '13800138062', customType: 0, tableId: '7', url: '/face.jpg' },
  { Name: '赵立新', Mobile: '13800138075', Company: '云栖装饰', customType: 2, tableId: '7' },
];

test('each visitor is a row of four cells, and the subject holds the list', () => {
  const form = fillVisitForm(formWith(...codes, 'reason'), [['名称reason', '测量']], visitors, 'photo')!;
  const [subject, , , , reason, ...cells] = form.Controls;
  expect(JSON.parse(subject.HidValue!)).toEqual(visitors);
  expect(reason).toMatchObject({ Value: '测量', HidValue: 'before' });
  expect(cells.map(({ Value, HidValue }) => [Value, HidValue])).toEqual([
    ['许静怡', 'before'],
    ['13800138062', 'before'],
    ['', 'before'],
    [0, '/face.jpg'],
    ['赵立新', 'before'],
    ['13800138075', 'before'],
    ['云栖装饰', 'before'],
    [2, ''],
  ]);
  // The letters of a row are random, so only their pattern and the number of different rows can be
  // checked.
  const rows = cells.map(({ ControlCode }) => /^table1_(.+)_([a-zA-Z]{4})$/.exec(ControlCode)!);
  expect(rows.map(([, code]) => code)).toEqual([...codes, ...codes]);
  expect(new Set(rows.map(([, , row]) => row)).size).toBe(2);
});

test('a template without the table of visitors is not filled', () => {
  expect(fillVisitForm(formWith('TQWorkOrder_Subject'), [], visitors, 'photo')).toBeUndefined();
});
