/*
 * Describes work-order flows as compact plans and expands a plan into the `Flow` record that a
 * request is answered with. `workOrder`, `approval` and `device` put shared or generated nodes and
 * routes around the fields of one kind, and `flowPlans` gathers the results, with those of the
 * applications at the end. A request takes a fresh form from `emptyForm`, writes into it with
 * `fill`, and then hands it with the plan to `flowOf`, which works out what is visible and
 * editable at each node and route. Plans refer to fields by name; `codeOf` turns them into the
 * control codes that the answer uses. Plans are shared module data, so values belong in the form
 * and not in the plan.
 */
import {
  ActionType,
  type ControlPermission,
  type DataSource,
  DataType,
  DisplayMode,
  EventType,
  type Flow,
  type FlowForm,
  type FormControl,
  NodeColorTag,
  type RouteCondition,
  type TriggerEvent,
  type ValidationRule,
} from '../../../src/api/flowstate/records.ts';
import {
  ProcessItemType,
  WorkOrderTrigger as Trigger,
  type WorkOrderDisplayStatus,
} from '../../../src/api/workorder/records.ts';
import { applications } from './applications.ts';

/** Who handles an order at a node. */
export type Role = 'submitter' | 'dispatcher' | 'principal' | 'manager' | 'wareHouse' | 'tenant' | 'nobody';

/**
 * One entry of a form plan, from which come a control, its place in the template and a permission
 * for each node and route.
 */
interface Field {
  /**
   * Also the key by which `edits`, `hides`, `asks`, `only`, `until` and `fill` find the field, so
   * renaming it means renaming it there too.
   */
  name: string;
  /** The `data-type` in the template; a field without one is kept but not shown. */
  type?: string;
  /**
   * The control code. Without one, `codeOf` derives it from the position in the plan, so a field
   * inserted earlier shifts the derived codes after it.
   */
  code?: string;
  /** Its choices are the tags of this class. */
  tags?: string;
  /**
   * Puts `notEmpty` in front of the field's own `rule`.
   */
  required?: boolean;
  rule?: ValidationRule;
  /** Filled at the start, with a variable or a text. */
  start?: string;
  /**
   * Goes into the hidden default next to the visible one from `start`, as the contact person of a
   * repair has both a name and a user ID.
   */
  startID?: string;
  /** Filled with a user who is picked. */
  picksUser?: boolean;
  region?: number;
  /** Asked for on the way; shown once it is filled. */
  isLater?: boolean;
  /** A column of the sub-table of this title. */
  table?: string;
}

/**
 * A state that a form can be in. What can be done there is not stated here but in the routes that
 * leave it.
 */
interface FormNode {
  /**
   * Unique within one plan only, as routes point to it with `from` and `to`. Node 2 is 待派单 in a
   * work order but 待审批 in an approval.
   */
  id: number;
  /**
   * Need not be unique: nodes 1 and 11 of a work order are both 暂存, so a node has to be told by
   * its id.
   */
  name: string;
  color?: keyof typeof NodeColorTag;
  /** Fields that can be changed here; at the first node these are all that are shown by then. */
  edits?: string[];
  /** Fields that concern others. */
  hides?: string[];
  /** What whoever handles it is told: texts, and controls whose values are inserted. */
  tips?: string[];
}

interface Node extends FormNode {
  name: WorkOrderDisplayStatus;
  /**
   * `flowOf` does not pass this on, so it is known only to code that reads the plan itself.
   */
  by: Role;
}

interface FormRoute {
  /**
   * Keep it below 100: `flowOf` adds 100 for each further start node. Route 5 of a work order
   * leaves nodes 4, 8 and 9 and is answered as 5, 105 and 205.
   */
  id: number;
  name: string;
  /**
   * One route is answered for each of these nodes, alike but for its id and start.
   */
  from: number[];
  to: number;
  trigger?: Trigger;
  /** Fields to fill on the way. A list that names none means those of the next node. */
  asks?: string[];
  /** The form is opened whole. */
  isFullScreen?: boolean;
  /** Only while a field has this value. */
  only?: [field: string, value: string];
  /** Only until this field has been filled. */
  until?: string;
}

interface Route extends FormRoute {
  /**
   * The key must be written out even where there is no trigger, as 确认出库 does, so that leaving it
   * out is a type error and not an oversight.
   */
  trigger: Trigger | undefined;
}

/** A form with the steps that it takes. */
export interface FormPlan {
  /**
   * Multiplied by 100 it is the base of the control IDs, so two plans must not share it, and a
   * plan with more than 100 fields would run into the IDs of the next number.
   */
  id: number;
  /**
   * What `findPlan` looks for, and the beginning of derived control codes; changing it changes
   * those too.
   */
  code: string;
  name: string;
  /**
   * The order counts, for control IDs and derived codes follow it. With `own`, the controls come
   * from there, but permissions are still made from these fields.
   */
  fields: Field[];
  /** A form that is not made from the fields; these name its controls. */
  own?: { controls: FormControl[]; template: string; sources?: DataSource[]; displayMode?: DisplayMode };
  /**
   * The first must be the node where a form starts: routes that open the form whole take their
   * editable fields from it.
   */
  nodes: FormNode[];
  routes: FormRoute[];
}

