import { attachService, pictureService } from '@/api/files/services';
import { quiet } from '@/framework/utils/quiet';
import { AttachProvider } from './AttachProvider';
import type { KeptFile } from './keptFiles';
import { defaultLimits } from './refusals';

const noEvents = { uploadSuccess: () => {}, allEnded: () => {} };

/** Sends files that the device has kept, and binds them to their records. */
export function resume(files: readonly KeptFile[]): void {
  for (const uid of new Set(files.map(file => file.uid))) {
    const kept = files.filter(file => file.uid === uid).sort((one, other) => one.place - other.place);
    const [{ tableName, tableId, customType, reencode, isPicture }] = kept;
    const options = { ...defaultLimits, tableName, tableId, customType, reencode, uid, multiple: true };
    const provider = new AttachProvider(options, isPicture ? pictureService : attachService, noEvents);
    provider.restore(kept);
    provider.leave();
    void quiet(provider.saveAttach());
  }
}
