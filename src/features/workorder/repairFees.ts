import type { FlowForm, FormControl } from '@/api/flowstate/records';
import type { RepairFeeItem } from '@/api/workorder/records';
import type { Count } from '@/components/Quantity';
import { randomLetters } from '@/forms/rows';

/** Something that a repair costs; what the list of fees doesn't know has no ID. */
export interface ChargedItem extends Partial<RepairFeeItem> {
  ProjectName: string;
  num: Count;
}

/** Counted in hundredths: 3 × 19.9 is 59.7. */
export function totalOf(items: readonly ChargedItem[]): number {
  const hundredths = items.map(({ Price = 0, num }) => Math.round(Price * 100) * (Number(num) || 0));
  return hundredths.reduce((sum, amount) => sum + amount, 0) / 100;
}

const describe = ({ ID, ProjectName, Price = 0, num }: ChargedItem): string =>
  ID === undefined ? `${ProjectName} * ${Price}元` : `${ProjectName} * ${Price}元 * ${num}个`;

const feeColumns = ['费用项目', '费用金额'];

/** The row of the sub-table that a cell stands in. */
const rowOf = ({ ControlCode }: FormControl): string | undefined =>
  /^table1_.+_(\w+)$/.exec(ControlCode)?.[1];

/** A form without the rows of its fees. Others may stand for what was reported. */
function withoutFees(Controls: FormControl[]): FormControl[] {
  const fees = Controls.filter(({ ControlName }) => feeColumns.includes(ControlName)).map(rowOf);
  return Controls.filter(control => !rowOf(control) || !fees.includes(rowOf(control)));
}

/** The form with what was found on site, and with a row for each fee in the place of earlier ones. */
export function withCheck(
  form: FlowForm,
  answers: Record<string, string | undefined>,
  items?: readonly ChargedItem[],
): FlowForm {
  const total = items && `${totalOf(items)} 元`;
  const patches: Record<string, Partial<FormControl> | undefined> = {};
  for (const [name, Value] of Object.entries(answers)) if (Value !== undefined) patches[name] = { Value };
  if (items) {
    patches.维修项目 = { Value: items.map(describe).join('、'), HidValue: `合计费用：${total}` };
    patches.维修费用 = { Value: total };
  }
  const Controls = (items ? withoutFees(form.Controls) : form.Controls).map(control => ({
    ...control,
    ...patches[control.ControlName],
  }));
  const cell = (name: string, key: string, Value: string | number): FormControl[] => {
    const column = Controls.find(({ ControlName }) => ControlName === name);
    return column ? [{ ...column, ControlCode: `table1_${column.ControlCode}_${key}`, Value }] : [];
  };
  const cells = (items ?? []).flatMap(({ ProjectName, Price = 0 }) => {
    const key = randomLetters(4);
    return [...cell('费用项目', key, ProjectName), ...cell('费用金额', key, Price)];
  });
  return { ...form, Controls: [...Controls, ...cells] };
}