/**
 * A plan for orders. `flowOf` works with the plain `FormPlan`, so the catalogue, prefix, subject
 * and openness added here do not show up in its answer.
 */
export interface FlowPlan extends FormPlan {
  /** The catalogue behind the flow. */
  catalogueID: number;
  /** Begins the order numbers. */
  prefix: string;
  /** The field that becomes the subject of an order. */
  subject: string;
  /** It can be sent without an account. */
  isOpen?: boolean;
  nodes: Node[];
  routes: Route[];
}

// ---- How orders are handled: much the same for all kinds ----

const isLater = true;

/**
 * The pattern asks for at least one character that is not white space, so a text of mere spaces
 * does not match.
 */
const notEmpty: ValidationRule = {
  ValidationType: 1,
  ValidationArgs: '\\S',
  ErrorMessage: '{0}不能为空',
  RuleName: '不允许为空',
};
/**
 * Its argument is a comparison and not a pattern as in `notEmpty` and `mobile`, and its type
 * number differs with it.
 */
const aboveZero: ValidationRule = { ValidationType: 0, ValidationArgs: '>0', ErrorMessage: '{0}必须大于0' };
/**
 * Anchored at both ends: a 1 followed by exactly ten digits. Spaces, dashes or a country code in
 * front do not match.
 */
const mobile: ValidationRule = {
  ValidationType: 1,
  ValidationArgs: '^1\\d{10}$',
  ErrorMessage: '请输入正确的{0}',
};

/**
 * `workOrder` appends these after a kind's own fields, so their derived codes differ from kind to
 * kind: 受理人 is `weibgd-06` after five fields but `weixiu-19` after the eighteen of a repair. Only
 * 备注 has the same code throughout.
 */
const later: Field[] = [
  { name: '受理人', type: 'input', picksUser: true, required: true, isLater },
  { name: '预计延时时间', type: 'datetime', required: true, isLater },
  { name: '申请延时原因', type: 'textarea', required: true, isLater },
  { name: '关闭原因', type: 'textarea', required: true, isLater },
  { name: '备注', type: 'textarea', code: 'TQWorkOrder_Q7415Remark', isLater },
];

/** What the check of a repair on site has found, and what it costs. */
const checkFields: Field[] = [
  { name: '检查情况描述', type: 'textarea', isLater },
  { name: '是否产生维修费用', type: 'input', isLater },
  { name: '协助人', type: 'input', isLater },
  { name: '预计维修时间', type: 'input', isLater },
  { name: '费用项目', isLater },
  { name: '费用金额', isLater },
  { name: '维修项目', type: 'input', isLater },
  { name: '维修费用', type: 'input', isLater },
];

/**
 * Work goes on at these nodes: 处理中 and the two where a request for delay or closing was refused. A
 * refusal thus leaves the same three ways open: ask for a delay, ask to close, or finish.
 */
const handling = [4, 8, 9];

/**
 * `edits` opens a kind's own fields while the order is a draft (1 and 11) or waits for dispatch
 * (2). Node 7 is reached only in repairs, whose routes are changed below; in the other kinds no
 * route leads there.
 */
const handlingNodes = (edits: string[]): Node[] => [
  { id: 1, name: '暂存', by: 'submitter', color: 'purple', edits },
  { id: 2, name: '待派单', by: 'dispatcher', color: 'yellow', edits },
  { id: 3, name: '待接单', by: 'principal', color: 'orange' },
  { id: 4, name: '处理中', by: 'principal', color: 'blue' },
  { id: 5, name: '延时审核', by: 'dispatcher', color: 'blue' },
  { id: 6, name: '关闭审核', by: 'dispatcher', color: 'purple' },
  { id: 7, name: '待确认', by: 'tenant', color: 'orange' },
  { id: 8, name: '延时驳回', by: 'principal', color: 'red', edits: ['备注'] },
  { id: 9, name: '关闭驳回', by: 'principal', color: 'red', edits: ['备注'] },
  { id: 10, name: '主管确认', by: 'dispatcher', color: 'orange' },
  { id: 11, name: '暂存', by: 'submitter', color: 'purple', edits },
  { id: 20, name: '已完成', by: 'nobody', color: 'green' },
  { id: 21, name: '已关闭', by: 'nobody', color: 'purple' },
  { id: 22, name: '已取消', by: 'nobody', color: 'purple' },
];

/**
 * The straight way is 1, 2, 3, 4, 10, 20. One array serves all kinds built by `workOrder`, so
 * changing it in place would change each of them. Routes 31 and 33 have an empty `asks`, as nodes
 * 8 and 9 make 备注 editable themselves; route 36 must name 备注, because node 4 has no fields to
 * edit.
 */
