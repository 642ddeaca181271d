/*
 * Draws a folder or file as a row, with a file's attachments below it when open. The row keeps no
 * state: the page says whether it is open and decides what a tap does. isFolder() and mayOpen()
 * are shared with the page, so that the look of a row and the effect of its tap follow the same
 * rules.
 */
import chevronDown from '@tabler/icons/outline/chevron-down.svg?raw';
import chevronUp from '@tabler/icons/outline/chevron-up.svg?raw';
import fileText from '@tabler/icons/outline/file-text.svg?raw';
import folder from '@tabler/icons/outline/folder.svg?raw';
import { FileFlag, type FileManageItem, fileSizeText } from '@/api/files/records';
import type { AttachFile } from '@/api/files/services';
import { Tap } from '@/components/Tap';
import { Icon } from '@/framework/frame/Icon';
import { formatDate } from '@/framework/utils/dates';
import '@/components/attachments/attachments.css';
import '@/components/rows.css';
import './FileRow.css';

interface FileRowProps {
  item: FileManageItem;
  /** Its attachments are listed below it. */
  isOpen: boolean;
  /**
   * Called for a closed folder too, so that the page can say why it doesn't open.
   */
  onTap: () => void;
  onOpen: (file: AttachFile) => void;
}

export const isFolder = ({ FileFlag: flag }: FileManageItem): boolean => flag === FileFlag.PaperFile;

/**
 * Either right is enough; with both missing the folder counts as closed.
 */
export const mayOpen = ({ IsControl, IsLook }: FileManageItem): boolean => !!(IsControl || IsLook);

export function FileRow({ item, isOpen, onTap, onOpen }: FileRowProps) {
  // AttachCount gives the number in the link, shown only above 1, while Attachs gives the lines
  // below. They are separate fields, and a missing Attachs draws no lines even when the row is
  // open.
  const { Name, FileSize, Inputer, InputTime, AttachCount = 0, Attachs = [] } = item;
  // Only folders can be closed; a file without rights looks like any other.
  const isClosed = isFolder(item) && !mayOpen(item);
  // An attachment's type is the part after the slash, "pdf" for "application/pdf"; without a
  // FileType that place stays empty.
  return (
    <>
      <Tap className={isClosed ? 'adm-list-item row off' : 'adm-list-item row'} onClick={onTap}>
        <div className="adm-list-item-content">
          {isFolder(item) ? (
            <Icon svg={folder} className={isClosed ? '' : 'iconoa'} />
          ) : (
            <Icon svg={fileText} className="gray9" />
          )}
          <div className="adm-list-item-content-main">
            {Name}
            <p className="file-info">
              {!isFolder(item) && <span>{fileSizeText(FileSize)}</span>}
              <span>{Inputer}</span>
              <span>{formatDate(InputTime)}</span>
              {!isFolder(item) && AttachCount > 1 && (
                <span className="link">
                  {AttachCount}个附件
                  <Icon svg={isOpen ? chevronUp : chevronDown} />
                </span>
              )}
            </p>
          </div>
        </div>
      </Tap>
      {isOpen && (
        <div className="attach-files">
          {Attachs.map(file => (
            <Tap key={file.ID} className="attach-file" onClick={() => onOpen(file)}>
              <span className="type-box">
                <Icon svg={fileText} className="size-16" />
                <span className="ellipsis">{file.FileType?.split('/')[1]}</span>
              </span>
              <span className="no-notice">{file.FileName}</span>
              <span className="soft">{fileSizeText(file.FileSize)}</span>
            </Tap>
          ))}
        </div>
      )}
    </>
  );
}
