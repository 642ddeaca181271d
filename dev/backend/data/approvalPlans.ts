/*
 * Describes four approval forms, for leave, seals, expenses and contracts, as plans of fields,
 * template, steps and routes. `approval` turns the short field tuples into controls and marks
 * those that later steps fill in. Steps and routes are tied together by node ID and name fields by
 * their names, while templates and attributes go by control code, so both spellings have to agree
 * throughout a plan. Some routes carry a `when` that reads the filled-in form, which is how an
 * amount or the length of a leave decides who is asked. approvalRows supplies the rows for the two
 * Sql sources.
 */
import {
  ActionType,
  CommandType,
  type DataSource,
  DataType,
  EventType,
  type FlowForm,
  OperateKind,
  type TriggerEvent,
  VariableTag,
} from '../../../src/api/flowstate/records.ts';
import { choice, controlOf, div, type Field, leaves, required } from './applications.ts';
import { type FormPlan, valueOf } from './flows.ts';

/* Requests that go to people by name. Where they can go depends on what has been filled in. */

export interface ApprovalStep {
  id: number;
  name: string;
  /** Fields that whoever is asked fills in. */
  edits?: string[];
  /** Fields that concern others. */
  hides?: string[];
  /** What he can do beside sending it on; everything unless told otherwise. */
  operations?: OperateKind[];
  /** All who are asked have to decide, not just the first. */
  needsAll?: boolean;
  /** All sign; then it goes to another step by itself. */
  signed?: { to: number; people: string[] };
  /** Who is meant for the next step. */
  meant?: string[];
  days?: number;
}

/**
 * Leads from any node in `from` to the one in `to`. The ID counts within its plan, as each plan
 * starts again at 1.
 */
export interface ApprovalWay {
  id: number;
  name: string;
  from: number[];
  to: number;
  /** Who can be asked; nobody where the request ends. */
  people?: string[];
  isParallel?: boolean;
  /** It is open only for some forms. */
  when?: (form: FlowForm) => boolean;
}

export interface ApprovalPlan extends FormPlan {
  catalogue: string;
  picture: string;
  /** The field that becomes the title of a request. */
  subject: string;
  /** Route and people are chosen on a page of their own. */
  hasSecondStep?: boolean;
  /** It is kept for everybody to read, and goes to nobody. */
  isRecord?: boolean;
  /**
   * The first entry has to be the submitter's step, because `approval` skips it when it works out
   * which fields come later.
   */
  nodes: ApprovalStep[];
  routes: ApprovalWay[];
}

const { SEND, RETURN, CIRCULATE, RECYCLE } = OperateKind;
export const allOperations = [SEND, RETURN, CIRCULATE, RECYCLE];

/** The catalogues of the forms, in their order. */
export const catalogues = ['合同与租赁', '财务付款', '人事行政', '工程与采购'].map(
  (CatalogueName, index) => ({
    ID: 5101 + index,
    CatalogueName,
  }),
);

type Kind = Omit<ApprovalPlan, 'fields' | 'own'> & {
  fields: Field[];
  template: string;
  sources?: DataSource[];
};

/** The opinions and signatures come with the steps that ask for them. */
const approval = ({ fields, template, sources, ...plan }: Kind): ApprovalPlan => {
  // Whatever a step after the first edits is filled in later. In the leave plan these are the two
  // opinions; a step without edits adds nothing.
  const later = plan.nodes.slice(1).flatMap(({ edits = [] }) => edits);
  // controlOf would number the controls of each form from 8000, so its IDs are replaced by ones
  // made from the plan's: 6103 gives 610300 to 610312 for its thirteen fields. A hundred fields
  // fit before the numbers would run into those of the next plan.
  return {
    ...plan,
    fields: fields.map(([name, , code]) => ({ name, code, isLater: later.includes(name) })),
    own: {
      controls: fields.map((field, index) => ({
        ...controlOf(field, index),
        ControlID: plan.id * 100 + index,
      })),
      template,
      sources,
    },
  };
};

