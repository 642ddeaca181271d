/*
 * Ties each kind of to-do item to its label and its icon. One table of rows feeds both
 * processTypes, the options of a filter, and processTypeOf, which finds the entry of a single
 * type. The icons are imported with ?raw, so each is the SVG markup as a string rather than a URL.
 */
import bell from '@tabler/icons/outline/bell-ringing.svg?raw';
import calendar from '@tabler/icons/outline/calendar-user.svg?raw';
import checklist from '@tabler/icons/outline/checklist.svg?raw';
import clipboard from '@tabler/icons/outline/clipboard-check.svg?raw';
import card from '@tabler/icons/outline/credit-card-off.svg?raw';
import face from '@tabler/icons/outline/face-id.svg?raw';
import badge from '@tabler/icons/outline/id-badge-2.svg?raw';
import key from '@tabler/icons/outline/key.svg?raw';
import packageExport from '@tabler/icons/outline/package-export.svg?raw';
import packageImport from '@tabler/icons/outline/package-import.svg?raw';
import parking from '@tabler/icons/outline/parking.svg?raw';
import settings from '@tabler/icons/outline/settings-check.svg?raw';
import cart from '@tabler/icons/outline/shopping-cart.svg?raw';
import tool from '@tabler/icons/outline/tool.svg?raw';
import transferIn from '@tabler/icons/outline/transfer-in.svg?raw';
import transferOut from '@tabler/icons/outline/transfer-out.svg?raw';
import trash from '@tabler/icons/outline/trash.svg?raw';
import trashX from '@tabler/icons/outline/trash-x.svg?raw';
import truckDelivery from '@tabler/icons/outline/truck-delivery.svg?raw';
import truckReturn from '@tabler/icons/outline/truck-return.svg?raw';
import urgent from '@tabler/icons/outline/urgent.svg?raw';
import userPlus from '@tabler/icons/outline/user-plus.svg?raw';
import walk from '@tabler/icons/outline/walk.svg?raw';
import { ProcessItemType as Type } from '@/api/workorder/records';

interface ProcessType {
  label: string;
  /** Absent for all types. */
  value?: Type;
  /**
   * SVG markup as text. The entry for all types has none, so whoever draws it must allow for
   * undefined.
   */
  svg?: string;
}

/**
 * The order here is the order of the options. A type should stand in one row only, since a lookup
 * stops at the first match. The first row leaves out its value, which means no narrowing.
 */
const rows: [label: string, value?: Type, svg?: string][] = [
  ['全部'],
  ['维修工单', Type.wxgd, tool],
  ['维保工单', Type.wbgd, settings],
  ['巡检工单', Type.xjgd, clipboard],
  ['巡更工单', Type.xggd, walk],
  ['报警工单', Type.bjgd, bell],
  ['事件工单', Type.sjgd, urgent],
  ['访客申请', Type.fksq, userPlus],
  ['常驻申请', Type.czsq, badge],
  ['物品放行', Type.wpfx, truckDelivery],
  ['物品领用', Type.wply, packageExport],
  ['采购审批', Type.cgsp, cart],
  ['退货审批', Type.thsp, truckReturn],
  ['入库确认', Type.rkqr, packageImport],
  ['库存内报废', Type.bfqr, trash],
  ['库存外报废', Type.kcwbf, trashX],
  ['权限变更', Type.qxbg, key],
  ['卡片注销', Type.ygzx, card],
  ['人脸变更', Type.rlbg, face],
  ['库存盘点', Type.kcpd, checklist],
  ['排班确认', Type.pbqr, calendar],
  ['停车券审批', Type.tcqsp, parking],
  ['借用申请', Type.jysq, transferOut],
  ['归还申请', Type.ghsq, transferIn],
];

/** What the to-do center can be narrowed to. */
export const processTypes: ProcessType[] = rows.map(([label, value, svg]) => ({ label, value, svg }));

/**
 * Type.wxgd gives the label 维修工单 and the tool icon. An unknown type gives an empty object, so
 * callers can destructure the result without a check and find svg undefined. An undefined type
 * would match the first row, 全部.
 */
export const processTypeOf = (type: Type): Partial<ProcessType> =>
  processTypes.find(({ value }) => value === type) ?? {};
