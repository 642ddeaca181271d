import type { WorkflowRecord } from '@/api/flowstate/records';
import { toast } from '@/framework/toast';
import { arePictures, type FileHolder } from '@/shared/pages/Sending';
import { faultsOf, type WithOpinions } from '../checks';
import type { OpenForm } from '../OpenForm';
import { formOf } from '../send';

const elements = new WeakMap<OpenForm, HTMLElement>();

/** Remembers the element of a form, in which faults are scrolled into view. */
export function placeForm(form: OpenForm, element: HTMLElement | null): void {
  if (element) elements.set(form, element);
}

/** A form can't go out before its files have arrived: its fields name them. */
export function hasAllFiles(files: FileHolder): boolean {
  const isUnderWay = files.attachIsInProgress();
  if (isUnderWay) toast.fail(arePictures(files) ? '图片正在上传中' : '附件上传中');
  return !isUnderWay;
}

/**
 * The request with its filled form, or nothing when it can't go out like this. Then the first fault is told and brought
 * into view; all fields that fail say why until they are changed.
 */
export function getFormData(
  form: OpenForm,
  files: FileHolder,
  withOpinions?: WithOpinions,
): WorkflowRecord | undefined {
  if (!hasAllFiles(files)) return undefined;
  const faults = faultsOf(form, withOpinions);
  form.setFaults(new Map(faults.map(({ code, message }) => [code, message])));
  if (faults.length) {
    toast.fail(faults[0].message, 1);
    requestAnimationFrame(() =>
      elements.get(form)?.querySelector('.failed')?.scrollIntoView({ behavior: 'smooth', block: 'center' }),
    );
    return undefined;
  }
  formOf(form);
  return form.record;
}
