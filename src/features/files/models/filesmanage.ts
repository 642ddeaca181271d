/*
 * Keeps the top folder's list under its own namespace, apart from the list of a subfolder.
 */
import { FileNamespace } from '@/api/files/records';
import { defineModel } from '@/framework/defineModel';
import { type FileListState, fileList } from './fileList';

const list = fileList();

/** The top of the library. */
export const filesmanage = defineModel<FileListState>(FileNamespace.filesmanage)(
  { getFilesAction: list.load },
  list.reducers,
);
