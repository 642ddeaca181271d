import infoCircle from '@tabler/icons/outline/info-circle.svg?raw';
import type { ReactNode } from 'react';
import { attachService } from '@/api/files/services';
import type { FaceCheckAnswer, FaceCheckQuery } from '@/api/home/records';
import { processCenterService } from '@/api/home/services';
import { onSignOut } from '@/framework/application';
import { callBridge, hasShell } from '@/framework/bridge';
import { Icon } from '@/framework/frame/Icon';
import { toast } from '@/framework/toast';
import { toastError } from '@/framework/toastError';
import { readAsDataUrl } from '@/framework/utils/dataUrls';
import { withBase64Prefix } from '@/framework/utils/texts';
import { busy } from './asking';
import { keepTrying } from './attachments/keepTrying';
import { dropFiles, type KeptFile, keepFile } from './attachments/keptFiles';

/** The user waits so long for a photo to be stored. */
const patience = 5000;

/** Has the shell take a face photo. */
export async function collectFace(): Promise<string | undefined> {
  if (!hasShell()) throw { errmsg: '请在手机 App 中拍摄人脸照片' };
  return withBase64Prefix(await callBridge<string>('faceCollection'));
}

/** Whether the server accepted a photo, telling the user if not; undefined when it could not be asked. */
async function isAccepted(check: Promise<FaceCheckAnswer>, refusal: (reason: string) => string) {
  try {
    const { code, message } = await check;
    if (code === 200) return true;
    toast.fail(refusal(message ? `（${message}）` : ''));
    return false;
  } catch (failure) {
    toastError(failure);
    return undefined;
  }
}

const sendFace = (photo: string, fields?: Partial<FaceCheckQuery>) =>
  processCenterService.faceCheck({
    ExtendName: '.jpg',
    Base64Str: photo.split('base64,')[1],
    ...fields,
  });

export async function checkFace(photo?: string): Promise<boolean | undefined> {
  if (!photo) return false;
  return isAccepted(busy('验证中...', sendFace(photo)), reason => `人脸验证失败，请重新上传${reason}`);
}

/** Stores a face photo that the device keeps until then, however long it takes; answers whether it was accepted. */
export async function storeFace(kept: Omit<KeptFile, 'owner'>): Promise<boolean | undefined> {
  const { face, tableId, tableName, customType } = kept;
  const stopping = new AbortController();
  const forget = onSignOut(() => stopping.abort());
  const send = () => sendFace(face!, { TableID: tableId, TableName: tableName, CustomType: customType });
  const sending = keepTrying(send, stopping.signal, () => false)
    .finally(forget)
    // A sign-out leaves it to the next sign-in of its owner.
    .catch(failure => (stopping.signal.aborted ? new Promise<never>(() => {}) : Promise.reject(failure)));
  const answer = await isAccepted(sending, reason => `保存人脸失败${reason}`);
  if (answer !== undefined) dropFiles([kept]);
  return answer;
}

/** Stores a face photo for a record. When that takes its time, it goes on in the background, even after an unmount. */
export async function saveFace(
  face: string,
  tableId: number,
  tableName = 'TQFlowState',
  customType = 0,
): Promise<boolean | 'underWay' | undefined> {
  const id = attachService.guid();
  const facts = { id, uid: id, place: 0, isPicture: true, reencode: false, replaces: [] };
  const photo = { ...facts, face, tableId, tableName, customType };
  const isKept = keepFile(photo);
  const tooLong = new Promise(resolve => setTimeout(resolve, patience));
  const stored = storeFace(photo);
  return Promise.race([stored, tooLong.then(async () => ((await isKept) ? 'underWay' : stored))]);
}

/** Checks a picture that was just picked. One that came from the server has no file, and passes. */
export async function checkFaceFile(entry?: { file?: File; url?: string }): Promise<boolean | undefined> {
  const { file, url } = entry ?? {};
  if (!file) return true;
  const ExtendName = `.${file.name.split('.').pop()}`;
  const send = async () => sendFace(url ?? (await readAsDataUrl(file)), { ExtendName });
  return isAccepted(busy('验证中...', send()), () => '人脸验证失败，请重新上传');
}

export const faceRequirements = (): ReactNode => (
  <div className="orange1 size-14">
    <div>人脸照片要求：</div>
    <div>1、人脸正对镜头；</div>
    <div>2、人脸无遮挡，不要戴墨镜、口罩等；</div>
    <div>3、光照条件要求良好，避免出现强光，背光或光线较暗的情况；</div>
    <div>4、尽量避免杂乱的背景。</div>
  </div>
);

/** Says why a stored face photo is not valid. */
export function picValidRemark(record?: { IsValidPic?: number; PicValidRemark?: string }): ReactNode {
  if (record?.IsValidPic !== -1) return null;
  return (
    <div className="orange1 size-14">
      <Icon svg={infoCircle} /> {record.PicValidRemark}
    </div>
  );
}