const titled = ([name, type, code, , attributes = '']: Field) =>
  `<div id="${code}" data-type="${type}" title="${name}" ${attributes}></div>`;

const namesOf = (fields: Field[]): string[] => fields.map(([name]) => name);

/**
 * Gives a whole TriggerEvent list with one event in it. Spread into a field after another such
 * list, it replaces that list and adds nothing to it.
 */
const onLoad = (trigger: Omit<TriggerEvent, 'EventType'>) => ({
  TriggerEvent: [{ EventType: EventType.LOAD, ...trigger }],
});
const onTap = (trigger: Omit<TriggerEvent, 'EventType'>) => ({
  TriggerEvent: [{ EventType: EventType.CLICK, ...trigger }],
});
/**
 * Source is the Name of an entry in the plan's `sources`. The field is bound to the column ID
 * unless BindField says otherwise, as it does with SubjectID for the expense subjects.
 */
const fromSource = (
  Source: string,
  ShowField: string,
  BindField = 'ID',
  more: Partial<TriggerEvent> = {},
) => ({
  ActionType: ActionType.CUSTOM,
  Source,
  ShowField,
  BindField,
  ...more,
});

const number = { DataType: DataType.Number };
const opinion = { StorageRegion: 1 };
const serial = (ActionArgs: string) => onLoad({ ActionType: ActionType.NUM, ActionArgs });

/**
 * parseFloat reads up to the first character that fits no number: "1200.5元" gives 1200.5, but
 * "1,200" gives 1. An empty or unreadable value counts as 0, so the comparisons in `when` do not
 * meet NaN.
 */
const amountOf = (form: FlowForm, name: string): number => Number.parseFloat(valueOf(form, name)) || 0;

// ---- Leave ----

/** What stands in the sub-table under a column. */
const cells = ({ Controls }: FlowForm, column: string) =>
  Controls.filter(({ ControlCode }) => ControlCode.includes(`_${column}_`)).map(({ Value }) => Value);

/**
 * Adds up the duration of each row, found by "_txtsc_" inside the control code; a control whose
 * code is plain txtsc is not counted. Rows of 1.5 and 2 give 3.5, and empty ones add 0.
 */
const daysOf = (form: FlowForm): number =>
  cells(form, 'txtsc').reduce<number>((sum, value) => sum + (Number.parseFloat(String(value)) || 0), 0);

const balances: Field[] = [
  ['可用年假(天)', 'number', 'txtRemindAnnuals', onLoad(fromSource('假期余额', 'Annual'))],
  ['可用调休', 'number', 'txtRemindLieu', onLoad(fromSource('假期余额', 'Lieu'))],
  ['调休单位', 'input', 'txtLieuUseUnit', onLoad(fromSource('假期余额', 'LieuUnit'))],
];

const leaveFields: Field[] = [
  ['请假事由', 'textarea', 'leaveReason', { ValidationRule: required }],
  ['工作交接人', 'input', 'leaveDeputy', onTap({ ActionType: ActionType.USER })],
  ['证明材料', 'file', 'leaveProof', { DataType: DataType.File, StorageRegion: 6 }],
];

const leaveOpinions: Field[] = [
  ['部门意见', 'textarea', 'leaveDeptOpinion', opinion],
  ['经理意见', 'textarea', 'leaveManagerOpinion', opinion],
];

