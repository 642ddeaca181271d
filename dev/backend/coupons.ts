/*
 * Keeps the parking coupons of visits among the general documents, as those of type tcqsp that
 * carry the ID of the visit's order. askForCoupons adds one such document per plate and hands it
 * on for approval; couponsOf and findCoupon pick them out again, by order or by their own ID. Both
 * return the stored objects, so a change made through them, like the one in changePlate, is a
 * change to the shared data.
 */
import type { ParkingTicket } from '../../src/api/stock/records.ts';
import { ProcessItemType, type VehicleEntry } from '../../src/api/workorder/records.ts';
import { type Call, Refusal } from './backend.ts';
import type { Document } from './data/documents.ts';
import { valueOf } from './data/flows.ts';
import { handTo } from './data/news.ts';
import { groups } from './data/people.ts';
import { dayNumber, inDays, now } from './data/times.ts';
import { newID } from './lists.ts';

type Coupon = Document<ParkingTicket & { VisitWorkOrderID: number }>;

export const couponStatus: Record<number, string> = { 0: '待审核', 1: '已通过', [-1]: '已驳回' };

export const couponsOf = ({ data }: Pick<Call, 'data'>, orderID: unknown): Coupon[] =>
  data.documents.filter(
    ({ type, record }) => type === ProcessItemType.tcqsp && record.VisitWorkOrderID === Number(orderID),
  );

/** The cars that come with a visitor, and what became of their coupons. */
export const vehiclesOf = (call: Pick<Call, 'data'>, orderID: unknown): VehicleEntry[] =>
  couponsOf(call, orderID).map(({ record: { ID, PlateNumber, Status, Reason } }) => ({
    PlateNumber,
    Status,
    StatusName: couponStatus[Status],
    Reason,
    WorkOrderID: ID,
  }));

/**
 * Number() lets the ID come in as text or as a number. A text that is no number becomes NaN, which
 * equals nothing, so it ends in the same refusal as an unknown ID.
 */
export function findCoupon(data: Call['data'], id: unknown): Coupon {
  const coupon = data.documents.find(
    ({ type, record }) => type === ProcessItemType.tcqsp && record.ID === Number(id),
  );
  if (!coupon) throw new Refusal('停车券不存在');
  return coupon as Coupon;
}

/** Asks for a parking coupon for each of these cars, whose plates are joined with ",". */
export function askForCoupons({ data, user }: Call, orderID: number, plates: string): void {
  const order = data.orders.find(({ ID }) => ID === orderID)!;
  const { form } = data.states.get(order.FlowStateID)!;
  const approver = data.people.find(({ GroupCodes }) => GroupCodes.includes(groups.couponApprover));
  const InputTime = now();
  // Empty parts are dropped, so an empty text asks for nothing and "A,,B" for two coupons. A plate
  // given twice gets two coupons.
  for (const PlateNumber of plates.split(',').filter(Boolean)) {
    // Worked out anew in each pass, from a list that already holds the coupon pushed in the pass
    // before. ApplyNo ends in the last three digits of this ID: 1042 gives 042.
    const ID = newID(data.documents.map(({ record }) => record));
    const document: Document = {
      type: ProcessItemType.tcqsp,
      record: {
        ID,
        InputTime,
        ApplyNo: `TC${dayNumber(InputTime)}${String(ID % 1000).padStart(3, '0')}`,
        VisitWorkOrderID: orderID,
        VisiterName: valueOf(form, '访客姓名'),
        VisiterTel: valueOf(form, '访客手机'),
        CompanyName: valueOf(form, '受访公司'),
        PlateNumber,
        StartDate: valueOf(form, '到访时间') || InputTime,
        EndDate: valueOf(form, '到访结束时间') || `${inDays(0)} 23:59:59`,
        Applyer: user.RealName,
        InputerID: user.ID,
        Status: 0,
      },
      logs: [{ InputTime, Inputer: user.RealName, OperateType: '提交', OperateContent: '提交申请' }],
      handled: [],
    };
    data.documents.push(document);
    // The coupon is stored even if nobody belongs to the approver group; handTo then gets
    // undefined.
    handTo(data.messages, document, approver?.ID);
  }
}

/** Gives a coupon to another car than the one that it was asked for. */
export function changePlate({ data }: Call, couponID: unknown, PlateNumber: string): void {
  const { record } = findCoupon(data, couponID);
  if (record.Status !== 0) throw new Refusal('停车券已审核，不能变更车牌号');
  record.PlateNumber = PlateNumber;
}
