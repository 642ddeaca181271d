import { attachService, pictureService } from '@/api/files/services';
import { quiet } from '@/framework/utils/quiet';
import { storeFace } from '../faces';
import { AttachProvider } from './AttachProvider';
import type { KeptFile } from './keptFiles';
import { defaultLimits } from './refusals';

const noEvents = { uploadSuccess: () => {}, allEnded: () => {} };

function bind(files: KeptFile[]): void {
  const [{ tableName, tableId, customType, reencode, uid, isPicture }] = files;
  const options = { ...defaultLimits, tableName, tableId, customType, reencode, uid, multiple: true };
  const provider = new AttachProvider(options, isPicture ? pictureService : attachService, noEvents);
  provider.restore(files.sort((one, other) => one.place - other.place));
  provider.leave();
  void quiet(provider.saveAttach());
}

/** Sends files that the device has kept to their records. */
export function resume(files: readonly KeptFile[]): void {
  for (const uid of new Set(files.map(file => file.uid))) {
    const together = files.filter(file => file.uid === uid);
    if (together[0].face) void storeFace(together[0]);
    else bind(together);
  }
}
