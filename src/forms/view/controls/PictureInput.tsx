/*
 * Draws the pictures of a field in an image picker and turns the field's settings and validation
 * rules into the picker's limits. `useFilesOf` keeps the field's value in step with the picker's
 * files.
 */
import { AttachImagePicker } from '@/components/attachments/AttachImagePicker';
import { categoryOf, uploadSettings } from '../../send';
import { useReading } from '../useForm';
import type { ControlProps } from './ControlProps';
import { FilesRow } from './rows';
import { useFilesOf } from './useFilesOf';

/** The pictures of a field. */
export function PictureInput({ form, code, control, view, row }: ControlProps) {
  const customType = useReading(form, () => categoryOf(form, code));
  const { uploader, owns } = useFilesOf<AttachImagePicker>(form, code);
  const isOnlyOne = control.ValidationRule?.some(({ ValidationArgs }) => ValidationArgs === 'picture');
  const { fileNumLimit, capture, single, multiple } = uploadSettings(control);
  // The rule beats the setting, so a limit of 5 becomes 1. A missing limit gives NaN, which fails
  // `most > 0` just as 0 does, and the prop is then left out; "2" becomes 2.
  const most = isOnlyOne ? 1 : Number(fileNumLimit);
  return (
    <FilesRow form={form} row={row}>
      <AttachImagePicker
        ref={uploader}
        id={code}
        tableName={form.policy.fileTable}
        {...{ customType, owns }}
        readonly={!view.isEditable}
        capture={capture}
        single={single && view.isEditable}
        // Behind the one on show, those before it would go along unseen.
        multiple={!single && (multiple ?? true)}
        {...(most > 0 && { fileNumLimit: most })}
      />
    </FilesRow>
  );
}
