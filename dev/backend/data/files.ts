import { readFileSync } from 'node:fs';

export interface StoredFile {
  ID: number;
  FileName: string;
  FileSize: number;
  FileType: string;
  Ext: string;
  Url: string;
  FilePath: string;
  FileUsage?: string;
  /** The record that the file is bound to; a file that was only uploaded has none. */
  BindTableName?: string;
  BindTableID?: number;
  CustomType?: number;
  Inputer?: string;
  InputTime?: string;
  content: Uint8Array | string;
}

/** A drawing that stands for a photo. */
export const drawing = (title: string, tint = '#cfd9ea'): string => `<svg
  xmlns="http://www.w3.org/2000/svg" viewBox="0 0 320 240" width="1280" height="960">
  <rect width="320" height="240" fill="${tint}"/>
  <path d="M0 190h320v50H0z" fill="#1a2233" fill-opacity=".12"/>
  <path d="M70 190V70h90v120zM170 190v-85h80v85z" fill="#fff"/>
  <path d="M84 86h18v16H84zM128 86h18v16h-18zM84 120h18v16H84zM184 122h16v14h-16zM220 122h16v14h-16z" fill="#a9bbe0"/>
  <path d="M128 120h18v16h-18z" fill="#ffc93c"/>
  <text x="160" y="222" font-size="18" text-anchor="middle" font-family="sans-serif" fill="#1a2233">${title}</text>
</svg>`;

type Place = [BindTableName: string, BindTableID: number, CustomType?: number];

let lastID = 800_000;

export function newFile(FileName: string, FileType: string, content: Uint8Array | string): StoredFile {
  const ID = ++lastID;
  const Ext = /\.(\w+)$/.exec(FileName)?.[1].toLowerCase() ?? '';
  const Url = `~/File/Store/Get/${ID}${Ext && `.${Ext}`}`;
  const FileSize = typeof content === 'string' ? Buffer.byteLength(content) : content.length;
  return { ID, FileName, FileSize, FileType, Ext, Url, FilePath: Url, content };
}

/** One of the pictures that lie beside the sample data. */
export const picture = (name: string): StoredFile =>
  newFile(`${name}.svg`, 'image/svg+xml', readFileSync(`dev/backend/pictures/${name}.svg`, 'utf8'));

export const bind = (file: StoredFile, [BindTableName, BindTableID, CustomType = 0]: Place): StoredFile =>
  Object.assign(file, { BindTableName, BindTableID, CustomType });

/** A picture of a record, for the samples. */
export const samplePicture = (title: string, place: Place, tint?: string): StoredFile =>
  bind(newFile(`${title}.svg`, 'image/svg+xml', drawing(title, tint)), place);

/** A document of a record, for the samples. */
export const sampleDocument = (title: string, place: Place, text = title): StoredFile =>
  bind(newFile(`${title}.txt`, 'text/plain; charset=utf-8', text), place);

export const files = (): StoredFile[] => [
  samplePicture('报修现场', ['GalleryRecord', 1, 1]),
  samplePicture('空调面板', ['GalleryRecord', 1, 1], '#d9d2c5'),
  sampleDocument('空调维保记录 2026年第三季度（含滤网更换与冷媒压力检测）', ['GalleryRecord', 1, 2]),
];
