import type { FlowForm, FormControl } from '@/api/flowstate/records';
import type { VisitorEntry } from '@/api/visitors/records';
import { randomLetters } from '@/forms/rows';

/** What the form of a visit gets: the code or name of a control, its value, and what lies behind that. */
export type VisitValue = readonly [control: string, Value: unknown, HidValue?: unknown];

const subjectCode = 'TQWorkOrder_Subject';

/** The columns of the visitors' table. */
const columnsOf = (photoCode: string): [code: string, Value: keyof VisitorEntry, HidValue?: 'url'][] => [
  [subjectCode, 'Name'],
  ['6912f6ad-ac8d-4f1d-8b60-59c2a14519e9', 'Mobile'],
  ['22dff613-79b2-45ce-928c-9b938a17599e', 'Company'],
  [photoCode, 'customType', 'url'],
];

function filled(control: FormControl, values: readonly VisitValue[]): FormControl {
  const found = values.find(([name]) => name === control.ControlCode || name === control.ControlName);
  if (!found) return control;
  const [, Value, HidValue] = found;
  return { ...control, Value, ...(found.length > 2 && { HidValue }) } as FormControl;
}

/**
 * Fills the form of a visit. Each visitor is a row of its table; the subject holds the whole list besides, with what
 * the cells have no room for. A template without these controls gives nothing.
 */
export function fillVisitForm(
  form: FlowForm,
  values: readonly VisitValue[],
  visitors: readonly VisitorEntry[],
  photoCode: string,
): FlowForm | undefined {
  const controls = form.Controls.map(control => filled(control, values));
  const columns = columnsOf(photoCode).map(([code, ...attrs]) => ({
    column: controls.find(({ ControlCode }) => ControlCode === code),
    attrs,
  }));
  if (columns.some(({ column }) => !column)) return undefined;
  const cells = visitors.flatMap(visitor => {
    const row = randomLetters(4);
    return columns.map(({ column, attrs: [value, hidden] }) => ({
      ...column!,
      ControlCode: `table1_${column!.ControlCode}_${row}`,
      Value: visitor[value] ?? '',
      ...(hidden && { HidValue: visitor[hidden] ?? '' }),
    }));
  });
  const list = JSON.stringify(visitors);
  const own = controls.map(control =>
    control.ControlCode === subjectCode ? { ...control, HidValue: list } : control,
  );
  return { ...form, Controls: [...own, ...cells] };
}
