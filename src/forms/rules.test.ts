/*
 * Checks amounts, conditions and open forms by their results. Values go in through `enter` and
 * rows through `addRow` and `deleteTableRow`, and the results are read back from the controls, so
 * the tests of totals cover the way from an entry through worked-out cells to the last sum. Saved
 * forms are either made with `formDataOf` or written by hand, and then opened again under several
 * policies. The sample record serves where a full chain of fields is needed, `smallForm` where a
 * few fields are enough.
 */
import { describe, expect, test } from 'vitest';
import type { FormControl } from '@/api/flowstate/records';
import { sampleRecord, sampleVariables } from '../../dev/gallery/sampleForm';
import { smallForm, valuesOf } from '../../tests/smallForm';
import { toChineseAmount } from './amounts';
import { enter } from './change';
import { faultsOf } from './checks';
import { evaluate } from './evaluate';
import { cellCode, type OpenForm } from './OpenForm';
import { openForm } from './open';
import { projectDetail, stateDetail, stateFill } from './policies';
import { addRow, deleteTableRow } from './rows';
import { formDataOf } from './send';
import { viewOf } from './shown';
import { productOf, sumOf } from './values';

// Rounding goes by the decimal digits: 1.005 becomes one fen more than 1 yuan, although its binary
// value lies just below the half. A minus sign is dropped, and a text without a number gives an
// empty text. Thirteen digits before the point are the limit: 9999999999999.99 still fits,
// 10000000000000 gives 溢出.
test.each([
  [0, '零元整'],
  [0.004, '零元整'],
  [0.5, '伍角整'],
  [10.05, '壹拾元零伍分'],
  ['20.5', '贰拾元零伍角整'],
  [1001, '壹仟零壹元整'],
  [100010, '壹拾万零壹拾元整'],
  [3040506.78, '叁佰零肆万零伍佰零陆元柒角捌分'],
  [100100000, '壹亿零壹拾万元整'],
  [110000000, '壹亿壹仟万元整'],
  [100001000, '壹亿零壹仟元整'],
  [-3, '叁元整'],
  [1.005, '壹元零壹分'],
  ['9999999999999.99', '玖万玖仟玖佰玖拾玖亿玖仟玖佰玖拾玖万玖仟玖佰玖拾玖元玖角玖分'],
  [10000000000000, '溢出'],
  [1e21, '溢出'],
  [1e-8, '零元整'],
  ['', ''],
  ['待定', ''],
])('an amount in capital figures: %s', (amount, text) => {
  expect(toChineseAmount(amount)).toBe(text);
});

test('sums and products are exact, and a text counts as the number that it begins with', () => {
  // Plain floating point misses 59.7 by a hair here, and `toBe` allows no tolerance.
  expect(productOf(['3', 19.9])).toBe(59.7);
  expect(productOf([0.5, 0.5])).toBe(0.25);
  expect(productOf(['3', ''])).toBe(0);
  // 0.1 + 0.2 + 12.3 - 1 = 11.6. The leading space and the unit after the number do no harm, while
  // a text without a number and a null add nothing.
  expect(sumOf([0.1, '0.2', ' 12.30元', '-1', '待定', null])).toBe(11.6);
  // JavaScript writes both of these numbers with an exponent, so their texts have no plain row of
  // digits to work with.
  expect(sumOf([1e-7, 1e21])).toBe(1e21);
});

// The value stands to the left of the rest of a condition, with the usual precedence: 2+3*4 is 14.
// Undefined means that there is no answer, which callers must tell from false: a word compared by
// size, a call, a missing operand or a stray bracket. The value stays one operand, so `1||1` isn't
// taken apart into an expression.
test.each<[string | number, string, unknown]>([
  ['5', '>0', true],
  ['-5', '>0', false],
  ['5', '<=100 && 1 < 2', true],
  ['12', '%5 == 2', true],
  ['2', '+3*4 === 14', true],
  ['7', '>(3+3) || 1 > 2', true],
  ['是', '=="是"', true],
  ['是', '>0', undefined],
  ['是', '!=0', true],
  ['5', '!="否"', true],
  ['5', '=="5"', true],
  ['1||1', '>3', undefined],
  ['5', '>alert(1)', undefined],
  ['5', '>', undefined],
  ['5', '>0)', undefined],
])('%s%s is %s', (value, rest, result) => {
  expect(evaluate(value, rest)).toBe(result);
});

/**
 * Each test opens a form for itself, since entries change the form in place.
 */
const open = () => openForm(sampleRecord(), sampleVariables(), stateFill);
const valueOf = (form: OpenForm, code: string) => form.control(code)?.Value;

