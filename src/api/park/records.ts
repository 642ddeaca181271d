import { formatDate, formatToday } from '@/framework/utils/dates';

/** A visitor of an invitation or an application. */
export interface VisitorEntry {
  Name: string;
  Mobile: string;
  Company?: string;
  /** Of an identity card or a passport. */
  IDNumber?: string;
  /** The categories of his pictures: face, health code and travel code. */
  customType: number;
  healthCustomType?: number;
  travelCodeCustomType?: number;
  /** The request that the pictures are bound to. */
  tableId: string;
  /** The path of the photo of his face. */
  url?: string;
}

/** Lets a visitor in who has applied. */
export interface VisitorAuditRequest {
  FlowStateID: number;
  AuditStatus: 1;
  /** Licence plates, joined by ",". */
  CarNumber?: string;
  /** He gets a parking coupon. */
  Needs?: '停车券';
}

export enum PermanentAuditStatus {
  Wait = 0,
  Success = 1,
  Refuse = -1,
  Cancel = -2,
}

/** The application of a person who works in the park for a stated period. */
export interface PermanentApplication {
  ID: number;
  Name: string;
  Mobile: string;
  /** 1 for a man. */
  Sex: number;
  IDCard: string;
  /** The person's own company, and the one in the park where they work. */
  Company: string;
  PermanentUnit: string;
  PermanentReason: string;
  PermanentStartDate: string;
  PermanentEndDate: string;
  AuditStatus: PermanentAuditStatus;
  AuditFailReason?: string;
  InputTime: string;
  AuditLogs: { OperateTime: string; Operate: string; StatusDesc: string }[];
}

const statusTexts: Record<number, string | undefined> = {
  [PermanentAuditStatus.Wait]: '审核中',
  [PermanentAuditStatus.Success]: '已通过',
  [PermanentAuditStatus.Refuse]: '已拒绝',
};

/** The last day of a stay still counts. */
export function permanentStatusText({
  AuditStatus,
  PermanentEndDate,
}: Pick<PermanentApplication, 'AuditStatus' | 'PermanentEndDate'>): string {
  const mayExpire = AuditStatus === PermanentAuditStatus.Wait || AuditStatus === PermanentAuditStatus.Success;
  if (mayExpire && PermanentEndDate && formatToday() > formatDate(PermanentEndDate)) return '已过期';
  return statusTexts[AuditStatus] ?? '已取消';
}
