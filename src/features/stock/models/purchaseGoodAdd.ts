import type { Goods, GoodsLine } from '@/api/stock/records';
import { goodsService, materialService, warehouseService } from '@/api/stock/services';
import { defineModel } from '@/framework/defineModel';
import { load } from '@/framework/load';
import { type ListState, pagedList } from '@/framework/pagedList';
import type { FieldOption } from '@/shared/pages/formFields';
import { purchaseAdd } from './purchaseAdd';

export interface PurchaseGoodAddState extends ListState<Goods> {
  /** What the form stores for the page: the line to change, the goods of the others, and the types of its warehouse. */
  line?: GoodsLine;
  taken?: number[];
  GoodsTypeID?: string;
  selectGood?: Goods;
  openGoodModal?: boolean;
  suppliers?: FieldOption[];
  goodsUnits?: FieldOption[];
}

const list = pagedList<Goods, PurchaseGoodAddState>(goodsService.getGoodsPaged, ['Key', 'GoodsTypeID']);

/** One line of a purchase. */
export const purchaseGoodAdd = defineModel<PurchaseGoodAddState>('purchaseGoodAdd')(
  {
    getList: list.load,

    getSuppliers: load('suppliers', async () => {
      const suppliers = await materialService.getAll();
      return suppliers.map(supplier => ({ ...supplier, label: supplier.SupplierName, value: supplier.ID }));
    }),

    getGoodsUnits: load('goodsUnits', async () => {
      const units = await warehouseService.getGoodsUnits();
      return units.map(unit => ({ ...unit, label: unit.TagName, value: Number(unit.TagValue) }));
    }),

    /** Puts the line into the open form: in the place of an earlier one, or after the last. */
    addGood: ({ data, idx }: { data: GoodsLine; idx?: number }, { put, select }): void => {
      const lines = [...(select(purchaseAdd.state).get('GoodsDetails') ?? [])];
      lines.splice(idx ?? lines.length, 1, data);
      void put(purchaseAdd.input({ GoodsDetails: lines }));
    },
  },
  list.reducers,
);
