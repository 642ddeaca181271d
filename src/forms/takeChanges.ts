import { ActionType, type FlowForm, type FormControl } from '@/api/flowstate/records';
import { settle, wordsOf } from './change';
import { holdsFiles } from './lookups';
import { cellCode, type OpenForm } from './OpenForm';
import { deleteTableRow, rebuildTableRows } from './rows';
import { isSameValue } from './savedForm';
import { isOpinion } from './send';
import { viewOf } from './shown';
import { subTotal, totalsAfter } from './totals';
import { triggersOn } from './triggers';

type Saved = Partial<FlowForm>;
type Controls = ReadonlyMap<string, FormControl>;

const controlsIn = ({ Controls = [] }: Saved): Controls =>
  new Map(Controls.map(control => [control.ControlCode, control]));

/** What belongs to the value of a control: the IDs behind it, and the choices that depend on it. */
function followersOf(form: OpenForm, code: string): string[] {
  const { HiddenID, ValueTo } = form.control(code) ?? {};
  const dependents = triggersOn(form, code, 'change').map(
    ({ ActionType: type, SubordiLabel }) => type === ActionType.UnitedLevel && SubordiLabel,
  );
  return [HiddenID, ValueTo, ...dependents].flatMap(name => (name ? form.linked(code, name) : []));
}

/** The files that others have left in a field, but for those removed here, and those added here. */
function filesIn(own?: FormControl, before?: FormControl, after?: FormControl): string {
  const [here, former, there] = [own, before, after].map(each => String(each?.Value ?? '').split(','));
  const added = here.filter(id => !former.includes(id) && !there.includes(id));
  return [...there.filter(id => here.includes(id) || !former.includes(id)), ...added].filter(Boolean).join();
}

/** Rows that others have added or deleted come and go here, too. */
function takeRows(form: OpenForm, before: Controls, after: Controls): void {
  for (const table of form.tables) {
    const { code, columns } = table;
    const [former, saved] = [before, after].map(each => rebuildTableRows([...each.values()], code, columns));
    for (const row of former) if (!saved.includes(row)) deleteTableRow(form, code, row);
    for (const row of saved) {
      if (former.includes(row) || table.rows.includes(row)) continue;
      const cells = columns.flatMap(column => after.get(cellCode(code, column.code, row)) ?? []);
      form.addRow(table, row, cells);
    }
  }
}

/**
 * Takes into an open form what others have saved since: `before` is what it was opened with, or has taken in last. What
 * has been filled in here stays, unless they have changed the same. Answers false, and changes nothing, where the fields
 * themselves are others by now: such a form has to be opened anew.
 */
export function takeChanges(form: OpenForm, before: Saved, after: Saved): boolean {
  const [former, saved] = [before, after].map(controlsIn);
  const codes = [...new Set([...former.keys(), ...saved.keys()])];
  if (codes.some(code => !form.cell(code) && former.has(code) !== saved.has(code))) return false;

  // Each who decides has an opinion of his own.
  const isOwn = (code: string) => {
    const control = saved.get(code);
    return !!control && isOpinion(control) && viewOf(form, code).isEditable;
  };
  // Amounts in words are worked out anew: the amounts may become neither those here nor theirs.
  const words = new Set(codes.flatMap(code => wordsOf(form, code)));
  const isChanged = (code: string) =>
    !isSameValue(former.get(code), saved.get(code)) && !isOwn(code) && !words.has(code);
  const taken = new Set(codes.filter(isChanged));
  for (const code of taken) {
    if (isSameValue(form.control(code), saved.get(code))) continue;
    for (const follower of followersOf(form, code)) taken.add(follower);
  }
  // What was chosen anew only here stays, and so does what follows it.
  const isChosenHere = (code: string) =>
    !taken.has(code) && !isSameValue(form.control(code), former.get(code));
  const kept = new Set(codes.filter(isChosenHere));
  for (const code of kept) {
    for (const follower of followersOf(form, code)) {
      kept.add(follower);
      taken.delete(follower);
    }
  }
  const patches = [...taken].flatMap(code => {
    const control = saved.get(code);
    if (!control) return [];
    const Value = holdsFiles(control)
      ? filesIn(form.control(code), former.get(code), control)
      : control.Value;
    return { code, Value, HidValue: control.HidValue };
  });
  form.together(() => {
    takeRows(form, former, saved);
    settle(form, patches);
    // Their totals lack what has been filled in here.
    for (const code of taken) {
      const totals = form.control(code) ? totalsAfter(form, code) : subTotal(form, form.columnOf(code));
      settle(form, totals);
    }
  });
  return true;
}
