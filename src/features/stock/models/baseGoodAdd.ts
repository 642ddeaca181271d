import { goodsService, type Saved } from '@/api/stock/services';
import { defineModel } from '@/framework/defineModel';
import type { CategoryState } from '../categories';

/** Goods that the catalogue doesn't hold yet. */
export const baseGoodAdd = defineModel<CategoryState>('baseGoodAdd')({
  /** Answers the ID of the new goods. */
  submit: ({ data }: { data: Record<string, unknown> }, { call }): Promise<Saved> =>
    call(goodsService.post, data),
});