const handlingRoutes: Route[] = [
  { id: 12, name: '暂存', from: [1], to: 11, trigger: Trigger.Temp },
  { id: 1, name: '提交', from: [1], to: 2, trigger: Trigger.WorkOrderSubmitTrigger },
  { id: 17, name: '提交', from: [11], to: 2, trigger: Trigger.Edit2, isFullScreen: true },
  { id: 2, name: '派单', from: [2], to: 3, trigger: Trigger.WorkOrderAssignTrigger, asks: ['受理人'] },
  { id: 13, name: '抢单', from: [2], to: 4, trigger: Trigger.Grab },
  { id: 14, name: '编辑', from: [2], to: 2, trigger: Trigger.Edit, isFullScreen: true },
  { id: 15, name: '撤回', from: [2], to: 11, trigger: Trigger.Revoke },
  { id: 16, name: '取消工单', from: [11, 2], to: 22, trigger: Trigger.WorkOrderCancelTrigger },
  { id: 3, name: '接单', from: [3], to: 4, trigger: Trigger.WorkOrderAcceptTrigger },
  { id: 4, name: '退回', from: [3], to: 2, trigger: Trigger.WorkOrderReturnTrigger, asks: ['备注'] },
  {
    id: 5,
    name: '申请延时',
    from: handling,
    to: 5,
    trigger: Trigger.WorkOrderRepairContinueTrigger,
    asks: ['预计延时时间', '申请延时原因'],
  },
  {
    id: 6,
    name: '申请关闭',
    from: handling,
    to: 6,
    trigger: Trigger.WorkOrderRepairFailTrigger,
    asks: ['关闭原因'],
  },
  { id: 7, name: '确认完成', from: handling, to: 10, trigger: Trigger.WorkOrderFinishTrigger },
  { id: 31, name: '驳回', from: [5], to: 8, trigger: Trigger.AuditReturn, asks: [] },
  { id: 30, name: '通过', from: [5], to: 4, trigger: Trigger.AuditPass },
  { id: 33, name: '驳回', from: [6], to: 9, trigger: Trigger.AuditReturn, asks: [] },
  { id: 32, name: '通过', from: [6], to: 21, trigger: Trigger.AuditPass },
  { id: 34, name: '确认', from: [7], to: 10, trigger: Trigger.UserConfirm },
  { id: 36, name: '退回', from: [10], to: 4, trigger: Trigger.AuditReturn, asks: ['备注'] },
  { id: 35, name: '通过', from: [10], to: 20, trigger: Trigger.AuditPass, asks: ['备注'] },
];

/**
 * What a caller of `workOrder` or `approval` states; the builder supplies the rest.
 */
type Kind = Omit<FlowPlan, 'nodes' | 'routes'>;

/**
 * `edits` holds names and not fields, so lists of fields pass through here first.
 */
const namesOf = (fields: Field[]): string[] => fields.map(({ name }) => name);

/** A kind of work order, which differs from the others in its form. */
const workOrder = (kind: Kind): FlowPlan => ({
  ...kind,
  fields: [...kind.fields, ...later],
  nodes: handlingNodes(namesOf(kind.fields.filter(field => !field.isLater))),
  routes: handlingRoutes,
});

/**
 * Has a name of its own because its routes are replaced below, before `flowPlans` takes it up. The
 * check fields are `isLater`, so `workOrder` keeps them out of what the submitter can edit.
 */
const repair = workOrder({
  id: 101,
  catalogueID: ProcessItemType.wxgd,
  code: 'weixiu',
  name: '维修工单',
  prefix: 'WX',
  subject: '报修类型',
  isOpen: true,
  fields: [
    {
      name: '报修类别',
      type: 'radio',
      code: '2fda3e4e-7581-4e6e-9633-fa678bf66db7',
      tags: 'TICKET/baoxlb',
      required: true,
    },
    { name: '租户名称', type: 'input', code: 'TQWorkOrder_CustomerName' },
    { name: '报修地址', type: 'input', code: 'e760afc8-0887-4735-bc1a-10b633f786dc', required: true },
    { name: '报修类型', type: 'select', code: 'TQWorkOrder_Subject', tags: 'TICKET/baoxlx', required: true },
    { name: '报修数量', type: 'number', start: '1', rule: aboveZero },
    {
      name: '报修时间',
      type: 'datetime',
      code: 'f3e68cca-66f3-4f02-8a1d-05fdb858bd66',
      start: '系统变量.当前日期',
    },
    {
      name: '联系人',
      type: 'input',
      code: 'TQWorkOrder_ContactPerson',
      start: '系统变量.当前用户姓名',
      startID: '系统变量.当前用户ID',
    },
    { name: '联系电话', type: 'input', start: '系统变量.当前用户手机', required: true, rule: mobile },
    { name: '报修内容', type: 'textarea', required: true },
    { name: '报修图片', type: 'picture', region: 2 },
    ...checkFields,
  ],
});
// A tenant confirms a repair first, on another way than this client.
repair.routes = handlingRoutes.flatMap((route): Route[] =>
  route.id === 7
    ? [
        {
          id: 21,
          name: '检查情况登记',
          from: [4],
          to: 4,
          trigger: Trigger.WorkOrderCheckRegisterTrigger,
          until: '检查情况描述',
        },
        { ...route, only: ['报修类别', '公区报修'] },
        { ...route, id: 8, to: 7, only: ['报修类别', '租户报修'] },
      ]
    : [route],
);

