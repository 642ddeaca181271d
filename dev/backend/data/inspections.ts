/*
 * Derives the equipment to inspect and the patrol lines from the work orders. For each order
 * inspections() reads the flow state: the equipment type in its form picks a row of sites, and a
 * patrol order gets a line with its points. Equipment that counts as registered can get an order
 * and flow state of its own through register(). New states go straight into the shared map, while
 * new orders are appended to the caller's array at the end.
 */
import {
  type EquipmentRecord,
  InspectionStatus,
  type PatrolLineRecord,
  type PatrolPointRecord,
  type RecordQuestionSheet,
} from '../../../src/api/workorder/records.ts';
import { type FlowState, move, nodeOf, type OrderData } from '../flow.ts';
import { fill, findPlan, valueOf } from './flows.ts';
import { newState, orderNo, stateID } from './orders.ts';
import { inDays, inHours, minutesAfter } from './times.ts';

type Equipment = EquipmentRecord & { WorkOrderID: number };
type PatrolLine = Omit<PatrolLineRecord, 'PointResults'> & {
  WorkOrderID: number;
  PointResults: PatrolPointRecord[];
};

interface Inspections {
  equipments: Equipment[];
  /** Maintenance orders whose result is confirmed. */
  confirmedOrders: Set<number>;
  questionSheets: Map<number, RecordQuestionSheet>;
  patrolLines: PatrolLine[];
}

/** What a kind of equipment consists of, and the code of the form for it. */
const sites: Record<string, [flowCode: string, building: string, floor: string, ...names: string[]]> = {
  消防: ['xj_xiaofb', 'A座', 'B1层', '1号消防泵', '2号消防泵', '稳压泵'],
  强电: ['xj_dianfj', 'B座', 'B1层', '低压进线柜', '1号变压器', '直流屏'],
  给排水: ['xj_xiaofb', 'C座', 'B2层', '生活水箱间', '污水泵房'],
  暖通: ['wb_lengqt', 'C座', '屋面', '1号冷却塔', '2号冷却塔'],
  电梯: ['wb_kett', 'A座', '1层', '3号客梯'],
};

/** Those that the ledger has, by its codes. */
const ledgerCodes: Record<string, string> = {
  '3号客梯': 'SB-8001',
  '1号消防泵': 'SB-8002',
  低压进线柜: 'SB-8003',
};

/** Nobody begins before he has taken the order. */
const acceptedAt = ({ logs }: FlowState): string | undefined =>
  logs.find(({ Description }) => Description === '接单')?.InputTime;

/**
 * The stops of each patrol. The first ones are marked as checked, and a line is complete when the
 * count of checks equals the length of this list.
 */
const points = ['东门岗亭', '地库入口', '配电间外侧', 'C座卸货区', '屋面设备平台'];

