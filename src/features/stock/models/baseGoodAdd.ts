import { goodsService, type Saved } from '@/api/stock/services';
import { defineModel } from '@/framework/defineModel';
import type { CategoryState } from '../categories';

/** What is said about new goods. Numbers are sent as they were typed. */
export interface NewGoods {
  GoodsName: string;
  GoodsCode: string;
  GoodsModel: string;
  GoodsType: string;
  GoodsTypeID: string;
  GoodsUnit: string;
  GoodsUnitID: string;
  GoodsCategory: string;
  GoodsCategoryValue: string;
  UniformCategory: string;
  UniformCategoryValue: string;
  Supplier: string;
  SupplierID: number;
  MinStock: string;
  MaxStock: string;
  ExpireDate: string;
  /** How long before its end the goods are reminded of, and in which unit. */
  AlertValue: string;
  AlertUnit: number;
  AlertDate: string;
}

/** Goods that the catalogue doesn't hold yet. */
export const baseGoodAdd = defineModel<CategoryState>('baseGoodAdd')({
  /** Answers the ID of the new goods. */
  submit: ({ data }: { data: Partial<NewGoods> }, { call }): Promise<Saved> => call(goodsService.post, data),
});
