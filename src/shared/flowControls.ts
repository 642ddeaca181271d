/** What these functions read of a form's control. */
interface Control {
  ControlCode?: string;
  ControlName?: string;
  ControlType?: string;
  Value?: unknown;
  TriggerEvent?: { ActionArgs?: unknown }[] | null;
}

interface Search<C> {
  Controls: readonly C[];
  ControlCode?: string;
  /** Several codes, joined with ",". */
  codes?: string;
}

/** The control of one code, or a list with the control of each of several. A code that no control has gives an empty record. */
export function findControls<C extends Control>(search: Search<C> & { ControlCode: string }): C | Partial<C>;
export function findControls<C extends Control>(search: Search<C>): (C | Partial<C>)[] | undefined;
export function findControls<C extends Control>({ Controls, ControlCode, codes }: Search<C>): unknown {
  const find = (code: string) => Controls.find(control => control.ControlCode === code) ?? {};
  return ControlCode ? find(ControlCode) : codes ? codes.split(',').map(find) : undefined;
}

/** The tags "正常" and "异常". */
const normalStatusTagClass = 'TICKET/zhengcyc';

/** The radio controls that say whether something was found in order. */
export const normalStatusRadios = <C extends Control>(controls: readonly C[]): C[] =>
  controls.filter(
    ({ ControlType, TriggerEvent }) =>
      ControlType === 'RadioControl' &&
      TriggerEvent?.some(({ ActionArgs }) => ActionArgs === normalStatusTagClass),
  );

/** What an inspection answers with "否" as a rule. */
export const defaultNo = ['进/出通道无阻碍物', '进/出通道干燥防滑'];

/** Fills in what an inspection finds as a rule, in the controls themselves. */
export function presetInspectionValues(controls: readonly Control[]): void {
  for (const control of controls) if (defaultNo.includes(control.ControlName!)) control.Value = '否';
  for (const radio of normalStatusRadios(controls)) radio.Value = '正常';
}
