import { flowProcessService } from '@/api/approvals/services';
import { attachService, pictureService } from '@/api/files/services';
import { stateFlowProcessService } from '@/api/flowstate/services';
import { isRefusal } from '@/framework/http/failures';
import { quiet } from '@/framework/utils/quiet';
import { showAlert } from '../dialogs';
import { storeFace } from '../faces';
import { AttachProvider } from './AttachProvider';
import { untilSignOut } from './keepTrying';
import { dropFiles, type KeptFile } from './keptFiles';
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

/** Where a request stands. The two kinds of requests keep their files under tables of their own. */
const nodeOf = async ({ tableName }: KeptFile, id: number): Promise<number> =>
  tableName === 'TQFlowProject'
    ? (await flowProcessService.getProject({ ProjectID: id })).Project.CurNodeID
    : (await stateFlowProcessService.getState({ StateID: id })).State.CurNodeID;

/** Whether a record came in, though its answer never reached the client; undefined when there is no way to tell. */
async function hasArrived(file: KeptFile): Promise<boolean | undefined> {
  const { awaits } = file;
  if (!awaits) return true;
  if (awaits === 'record') return undefined;
  try {
    return (await untilSignOut(() => nodeOf(file, awaits.ID))) !== awaits.CurNodeID;
  } catch (failure) {
    if (isRefusal(failure)) return undefined;
    throw failure;
  }
}

/** Sends what belongs together to its record. */
async function send(files: KeptFile[]): Promise<string | undefined> {
  const [first] = files;
  if (first.face) {
    void storeFace(first);
    return undefined;
  }
  const { awaits } = first;
  // A request that stays where it is was there before: only what was written in it may be missing.
  const isOld = typeof awaits === 'object' && awaits.CurNodeID === undefined;
  const isThere = isOld || (await hasArrived(first));
  if (isThere) {
    bind(files);
    return isOld ? '提交可能已经成功，请查看记录。' : undefined;
  }
  dropFiles(files);
  return isThere === false
    ? '表单没有送到服务器，请重新填写。'
    : `提交可能已经成功，但 ${files.length} 个照片或附件没有保存，请查看记录。`;
}

/** Sends files that the device has kept to their records, and tells of those that can't be sent. */
export async function resume(files: readonly KeptFile[]): Promise<void> {
  const uids = [...new Set(files.map(({ uid }) => uid))];
  const sending = uids.map(uid => send(files.filter(file => file.uid === uid)));
  const outcomes = await Promise.allSettled(sending);
  const told = new Set(outcomes.flatMap(outcome => (outcome.status === 'fulfilled' && outcome.value) || []));
  if (told.size) showAlert('上次提交没有得到答复', [...told].join('\n'), [{ text: '知道了' }], document.body);
}