/**
 * Spread into a field after its name. Unlike `datetime`, a `date` gets no trigger from
 * `triggersOf`.
 */
const day = { type: 'date', required: true };

// ---- Visitors ----

const visitFields = (photoColumn: string): Field[] => [
  { name: '访客名单', code: 'TQWorkOrder_Subject', table: '访客信息' },
  { name: '访客手机', code: '6912f6ad-ac8d-4f1d-8b60-59c2a14519e9', table: '访客信息' },
  { name: '访客单位', code: '22dff613-79b2-45ce-928c-9b938a17599e', table: '访客信息' },
  { name: '访客照片', code: photoColumn, table: '访客信息' },
  { name: '访客姓名', type: 'input' },
  { name: '受访公司', type: 'input' },
  { name: '受访人', type: 'input', code: 'TQWorkOrder_PrincipalUser' },
  { name: '受访人电话', type: 'input' },
  { name: '受访楼宇', type: 'input', code: 'VisitedBuilding' },
  { name: '到访时间', type: 'date', code: '7c43bac2-e842-456c-9714-1a96484c5267' },
  { name: '到访结束时间', type: 'date', code: '19f21528-22ff-4a19-a889-7b8efd508937' },
  { name: '来访事由', type: 'textarea' },
  { name: '访客需求', type: 'input' },
  { name: '车牌号码', type: 'input', code: '78cfa7e0-9546-4960-8dec-e00a0760c919' },
];

/**
 * Only names are kept, so the photo column given here makes no difference, and both visitor plans
 * can use the list.
 */
const visitEdits = namesOf(visitFields(''));

// ---- What is only approved ----

const approvalNodes = (edits: string[]): Node[] => [
  { id: 1, name: '暂存', by: 'submitter', color: 'purple', edits },
  { id: 2, name: '待审批', by: 'manager', color: 'orange' },
  { id: 4, name: '驳回', by: 'submitter', color: 'red', edits },
  { id: 20, name: '已完成', by: 'nobody', color: 'green' },
];

/**
 * `release` takes the first two by position and replaces the third, so their order must stay.
 * Submitting also starts from 4, which lets the submitter send a refused request again.
 */
const approvalRoutes: Route[] = [
  { id: 1, name: '提交', from: [1, 4], to: 2, trigger: Trigger.WorkOrderSubmitTrigger },
  { id: 3, name: '审核退回', from: [2], to: 4, trigger: Trigger.AuditReturn },
  { id: 2, name: '审核通过', from: [2], to: 20, trigger: Trigger.AuditPass },
];

/**
 * Adds no fields, unlike `workOrder`, and opens the whole list to the submitter, without leaving
 * out any that are `isLater`.
 */
const approval = (kind: Kind): FlowPlan => ({
  ...kind,
  nodes: approvalNodes(namesOf(kind.fields)),
  routes: approvalRoutes,
});

/**
 * Kept apart from 审批意见, so that `release` can give the submitter these fields and the approver at
 * node 2 only the opinion.
 */
const released: Field[] = [
  { name: '放行物品', type: 'input', required: true },
  { name: '放行时间', ...day },
  { name: '车牌号码', type: 'input' },
  { name: '放行原因', type: 'textarea' },
];

/** What leaves the building is passed twice: the second time it can go back to whoever has said yes. */
const release: FlowPlan = {
  id: 109,
  catalogueID: ProcessItemType.wpfx,
  code: 'wupfx',
  name: '物品放行',
  prefix: 'FX',
  subject: '放行物品',
  fields: [...released, { name: '审批意见', type: 'textarea', region: 1, isLater }],
  nodes: [
    ...approvalNodes(namesOf(released)).map(node =>
      node.id === 2 ? { ...node, edits: ['审批意见'] } : node,
    ),
    { id: 3, name: '主管确认', by: 'dispatcher', color: 'orange' },
  ],
  routes: [
    ...approvalRoutes.slice(0, 2),
    { id: 2, name: '审核通过', from: [2], to: 3, trigger: Trigger.AuditPass, asks: ['审批意见'] },
    { id: 4, name: '退回', from: [3], to: 2, trigger: Trigger.AuditReturn, asks: [] },
    { id: 5, name: '通过', from: [3], to: 20, trigger: Trigger.AuditPass },
  ],
};

