import { FileNamespace } from '@/api/files/records';
import { defineModel } from '@/framework/defineModel';
import { type FileListState, fileList } from './fileList';

/**
 * A list of this model's own, so that opening a folder leaves the top list as it was.
 */
const list = fileList();

/** A folder. */
export const filessubpage = defineModel<FileListState>(FileNamespace.filessubpage)(
  { getFilesAction: list.load },
  list.reducers,
);
