import type { Controllers } from '../backend.ts';
import { entered, found, ignored, newID, paged } from '../lists.ts';
import { stock } from './stock.ts';

/** What the pages of the gallery work with. Nobody signs in there, so these ask for no rights. */
export const gallery: Controllers = {
  'Gallery/Goods': {
    'GET GetPaged': stock['Q5827Material/Q7415GoodsStock']['GET GetPaged'],
    'GET Get': ({ data, id }) => data.goods.find(({ ID }) => ID === Number(id)),
    'GET GetTenants': ({ data, query }) =>
      paged(found(data.tenants, query, { search: { Key: ['CustomerName'] } }), query),
    'GET GetHouses': ({ data }) => data.wareHouses,
    'POST Post': ({ data, body }) => {
      const ID = newID(data.goods);
      ignored(body, 'IsFlammable', 'Mobile', 'Remark');
      data.goods.unshift({
        ...data.goods[0],
        GoodsModel: '-',
        StockNum: 0,
        ...entered(body, data.goods),
        ID,
        GoodsID: ID,
      });
      return ID;
    },
  },
};