/** What the orders of equipment and patrols look after. Registering an equipment is an order of its own, added here. */
export function inspections(states: Map<number, FlowState>, orders: OrderData[]): Inspections {
  const equipments: Equipment[] = [];
  const patrolLines: PatrolLine[] = [];
  const confirmedOrders = new Set<number>();
  // Kept apart until the loop is over: pushing into orders while it is iterated would make the
  // loop visit the new ones as well.
  const deviceOrders: OrderData[] = [];

  // Gives the fields that are laid over the equipment's entry. With a plan it also creates the
  // order: the first uses 400_001 for its state, 500_001 as its ID and a time ten minutes after
  // acceptance. Without a plan the equipment is just normal and has no order. The principal must
  // be set here, since his name is entered in the form.
  const register = (
    { principal }: FlowState,
    accepted: string,
    flowCode: string,
    name: string,
  ): Partial<Equipment> => {
    const plan = findPlan(flowCode);
    if (!plan) return { Status: InspectionStatus.Normal };
    const count = deviceOrders.length + 1;
    const state = newState(stateID(400_000 + count), plan, principal);
    // Fields of the form that have tags are taken as the checks, and each is answered as normal.
    const checks = plan.fields.filter(({ tags }) => tags).map(field => [field.name, '正常']);
    fill(state.form, { 设备名称: name, ...Object.fromEntries(checks), 登记人: principal!.RealName });
    const [ID, InputTime] = [500_000 + count, minutesAfter(accepted, 10)];
    move(state, plan.routes[0], principal, InputTime);
    states.set(state.ID, state);
    deviceOrders.push({ ID, InputTime, OrderNo: orderNo(plan, InputTime, count), FlowStateID: state.ID });
    return { Status: InspectionStatus.Normal, DeviceOrderID: ID, FlowStateID: state.ID };
  };

  for (const order of orders) {
    const state = states.get(order.FlowStateID)!;
    const accepted = acceptedAt(state);
    const isOver = nodeOf(state).by === 'nobody';
    // An order without a known equipment type gets no names, so the loop below adds nothing for
    // it.
    const [flowCode, BuildingName, Q7415FloorName, ...names] = sites[valueOf(state.form, '设备类型')] ?? [''];
    names.forEach((EquipmentName, index) => {
      const isRoom = EquipmentName.endsWith('间') || EquipmentName.endsWith('房');
      // Counts over all orders, so IDs don't repeat. The code comes from ledgerCodes if the name
      // is there, else from this ID, as in SB-600002.
      const ID = 600_001 + equipments.length;
      const place = { BuildingName, Q7415FloorName };
      const EquipmentCode = ledgerCodes[EquipmentName] ?? `SB-${ID}`;
      // The spread comes last so that the status from register() replaces Unregistered. If the
      // condition fails, false or undefined is spread, which adds nothing; this also covers
      // finished orders with no log of acceptance.
      equipments.push({
        ID,
        WorkOrderID: order.ID,
        Status: InspectionStatus.Unregistered,
        DeviceFlowCode: flowCode,
        EquipmentName,
        BindTableName: isRoom ? 'TQRoom' : 'Q7415Equipment',
        DeviceTemplateRelation: isRoom
          ? {
              ...place,
              BindTableName: 'TQRoom',
              RoomName: EquipmentName,
              DetailAdress: `${BuildingName}${Q7415FloorName}`,
            }
          : { ...place, BindTableName: 'Q7415Equipment', EquipmentName, EquipmentNum: EquipmentCode },
        RepairUnit: { RepairUnitName: '杭州恒通机电设备有限公司', Mobile: '13957120088' },
        EquipmentInfo: {
          EquipmentName,
          EquipmentTypeName: valueOf(state.form, '设备类型'),
          BuyDate: inDays(-900),
          ResponsibleUserName: state.principal?.RealName ?? '',
          EquipmentCode,
        },
        // Of those under way, the first is registered.
        ...((isOver || (index === 0 && state.node === 4)) &&
          accepted &&
          register(state, accepted, flowCode, EquipmentName)),
      });
    });
    if (isOver && state.plan.code === 'weibgd') confirmedOrders.add(order.ID);
    if (state.plan.code !== 'xunggd') continue;
    // Whoever is on the way has just set out.
    const [ExecStatus, start, done] = !accepted
      ? ['未开始', order.InputTime, 0]
      : isOver
        ? ['已完成', accepted, points.length]
        : ['执行中', inHours(-0.3), 2];
    // The length is read before the push, so the second line's points start at 730_001 + 5 =
    // 730_006. Checks are six minutes apart: a patrol under way began 18 minutes ago, so its two
    // checks are 12 and 6 minutes old.
    patrolLines.push({
      ID: 720_001 + patrolLines.length,
      WorkOrderID: order.ID,
      LineName: valueOf(state.form, '巡更计划'),
      ExecStatus,
      StartExecTime: start,
      EstimateTime: '40分钟',
      Status: done === points.length ? 1 : 0,
      PointResults: points.map((PointName, index) => ({
        ID: 730_001 + patrolLines.length * points.length + index,
        PointName,
        GroupName: '园区外围',
        PointCode: `XG${String(index + 1).padStart(3, '0')}`,
        PosionDetail: `${PointName}旁立柱`,
        EventType: '设施损坏',
        ExceptionDesc: '',
        Status: index < done ? InspectionStatus.Normal : InspectionStatus.Unregistered,
        CheckName: index < done ? state.principal?.RealName : undefined,
        CheckTime: index < done ? minutesAfter(start, 6 * (index + 1)) : undefined,
      })),
    });
  }
  orders.push(...deviceOrders);
  return { equipments, patrolLines, confirmedOrders, questionSheets: new Map() };
}