const leave = approval({
  id: 6101,
  code: 'SP_qingj',
  picture: 'flow-holiday',
  name: '请假申请',
  catalogue: '人事行政',
  subject: '请假事由',
  fields: [...balances, ...leaves, ...leaveFields, ...leaveOpinions],
  template: `
    <div title="假期余额">${balances.map(div).join('')}</div>
    <div title="请假明细" data-type="table" data-ctrl="leaves">${leaves.map(div).join('')}</div>
    ${[...leaveFields, ...leaveOpinions].map(titled).join('')}`,
  sources: [
    {
      Name: '假期余额',
      CommandType: CommandType.Sql,
      CommandText: 'select Annual, Lieu, LieuUnit from LeaveBalance where UserID = @UserID',
      Params: [{ VariableTag: VariableTag.System, Variable: '系统变量.当前用户ID', Field: 'UserID' }],
    },
  ],
  nodes: [
    { id: 61011, name: '提交申请', edits: namesOf([...leaves.slice(0, 2), ...leaveFields]) },
    { id: 61012, name: '部门负责人审批', edits: ['部门意见'], hides: namesOf(balances), days: 2 },
    { id: 61013, name: '项目经理审批', edits: ['经理意见'], hides: namesOf(balances) },
    { id: 61019, name: '办结', hides: namesOf(balances) },
  ],
  routes: [
    {
      id: 1,
      name: '送部门负责人',
      from: [61011],
      to: 61012,
      people: ['周敏', '何桂兰'],
      // Exactly 3 still goes to the head of department, 3.5 to the project manager. This condition
      // and the next leave no gap and no overlap, so one of the two routes is open for any form.
      // With nothing filled in the sum is 0, which opens this one.
      when: form => daysOf(form) <= 3,
    },
    {
      id: 2,
      name: '送项目经理',
      from: [61011],
      to: 61013,
      people: ['沈嘉宁'],
      when: form => daysOf(form) > 3,
    },
    { id: 3, name: '同意并结束', from: [61012, 61013], to: 61019 },
    { id: 4, name: '转项目经理', from: [61012], to: 61013, people: ['沈嘉宁'] },
  ],
});

// ---- Seals ----

const sealFields: Field[] = [
  ['用章事由', 'textarea', 'sealReason', { ValidationRule: required }],
  ['印章类型', 'radio', 'sealKind', choice('OA/yinzlx')],
  ['用章日期', 'date', 'sealDay', { DataType: DataType.Date, ValidationRule: required }],
  ['用章文件', 'file', 'sealPapers', { DataType: DataType.File, StorageRegion: 2 }],
];

const sealDecisions: Field[] = [
  ['行政意见', 'textarea', 'sealOpinion', opinion],
  ['行政签字', 'input', 'sealSignature', { StorageRegion: 5 }],
];

const seal = approval({
  id: 6102,
  code: 'SP_yongz',
  picture: 'flow-seal',
  name: '用章申请',
  catalogue: '人事行政',
  subject: '用章事由',
  fields: [...sealFields, ...sealDecisions],
  template: [...sealFields, ...sealDecisions].map(titled).join(''),
  nodes: [
    { id: 61021, name: '提交申请', edits: namesOf(sealFields) },
    { id: 61022, name: '行政审批', edits: namesOf(sealDecisions) },
    { id: 61029, name: '办结' },
  ],
  routes: [
    { id: 1, name: '送行政部', from: [61021], to: 61022, people: ['林晓彤', '何桂兰'] },
    { id: 2, name: '同意并结束', from: [61022], to: 61029 },
  ],
});

// ---- Expenses ----

const expense: Field[] = [
  ['报销单号', 'input', 'expenseNumber', { ...serial('BXD'), ValidationRule: required }],
  ['报销事由', 'textarea', 'expenseReason', { ValidationRule: required }],
  ['费用类别', 'select', 'expenseKind', {}, 'data-value="办公,差旅,维修"'],
];

/**
 * The attributes name other fields by control code: count and price point to expenseAmount, and
 * that points to expenseTotal among the sums. Whoever renames a code has to change the attributes
 * with it.
 */
const expenseRows: Field[] = [
  [
    '费用科目',
    'input',
    'expenseSubject',
    {
      ...onTap(fromSource('费用科目', 'SubjectName', 'SubjectID', { ActionName: '选择科目' })),
      ValidationRule: required,
    },
  ],
  ['数量', 'number', 'expenseCount', { ...number, ValidationRule: required }, 'multiplyto="expenseAmount"'],
  ['单价', 'number', 'expensePrice', { ...number, ValidationRule: required }, 'multiplyto="expenseAmount"'],
  ['金额', 'number', 'expenseAmount', number, 'columnto="expenseTotal"'],
];

