import { type AttachFile, convertExtService } from '@/api/files/services';
import { callBridge, download, isSimulated } from '@/framework/bridge';
import { pathPart } from '@/framework/routing';
import { toast } from '@/framework/toast';
import { toastError } from '@/framework/toastError';
import { fileAddress, openWindow, resolveImageUrl } from '@/framework/utils/addresses';
import { device } from '@/framework/utils/device';
import { openUrlInHost } from '@/framework/utils/host';
import { busy, tellRefusal } from '../asking';

type NamedFile = Pick<AttachFile, 'ID' | 'FileName'>;

/** What the shell does with a file, a browser without one does in a window. */
async function handOver(asked: Promise<unknown>, address: string): Promise<void> {
  if (isSimulated(await asked)) openWindow(address);
}

export const downloadFile = (path: string): void => tellRefusal(handOver(download(path), fileAddress(path)));

/** Opens a document in the shell's own viewer. */
export async function previewFileNative({ ID, FileName }: NamedFile): Promise<void> {
  try {
    const url = await busy('加载中...', convertExtService.preview(ID));
    if (!url) throw { errmsg: '文件格式不支持预览' };
    tellRefusal(handOver(callBridge('preview', JSON.stringify({ url, title: FileName })), url));
  } catch (failure) {
    toastError(failure);
  }
}

/** The Android shell shows the pages that the server makes of a document; the other one takes the file itself. */
export function openInShell(file: NamedFile, path: string): void {
  if (device.versions.android) void previewFileNative(file);
  else downloadFile(path);
}

/** Opens an attachment the way the device can. */
export function openAttachment(file: AttachFile): void {
  if (file.FileType?.includes('video')) toast.fail('暂不支持视频预览');
  else openInShell(file, file.FilePath || file.Url);
}

type RecordFile = NamedFile & Pick<AttachFile, 'Url' | 'FilePath'>;

/**
 * Opens a file of a record: in a window of WeChat or DingTalk, else on Android on a page above this one, which mounts
 * `filesPreviewRoute`, and elsewhere in the shell.
 */
export function openRecordFile(
  { ID, FileName, Url, FilePath = Url }: RecordFile,
  goTo: (path: string) => void,
) {
  const preview = `preview/${pathPart(FilePath.replaceAll('/', '*'))}/${pathPart(FileName)}/${ID}`;
  openUrlInHost(resolveImageUrl(Url) ?? '', () =>
    device.versions.android ? goTo(preview) : downloadFile(FilePath),
  );
}
