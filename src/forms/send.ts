import {
  type ControlPermission,
  DataType,
  type FlowForm,
  type FormControl,
  type OpinionItem,
} from '@/api/flowstate/records';
import { dataTypeOf, holdsFiles } from './lookups';
import { cellCode, type OpenForm } from './OpenForm';
import { isSkipped, viewOf } from './shown';

/** Each cell has what its column may do. */
function permissionsOf(form: OpenForm): ControlPermission[] {
  const own = form.form.Permissions.filter(({ ControlCode }) => !form.cell(ControlCode));
  const cells = form.tables.flatMap(({ code, columns, rows }) =>
    rows.flatMap(row =>
      columns.flatMap(column =>
        own
          .filter(({ ControlCode }) => ControlCode === column.code)
          .map(permission => ({ ...permission, ControlCode: cellCode(code, column.code, row) })),
      ),
    ),
  );
  return [...own, ...cells];
}

/** The form as the server keeps it: all that came with it, and what has been filled in. */
export function formOf(form: OpenForm): FlowForm {
  const isChecked = (code: string) =>
    isSkipped(form, code) || (!!form.cell(code) && !form.control(code)?.ValidationRule?.length);
  form.form.Permissions = permissionsOf(form).map(permission => ({
    ...permission,
    IsChecked: isChecked(permission.ControlCode),
  }));
  return form.form;
}

export const formDataOf = (form: OpenForm): string => JSON.stringify(formOf(form));

const signatureRegion = 5;

/** Boxes for an opinion in words. Only those of the first kind also go out by themselves, as do signatures. */
export const boxRegions = [1, 2, 3];
const opinionRegions = [1, signatureRegion];

/** The region of files only names the category that they are kept under. */
export const isBox = (control: FormControl): boolean =>
  boxRegions.includes(Number(control.StorageRegion)) && !holdsFiles(control);

export const isSignature = (control: FormControl): boolean =>
  Number(control.StorageRegion) === signatureRegion && dataTypeOf(control) !== DataType.File;

/** It is written or signed by whoever decides, each for himself. */
export const isOpinion = (control: FormControl): boolean => isBox(control) || isSignature(control);

/** What has been written and signed here. */
export function opinionsOf(form: OpenForm, key: 'ControlCode' | 'ControlID'): OpinionItem[] {
  const regions = key === 'ControlCode' ? opinionRegions : [1];
  return form.form.Controls.filter(
    control =>
      isOpinion(control) &&
      regions.includes(Number(control.StorageRegion)) &&
      viewOf(form, control.ControlCode).isEditable,
  ).map(control => ({
    OpinionControlID: String(control[key]),
    SignContent: String(control.Value ?? ''),
    SignFlag: Number(control.StorageRegion) === signatureRegion ? 1 : 0,
  }));
}

/** What a form may say about the files of a field, as its maker has typed it: a number may be a text. */
interface UploadSettings {
  customType?: number;
  fileNumLimit?: number | string;
  capture?: 'camera';
  single?: boolean;
  multiple?: boolean;
}

export function uploadSettings({ DefaultHidValue }: FormControl): UploadSettings {
  try {
    return JSON.parse(DefaultHidValue || '{}') ?? {};
  } catch {
    return {};
  }
}

/** The categories that the files of the controls are kept under. They depend on the fields before them. */
export function attachCategories(form: OpenForm): Map<string, number> {
  const met = new Map<number, number>();
  return new Map(
    form.form.Controls.filter(holdsFiles).map(control => {
      const region = Number(control.StorageRegion ?? 0);
      const place = (met.get(region) ?? 0) + 1;
      met.set(region, place);
      const category = form.policy.category === 'region' ? region : region * place;
      return [control.ControlCode, uploadSettings(control).customType ?? category];
    }),
  );
}

const categories = new WeakMap<OpenForm, { shape: number; found: Map<string, number> }>();

/** The category of one control's files, as it is since rows last came or went. */
export function categoryOf(form: OpenForm, code: string): number | undefined {
  let known = categories.get(form);
  if (known?.shape !== form.shape) {
    known = { shape: form.shape, found: attachCategories(form) };
    categories.set(form, known);
  }
  return known.found.get(code);
}
