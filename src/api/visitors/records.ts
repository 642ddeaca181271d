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
  /** The address of the photo of his face. */
  url?: string;
}

/** The categories of a visitor's face photo, health code and travel code. Older entries lack the last two. */
export const pictureCategories = ({
  customType = 0,
  healthCustomType = -1 - customType,
  travelCodeCustomType = 100 + customType,
}: Partial<VisitorEntry>) => [customType, healthCustomType, travelCodeCustomType] as const;

export const visitedBuildingOptions = [
  { label: 'T1', value: '1' },
  { label: 'T2', value: '2' },
  { label: 'T3', value: '3' },
];

export enum VisitorNamespace {
  applyVisit = 'applyVisit',
  applyPermanent = 'applyPermanent',
  visitInviteVisitorAdd = 'visitInviteVisitorAdd',
  visitApplyAdd = 'visitApplyAdd',
}

/** A company that can be visited, and a person there. */
export interface VisitedCompany {
  RenantID: number;
  RenantName: string;
  /** Its visitors may come by car. */
  IsUnit?: boolean;
}

export interface VisitedPerson {
  ID: number;
  RealName: string;
  Mobile?: string;
  RenantID: number;
  RenantName: string;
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
