/*
 * Lists the files of the surrounding uploader for reading, each with its uploader and upload time.
 * The provider comes from the page context, `useFiles` reads its files, and a tap on a name opens
 * that file.
 */
import { useContext } from 'react';
import { FileMark } from '@/components/attachments/AttachFileList';
import type { ShownFile } from '@/components/attachments/files';
import { LoadFailed } from '@/components/attachments/LoadFailed';
import { openRecordFile } from '@/components/attachments/openAttachment';
import { useFiles } from '@/components/attachments/useFiles';
import { FormBlock } from '@/components/FormRow';
import { PageContext } from '@/framework/PageContext';
import { formatDateTime } from '@/framework/utils/dates';

/** The documents of the `AttachUploader` around it, with who has brought them and when. */
export function FileRecords({ title }: { title: string }) {
  const { getAttachProvider, goTo } = useContext(PageContext);
  // Must stand inside an uploader that offers `getAttachProvider`; without one this call throws.
  const provider = getAttachProvider!();
  const files = useFiles(provider);
  // The assertions count on files that already have an ID and a URL. Where the context has no
  // `goTo`, a path handed to the callback is dropped.
  const open = ({ ID, name, Url, FilePath }: ShownFile) =>
    openRecordFile({ ID: ID!, FileName: name, Url: Url!, FilePath }, path => goTo?.(path));
  // The count waits for `isLoaded`, or a list still on its way would read as no files. With two
  // files loaded, the title 附件 becomes 附件（2）.
  return (
    <FormBlock title={provider.isLoaded ? `${title}（${files.length}）` : title}>
      <div className="attach-files">
        <LoadFailed provider={provider} />
        {files.map(file => (
          <div key={file.id} className="attach-file">
            <FileMark ext={file.ext} />
            <button type="button" className="no-notice" onClick={() => open(file)}>
              {file.name}
              <small>上传者：{file.Inputer}</small>
              <small>上传时间：{formatDateTime(file.InputTime)}</small>
            </button>
          </div>
        ))}
      </div>
    </FormBlock>
  );
}