/** The registration of one equipment or room, which is an order of its own. */
const device = (id: number, code: string, name: string, checks: string[]): FlowPlan => {
  // The first four have fixed codes, the checks derived ones: with three checks in `xj_xiaofb`
  // they are `xj_xiaofb-05` to `xj_xiaofb-07`, and the description is `-08`. Another check moves
  // the codes of what follows.
  const fields: Field[] = [
    { name: '设备名称', type: 'input', code: 'EquipmentName' },
    { name: '设备编码', type: 'input', code: 'EquipmentCode' },
    { name: '房间名称', type: 'input', code: 'RoomName' },
    { name: '详细地址', type: 'input', code: 'DetailAddress' },
    ...checks.map(check => ({
      name: check,
      type: 'radio',
      tags: 'TICKET/zhengcyc',
      required: true,
    })),
    { name: '异常情况描述', type: 'textarea' },
    { name: '登记人', type: 'input', start: '系统变量.当前用户姓名' },
    { name: '登记时间', type: 'input', start: '系统变量.当前日期' },
    { name: '现场图片', type: 'picture', region: 2 },
  ];
  // Given to both nodes, since a finished registration can still be edited: route 2 leads from 20
  // back to 20.
  const edits = namesOf(fields);
  // Submitting finishes the order at once, with nobody in between. The catalogue ID is computed,
  // so device 121 has 9000121.
  return {
    id,
    catalogueID: 9_000_000 + id,
    code,
    name,
    prefix: 'SB',
    subject: '设备名称',
    isOpen: true,
    fields,
    nodes: [
      { id: 1, name: '暂存', by: 'submitter', color: 'purple', edits },
      { id: 20, name: '已完成', by: 'nobody', color: 'green', edits },
    ],
    routes: [
      { id: 1, name: '提交', from: [1], to: 20, trigger: Trigger.WBSubmit },
      {
        id: 2,
        name: '编辑',
        from: [20],
        to: 20,
        trigger: Trigger.WorkOrderResubmitTrigger,
        isFullScreen: true,
      },
    ],
  };
};

/**
 * The three fields with a `table` are columns of one sub-table. They need no `type`, as the
 * template shows columns regardless.
 */
const requisitionFields: Field[] = [
  { name: '领用名称', type: 'input' },
  { name: '申请原因', type: 'textarea' },
  { name: '申请人', type: 'input' },
  { name: '联系电话', type: 'input' },
  { name: '申请日期', type: 'input' },
  { name: '申请部门', type: 'input', code: 'TQWorkOrder_wuply_Dept' },
  { name: '物品名称', code: 'TQWorkOrder_wuply_GoodsName', table: '领用物品' },
  { name: '数量', code: 'TQWorkOrder_wuply_Num', table: '领用物品' },
  { name: '所属仓库', code: 'TQWorkOrder_wuply_WareHouse', table: '领用物品' },
  { name: '附件', type: 'file', region: 8 },
];

/**
 * Each entry needs its own `id` and `code`, for control IDs and `findPlan` rest on them. Saving a
 * draft again is a route from a node to itself, as from 10 to 10 in 物品领用.
 */
