import type { FormControl } from '@/api/flowstate/records';
import { hasEntry } from './choices';
import { dataTypeOf } from './lookups';
import type { OpenForm } from './OpenForm';
import { categoryOf } from './send';

/** The files that a field has on show, and those that the user has removed. */
interface FieldFiles {
  files: readonly { ID?: number }[];
  addFileIDs: readonly number[];
  delFileIDs: readonly number[];
}

/** Keeps the IDs of a field's files as its value, from the first change on. Those that have not been listed yet stay. */
export function takeFiles(form: OpenForm, code: string, { files, addFileIDs, delFileIDs }: FieldFiles): void {
  const kept = String(form.control(code)?.Value || '')
    .split(',')
    .map(Number);
  const shown = files.map(({ ID }) => ID);
  const ids = [...new Set([...kept, ...shown])].filter(
    (id): id is number => !!id && !delFileIDs.includes(id),
  );
  form.fileIDs.set(code, ids);
  for (const id of delFileIDs) form.removedIDs.set(id, code);
  if (addFileIDs.length || delFileIDs.length) form.write({ code, Value: ids.join() });
}

/**
 * Whether a file is one of this field's: several fields may share a category, and then their values tell them apart.
 * A file that no field names stands in the first one of each kind.
 */
export function ownsFile(form: OpenForm, code: string, id: number): boolean {
  if (form.removedIDs.has(id)) return false;
  const category = categoryOf(form, code);
  if (category === undefined) return true;
  const kind = dataTypeOf(form.control(code));
  const fields = form.form.Controls.filter(
    ({ ControlCode: other }) => categoryOf(form, other) === category && !form.isColumn(other),
  );
  const alike = fields.filter(field => dataTypeOf(field) === kind);
  const isNamedIn = ({ Value }: FormControl) => hasEntry(Value, id);
  const owner = alike.find(isNamedIn);
  if (owner) return owner.ControlCode === code;
  // Where pictures have no fields of their own, they stand among the documents.
  if (form.policy.isRich && fields.some(isNamedIn)) return false;
  // A new row has the category of one that was there when the form opened, and has its files on show still, or is gone.
  const isOfOther = [...form.fileIDs].some(
    ([other, ids]) => ids.includes(id) && categoryOf(form, other) !== category,
  );
  return alike[0]?.ControlCode === code && !isOfOther;
}
