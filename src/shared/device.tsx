import infoCircle from '@tabler/icons/outline/info-circle.svg?raw';
import type { ReactNode } from 'react';
import { callBridge, download, isSimulated } from '@/framework/bridge';
import { Glyph } from '@/framework/components/Glyph';
import { loadMapService } from '@/framework/mapService';
import { toast } from '@/framework/toast';
import { readAsDataUrl } from '@/framework/utils/dataUrls';
import { device } from '@/framework/utils/device';
import type { FaceCheckAnswer, FaceCheckQuery } from '@/home/records';
import { processCenterService } from '@/home/services';
import { type AttachFile, convertExtService } from './attachments/services';
import { busy, confirmDialog, sleep, toastError, withBase64Prefix } from './helpers';

// ---- Face photos ----

/** Has the shell take a face photo. */
export async function collectFace(): Promise<string | undefined> {
  const photo = await callBridge<string>('faceCollection');
  if (!isSimulated(photo)) return withBase64Prefix(photo);
  toast.fail('模拟手机环境');
  return (await import('./sample-face.jpg?inline')).default;
}

/** Whether the server accepted a photo, telling the user if not. Nothing comes back when it could not be asked. */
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

/** Stores a face photo for a record. */
export const saveFace = (
  photo: string,
  tableId: number,
  tableName = 'TQFlowState',
  customType = 0,
): Promise<boolean | undefined> =>
  isAccepted(
    sendFace(photo, { TableID: tableId, TableName: tableName, CustomType: customType }),
    reason => `保存人脸失败${reason}`,
  );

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
      <Glyph svg={infoCircle} /> {record.PicValidRemark}
    </div>
  );
}

// ---- Cache and files ----

/** Cleaning takes less: a shell that is silent for so long has no answer to give. */
const cleaningTimeout = 30_000;

export function confirmClearCache(): void {
  confirmDialog({
    text: '确认清理缓存？',
    onOk: async () => {
      try {
        await busy('清理中...', callBridge('cleanCache', undefined, { timeout: cleaningTimeout }));
        toast.success('清理成功');
      } catch (failure) {
        toastError(failure ?? '缓存没有清理，请稍后再试');
      }
    },
  });
}

/** The shell may open a file without ever saying so; only its refusal is news. */
export const tellRefusal = (answer: Promise<unknown>): void => {
  answer.catch(refusal => refusal && toastError(refusal));
};

/** Opens a document in the shell's own viewer. */
export async function previewFileNative({ ID, FileName }: AttachFile): Promise<void> {
  try {
    const url = await busy('加载中...', convertExtService.preview(ID));
    tellRefusal(callBridge('preview', JSON.stringify({ url, title: FileName })));
  } catch (failure) {
    toastError(failure);
  }
}

/** Opens an attachment the way the device can. */
export function openAttachment(file: AttachFile): void {
  if (file.FileType?.includes('video')) toast.fail('暂不支持视频预览');
  else if (device.versions.android) void previewFileNative(file);
  else tellRefusal(download(file.FilePath || file.Url));
}

// ---- Position ----

export interface GeoPosition {
  lng?: number;
  lat?: number;
  address?: string;
}

async function locate(): Promise<GeoPosition> {
  const { Geolocation } = await loadMapService('AMap.Geolocation');
  const locator = new Geolocation({ enableHighAccuracy: true, timeout: 1000 });
  return new Promise((resolve, reject) =>
    locator.getCurrentPosition((status: string, answer: any) => {
      if (status !== 'complete') return reject({ errmsg: answer?.message });
      const { position, formattedAddress } = answer;
      return resolve({ lng: position.lng, lat: position.lat, address: formattedAddress });
    }),
  );
}

/** The user may first have to allow it, but a map service that has not loaded by then won't answer at all. */
const locatingTimeout = 20_000;

/** Where the phone is. When that can't be told, the user learns why and the record is empty. */
export async function getGeoPosition(): Promise<GeoPosition> {
  let reason: string | undefined;
  try {
    const position = await Promise.race([locate(), sleep(locatingTimeout)]);
    if (position) return position;
  } catch (failure) {
    reason = (failure as { errmsg?: string }).errmsg;
  }
  toast.fail(reason || '没有取得当前位置，请稍后再试');
  return {};
}

// ---- Clipboard, fingerprint and instant messages ----

export const copyText = (text: string) => callBridge('clipboard', text);

export const fingerprintSetting = { isFingerprint: 0 };
export const readFingerprint = () => callBridge('fingerPrint');
export const isFingerprint = () => callBridge('isFingerprint');
export const setFingerprintState = (state: unknown) => callBridge('setFingerPrintState', state);
export const setFingerprintData = (data: object) => callBridge('setFingerPrintData', JSON.stringify(data));

export const getJMessage = () => callBridge('getJMessage');
export const jMessageLogout = () => callBridge('jMessageLogout');
export const jMessageConversation = (data: unknown) => callBridge('jMessageConversation', data);
export const jMessageSendToUsername = (data: unknown) => callBridge('jMessageSendToUsername', data);
