import { type PermanentApplication, VisitorNamespace } from '@/api/visitors/records';
import { permanentStaffAuditService } from '@/api/visitors/services';
import { defineModel } from '@/framework/defineModel';
import type { Id } from '@/framework/http/HttpService';
import { load } from '@/framework/load';
import { type ListState, pagedList } from '@/framework/pagedList';

interface PermanentDecision extends Pick<PermanentApplication, 'AuditStatus' | 'AuditFailReason'> {
  ID: Id;
}

export interface ApplyPermanentState extends ListState<PermanentApplication> {
  detail?: PermanentApplication;
}

const list = pagedList<PermanentApplication, ApplyPermanentState>(permanentStaffAuditService.getPaged, [], {
  pageSize: 10,
  query: query => ({ ...query, OrderBy: 'InputTime Desc' }),
});

/** The applications of people who work in the park for a stated period. */
export const applyPermanent = defineModel<ApplyPermanentState>(VisitorNamespace.applyPermanent, {
  isLoading: false,
})(
  {
    getList: list.load,

    getDetail: load('detail', ({ data }: { data: Id }) => permanentStaffAuditService.get(data)),

    /** Makes an application, or changes the one that it is. Answers what the server has made of it. */
    submit: async ({ data }: { data: Partial<PermanentApplication> }, { call }): Promise<unknown> => {
      const { put, post } = permanentStaffAuditService;
      return (await (data.ID ? call(put, data.ID, data) : call(post, data))) ?? data;
    },

    /** Passes or refuses one. */
    cancel: ({ data }: { data: PermanentDecision }, { call }) =>
      call(permanentStaffAuditService.put, data.ID, data),
  },
  list.reducers,
);
