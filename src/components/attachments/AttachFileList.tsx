import fileText from '@tabler/icons/outline/file-text.svg?raw';
import cross from '@tabler/icons/outline/x.svg?raw';
import { type ReactNode, useContext } from 'react';
import { Icon } from '@/framework/frame/Icon';
import { PageContext } from '@/framework/PageContext';
import { failureText } from '@/framework/toastError';
import { openWindow, resolveImageUrl } from '@/framework/utils/addresses';
import { AttachUploader } from './AttachUploader';
import type { FileBinding, ShownFile } from './files';
import { LoadFailed } from './LoadFailed';
import { openInShell } from './openAttachment';
import { Thumb } from './Thumb';
import { useFiles } from './useFiles';
import './attachments.css';

interface AttachFileListProps extends FileBinding {
  readonly?: boolean;
  /**
   * What a tap on a file does: true opens it in the shell's viewer, false nothing. When it is left out,
   * the file opens in a window of its own.
   */
  canPreview?: boolean;
  /** Opens the address of a file in place of that. */
  openfileurl?: (address: string) => void;
}

type Content = (file: ShownFile, open: () => void) => ReactNode;

function openFile(file: ShownFile, { canPreview, openfileurl }: AttachFileListProps): void {
  const address = resolveImageUrl(file.Url);
  if (canPreview === false || !address) return;
  if (openfileurl) openfileurl(address);
  else if (!canPreview) openWindow(address);
  else openInShell({ ID: file.ID!, FileName: file.name }, file.Url!);
}

/** A document and its kind. */
export const FileMark = ({ ext }: { ext: string }) => (
  <span className="type-box">
    <Icon name="dingdan" svg={fileText} className="size-16" />
    {ext}
  </span>
);

const asDocument: Content = (file, open) => (
  <>
    <FileMark ext={file.ext} />
    <button type="button" className="no-notice" onClick={open}>
      {file.name}
      {file.isError && <span className="fault">{failureText(file.failure)}</span>}
    </button>
  </>
);

const asPicture: Content = (file, open) => (
  <button type="button" className="thumb" onClick={open}>
    <Thumb file={file} />
  </button>
);

function Files({ content, ...props }: AttachFileListProps & { content: Content }) {
  const provider = useContext(PageContext).getAttachProvider!();
  const files = useFiles(provider);
  return (
    <div className="attach-files">
      <LoadFailed provider={provider} />
      {files.map(file => (
        <div key={file.id} className={file.isError ? 'attach-file error' : 'attach-file'}>
          {content(file, () => openFile(file, props))}
          {file.isError ? (
            <button type="button" className="link" onClick={() => provider.retry(file)}>
              重试
            </button>
          ) : (
            <span className="soft">{file.formatSize}</span>
          )}
          {!props.readonly && (
            <button
              type="button"
              className="attach-remove"
              aria-label={`删除 ${file.name}`}
              onClick={() => provider.delFile(file)}
            >
              <Icon name="shanchu" svg={cross} />
            </button>
          )}
          {file.percentage !== undefined && (
            <div className="progress">
              <div className="progress-bar" style={{ width: `${file.percentage}%` }} />
            </div>
          )}
        </div>
      ))}
    </div>
  );
}

/** A list that stands in no `AttachUploader` gets one of its own. */
const listOf = (content: Content) =>
  function AttachFiles(props: AttachFileListProps) {
    const page = useContext(PageContext);
    const files = <Files {...props} content={content} />;
    if (page.getAttachProvider) return files;
    const { tableName, tableId, customType } = props;
    return (
      <AttachUploader {...{ tableName, tableId, customType }} readonly>
        {files}
      </AttachUploader>
    );
  };

/** The documents of a record: their names and sizes, how far each upload is, and a way to open and to remove them. */
export const AttachFileList = listOf(asDocument);

/** The pictures of a record, small, with how far each upload is, and a way to open and to remove them. */
export const AttachThumbList = listOf(asPicture);
