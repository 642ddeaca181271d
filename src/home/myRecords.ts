import type { Id } from '@/framework/http/HttpService';

/** A kind of records that people mark. An empty table stands for all kinds. */
export interface FavoriteType {
  BindTable: string;
  Title: string;
  IconUrl: string;
  Url: string;
}

export interface FavoriteItem {
  ID: number;
  Title: string;
  /** The marked record. */
  BindTable: string;
  BindTableID: Id;
  InputTime: string;
}

/** The tables of the records that the favorites open. */
export enum FavoriteBindTable {
  WORKFLOW = 'TQFlowProject',
  workOrder = 'TQWorkOrder',
  notice = 'Q7415NoticeAnnouncement',
}

/** What the server publishes about a version of the app. */
export interface AppVersionInfo {
  Version: string;
  /** What is new in it: HTML. */
  Remark?: string;
}