export const flowPlans: FlowPlan[] = [
  repair,
  workOrder({
    id: 102,
    catalogueID: ProcessItemType.wbgd,
    code: 'weibgd',
    name: '维保工单',
    prefix: 'WB',
    subject: '维保计划',
    fields: [
      { name: '维保计划', type: 'input', required: true },
      { name: '维保维度', type: 'input' },
      { name: '设备类型', type: 'input' },
      { name: '开始日期', ...day },
      { name: '截止日期', ...day },
    ],
  }),
  workOrder({
    id: 103,
    catalogueID: ProcessItemType.xjgd,
    code: 'xunjgd',
    name: '巡检工单',
    prefix: 'XJ',
    subject: '巡检计划',
    fields: [
      { name: '巡检计划', type: 'input', required: true },
      { name: '巡检维度', type: 'input' },
      { name: '设备类型', type: 'input' },
      { name: '开始日期', ...day },
    ],
  }),
  workOrder({
    id: 104,
    catalogueID: ProcessItemType.xggd,
    code: 'xunggd',
    name: '巡更工单',
    prefix: 'XG',
    subject: '巡更计划',
    fields: [
      { name: '巡更计划', type: 'input', required: true },
      { name: '巡更点位', type: 'number' },
      { name: '开始日期', ...day },
      { name: '截至日期', ...day },
    ],
  }),
  workOrder({
    id: 105,
    catalogueID: ProcessItemType.bjgd,
    code: 'baojgd',
    name: '报警工单',
    prefix: 'BJ',
    subject: '告警类型',
    fields: [
      { name: '告警类型' },
      { name: '告警时间' },
      { name: '报警类型', type: 'input' },
      { name: '报警级别', type: 'input' },
      { name: '报警时间', type: 'datetime' },
      { name: '报警设备', type: 'input' },
    ],
  }),
  workOrder({
    id: 106,
    catalogueID: ProcessItemType.sjgd,
    code: 'shijgd',
    name: '事件工单',
    prefix: 'SJ',
    subject: '事件类型',
    isOpen: true,
    fields: [
      {
        name: '事件类型',
        type: 'select',
        code: 'TQWorkOrder_Subject',
        tags: 'TICKET/shijlx',
        required: true,
      },
      { name: '详细位置', type: 'input', required: true },
      { name: '事件描述', type: 'textarea', required: true },
      { name: '现场图片', type: 'picture', region: 2 },
    ],
  }),
  {
    id: 107,
    catalogueID: ProcessItemType.fkyy,
    code: 'FKYY_sfz',
    name: '访客邀约',
    prefix: 'FY',
    subject: '访客姓名',
    fields: visitFields('e11f2fa0-ac3d-41b3-90f6-71fa5586e84a'),
    nodes: [
      { id: 1, name: '暂存', by: 'submitter', color: 'purple', edits: visitEdits },
      { id: 2, name: '待来访', by: 'submitter', color: 'green' },
      { id: 22, name: '已取消', by: 'nobody', color: 'purple' },
    ],
    routes: [
      { id: 1, name: '提交', from: [1], to: 2, trigger: Trigger.WorkOrderSubmitTrigger },
      { id: 2, name: '取消邀约', from: [2], to: 22, trigger: Trigger.WorkOrderRepairCancelTrigger },
    ],
  },
  {
    id: 108,
    catalogueID: ProcessItemType.fksq,
    code: 'FKYY_fk',
    name: '访客申请',
    prefix: 'FK',
    subject: '访客姓名',
    isOpen: true,
    fields: visitFields('986c40b4-46b9-4866-ba2f-65a5ca6fb335'),
    nodes: [
      { id: 1, name: '暂存', by: 'submitter', color: 'purple', edits: visitEdits },
      { id: 2, name: '处理中', by: 'principal', color: 'blue' },
      { id: 4, name: '驳回', by: 'nobody', color: 'red' },
      { id: 5, name: '待来访', by: 'nobody', color: 'green' },
    ],
    routes: [
      { id: 1, name: '提交', from: [1], to: 2, trigger: Trigger.WorkOrderSubmitTrigger },
      { id: 3, name: '审核退回', from: [2], to: 4, trigger: Trigger.AuditReturn },
      { id: 2, name: '审核通过', from: [2], to: 5, trigger: Trigger.AuditPass },
    ],
  },
  release,
  {
    id: 110,
    catalogueID: ProcessItemType.wply,
    code: 'wuply',
    name: '物品领用',
    prefix: 'LY',
    subject: '领用名称',
    fields: requisitionFields,
    nodes: [
      { id: 1, name: '暂存', by: 'submitter', color: 'purple' },
      { id: 10, name: '暂存', by: 'submitter', color: 'purple' },
      { id: 2, name: '待审批', by: 'manager', color: 'orange' },
      { id: 3, name: '处理中', by: 'wareHouse', color: 'blue' },
      { id: 4, name: '驳回', by: 'submitter', color: 'red' },
      { id: 7, name: '已完成', by: 'nobody', color: 'green' },
      { id: 9, name: '已退回', by: 'submitter', color: 'purple' },
      { id: 22, name: '已取消', by: 'nobody', color: 'purple' },
    ],
    routes: [
      { id: 12, name: '暂存', from: [1], to: 10, trigger: Trigger.Temp },
      { id: 1, name: '提交', from: [1], to: 2, trigger: Trigger.WorkOrderSubmitTrigger },
      { id: 14, name: '暂存', from: [10], to: 10, trigger: Trigger.Temp },
      { id: 13, name: '提交', from: [10], to: 2, trigger: Trigger.WorkOrderSubmitTrigger },
      { id: 15, name: '暂存', from: [9], to: 9, trigger: Trigger.Temp },
      { id: 11, name: '提交', from: [9], to: 2, trigger: Trigger.WorkOrderResubmitTrigger },
      { id: 16, name: '暂存', from: [4], to: 4, trigger: Trigger.Temp },
      { id: 8, name: '提交', from: [4], to: 2, trigger: Trigger.WorkOrderResubmitTrigger },
      { id: 4, name: '审核退回', from: [2], to: 4, trigger: Trigger.AuditReturn },
      { id: 2, name: '审核通过', from: [2], to: 3, trigger: Trigger.AuditPass },
      { id: 5, name: '撤回', from: [2], to: 9, trigger: Trigger.Revoke },
      { id: 3, name: '审核退回', from: [3], to: 4, trigger: Trigger.AuditReturn },
      { id: 6, name: '确认出库', from: [3], to: 7, trigger: undefined },
      { id: 10, name: '取消', from: [9], to: 22, trigger: Trigger.WorkOrderRepairCancelTrigger },
    ],
  },
  approval({
    id: 111,
    catalogueID: ProcessItemType.yjfk,
    code: 'yjfk',
    name: '建议反馈',
    prefix: 'FB',
    subject: '反馈主题',
    fields: [
      { name: '反馈主题', type: 'input', required: true },
      { name: '反馈内容', type: 'textarea', required: true },
      { name: '反馈图片', type: 'picture', region: 2 },
    ],
  }),
  device(121, 'xj_xiaofb', '消防泵房巡检', ['水泵运行', '管网压力', '控制柜指示']),
  device(122, 'xj_dianfj', '配电间巡检', ['室内温度', '柜体指示', '进/出通道无阻碍物']),
  device(123, 'wb_kett', '客梯半月保养', ['制动器', '门机系统', '轿厢照明']),
  device(124, 'wb_lengqt', '冷却塔季度清洗', ['填料', '布水器', '风机皮带']),
  ...applications,
];

