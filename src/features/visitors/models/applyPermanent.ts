import { type PermanentApplication, VisitorNamespace } from '@/api/visitors/records';
import { permanentStaffAuditService } from '@/api/visitors/services';
import { defineModel } from '@/framework/defineModel';
import type { Id } from '@/framework/http/HttpService';
import { load } from '@/framework/load';

interface PermanentDecision extends Pick<PermanentApplication, 'AuditStatus' | 'AuditFailReason'> {
  ID: Id;
}

export interface ApplyPermanentState {
  isLoading?: boolean;
  detail?: PermanentApplication;
}

/** The applications of people who work in the park for a stated period. */
export const applyPermanent = defineModel<ApplyPermanentState>(VisitorNamespace.applyPermanent, {
  isLoading: false,
})({
  getDetail: load('detail', ({ data }: { data: Id }) => permanentStaffAuditService.get(data)),

  /** Passes or refuses one. */
  cancel: ({ data }: { data: PermanentDecision }, { call }) =>
    call(permanentStaffAuditService.put, data.ID, data),
});
