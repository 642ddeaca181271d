/*
 * Serves warehouses, goods, stock, suppliers, and what came in and went out. Movements aren't
 * stored as such: received derives them from arrivals, and issued from the orders for goods. An
 * outgoing record therefore has the ID of its order, and a register entry has that ID plus
 * registerOffset, which the last handler takes off again. Goods get their picture on each request
 * from the latest file bound to them.
 */
import type { WareHouse } from '../../../src/api/stock/records.ts';
import { type Call, type Controllers, Refusal } from '../backend.ts';
import { asGoods, type StoredGoods } from '../data/goods.ts';
import type { SampleData } from '../data/index.ts';
import { registerOffset } from '../data/news.ts';
import { groups } from '../data/people.ts';
import { asked, entered, found, newID, paged, requireFixed, requireRow } from '../lists.ts';
import { arrivals, requestedGoods } from '../warehouse.ts';

/** What came into the warehouses, goods by goods. */
const received = ({ data }: Call) =>
  arrivals(data).flatMap(batch =>
    batch.GoodsDetails.map(line => ({
      ...line,
      BindTableID: batch.ID,
      GoodsID: line.ID,
      InputTime: batch.InputTime,
    })),
  );

/** What left the warehouses, through requisitions. */
const issued = ({ data }: Call) =>
  data.orders.flatMap(({ ID, InputTime, FlowStateID }) => {
    const state = data.states.get(FlowStateID)!;
    // Only orders of the plan "wuply" that have reached node 7 count as issued; the empty list
    // makes flatMap skip the others.
    if (state.plan.code !== 'wuply' || state.node !== 7) return [];
    // Gives one row for each of the goods in the order, all with the order's ID and time.
    return requestedGoods(state, data).map(({ goods, count }) => ({
      ...goods,
      OutWareHouseID: ID,
      InputTime,
      ApplyNumber: count,
      Shelf: goods.ShelfCodes,
    }));
  });

/** The goods with the pictures that people have given them. */
const pictured = ({ goods, files }: SampleData): StoredGoods[] =>
  goods.map(each => ({
    ...each,
    FilePath: files.findLast(
      ({ BindTableName, BindTableID }) => BindTableName === 'Q7415Goods' && BindTableID === each.GoodsID,
    )?.Url,
  }));

/**
 * Shared by incoming and outgoing records, so the rows of both need these fields.
 */
const ofGoods = { search: { Key: ['GoodsName'] }, same: ['GoodsID', 'HouseID'] };

export const stock: Controllers = {
  'Q7415WareHouse/Q7415WareHouse': {
    'GET GetAll': ({ data }) => data.wareHouses,
    'GET Get': ({ data, id }) => data.wareHouses.find(({ ID }) => ID === Number(id)),
    'GET GetWareHouseGoods': ({ data }) => data.wareHouses,
    'GET GetStockWareHouse': ({ data, user }) =>
      user.GroupCodes.some(code => [groups.wareHouse, groups.repair, groups.manager].includes(code))
        ? data.wareHouses
        : [],
    'GET GetGoodsUnits': ({ data }) => data.tags['WAREHOUSE/wupdw'],
  },
  'Q7415Goods/Q7415Goods': {
    'GET GetPaged': ({ data, query }) =>
      paged(
        found(pictured(data).map(asGoods), query, { search: { Key: ['GoodsName'] }, same: ['HouseID'] }),
        query,
      ),
    'GET GetGoodsPaged': ({ data, query }) => {
      // Empty text would give one empty type that fits no goods, so it is removed, and no types
      // means all goods.
      const types = asked(query, 'GoodsTypeID').split(',').filter(Boolean);
      // The category is compared on the stored goods, before asGoods reshapes them.
      const rows = pictured(data)
        .filter(goods => !types.length || types.includes(goods.GoodsCategoryValue))
        .map(asGoods);
      return paged(found(rows, query, { search: { Key: ['GoodsName', 'GoodsCode'] } }), query);
    },
    'POST Post': ({ body, data }) => {
      if (!body.GoodsName) throw new Refusal('请填写物品名称');
      const ID = newID(data.goods);
      // Goods carry two numbers, the row's ID and the GoodsID that pictures and movements refer
      // to; the latter is returned. With 120 as the highest, the new one is 121. The list mustn't
      // be empty, as Math.max of nothing is -Infinity.
      const GoodsID = Math.max(...data.goods.map(goods => goods.GoodsID)) + 1;
      const isKept = ({ GoodsTypeIDs }: WareHouse) => GoodsTypeIDs?.includes(body.GoodsCategoryValue);
      // The first warehouse that keeps this category takes the goods; if none does, the first of
      // all.
      const { ID: HouseID, HouseName } = data.wareHouses.find(isKept) ?? data.wareHouses[0];
      // What follows the body's fields overrides them, so new goods start with no stock whatever
      // was sent. Without a code, ID 41 becomes "WP41".
      data.goods.push({
        ...(entered(body, data.goods) as StoredGoods),
        ID,
        GoodsID,
        HouseID,
        WareHouse: HouseName,
        GoodsCode: body.GoodsCode || `WP${ID}`,
        StockNum: 0,
        StockStatus: '无库存',
        MinStock: Number(body.MinStock) || 0,
        ShelfCodes: '',
      });
      return GoodsID;
    },
  },
  'Q5827Material/Q7415GoodsStock': {
    'GET GetPaged': ({ data, query }) => {
      const hasStock = asked(query, 'HasStock');
      // Compares with the text "true" or "false"; an empty value lets all goods through.
      const rows = pictured(data).filter(({ StockNum }) => !hasStock || String(StockNum > 0) === hasStock);
      const same = ['HouseID', 'GoodsCategoryValue', 'UniformCategoryValue'];
      return paged(found(rows, query, { search: { Key: ['GoodsName', 'GoodsCode'] }, same }), query);
    },
  },
  'Q7415Goods/Q7415GoodsDetail': {
    'GET GetPaged': call => {
      requireFixed(call.query, { isDialog: true, BindTableName: 'Q7415WareHousing', ConfirmStatus: 10 });
      return paged(found(received(call), call.query, ofGoods), call.query);
    },
  },
  'Q5827Material/Q7415OutWareHouse': {
    'GET GetStatisticPaged': call => {
      requireFixed(call.query, { isDialog: true });
      return paged(found(issued(call), call.query, ofGoods), call.query);
    },
    'GET Get': ({ data, id }) => {
      const { OrderNo } = requireRow(data.orders, id, '出库记录不存在');
      // The outgoing number is derived from the order's: "LY0012" becomes "CK0012".
      return { OutWareHouseCode: OrderNo.replace('LY', 'CK'), RegisterCode: OrderNo, Operator: '何桂兰' };
    },
  },
  'Q5827Material/Index': {
    'GET GetAll': ({ data }) => data.suppliers,
    'GET GetPaged': ({ data, query }) =>
      paged(found(data.suppliers, query, { search: { Key: ['SupplierName'] } }), query),
  },
  'Q5827Material/Q7415GoodsRegister': {
    'GET Get': ({ data, id }) => ({
      GoodsApplyID: requireRow(data.orders, Number(id) - registerOffset, '出库登记不存在').ID,
    }),
  },
};
