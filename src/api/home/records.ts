import type { Order } from '@/api/workorder/records';
import type { Id } from '@/framework/http/HttpService';
import { MailFolder } from './messages.ts';

/** An entry of the news inbox. */
export interface NotificationItem {
  Message: {
    Subject: string;
    SendTime: string;
    /** The address of the record on the web side. */
    ExternalUrl: string;
    BindTableName: string;
  };
  Delivery: { ID: number; IsRead: boolean };
}

/** Kinds of notifications; a query adds up those that it asks for. */
export enum NotificationKind {
  News = 1,
  Wait = 2,
  App = 4,
  SMS = 8,
}

/** What the inbox and the unread counter ask for. */
export const inboxQuery = {
  Mailbox: MailFolder.InboxFolder,
  NotificationType: NotificationKind.News + NotificationKind.Wait + NotificationKind.App,
};

export interface NotificationSceneItem {
  ID: number;
  SceneCode: string;
  SceneName: string;
  /** The user receives this scene. */
  IsTake: boolean;
  NoReadCount: number;
}

/** Whose notices and banners the server is asked for. */
export enum TerminalType {
  OA = 2,
}

/** A notice of the park to all who work there. */
export interface ParkNotice {
  ID: number;
  Title: string;
  Type: string;
  PublishTime: string;
  /** Paths of pictures; lists show the first. */
  Images?: string[];
  Inputer: string;
  /** HTML. */
  Content: string;
}

export interface Banner {
  ID: number;
  /** Addresses of pictures; the first is shown. */
  Images: string[];
  /** What the shell opens at a tap. */
  Link?: string;
}

export interface Park {
  ID: number;
  ParkName: string;
}

export interface NoticeReading {
  AccountID: number;
  AccountName: string;
  BrowserTime: string;
  BindTableID: number;
  BindTableName: 'STDArticle';
}

/** How many process items a user has in one status; 0 are those that wait. */
export interface ProcessCount {
  Status: number;
  StatusDesc: string;
  Count: number;
}

interface ProcessDocument {
  ID: number;
  InputTime: string;
  Inputer?: string;
  Title?: string;
}

/** What waits for a user: an order, or a business document under the name of its kind. */
export interface ProcessItem {
  /** A `ProcessItemType`. */
  type: number;
  overStatus?: number;
  orderObj?: Order;
  stateObj?: { ID: number; FormData: string };
  permanentObj?: ProcessDocument & {
    Name: string;
    Mobile: string;
    AuditStatus: number;
    PermanentEndDate: string;
  };
  purchaseObj?: ProcessDocument & { AuditStatus: number; Dept: string };
  returnObj?: ProcessDocument & { AuditStatus: number; Dept: string; ReturnReason: string };
  housingObj?: ProcessDocument;
  outRegister?: ProcessDocument & { FlowStatus?: string };
  authLogObj?: ProcessDocument & { Proposer: string; ProposerID: number; Remark: string };
  takeStockObj?: ProcessDocument & { TakeTime: string; Operator: string; WareHouse: string };
  scheduleObj?: ProcessDocument & { GroupName: string };
  ticketObj?: ProcessDocument & { StatusName: string; Applyer: string; ApplyNo: string };

  /** Added by `annotateProcessItems`. */
  datas?: { title: string; value?: string | number }[];
  remark?: string | number;
}

/** A switch of the menu, by its `Key`. */
export interface MenuSwitch {
  Key: string;
  Value: boolean;
}

export interface FaceCheckQuery {
  /** The extension with its dot. */
  ExtendName: string;
  /** The picture without the prefix of a data address. */
  Base64Str: string;
  /** Names the record that keeps the photo. */
  TableID?: number;
  TableName?: string;
  CustomType?: number;
}

/** The photo was accepted when `code` is 200; else `message` tells why not. */
export interface FaceCheckAnswer {
  code: number;
  message: string;
}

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
}

export interface VersionQuery {
  typeID?: number;
  EditionTypeID?: number;
  UpdateTypeID?: number;
}

/** What the server publishes about a version of the app. */
export interface AppVersionInfo {
  Version: string;
  /** What is new in it: HTML. */
  Remark?: string;
}
