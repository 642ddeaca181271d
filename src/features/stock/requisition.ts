/*
 * Writes a requisition into the controls of a flow form and reads it back. `withRequisition`
 * stores the whole choice as JSON in the hidden value of the goods column and adds visible cells
 * for each of the goods; `readRequisition` relies on that JSON, while `goodsSummary` looks at the
 * cells alone. Both directions share the control codes below, so a changed code no longer finds
 * what was saved under the old one.
 */
import type { FlowForm, FormControl } from '@/api/flowstate/records';
import type { Goods, RequestedGoods, RequisitionSnapshot } from '@/api/stock/records';
import { cellCode } from '@/forms/OpenForm';
import { randomLetters } from '@/forms/rows';
import { savedForm } from '@/forms/savedForm';

const table = 'table1';
const columns = {
  goods: 'TQWorkOrder_wuply_GoodsName',
  count: 'TQWorkOrder_wuply_Num',
  house: 'TQWorkOrder_wuply_WareHouse',
};
const deptCode = 'TQWorkOrder_wuply_Dept';
export const dateField = '申请日期';

export interface RequestingDept {
  ID?: number;
  DeptName: string;
}

export interface Requisition extends RequisitionSnapshot {
  dept: RequestingDept;
}

/**
 * A cell's code starts with the table and ends with its row's key, as in
 * table1_TQWorkOrder_wuply_Num_abcd. The column that it is copied from has the bare code and is
 * therefore no cell.
 */
const isCell = ({ ControlCode }: FormControl): boolean => !!ControlCode?.startsWith(`${table}_`);

/** Other clients read these values as numbers. */
const filled = (control: FormControl, Value: string | number, HidValue: unknown) =>
  ({ ...control, Value, HidValue }) as FormControl;

/** The form of a requisition: its fields by their names, and a row for each of its goods in the place of earlier ones. */
export function withRequisition(form: FlowForm, { dept, ...snapshot }: Requisition): FlowForm {
  const { selectItems, postData } = snapshot;
  // The date stays out of the snapshot, but a field of that name still gets it, since the last
  // case below looks into the full `postData`.
  const { [dateField]: _, ...kept } = postData;
  // Needs at least one chosen item, as destructuring the first of an empty list throws. Its
  // warehouse stands for that of the whole form.
  const [{ WareHouse = '', HouseID }] = selectItems;
  // Earlier cells go first; otherwise saving a form again would add the new rows to the old ones.
  const Controls = form.Controls.filter(control => !isCell(control)).map(control => {
    const { ControlCode, ControlName, Value = '' } = control;
    if (ControlCode === deptCode) return filled(control, dept.DeptName, dept.ID);
    if (ControlCode === columns.house) return filled(control, WareHouse, HouseID);
    if (ControlCode === columns.goods)
      return filled(control, Value, JSON.stringify({ ...snapshot, postData: kept }));
    return ControlName in postData ? { ...control, Value: postData[ControlName] } : control;
  });
  const rows = selectItems.flatMap(goods => {
    // One key for all cells of a row: `goodsSummary` finds the count of some goods by it.
    const key = randomLetters(4);
    const cell = (code: string, Value: string | number, HidValue?: number) => {
      const column = Controls.find(({ ControlCode }) => ControlCode === code);
      const ControlCode = cellCode(table, code, key);
      // A form without this column gets no such cell. A cell for which no hidden value is passed,
      // like the count, keeps that of its column.
      return column ? [{ ...filled(column, Value, HidValue ?? column.HidValue), ControlCode }] : [];
    };
    return [
      ...cell(columns.goods, goods.GoodsName, goods.ID),
      ...cell(columns.count, goods.num),
      ...cell(columns.house, goods.WareHouse ?? '', goods.HouseID),
    ];
  });
  return { ...form, Controls: [...Controls, ...rows] };
}

function readSnapshot(text?: string): RequisitionSnapshot | undefined {
  try {
    // Missing or empty text is parsed as 'null' and ends as undefined, like text that is no JSON.
    // Spreading undefined adds nothing, so the caller needs no check.
    return JSON.parse(text || 'null') ?? undefined;
  } catch {
    return undefined;
  }
}

/** What somebody has filled in before. */
export function readRequisition({ Controls }: FlowForm): Partial<Requisition> {
  const find = (code: string) => Controls.find(({ ControlCode }) => ControlCode === code);
  // Counts only with a hidden value, its ID; a name alone gives no department.
  const dept = find(deptCode);
  return {
    ...readSnapshot(find(columns.goods)?.HidValue),
    dept: dept?.HidValue ? { DeptName: String(dept.Value), ID: Number(dept.HidValue) } : undefined,
  };
}

/** The choice with so many of the goods; with none of it they are gone from there. */
export function withCount(
  chosen: readonly RequestedGoods[],
  goods: Goods,
  num: RequestedGoods['num'],
): RequestedGoods[] {
  const isNew = !chosen.some(({ ID }) => ID === goods.ID);
  const changed = chosen.map(each => (each.ID === goods.ID ? { ...each, num } : each));
  // Filtering comes last, so a count of 0 both removes chosen goods and keeps new ones out: 2 of
  // goods 7, set to 0, leave an empty list.
  return [...changed, ...(isNew ? [{ ...goods, num }] : [])].filter(each => each.num);
}

/** "球阀 * 2、生料带 * 1": what the rows of the form say. */
export function goodsSummary(formData = ''): string {
  const { Controls = [] } = savedForm({ FormData: formData });
  const cells = Controls.filter(isCell);
  return cells
    .filter(({ ControlName }) => ControlName === '物品名称')
    .map(({ ControlCode, Value }) => {
      // The underscore stays in the key: a code that ends in _GoodsName_abcd gives '_abcd', which
      // the count of the same row ends with too.
      const key = ControlCode.slice(ControlCode.lastIndexOf('_'));
      const count = cells.find(cell => cell.ControlName === '数量' && cell.ControlCode.endsWith(key));
      return `${Value} * ${count?.Value || 0}`;
    })
    .join('、');
}
