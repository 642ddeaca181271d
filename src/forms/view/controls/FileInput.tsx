/*
 * Draws the documents of a field inside an uploader, as a list to edit or, for readers whose
 * policy tells uploaders, as records of who brought what. `useFilesOf` ties the uploader to the
 * form, so that the field's value follows its files.
 */
import { AttachFileList } from '@/components/attachments/AttachFileList';
import { AttachUploadButton } from '@/components/attachments/AttachUploadButton';
import { AttachUploader } from '@/components/attachments/AttachUploader';
import { categoryOf } from '../../send';
import { useReading } from '../useForm';
import type { ControlProps } from './ControlProps';
import { FileRecords } from './FileRecords';
import { FilesRow } from './rows';
import { useFilesOf } from './useFilesOf';

/** The documents of a field. */
export function FileInput({ form, code, view, row }: ControlProps) {
  const customType = useReading(form, () => categoryOf(form, code));
  const { uploader, owns } = useFilesOf<AttachUploader>(form, code);
  const readonly = !view.isEditable;
  // The uploader is there for readers too: the effect in `useFilesOf` takes `uploader.current` for
  // granted.
  return (
    <AttachUploader
      ref={uploader}
      id={code}
      tableName={form.policy.fileTable}
      {...{ customType, readonly, owns }}
    >
      {readonly && form.policy.tellsUploaders ? (
        <FileRecords title={row.title || '附件'} />
      ) : (
        <FilesRow form={form} row={row} extra={<AttachUploadButton />}>
          <AttachFileList readonly={readonly} canPreview />
        </FilesRow>
      )}
    </AttachUploader>
  );
}
