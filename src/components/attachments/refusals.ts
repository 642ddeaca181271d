import type { ShownFile } from './files';

export interface AttachLimits {
  /** The admitted types, as a file input names them: "image/*,.pdf". */
  accept?: string;
  fileNumLimit: number;
  /** Bytes of all picked files together. */
  fileSizeLimit: number;
  /** Bytes of one file. */
  fileSingleSizeLimit: number;
}

export const defaultLimits: AttachLimits = {
  fileNumLimit: 120,
  fileSizeLimit: 80 * 1024 ** 2,
  fileSingleSizeLimit: 12 * 1024 ** 2,
};

/** Some phones name no type for pictures that the browser can't show. */
const pictureName = /\.(jpe?g|png|gif|webp|bmp|hei[cf])$/i;

function isAdmitted({ name, type }: File, accept: string): boolean {
  return accept.split(',').some(entry => {
    const wanted = entry.trim().toLowerCase();
    if (wanted.startsWith('.')) return name.toLowerCase().endsWith(wanted);
    if (wanted === 'image/*' && !type) return pictureName.test(name);
    return wanted.endsWith('/*') ? type.startsWith(wanted.slice(0, -1)) : type === wanted;
  });
}

const isSameFile = (one: File, other?: File) =>
  one.name === other?.name && one.size === other.size && one.lastModified === other.lastModified;

/** Why a file can't join those on show; nothing when it can. */
export function refusalOf(
  file: File,
  present: readonly ShownFile[],
  limits: AttachLimits,
): string | undefined {
  const picked = present.flatMap(other => other.file ?? []);
  const total = picked.reduce((sum, { size }) => sum + size, file.size);
  if (present.length >= limits.fileNumLimit) return '文件数量超过限制！';
  if (file.size > limits.fileSingleSizeLimit || total > limits.fileSizeLimit) return '文件大小超过限制！';
  if (limits.accept && !isAdmitted(file, limits.accept)) return '文件类型错误！';
  if (!file.size) return '文件是空的，请重新选择！';
  if (picked.some(other => isSameFile(file, other))) return '该文件已经存在！';
  return undefined;
}