/**
 * Expects the bare code, such as `weixiu`, without the `WorkOrder_` that `flowOf` puts in front.
 * An unknown code gives undefined, and of two equal codes the first wins.
 */
export const findPlan = (code: string): FlowPlan | undefined => flowPlans.find(plan => plan.code === code);

// ---- What the server makes of a plan ----

const dataTypes: Record<string, DataType> = {
  number: DataType.Number,
  date: DataType.Date,
  datetime: DataType.Date,
  file: DataType.File,
  picture: DataType.Picture,
};

/**
 * Types that are not listed, such as `textarea` or `datetime`, become an `InputControl` in
 * `controlOf`.
 */
const controlTypes: Record<string, string> = {
  radio: 'RadioControl',
  checkbox: 'CheckboxControl',
  select: 'SelectControl',
};

/** What a tap on a field opens. */
function triggersOf({ tags, picksUser, type }: Field): TriggerEvent[] {
  // Wraps a single action in a list, so that each way out of this function returns the same shape.
  const open = (action: Omit<TriggerEvent, 'EventType'>) => [{ EventType: EventType.CLICK, ...action }];
  // The order of the checks decides: a field with tags opens these even if it also picks a user or
  // has a time.
  if (tags) return open({ ActionType: ActionType.TAG, ActionArgs: tags, ActionName: '请选择' });
  if (picksUser) return open({ ActionType: ActionType.USER });
  // Any other field gets an empty list, not undefined.
  return type === 'datetime' ? open({ ActionType: ActionType.TIME, ActionArgs: 'yyyy-MM-dd hh:mm' }) : [];
}

/**
 * Counts from 1 with two digits: 报修数量 is the fifth field of a repair, hence `weixiu-05`. `indexOf`
 * compares objects, so the field must be the very one in the plan; a copy would come out as `-00`.
 */
const codeOf = (plan: FormPlan, field: Field): string =>
  field.code ?? `${plan.code}-${String(plan.fields.indexOf(field) + 1).padStart(2, '0')}`;

/**
 * The ID is the plan's base plus the position from 0, so the fifth field of plan 101 has 10104. A
 * start value goes into the defaults and leaves `Value` empty, so it does not count as filled in
 * `flowOf`.
 */
const controlOf = (plan: FormPlan, field: Field, index: number): FormControl => ({
  ControlID: plan.id * 100 + index,
  ControlCode: codeOf(plan, field),
  ControlName: field.name,
  ControlType: controlTypes[field.type ?? ''] ?? 'InputControl',
  DataType: dataTypes[field.type ?? ''] ?? DataType.String,
  Value: '',
  HidValue: '',
  DefaultValue: field.start,
  DefaultHidValue: field.startID,
  StorageRegion: field.region,
  TriggerEvent: triggersOf(field),
  ValidationRule: [...(field.required ? [notEmpty] : []), ...(field.rule ? [field.rule] : [])],
});

function template(plan: FormPlan): string {
  if (plan.own) return plan.own.template;
  // The fallback type serves the columns of a sub-table, since other fields without a type are
  // filtered out before they get here.
  const item = (field: Field) =>
    `<div id="${codeOf(plan, field)}" data-type="${field.type ?? 'input'}" title="${field.name}"></div>`;
  // Only the first title is used, and the columns are gathered whatever title they bear, so a plan
  // can have one sub-table at most.
  const table = plan.fields.find(field => field.table)?.table;
  const columns = plan.fields.filter(field => field.table).map(item);
  // A field with neither type nor table, such as 费用项目, is left out here but still has a control
  // and permissions.
  const others = plan.fields.filter(field => field.type && !field.table).map(item);
  const rows = `<div title="${table}" data-type="table" data-ctrl="table1">${columns.join('')}</div>`;
  // The sub-table stands after the other fields, wherever its columns are in the plan.
  return others.join('') + (table ? rows : '');
}

