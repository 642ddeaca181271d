import type { ProjectRecord } from '@/api/approvals/records';
import { DataType, type FlowVariable, type FormControl, type StateRecord } from '@/api/flowstate/records';
import type { OpenForm } from '@/forms/OpenForm';
import { type OpenOptions, openForm } from '@/forms/open';
import { type FormPolicy, stateFill } from '@/forms/policies';

type Controls = Record<string, Partial<FormControl>>;

interface SmallForm extends OpenOptions {
  policy?: FormPolicy;
  /** The columns of the sub-table "t". */
  columns?: Controls;
  variables?: FlowVariable[];
  /** Changes the record before it is opened. */
  change?: (record: StateRecord) => void;
}

const controlsOf = (controls: Controls): FormControl[] =>
  Object.entries(controls).map(([ControlCode, more]) => ({
    ControlID: `id ${ControlCode}`,
    ControlCode,
    ControlName: ControlCode,
    DataType: DataType.String,
    ...more,
  }));

const div = ({ ControlCode }: FormControl) =>
  `<div id="${ControlCode}" data-type="input">${ControlCode}</div>`;

/** A form with these controls, all of which can be seen and changed. */
export function smallForm(
  controls: Controls,
  { policy, columns = {}, variables = [], change, ...options }: SmallForm = {},
) {
  const [single, cells] = [controls, columns].map(controlsOf);
  const all = [...single, ...cells];
  const node = {
    NodeID: 1,
    Permissions: all.map(({ ControlCode }) => ({ ControlCode, IsEditable: true, IsVisible: true })),
  };
  const table = `<div data-type="table" data-ctrl="t">${cells.map(div).join('')}</div>`;
  const record = {
    State: { ID: 1, FormData: '', CurNodeID: 1, CurNode: '' },
    Flow: {
      FlowID: 1,
      Template: single.map(div).join('') + (cells.length ? table : ''),
      Form: { Controls: all, Permissions: [], DataSource: [] },
      Process: { Nodes: [node], Routes: [] },
    },
    CurrentNode: node,
    PrimaryNode: node,
    CurrentUser: { ID: 1 },
  } as unknown as StateRecord;
  change?.(record);
  return openForm(record, variables, policy ?? stateFill, options);
}

/** A request of the other kind, as the server sends it. */
export function smallProject(controls: Controls): ProjectRecord {
  const { State: _, ...record } = smallForm(controls).record as StateRecord;
  return { ...record, Project: { ID: 1, FormData: '', CurNodeID: 1, InputerID: 1 } };
}

/** The values of all controls; a cell goes by its column and the number of its row. */
export function valuesOf(form: OpenForm): Record<string, unknown> {
  const name = (code: string) => {
    const cell = form.cell(code);
    return cell ? `${cell.column} ${cell.table.rows.indexOf(cell.row) + 1}` : code;
  };
  const controls = form.form.Controls.filter(({ ControlCode }) => !form.isColumn(ControlCode));
  return Object.fromEntries(controls.map(({ ControlCode, Value }) => [name(ControlCode), Value]));
}

/** The code of a cell in a row of the sub-table. */
export const cell = (form: OpenForm, column: string, row = 1): string =>
  `t_${column}_${form.tables[0].rows[row - 1]}`;
