import { formatDate } from '../../framework/utils/dates.ts';

/** The server tells uploads of one kind apart by the time in their names. */
const timedName = (prefix: string, { name }: File): string =>
  prefix + formatDate(new Date(), 'yyyyMMddhhmmss') + (/\.\w+$/.exec(name)?.[0] ?? '');

type Fields = Record<string, unknown>;

function appendFile(form: FormData, field: string, file: File): void {
  const name = timedName(field, file);
  form.append('name', name);
  form.append(field, file, name);
}

function appendFields(form: FormData, fields: Fields): void {
  for (const [name, value] of Object.entries(fields)) form.append(name, String(value ?? null));
}

/** The picture of a business card, to be read by the server. */
export function cardImageFormData(picture: File): FormData {
  const form = new FormData();
  appendFile(form, 'Sourceimage', picture);
  return form;
}

/** A recording with fields before and after it. Without fields it is only turned into text. */
export function voiceForm(recording: File, before: Fields = {}, after: Fields = {}): FormData {
  const form = new FormData();
  appendFields(form, before);
  appendFile(form, 'SourceVideo', recording);
  appendFields(form, after);
  return form;
}