/** `edits` are the fields that can be changed; those that come later in the flow show once they are filled. */
const permissions = (plan: FormPlan, edits: string[] = [], shown = plan.fields): ControlPermission[] =>
  plan.fields.map(field => ({
    ControlCode: codeOf(plan, field),
    IsEditable: edits.includes(field.name),
    IsVisible: shown.includes(field) || edits.includes(field.name),
  }));

/**
 * The copy lets each request fill its form without writing into `own.controls` or the shared
 * validation rules. The data sources are not copied, so they must not be changed through a form.
 * Permissions stay empty because `flowOf` states them for each node and route.
 */
export const emptyForm = (plan: FormPlan): FlowForm => ({
  Controls: structuredClone(
    plan.own?.controls ?? plan.fields.map((field, index) => controlOf(plan, field, index)),
  ),
  Permissions: [],
  DataSource: plan.own?.sources ?? [],
});

/**
 * Conditions name the field by its title and not by its control code: 报修类别 becomes `单元格.报修类别`.
 */
function conditionsOf({ only, until }: Pick<FormRoute, 'only' | 'until'>): RouteCondition[] | undefined {
  // Checked first, so `until` has no effect on a route that also has `only`.
  if (only) return [{ Parameter: `单元格.${only[0]}`, Operation: 2, Value: { Values: only[1] } }];
  return until ? [{ Parameter: `单元格.${until}`, Operation: 8, Value: { Values: '' } }] : undefined;
}

/** The flow as the server answers it, around the form of one request. */
export function flowOf(plan: FormPlan, form: FlowForm): Flow {
  // Holds codes, as that is what controls and fields have in common. An empty text or the number 0
  // counts as not filled, while the text '0' counts as filled.
  const filled = new Set(form.Controls.filter(({ Value }) => Value).map(({ ControlCode }) => ControlCode));
  // What is shown by default. 受理人 is missing from it in a new order and joins once the form has a
  // value for it, so `fill` has to run before `flowOf`. A node takes its `hides` away from this
  // list, but a field that it can edit shows nevertheless.
  const atStart = plan.fields.filter(field => !field.isLater || filled.has(codeOf(plan, field)));
  // For routes, opening the form whole outranks `asks` in the `ShowType`. An empty `asks` still
  // gives 2, but no permissions, which leaves it to the next node. A route with neither shows the
  // usual fields and lets none be changed.
  return {
    FlowID: plan.id,
    FlowCode: `WorkOrder_${plan.code}`,
    FlowName: plan.name,
    FormFormat: JSON.stringify(emptyForm(plan)),
    DisplayMode: plan.own?.displayMode ?? DisplayMode.None,
    Template: template(plan),
    // What has been filled in stands in the state.
    Form: emptyForm(plan),
    Process: {
      Nodes: plan.nodes.map(({ id, name, color, edits, hides = [], tips }) => ({
        NodeID: id,
        NodeName: name,
        NodeType: 1,
        NodeTagID: color && NodeColorTag[color],
        LimitDays: 3,
        TipsFormats: tips?.map(DefaultValue => ({
          DefaultValueType: DefaultValue.startsWith('单元格.') ? 0 : 1,
          DefaultValue,
        })),
        Permissions: permissions(
          plan,
          edits,
          atStart.filter(field => !hides.includes(field.name)),
        ),
      })),
      Routes: plan.routes.flatMap(({ id, name, from, to, trigger, asks, isFullScreen, only, until }) =>
        from.map((start, index) => ({
          RouteID: id + index * 100,
          RouteName: name,
          FromNodeID: start,
          ToNodeID: to,
          TriggerCode: trigger,
          ShowType: isFullScreen ? 3 : asks ? 2 : 1,
          Permissions:
            asks?.length === 0
              ? undefined
              : permissions(
                  plan,
                  asks ?? (isFullScreen ? plan.nodes[0].edits : undefined),
                  asks ? plan.fields.filter(field => asks.includes(field.name)) : atStart,
                ),
          Conditions: conditionsOf({ only, until }),
        })),
      ),
    },
  };
}

/** The first control of a name: cells of sub-tables, which bear the names of their columns, come later. */
const controlNamed = ({ Controls }: FlowForm, name: string) =>
  Controls.find(({ ControlName }) => ControlName === name);

/**
 * A name without a control and a control without a value both read as an empty text, and numbers
 * come back as text.
 */
export const valueOf = (form: FlowForm, name: string): string =>
  String(controlNamed(form, name)?.Value ?? '');

/**
 * Changes the form in place, so pass one that belongs to the request, such as a result of
 * `emptyForm`.
 */
export function fill(form: FlowForm, values: Record<string, string | number>): void {
  // Each name must have a control: the `!` checks nothing at run time, so an unknown name throws,
  // and the values written before it stay.
  for (const [name, value] of Object.entries(values)) controlNamed(form, name)!.Value = value;
}
