/*
 * Turns a small text table into the sample goods, with the warehouses and suppliers they refer to.
 * goods() finds the warehouse of a row by number and its seller by category, and derives IDs,
 * code, shelf and stock status. goodsPictures() then writes FilePath into those same objects and
 * asGoods() reads it, so pictures have to be bound before a goods is converted, or its Picture is
 * missing.
 */
import type { Goods, GoodsStock, WareHouse } from '../../../src/api/stock/records.ts';
import { bind, picture, type StoredFile } from './files.ts';
import { inDays } from './times.ts';

/**
 * Each seller comes with the categories it sells. goods() takes the first whose text includes a
 * row's category, so every category in the table needs a seller here, or reading SupplierName from
 * undefined throws.
 */
const sellers = [
  ['杭州恒通机电设备有限公司', '维修材料,安防消防'],
  ['浙北劳保用品商行', '劳保用品'],
  ['晨曦办公用品有限公司', '办公用品'],
  ['净源清洁用品有限公司', '保洁用品'],
];

export const suppliers = () => sellers.map(([SupplierName], index) => ({ ID: 61 + index, SupplierName }));

/** The goods below name the warehouses by their number. */
const houseOffset = 1300;

/**
 * Warehouse 2 gets ID 1302 and shelves 1320 to 1322 with the codes A-02 to C-02, so the IDs of
 * houses and shelves don't meet.
 */
export const wareHouses = (): Required<WareHouse>[] =>
  [
    ['工程备件仓', '维修材料,安防消防', '1'],
    ['保洁物资仓', '保洁用品,劳保用品', '2'],
    ['办公用品仓', '办公用品', '3'],
  ].map(([HouseName, GoodsTypeIDs, number]) => ({
    ID: houseOffset + Number(number),
    HouseName,
    GoodsTypeIDs,
    Shelves: ['A', 'B', 'C'].map((letter, shelf) => ({
      ID: houseOffset + Number(number) * 10 + shelf,
      ShelfCode: `${letter}-0${number}`,
    })),
  }));

/** One goods in its warehouse. */
export interface StoredGoods extends GoodsStock {
  GoodsCategory: string;
  GoodsCategoryValue: string;
  UniformCategoryValue: string;
  MinStock: number;
  /** Absent for what has never been bought. */
  Price?: number;
  SupplierID: number;
}

// Warehouse, category with what is below it, name, model, unit, in stock, least stock, price
const rows = `
1 维修材料/水暖 球阀 DN20 个 46 10 28.5
1 维修材料/水暖 生料带 20米 卷 120 30 2
1 维修材料/水暖 PPR水管 DN25 米 85 20 6.8
1 维修材料/水暖 面盆龙头 - 个 0 4 139
1 维修材料/电气 LED筒灯 12W 个 64 20 19.9
1 维修材料/电气 空气开关 C32 个 18 10 35
1 维修材料/电气 护套线 2.5平方 米 260 100 4.6
1 维修材料/电气 应急灯 双头 个 7 8 68
1 维修材料/五金 膨胀螺栓 M8 个 430 100 0.6
1 维修材料/五金 门锁锁芯 70毫米 个 12 6 45
1 维修材料/五金 地弹簧 250型 套 3 2 220
1 安防消防/ 灭火器 4公斤 个 25 10 88
1 安防消防/ 感烟探测器 - 个 14 10 96
2 保洁用品/清洁剂 洗手液 5升 瓶 36 12 32
2 保洁用品/清洁剂 玻璃清洁剂 500毫升 瓶 52 20 9.9
2 保洁用品/清洁剂 地面除蜡剂 - 瓶 4 6 56
2 保洁用品/工具 尘推 90厘米 套 9 4 74
2 保洁用品/工具 垃圾袋 120升 卷 180 60 11.5
2 劳保用品/ 橡胶手套 中号 套 75 30 6.5
2 劳保用品/ 防滑手套 - 套 40 20 8
3 办公用品/纸张 复印纸 A4 箱 22 8 118
3 办公用品/文具 中性笔 0.5毫米 支 240 60 1.5
3 办公用品/文具 文件夹 A4 个 90 30 3.2
3 办公用品/设备耗材 硒鼓 - 个 5 4 268
3 办公用品/设备耗材 碎纸机 - 台 0 0`;

