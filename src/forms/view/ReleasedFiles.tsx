import { AttachUploader } from '@/components/attachments/AttachUploader';
import type { OpenForm } from '../OpenForm';

/** The files of deleted rows leave the record when the others are saved: another row may have their category by then. */
export class ReleasedFiles extends AttachUploader<{ form: OpenForm }> {
  override async load(): Promise<void> {}

  override save(id?: number | string): Promise<void> {
    this.getAttachProvider().delFileIDs.push(...this.props.form.releasedIDs.splice(0));
    return super.save(id);
  }
}