/**
 * No step lists these two under its edits, so nobody is asked to fill them in. The script argument
 * names both codes inside a text, where the type checker does not notice a renamed one.
 */
const expenseSums: Field[] = [
  ['报销总额', 'number', 'expenseTotal', number],
  [
    '大写金额',
    'input',
    'expenseWords',
    {
      TriggerEvent: [
        {
          EventType: EventType.BLUR,
          ActionType: ActionType.SCRIPT,
          ActionArgs: "convertCurrency('expenseTotal','expenseWords')",
        },
      ],
    },
  ],
];

/** Both have one category; their values tell which files are whose. */
const expenseFiles: Field[] = [
  ['发票', 'file', 'expenseInvoices', { DataType: DataType.File, StorageRegion: 6 }],
  ['其他附件', 'file', 'expensePapers', { DataType: DataType.File, StorageRegion: 6 }],
];

const expenseOpinions: Field[] = [
  ['会签意见', 'textarea', 'expenseJointOpinion', opinion],
  ['经理意见', 'textarea', 'expenseOpinion', opinion],
];

/**
 * The total decides the first route: to the project manager at once, or to the joint signing
 * before him. No route leads out of 61032; its `signed` entry names 61033 as the step that
 * follows, so a new ID for that node has to be entered there as well. The signing step also leaves
 * RETURN out of its operations.
 */
const expenses = approval({
  id: 6103,
  code: 'SP_baox',
  picture: 'flow-expense',
  name: '费用报销',
  catalogue: '财务付款',
  subject: '报销事由',
  fields: [...expense, ...expenseRows, ...expenseSums, ...expenseFiles, ...expenseOpinions],
  template: `
    <div title="报销信息">${expense.map(div).join('')}</div>
    <div title="费用明细" data-type="table" data-ctrl="expenses">${expenseRows.map(div).join('')}</div>
    <div title="合计">${expenseSums.map(div).join('')}</div>
    ${[...expenseFiles, ...expenseOpinions].map(titled).join('')}`,
  sources: [
    {
      Name: '费用科目',
      IsPage: true,
      CommandType: CommandType.Sql,
      CommandText: 'select SubjectID, SubjectName from Subject where Kind = @Kind',
      Params: [{ VariableTag: VariableTag.Table, Variable: '单元格.费用类别', Field: 'Kind' }],
    },
  ],
  nodes: [
    {
      id: 61031,
      name: '提交申请',
      edits: namesOf([...expense, ...expenseRows, ...expenseFiles]),
      meant: ['沈嘉宁'],
    },
    {
      id: 61032,
      name: '部门会签',
      edits: ['会签意见'],
      operations: [SEND, CIRCULATE, RECYCLE],
      signed: { to: 61033, people: ['沈嘉宁'] },
    },
    { id: 61033, name: '项目经理审批', edits: ['经理意见'] },
    { id: 61039, name: '办结' },
  ],
  routes: [
    {
      id: 1,
      name: '送项目经理',
      from: [61031],
      to: 61033,
      people: ['沈嘉宁'],
      // Includes 1000 itself, while 1000.01 takes the other route. A form without a total counts
      // as 0 and comes here.
      when: form => amountOf(form, '报销总额') <= 1000,
    },
    {
      id: 2,
      name: '送部门会签',
      from: [61031],
      to: 61032,
      people: ['周敏', '何桂兰', '林晓彤'],
      isParallel: true,
      when: form => amountOf(form, '报销总额') > 1000,
    },
    { id: 3, name: '同意并结束', from: [61033], to: 61039 },
  ],
});

// ---- Contracts ----

const contractFields: Field[] = [
  ['合同编号', 'input', 'contractNumber', { ...serial('HT'), ValidationRule: required }],
  ['档案号', 'input', 'contractArchive', serial('DA')],
  ['合同名称', 'input', 'contractTitle', { ValidationRule: required }],
  [
    '客户名称',
    'input',
    'contractCustomer',
    {
      ...onLoad(fromSource('客户', 'CustomerName', 'ID', { ActionName: '选择客户' })),
      ValidationRule: required,
    },
    'hiddenid="contractCustomerID"',
  ],
  ['合同金额', 'number', 'contractAmount', { ...number, ValidationRule: required }],
];