describe('totals', () => {
  test('count what a row begins with', () => {
    const columns = {
      count: { Value: '2', MultiplyTo: 'amount' },
      price: { Value: '1.5', MultiplyTo: 'amount' },
      amount: { ColumnTo: 'sum' },
    };
    const form = smallForm({ sum: {} }, { columns });
    // The row that the form opens with is counted already: 2 * 1.5 = 3. A second one brings the
    // sum to 6 without any entry.
    expect(valuesOf(form)).toMatchObject({ 'amount 1': 3, sum: 3 });
    addRow(form, 't');
    expect(valuesOf(form)).toMatchObject({ 'amount 2': 3, sum: 6 });
  });

  test('count the rows of all sub-tables that have the same column', () => {
    const form = smallForm(
      { sum: {} },
      {
        columns: { price: { ColumnTo: 'sum' } },
        change: ({ Flow }) => {
          // Doubles the table in the template under another code, so that two sub-tables have a
          // `price` column which adds up to the same `sum`.
          Flow.Template += Flow.Template.replace('data-ctrl="t"', 'data-ctrl="u"');
        },
      },
    );
    for (const { code, rows } of form.tables) {
      const price = cellCode(code, 'price', rows[0]);
      // The cells of the copied table must be open to typing like those of the first.
      expect(viewOf(form, price).isTypable).toBe(true);
      enter(form, [{ code: price, Value: '3' }]);
    }
    expect(valueOf(form, 'sum')).toBe(6);
  });

  test('follow each entry through cells that are worked out, and lose what a deleted row had', () => {
    const form = open();
    const [first] = form.tables[0].rows;
    const second = addRow(form, 'parts')!;
    const type = (row: string, column: string, Value: string) =>
      enter(form, [{ code: cellCode('parts', column, row), Value }]);

    // 3 * 19.9 = 59.7 and 4 * 46 = 184 make 243.7 for the parts, and the labour of 80 brings the
    // total to 323.7. The order mixes rows and fields on purpose: the totals must be right after
    // the last entry, whichever it is.
    type(first, 'count', '3');
    type(first, 'price', '19.9');
    type(second, 'count', '4');
    type(second, 'price', '46');
    enter(form, [{ code: 'labour', Value: '80' }]);
    expect(valueOf(form, cellCode('parts', 'amount', first))).toBe(59.7);
    expect(valueOf(form, cellCode('parts', 'jedx', first))).toBe('伍拾玖元柒角整');
    expect([valueOf(form, 'partsTotal'), valueOf(form, 'total')]).toEqual([243.7, 323.7]);
    expect(valueOf(form, 'totalWords')).toBe('叁佰贰拾叁元柒角整');

    deleteTableRow(form, 'parts', second);
    // Only the first row is left: 59.7, and 139.7 with the labour.
    expect([valueOf(form, 'partsTotal'), valueOf(form, 'total')]).toEqual([59.7, 139.7]);
  });
});

describe('a saved form', () => {
  test('may hold nulls: they are what is not there', () => {
    const rule = { ValidationType: 1, ValidationArgs: null, ErrorMessage: null };
    const saved = {
      Controls: [{ ControlCode: 'note', ControlName: null, Value: null, ValidationRule: [rule] }],
    };
    // The round trip through JSON gives the nulls as a server would send them, and gets them past
    // the type of the option.
    const form = smallForm({ note: {} }, { policy: stateDetail, saved: JSON.parse(JSON.stringify(saved)) });
    expect(faultsOf(form)).toEqual([]);
  });

  test('goes back as it came when nothing is changed', () => {
    const first = open();
    const [row] = first.tables[0].rows;
    addRow(first, 'parts');
    enter(first, [{ code: cellCode('parts', 'count', row), Value: '2' }]);
    enter(first, [{ code: 'labour', Value: '80' }]);
    // 75 is less than the labour of 80 alone, so adding up again on opening would show. A total
    // entered by hand has to survive, as does a field that the code doesn't know.
    first.write({ code: 'total', Value: 75, unknownField: ['kept'] });
    first.write({ code: 'mobile', Value: '' });
    first.write({ code: 'contact', Value: '吴海峰', HidValue: '' });
    const saved = formDataOf(first);

    for (const policy of [stateFill, stateDetail, projectDetail]) {
      // The text is parsed anew for each policy, so that no open form shares its objects with the
      // next.
      const again = openForm(sampleRecord(), sampleVariables(), policy, { saved: JSON.parse(saved) });
      expect(again.tables[0].rows).toHaveLength(2);
      expect(JSON.parse(formDataOf(again))).toEqual(JSON.parse(saved));
    }
  });

  test.each([stateFill, stateDetail])('can be filled in also in a column that its rows lack', policy => {
    const saved = { Controls: [{ ControlCode: 't_part_abcd', Value: '灯管' }] as FormControl[] };
    const form = smallForm({}, { columns: { part: {}, size: { Value: '1' } }, policy, saved });
    // The column would start a new row with 1, but a saved row that lacks the cell gets an empty
    // one: a starting value must not pass for an answer.
    expect(valuesOf(form)).toEqual({ 'part 1': '灯管', 'size 1': '' });
    enter(form, [{ code: 't_size_abcd', Value: 'T8' }]);
    expect(valuesOf(form)).toMatchObject({ 'size 1': 'T8' });
  });

  test('keeps its rows together by their keys, in the columns that the template has', () => {
    const record = sampleRecord();
    const cell = (ControlCode: string, Value: string) => ({
      ...record.Flow.Form.Controls[0],
      ControlCode,
      Value,
    });
    // Rows come in the order in which their keys are first met, so the swapped prices change
    // nothing. `parts_countall_wxyz` belongs to no column of the template and makes no row.
    // `other_parts_Dept` ends in four letters like a key, but doesn't begin with the code of the
    // table.
    const saved = {
      Controls: [
        cell('parts_count_abcd', '1'),
        cell('parts_count_EFgh', '2'),
        cell('parts_price_EFgh', '20'),
        cell('parts_price_abcd', '10'),
        cell('parts_countall_wxyz', '9'),
        cell('other_parts_Dept', '工程部'),
      ],
    };
    const form = openForm(record, [], stateDetail, { saved });
    expect(form.tables[0].rows).toEqual(['abcd', 'EFgh']);
    enter(form, [{ code: 'parts_count_EFgh', Value: '3' }]);
    expect(form.cell('other_parts_Dept')).toBeUndefined();
  });
});
