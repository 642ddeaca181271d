import { goodsService } from '@/api/stock/services';
import { defineModel } from '@/framework/defineModel';
import type { Id } from '@/framework/http/HttpService';
import type { CategoryState } from '../categories';

/** Goods that the catalogue doesn't hold yet. */
export const baseGoodAdd = defineModel<CategoryState>('baseGoodAdd')({
  /** Answers the ID of the new goods. */
  submit: ({ data }: { data: Record<string, unknown> }, { call }): Promise<Id | { ID: Id }> =>
    call(goodsService.post, data),
});
