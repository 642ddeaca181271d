import { type GoodsLine, MaterialAuditStatus, type WareHousing } from '../../src/api/stock/records.ts';
import { ProcessItemType } from '../../src/api/workorder/records.ts';
import { type Call, Refusal } from './backend.ts';
import type { Document } from './data/documents.ts';
import { stockStatus } from './data/goods.ts';
import type { SampleData } from './data/index.ts';
import { handTo } from './data/news.ts';
import { groups } from './data/people.ts';
import { dayNumber, now } from './data/times.ts';
import { type FlowState, move } from './flow.ts';
import { newID } from './lists.ts';

const { Pending, PropertyPending, Pass } = MaterialAuditStatus;
const { thsp, rkqr } = ProcessItemType;

/** So many pieces come into the warehouse of the goods; with a negative count they leave it. */
export function book({ goods }: SampleData, goodsID: number, count = 0): void {
  const stored = goods.find(({ GoodsID }) => GoodsID === goodsID);
  if (!stored) return;
  stored.StockNum = Math.max(0, stored.StockNum + count);
  stored.StockStatus = stockStatus(stored);
}

/** What has come into the warehouses and was confirmed, batch by batch. */
export const arrivals = ({ documents }: SampleData): WareHousing[] =>
  documents.flatMap(({ type, record, auditor }) => (type === rkqr && !auditor ? record.batches : []));

/** What of a batch can still go back to its supplier. */
export function returnable({ documents }: SampleData, batch: WareHousing): GoodsLine[] {
  const returns = documents.filter(
    ({ type, record }) =>
      type === thsp &&
      record.PurchaseApplyID === batch.ID &&
      [Pending, PropertyPending, Pass].includes(record.AuditStatus),
  );
  const returned = (id: number) =>
    returns
      .flatMap(({ record }): GoodsLine[] => record.GoodsDetails)
      .reduce((sum, { ID, StockNum = 0 }) => (ID === id ? sum + StockNum : sum), 0);
  return batch.GoodsDetails.map(({ StockNum = 0, ...line }) => ({
    ...line,
    InStockNum: StockNum - returned(line.ID),
  }));
}

/** Nobody sends back more than has come in. */
export function requireReturnable({ body, data }: Call): void {
  const batch = arrivals(data).find(({ ID }) => ID === body.PurchaseApplyID);
  if (!batch) throw new Refusal('入库单不存在');
  const rest = new Map(returnable(data, batch).map(({ ID, InStockNum }) => [ID, InStockNum!]));
  const isTooMuch = ({ ID, StockNum = 0 }: GoodsLine) => StockNum > (rest.get(ID) ?? 0);
  if (body.GoodsDetails.some(isTooMuch)) throw new Refusal('退货数量超过可退数量');
}

const workTime = 3000;

/** The supplier is quick: the goods are there a moment later, for the head of the buyer's department to confirm. */
export function deliver(data: SampleData, { record: purchase }: Document): void {
  const arrive = () => {
    const ID = newID(data.documents.map(({ record }) => record));
    const [head, manager, keeper] = [groups.dispatcher, groups.manager, groups.wareHouse].map(
      group => data.people.find(({ GroupCodes }) => GroupCodes.includes(group))!,
    );
    const batch: WareHousing = {
      ID,
      Title: String(purchase.Title).replace('采购申请', '入库'),
      HousingCode: `RK${dayNumber(now())}${String(ID % 1000).padStart(3, '0')}`,
      PurchaseApplyNo: `CG${dayNumber(purchase.InputTime)}${purchase.ID % 1000}`,
      Applicant: purchase.Applicant,
      Operator: keeper.RealName,
      InputTime: now(),
      Remark: '按采购单数量到货',
      GoodsDetails: purchase.GoodsDetails.map((line: GoodsLine) => ({
        ...line,
        StockNum: line.PurchaseNum,
        HousingUnit: line.GoodsUnit,
        WareHouse: purchase.WareHouse,
        Shelf: data.goods.find(({ GoodsID }) => GoodsID === line.ID)?.ShelfCodes,
      })),
    };
    const document: Document = {
      type: rkqr,
      record: {
        ID,
        Title: batch.Title,
        InputTime: batch.InputTime,
        Inputer: keeper.RealName,
        InputerID: keeper.ID,
        batches: [batch],
      },
      logs: [
        {
          InputTime: batch.InputTime,
          Inputer: keeper.RealName,
          OperateType: '入库登记',
          OperateContent: '提交入库确认',
        },
      ],
      handled: [],
    };
    data.documents.push(document);
    handTo(data.messages, document, purchase.InputerID === head.ID ? manager.ID : head.ID);
  };
  setTimeout(arrive, workTime).unref();
}

// ---- Requisitions ----

/** The goods of a requisition, with how many of each, from the rows of its form. */
export function requestedGoods({ form }: FlowState, data: SampleData) {
  const cells = form.Controls.filter(({ ControlCode }) => ControlCode.startsWith('table1_'));
  return cells.flatMap(({ ControlName, ControlCode, HidValue }) => {
    if (ControlName !== '物品名称') return [];
    const row = ControlCode.slice(-5);
    const count = cells.find(cell => cell.ControlName === '数量' && cell.ControlCode.endsWith(row));
    const goods = data.goods.find(({ GoodsID }) => GoodsID === Number(HidValue));
    return goods ? [{ goods, count: Number(count?.Value ?? 0) }] : [];
  });
}

/** Nobody is promised what isn't there. */
export function requireInStock(state: FlowState, data: SampleData): void {
  const missing = requestedGoods(state, data).find(({ goods, count }) => count > goods.StockNum);
  if (missing) throw new Refusal(`${missing.goods.GoodsName}库存不足`);
}

export function issue(state: FlowState, data: SampleData): void {
  for (const { goods, count } of requestedGoods(state, data)) book(data, goods.GoodsID, -count);
}

/** The keeper of the warehouse hands the goods over a moment after they were approved, unless he was asked to before. */
export function handOver(state: FlowState, data: SampleData): void {
  const act = () => {
    const way = state.plan.routes.find(({ from, name }) => from.includes(state.node) && name === '确认出库');
    if (!way) return;
    move(
      state,
      way,
      data.people.find(({ GroupCodes }) => GroupCodes.includes(groups.wareHouse)),
    );
    issue(state, data);
  };
  setTimeout(act, workTime).unref();
}
