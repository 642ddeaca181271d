import { getSingleton } from '@/framework/getSingleton';
import type { HttpClient } from '@/framework/http/HttpClient';
import {
  HttpService,
  type Id,
  type PagedQuery,
  type PagedResult,
  recordAction,
} from '@/framework/http/HttpService';
import { toSearchParams } from '@/framework/utils/searchParams';
import type { FileManageItem } from './records';

/** A file that the server keeps for a record. */
export interface AttachFile {
  ID: number;
  FileName: string;
  /** Bytes. */
  FileSize: number;
  Url: string;
  Ext: string;
  FileType?: string;
  FilePath?: string;
  FileUsage?: string | string[];
  /** The category of the file within its record. */
  CustomType?: number;
  /** Who has brought it, and when. */
  Inputer?: string;
  InputTime?: string;
}

/** Binds uploaded files to their record, and releases others from it. */
export interface AttachBinding {
  BindTableName?: string;
  BindTableID?: number;
  UploadID: string;
  IsChunk: true;
  CustomType?: number;
  DeleteIDs: number[];
  AddIDs: number[];
  FileUsage: { AttachID?: number; FileUsage: string }[];
}

/** What the server answers when the last piece of a file has arrived. */
export interface UploadAnswer {
  ID: number;
  Url: string;
}

interface PictureQuery {
  BindTableName?: string;
  BindTableID?: Id;
  CustomType?: Id;
  /** The width that the server scales the picture to; 512 when none is given. */
  FileWidth?: number;
  /** Multiplies `FileWidth`. */
  width?: number;
  [more: string]: unknown;
}

const digits = (value: number) => value.toString(32);

function makeGuid(): (prefix?: string) => string {
  let count = 0;
  return (prefix = 'wu_') => {
    const random = Array.from({ length: 5 }, () => digits(Math.floor(65535 * Math.random())));
    return [prefix, digits(Date.now()), ...random, digits(count++)].join('');
  };
}

export class AttachService extends HttpService<AttachFile> {
  /** Makes an upload ID. */
  readonly guid = makeGuid();

  constructor(controllerName = 'File/Index', http?: HttpClient) {
    super(controllerName, http);
  }

  protected address(...parts: Id[]): string {
    return this.getRootUrl(this.transformUrl(this.resolveUrl(...parts)));
  }

  getSid() {
    return this.http.authProvider.getSid();
  }

  getRid() {
    return this.http.authProvider.getRid();
  }

  getUrlToken() {
    return this.http.authProvider.getUrlToken();
  }

  getToken() {
    return this.http.authProvider.getCurrentToken();
  }

  getUploadUrl(uid: string): string {
    return this.address('UploadChunk', uid);
  }

  getDownloadUrl(uid: string | undefined, file: { mark?: Id; ID?: Id }): string {
    return `${this.address('Download', file.mark ?? file.ID ?? '')}?uploadID=${uid ?? ''}&${this.getUrlToken()}`;
  }
}

export class PictureService extends AttachService {
  constructor(controllerName = 'File/Picture', http?: HttpClient) {
    super(controllerName, http);
  }

  getPictureUrls(params?: object): Promise<string[]> {
    return this.httpGetList('GetPictureUrls', { params });
  }

  /** Answers the address of a record's picture, if it has one. */
  async getPictureUrl(params?: PictureQuery): Promise<string | undefined> {
    const address = await this.httpGet<unknown>('GetPictureUrl', { params });
    return typeof address === 'string' ? address : undefined;
  }

  /** The address of a record's picture itself, to be shown as it is. */
  getPictureSrc(params: PictureQuery): string {
    const FileWidth = (params.FileWidth || 512) * (params.width || 1);
    return this.address(`GetPicture?${toSearchParams({ ...params, FileWidth })}`);
  }

  getAllPictureSrc(params: PictureQuery): string {
    return this.address(`GetPictureUrl?${toSearchParams(params)}`);
  }

  /** Where a rich-text editor sends its pictures. */
  getEditorUploadUrl(): string {
    return `${this.address('UploadIMG')}?${this.getUrlToken()}`;
  }
}

class ConvertService extends HttpService {
  constructor(controllerName = 'File/Convert') {
    super(controllerName);
  }

  /** Answers the address of a document drawn as pages, if it can be. */
  preview(id: Id): Promise<string | undefined> {
    return this.httpGet(recordAction('Preview', id));
  }
}

class ConvertExtService extends ConvertService {
  constructor() {
    super('File/ConvertExt');
  }
}

class FileManageService extends HttpService<FileManageItem> {
  constructor() {
    super('FileManage/Index');
  }

  getFileList(params?: PagedQuery): Promise<PagedResult<FileManageItem>> {
    return this.httpGetPage('Get', { params });
  }
}

export const attachService = getSingleton(AttachService);
export const pictureService = getSingleton(PictureService);
export const convertService = getSingleton(ConvertService);
export const convertExtService = getSingleton(ConvertExtService);
export const fileManageService = getSingleton(FileManageService);
