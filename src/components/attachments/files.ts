import type { AttachFile } from '@/api/files/services';
import { resolveImageUrl } from '@/framework/utils/addresses';

/** The record that files belong to, and their category within it. */
export interface FileBinding {
  /** The binding table, such as "TQWorkOrder". */
  tableName?: string;
  /** The record, when there is one already. The page's `loadAttach` and `saveAttach` name it otherwise. */
  tableId?: number;
  customType?: number;
  /** Tells whether a file belongs here, where several fields share a category. */
  owns?: (id: number) => boolean;
}

/** A file as the attachment components show it: one that the server has listed, or one that the user has picked. */
export interface ShownFile extends Partial<AttachFile> {
  id: number | string;
  name: string;
  ext: string;
  formatSize: string;
  /** Where the server has it. */
  url?: string;
  /** What the user has picked, and a small picture of it. */
  file?: File;
  thumb?: string;
  /** How much of it has gone up, up to 100, while it is on its way. */
  percentage?: number;
  /** It could not be sent, and why. */
  isError?: boolean;
  failure?: unknown;
}

export function formatSize(bytes?: number): string {
  if (bytes === undefined) return '';
  return bytes < 1024 ** 2 ? `${Math.ceil(bytes / 1024)} KB` : `${(bytes / 1024 ** 2).toFixed(1)} MB`;
}

export const listedFile = (record: AttachFile): ShownFile => ({
  ...record,
  id: record.ID,
  name: record.FileName,
  ext: record.Ext,
  formatSize: formatSize(record.FileSize),
  url: resolveImageUrl(record.Url) ?? undefined,
});
