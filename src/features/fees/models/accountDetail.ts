/*
 * Loads one bill by its ID through billingService and keeps it as Bill, which stays undefined
 * until a first load has succeeded.
 */
import type { BillingDetail } from '@/api/fees/records';
import { billingService } from '@/api/fees/services';
import { defineModel } from '@/framework/defineModel';
import type { Id } from '@/framework/http/HttpService';
import { load } from '@/framework/load';
import { BillNamespace } from './namespaces';

export interface AccountDetailState {
  Bill?: BillingDetail;
}

export const accountDetail = defineModel<AccountDetailState>(BillNamespace.accountDetail)({
  getBill: load('Bill', ({ data }: { data: Id }) => billingService.getBill(data)),
});