/**
 * Stock that is exactly at the minimum counts as low: 46 with a minimum of 10 is normal, 7 with 8
 * is low.
 */
export const stockStatus = ({ StockNum, MinStock }: Pick<StoredGoods, 'StockNum' | 'MinStock'>): string =>
  StockNum > MinStock ? '正常' : StockNum ? '低于最低库存' : '无库存';

export function goods(): StoredGoods[] {
  const houses = wareHouses();
  const known = suppliers();
  return rows
    .trim()
    .split('\n')
    .map((row, index) => {
      // Single spaces part the fields, so no name or model may contain one. A dash holds the place
      // of a missing model and is kept as it is.
      const [house, categories, GoodsName, GoodsModel, GoodsUnit, ...numbers] = row.split(' ');
      const [StockNum, MinStock, Price] = numbers.map(Number);
      // With nothing after the slash the second part is an empty string, and GoodsCategory below
      // falls back to the first.
      const [GoodsCategoryValue, UniformCategoryValue] = categories.split('/');
      const seller = known[sellers.findIndex(([, sold]) => sold.includes(GoodsCategoryValue))];
      const {
        ID: HouseID,
        HouseName: WareHouse,
        Shelves,
      } = houses.find(({ ID }) => ID === houseOffset + Number(house))!;
      // The numbers follow the row's place: 洗手液, at index 13, gets ID 1214, GoodsID 1114, code
      // WP120014, shelf B-02 and an expiry 90 + 260 = 350 days ahead. A row put in between shifts
      // those after it.
      return {
        ID: 1201 + index,
        GoodsID: 1101 + index,
        HouseID,
        WareHouse,
        GoodsName,
        GoodsModel,
        GoodsUnit,
        GoodsCode: `WP1${house}${String(index + 1).padStart(4, '0')}`,
        Supplier: seller.SupplierName,
        SupplierID: seller.ID,
        ShelfCodes: Shelves[index % Shelves.length].ShelfCode,
        StockNum,
        StockStatus: stockStatus({ StockNum, MinStock }),
        ExpireDate: GoodsCategoryValue === '保洁用品' ? inDays(90 + index * 20) : undefined,
        GoodsCategory: UniformCategoryValue || GoodsCategoryValue,
        GoodsCategoryValue,
        UniformCategoryValue,
        MinStock,
        Price,
        // Only goods that were entered in the client have these.
        GoodsType: '',
        GoodsTypeID: '',
        GoodsUnitID: '',
        UniformCategory: UniformCategoryValue,
        MaxStock: '',
        AlertDate: '',
        AlertUnit: '',
        AlertValue: '',
      };
    });
}

/** What some of the goods look like; others have no picture. */
const looks: Record<string, string[]> = {
  'goods-lamp': ['LED筒灯'],
  'goods-tape': ['生料带'],
  'goods-bottle': ['洗手液', '玻璃清洁剂', '地面除蜡剂'],
  'goods-lock': ['门锁锁芯'],
};

/** Gives the goods their pictures, and answers these. */
export const goodsPictures = (list: StoredGoods[]): StoredFile[] =>
  Object.entries(looks).flatMap(([name, goods]) =>
    list
      .filter(({ GoodsName }) => goods.includes(GoodsName))
      .map(item => {
        // The binding uses GoodsID, not ID, and FilePath is set on the caller's own object.
        const file = bind(picture(name), ['Q7415Goods', item.GoodsID]);
        item.FilePath = file.Url;
        return file;
      }),
  );

/** As the pickers list them. */
export const asGoods = (goods: StoredGoods): Goods => ({
  ...goods,
  ID: goods.GoodsID,
  // A warehouse says nothing of what it doesn't have.
  StockTotalNum: goods.StockNum || undefined,
  Picture: goods.FilePath,
});
