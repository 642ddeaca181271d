import type { AttachFile } from './services';

/** An entry of the file library. */
export interface FileManageItem {
  ID: number;
  Name: string;
  FileFlag: FileFlag;
  /** Either lets the user open a folder. */
  IsControl?: boolean;
  IsLook?: boolean;
  Attachs?: AttachFile[];
  AttachCount?: number;
  /** Bytes. */
  FileSize?: number;
  Inputer?: string;
  InputTime?: string;
}

export enum FileFlag {
  /** A folder. */
  PaperFile,
  Papers,
  SystemFile,
  ShareFile,
  PaperFileName = '共享文件',
  SystemFileName = '规章制度',
}

/** The models of the file library. */
export enum FileNamespace {
  filesmanage = 'filesmanage',
  filessubpage = 'filessubpage',
  filespreview = 'filespreview',
}

/** What the server can draw as pages. */
const previewExts = 'doc docx wps xls xlsx ppt pptx jpg gif png bmp pdf'.split(' ');
/** What the web view shows by itself. */
const directViewExts = ['jpeg'];

const extOf = (path: string) => /\.([^.]*)$/.exec(path)?.[1].toLowerCase() ?? '';
export const isConverted = (path: string): boolean => previewExts.includes(extOf(path));
export const isDirect = (path: string): boolean => directViewExts.includes(extOf(path));

export function fileSizeText(bytes?: number): string {
  if (bytes === undefined) return '';
  const kilobytes = (bytes / 1024).toFixed(2);
  return Math.trunc(Number(kilobytes)) > 1024 ? `${(bytes / 1024 ** 2).toFixed(2)}M` : `${kilobytes}K`;
}
