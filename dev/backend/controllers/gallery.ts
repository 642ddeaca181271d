import type { Controllers } from '../backend.ts';
import { found, newID, paged } from '../lists.ts';

/** What the pages of the gallery work with. Nobody signs in there, so these ask for no rights. */
export const gallery: Controllers = {
  'Gallery/Goods': {
    'GET GetPaged': ({ data, query }) => {
      const hasStock = query.get('HasStock');
      const rows = data.goods.filter(({ StockNum }) => !hasStock || String(StockNum > 0) === hasStock);
      const same = ['GoodsCategoryValue', 'UniformCategoryValue'] as const;
      return paged(found(rows, query, { search: { Key: ['GoodsName'] }, same: [...same] }), query);
    },
    'GET Get': ({ data, id }) => data.goods.find(({ ID }) => ID === Number(id)),
    'GET GetTenants': ({ data, query }) =>
      paged(found(data.tenants, query, { search: { Key: ['CustomerName'] } }), query),
    'GET GetHouses': ({ data }) => data.wareHouses,
    'POST Post': ({ data, body }) => {
      const ID = newID(data.goods);
      data.goods.unshift({ ...data.goods[0], GoodsModel: '-', StockNum: 0, ...body, ID, GoodsID: ID });
      return ID;
    },
  },
};