/**
 * Has a control but no place in the template, and no step edits it. The customer field points to
 * it by code in its hiddenid attribute, so the two have to stay the same.
 */
const contractHidden: Field = ['客户ID', 'input', 'contractCustomerID'];

const contractText: Field[] = [
  ['合同正文', 'file', 'contractPapers', { DataType: DataType.File, StorageRegion: 6, ValidationRule: [] }],
];

const contractOpinions: Field[] = [
  ['商务意见', 'textarea', 'contractBusinessOpinion', { ...opinion, ValidationRule: required }],
  ['法务意见', 'textarea', 'contractLegalOpinion', opinion],
  ['审批意见', 'textarea', 'contractOpinion', opinion],
];

/**
 * A straight line of steps without conditions. 61042 fills in two opinions, of which the business
 * one is required; 61043 asks several people at once and needs the decision of all of them.
 */
const contract = approval({
  id: 6104,
  code: 'SP_het',
  picture: 'flow-contract',
  name: '租赁合同审批',
  catalogue: '合同与租赁',
  subject: '合同名称',
  hasSecondStep: true,
  fields: [...contractFields, contractHidden, ...contractText, ...contractOpinions],
  template: `
    <div title="合同信息">${contractFields.map(div).join('')}</div>
    ${[...contractText, ...contractOpinions].map(titled).join('')}`,
  sources: [
    { Name: '客户', IsPage: true, CommandType: CommandType.Api, CommandText: 'Customer/Index/GetSimple' },
  ],
  nodes: [
    { id: 61041, name: '提交申请', edits: namesOf([...contractFields, ...contractText]) },
    { id: 61042, name: '商务法务审核', edits: ['商务意见', '法务意见'] },
    { id: 61043, name: '联合审批', edits: ['审批意见'], needsAll: true },
    { id: 61049, name: '办结' },
  ],
  routes: [
    { id: 1, name: '送商务审核', from: [61041], to: 61042, people: ['周敏', '林晓彤'] },
    {
      id: 2,
      name: '送联合审批',
      from: [61042],
      to: 61043,
      people: ['沈嘉宁', '林晓彤', '陈志远'],
      isParallel: true,
    },
    { id: 3, name: '同意并结束', from: [61043], to: 61049 },
  ],
});

export const approvalPlans = [leave, seal, expenses, contract];

/**
 * The keys are the choices in the data-value of the field 费用类别. The names are split at blanks, so
 * a name cannot contain one.
 */
const subjects: Record<string, string> = {
  办公: '文具 纸张 硒鼓 快递 茶水 绿植 名片 书刊 清洁 搬运 装订 桶装水 办公家具 打印机 电话费 宽带费 会议用品 标识牌',
  差旅: '机票 火车票 市内交通 住宿 餐补',
  维修: '灯具 水泵 门锁 管件 涂料 人工',
};

/** What the commands behind the data sources find. */
export const approvalRows: Record<string, (params: Record<string, string>) => object[]> = {
  // The column ID is there because the balance fields bind to ID by default. Without a user there
  // is no row; otherwise each user gets the same balance.
  假期余额: ({ UserID }) => (UserID ? [{ ID: Number(UserID), Annual: 5, Lieu: 6, LieuUnit: '小时' }] : []),
  // 差旅 gives 差旅-机票 as 301 up to 差旅-餐补 as 305. The numbers start at 301 for each kind, so they are
  // unique just within one. An unknown kind becomes an empty text, which split turns into a single
  // empty name; flatMap drops that, and the list is empty.
  费用科目: ({ Kind }) =>
    (subjects[Kind] ?? '')
      .split(' ')
      .flatMap((SubjectName, index) =>
        SubjectName ? { SubjectID: 301 + index, SubjectName: `${Kind}-${SubjectName}` } : [],
      ),
};
