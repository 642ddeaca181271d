import { type AttachFile, convertExtService } from '@/api/files/services';
import { callBridge, download, isSimulated } from '@/framework/bridge';
import { pathPart } from '@/framework/routing';
import { toast } from '@/framework/toast';
import { failureText } from '@/framework/toastError';
import { fileAddress, openWindow, resolveImageUrl } from '@/framework/utils/addresses';
import { device } from '@/framework/utils/device';
import { openUrlInHost } from '@/framework/utils/host';
import { busy, tellRefusal } from '../asking';
import { showAlert } from '../dialogs';

type NamedFile = Pick<AttachFile, 'ID' | 'FileName'>;

/**
 * Hands a file to the shell. A plain browser opens a window instead, which it allows only right after a tap: later on,
 * a dialog asks for another tap. Older browsers don't say how long they allow it.
 */
async function handOver(asked: Promise<unknown>, address: string, tapped = Date.now()): Promise<void> {
  if (!isSimulated(await asked)) return;
  const open = () => openWindow(address);
  const activation = navigator.userActivation as UserActivation | undefined;
  if (activation?.isActive ?? Date.now() - tapped <= 1000) open();
  else showAlert('文件已经准备好', '', [{ text: '取消' }, { text: '打开', onTap: open }]);
}

export const downloadFile = (path: string): void => tellRefusal(handOver(download(path), fileAddress(path)));

/** Opens a document in the shell's own viewer. What can't be shown there can be downloaded. */
export async function previewFileNative({ ID, FileName }: NamedFile, path: string): Promise<void> {
  const tapped = Date.now();
  try {
    const url = await busy('加载中...', convertExtService.preview(ID));
    if (!url) throw { errmsg: '文件格式不支持预览' };
    tellRefusal(handOver(callBridge('preview', JSON.stringify({ url, title: FileName })), url, tapped));
  } catch (failure) {
    const buttons = [{ text: '取消' }, { text: '下载', onTap: () => downloadFile(path) }];
    showAlert('无法预览', failureText(failure), buttons);
  }
}

/** The Android shell shows the pages that the server makes of a document; the other one takes the file itself. */
export function openInShell(file: NamedFile, path: string): void {
  if (device.versions.android) void previewFileNative(file, path);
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
  const preview = `preview/${pathPart(FilePath.replace(/\//g, '*'))}/${pathPart(FileName)}/${ID}`;
  openUrlInHost(resolveImageUrl(Url) ?? '', () =>
    device.versions.android ? goTo(preview) : downloadFile(FilePath),
  );
}
