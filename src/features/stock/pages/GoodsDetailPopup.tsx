/*
 * Shows the details of one line of goods in a popup, with rows that depend on the kind of
 * document. The kind selects a title and a list of labels, and each label is looked up in a shared
 * table that says which field or function yields its value. The picture and the close button are
 * the same for every kind.
 */
import type { ReactNode } from 'react';
import type { GoodsLine } from '@/api/stock/records';
import { ProcessItemType } from '@/api/workorder/records';
import { Foot } from '@/components/Foot';
import { ReadOnlyRow } from '@/components/FormRow';
import { modelText } from '@/components/GoodsRow';
import { Popup } from '@/components/Popup';
import { ZoomImage } from '@/components/ZoomImage';
import { withUnit } from '@/framework/utils/texts';
import { storedTotal } from '../amounts';
import './GoodsCard.css';

type Line = Partial<GoodsLine>;

/** Where each row has its value from. */
const values: Record<string, keyof GoodsLine | ((line: Line) => ReactNode)> = {
  物品名称: 'GoodsName',
  物品编号: 'GoodsCode',
  物品类别: 'GoodsCategory',
  物品类型: 'GoodsCategory',
  规格型号: modelText,
  单位: 'GoodsUnit',
  供应商: 'Supplier',
  采购方: 'Supplier',
  单价: ({ Price }) => withUnit(Price, '元'),
  采购单价: ({ Price }) => withUnit(Price, '元'),
  数量: 'PurchaseNum',
  采购数量: 'PurchaseNum',
  // The amount has two decimals even when there is nothing to count: an empty line shows ¥ 0.00.
  总价: line => `¥ ${storedTotal(line).toFixed(2)}`,
  库存: 'StockNum',
  库存数量: 'StockNum',
  可退数量: 'InStockNum',
  申请退货数量: 'StockNum',
  入库数量: 'StockNum',
  入库单位: 'HousingUnit',
  入库仓库: 'WareHouse',
  货架: 'Shelf',
  申请数量: 'ApplyNumber',
  已领数量: 'OutNumber',
  货架编号: 'ShelfCodes',
  上月结存: 'HistoryStock',
  本月收入: 'HousingStock',
  本月发出: 'OutStock',
  本次盘点数量: 'TakeNum',
  // A minimum of 0 counts as not set and shows the text, too.
  最低库存量: ({ MinStock }) => MinStock || '按实际情况采购',
  备注: 'Remark',
};

/**
 * The rows are labels parted by single spaces, in the order shown. Each must be a key of `values`;
 * the compiler doesn't check this, and an unknown label would leave its row empty. A label may
 * stand only once, as it is also the React key.
 */
type Look = [title: string, rows: string];

const { cgsp, thsp, rkqr, bfqr, kcpd, jysq } = ProcessItemType;

/** What each kind of document says about its goods. */
const looks: Partial<Record<ProcessItemType, Look>> = {
  [cgsp]: ['采购物品详情', '物品类别 物品名称 规格型号 库存 单位 数量 单价 总价 供应商 物品编号'],
  [thsp]: ['退货物品详情', '物品类型 物品名称 规格型号 单位 采购方 采购单价 可退数量 申请退货数量'],
  [rkqr]: ['物品详情', '物品类别 物品名称 规格型号 采购数量 单位 入库数量 入库单位 入库仓库 货架'],
  [bfqr]: ['报废物品详情', '物品名称 规格型号 单位 申请数量 已领数量'],
  [kcpd]: [
    '盘点物品详情',
    '物品名称 物品编号 规格型号 单位 货架编号 上月结存 本月收入 本月发出 库存数量 本次盘点数量 最低库存量 备注',
  ],
  [jysq]: ['物品详情', '物品名称 规格型号 单位 申请数量'],
};
/**
 * Kinds without a look of their own fall back to this one.
 */
const plain: Look = ['物品详情', '物品名称 物品编号 规格型号 单位'];

interface GoodsDetailPopupProps {
  show?: boolean;
  close: () => void;
  data?: Line;
  /** The kind of the document that the goods stand in. */
  type: ProcessItemType;
}

/** All that a document says about one of its goods. */
export function GoodsDetailPopup({ show, close, data = {}, type }: GoodsDetailPopupProps) {
  const [title, rows] = looks[type] ?? plain;
  return (
    <Popup name={title} visible={show} onClose={close} className="goods-detail">
      <h2 className="title">{title}</h2>
      <div className="container-fill container-scrollable">
        {rows.split(' ').map(label => {
          // A function gets the whole line, a string names one field of it. Several labels read
          // the same field: StockNum is the stock in a purchase but the quantity sent back in a
          // return.
          const value = values[label];
          return (
            <ReadOnlyRow key={label} label={label}>
              {typeof value === 'function' ? value(data) : data[value]}
            </ReadOnlyRow>
          );
        })}
        <ReadOnlyRow label="物品图片">
          <ZoomImage src={data.Picture} />
        </ReadOnlyRow>
      </div>
      <Foot buttons={[{ text: '关闭', onTap: close, primary: true }]} />
    </Popup>
  );
}
