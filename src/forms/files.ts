import type { OpenForm } from './OpenForm';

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
  if (addFileIDs.length || delFileIDs.length) form.write({ code, Value: ids.join() });
}
