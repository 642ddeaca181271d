import { currentUser } from '@/api/account/currentUser';
import type { FileFlag, FileManageItem } from '@/api/files/records';
import { fileManageService } from '@/api/files/services';
import { type ListState, pagedList } from '@/framework/pagedList';

export interface FileListState extends ListState<FileManageItem> {
  /** Only folders or only files. */
  FileFlag?: FileFlag;
  /** The file whose attachments are listed under it. */
  show?: number;
}

/** The content of one folder. A search finds what lies anywhere. */
export const fileList = () =>
  pagedList<FileManageItem, FileListState>(
    query =>
      fileManageService.getFileList({
        ...query,
        UnitID: currentUser.unitID,
        IsIgnoreParentID: !!query.Key,
      }),
    ['Key', 'FileFlag'],
  );
