/*
 * Builds three flow plans for requests that a manager decides on: a repair, a leave and a survey.
 * Forms are written as short Field tuples, from which controlOf makes the control and div its
 * place in the template; the two meet by the control code. `application` then adds the fields for
 * sending back, and the steps and routes that all three share. The plans are put together once,
 * when the module loads, while sourceRows answers on each call.
 */
import {
  ActionType,
  type DataSource,
  DataType,
  DisplayMode,
  EventType,
  type FormControl,
} from '../../../src/api/flowstate/records.ts';
import { RepairCategoryKind, WorkOrderTrigger as Trigger } from '../../../src/api/workorder/records.ts';
import { sampleRecord } from '../../gallery/sampleForm.ts';
import type { FlowPlan } from './flows.ts';

/* Requests whose forms do more than ask for texts. A manager passes them or sends them back with a reason. */

/** `attributes` stand in the template: what follows from the field, for one. */
export type Field = [
  name: string,
  type: string,
  code: string,
  more?: Partial<FormControl>,
  attributes?: string,
];

/**
 * As a regular expression, \S wants one character that is not white space, so blanks alone do not
 * match. Fields that take this as their whole ValidationRule share the one array, so it must not
 * be changed in place.
 */
export const required = [
  { ValidationType: 1, ValidationArgs: '\\S', ErrorMessage: '{0}不能为空', RuleName: '不允许为空' },
];

const controlTypes: Record<string, string> = { radio: 'RadioControl', checkbox: 'CheckboxControl' };

/**
 * Made for map: the index becomes part of the ID, 8000 for the first. `more` comes last and so
 * wins over the defaults, as DataType.Picture does over String for a photo. It replaces whole
 * lists and does not merge them.
 */
export const controlOf = ([ControlName, type, ControlCode, more]: Field, index: number): FormControl => ({
  ControlID: 8000 + index,
  ControlCode,
  ControlName,
  ControlType: controlTypes[type] ?? 'InputControl',
  DataType: type === 'number' ? DataType.Number : DataType.String,
  Value: '',
  HidValue: '',
  TriggerEvent: [],
  ValidationRule: [],
  ...more,
});

export const div = ([name, type, code, , attributes = '']: Field) =>
  `<div id="${code}" data-type="${type}" ${attributes}>${name}</div>`;

export const choice = (ActionArgs: string, Multiple = false): Partial<FormControl> => ({
  TriggerEvent: [{ EventType: EventType.CLICK, ActionType: ActionType.TAG, ActionArgs, Multiple }],
  ValidationRule: required,
});

/** What whoever sends a request back has to say. */
const returned: Field[] = [
  ['退回原因', 'textarea', 'returnReason', { ValidationRule: required }],
  ['附图', 'picture', 'returnPhoto', { DataType: DataType.Picture, StorageRegion: 4 }],
];
const returnNames = returned.map(([name]) => name);

interface Application {
  id: number;
  code: string;
  name: string;
  prefix: string;
  subject: string;
  controls: FormControl[];
  template: string;
  sources?: DataSource[];
  displayMode?: DisplayMode;
  /** What is worked out. */
  fixed?: string[];
}

/**
 * A request goes from node 1 to 2, then to 20 when it is passed or to 4 when it is sent back, from
 * where it can be submitted to 2 again. Routes refer to nodes by `from` and `to`; their own IDs
 * are a separate series, in which 1 and 2 turn up as well.
 */
function application(kind: Application): FlowPlan {
  const { id, code, name, prefix, subject, sources, displayMode, fixed = [] } = kind;
  const controls = [...kind.controls, ...returned.map(controlOf)];
  const fields = controls.map(({ ControlName, ControlCode }) => ({
    name: ControlName,
    code: ControlCode,
    isLater: returnNames.includes(ControlName),
  }));
  // `fixed` lists codes, while the result lists names. In the leave form the balances and sctitle
  // drop out, and so do the fields for sending back, which leaves kind, duration, photo and
  // reason. The draft and the sent-back step both use this list.
  const edits = fields
    .filter(field => !field.isLater && !fixed.includes(field.code))
    .map(field => field.name);
  return {
    id,
    catalogueID: 9_000_000 + id,
    code,
    name,
    prefix,
    subject,
    fields,
    own: {
      controls,
      template: kind.template + returned.map(div).join(''),
      sources,
      displayMode,
    },
    nodes: [
      { id: 1, name: '暂存', by: 'submitter', color: 'purple', edits },
      { id: 2, name: '待审批', by: 'manager', color: 'orange' },
      { id: 4, name: '驳回', by: 'submitter', color: 'red', edits, tips: ['退回原因：', '单元格.退回原因'] },
      { id: 20, name: '已完成', by: 'nobody', color: 'green' },
    ],
    routes: [
      { id: 12, name: '暂存', from: [1], to: 1, trigger: Trigger.Temp },
      { id: 1, name: '提交', from: [1], to: 2, trigger: Trigger.WorkOrderSubmitTrigger },
      {
        id: 5,
        name: '重新提交',
        from: [4],
        to: 2,
        trigger: Trigger.WorkOrderResubmitTrigger,
        isFullScreen: true,
        asks: [],
      },
      { id: 3, name: '审核退回', from: [2], to: 4, trigger: Trigger.AuditReturn, asks: returnNames },
      { id: 2, name: '审核通过', from: [2], to: 20, trigger: Trigger.AuditPass },
    ],
  };
}

const { Form, Template } = sampleRecord().Flow;

// ---- Leave ----

const balances: Field[] = [
  ['可用年假(天)', 'number', 'txtRemindAnnuals', { DefaultValue: '3' }],
  ['可用调休', 'number', 'txtRemindLieu', { DefaultValue: '6' }],
  ['调休单位', 'input', 'txtLieuUseUnit', { DefaultValue: '小时' }],
];

/**
 * Each entry of the object becomes a rule of its own, in the order written, after the one against
 * an empty value. The approval forms use these fields too and add up the durations by the code
 * txtsc, so it cannot be renamed here alone.
 */
export const leaves: Field[] = [
  ['请假类型', 'radio', 'leaveKind', choice('OA/qingjlx')],
  [
    '时长',
    'number',
    'txtsc',
    {
      ValidationRule: [
        ...required,
        ...Object.entries({
          validPositive: '请假时长必须大于0',
          validNum: '请假时长以0.5为单位',
          validTxNum: '调休以小时为单位，请填写整数',
          validNx: '年假余额不足',
          validTx: '调休余额不足',
        }).map(([ValidationArgs, ErrorMessage]) => ({ ValidationType: 3, ValidationArgs, ErrorMessage })),
      ],
    },
  ],
  ['单位', 'input', 'sctitle'],
];

const proof: Field = ['证明照片', 'picture', 'leavePhoto', { DataType: DataType.Picture, StorageRegion: 4 }];

const reason: Field = ['请假事由', 'textarea', 'leaveReason', { ValidationRule: required }];

// ---- Survey ----

const questions: Field[] = [
  ['您对本季度的保洁服务满意吗？', 'radio', 'cleaning', choice('SURVEY/manyd')],
  ['哪些地方需要改进？', 'checkbox', 'improve', choice('SURVEY/gaijx', true)],
  ['您的建议', 'textarea', 'advice'],
];

export const applications: FlowPlan[] = [
  application({
    id: 131,
    code: 'shebwx',
    name: '设备维修申请',
    prefix: 'SW',
    subject: '报修类别',
    controls: Form.Controls,
    template: Template,
    sources: Form.DataSource,
    fixed: ['number', 'amount', 'jedx', 'partsTotal', 'total', 'totalWords'],
  }),
  application({
    id: 132,
    code: 'qingj',
    name: '请假申请',
    prefix: 'QJ',
    subject: '请假事由',
    controls: [...balances, ...leaves, proof, reason].map(controlOf),
    template: `
      <div title="假期余额">${balances.map(div).join('')}</div>
      <div title="请假明细" data-type="table" data-ctrl="table1">${[...leaves, proof].map(div).join('')}</div>
      ${div(reason)}`,
    fixed: [...balances.map(([, , code]) => code), 'sctitle'],
  }),
  application({
    id: 133,
    code: 'manyddc',
    name: '服务满意度调查',
    prefix: 'DC',
    subject: '您对本季度的保洁服务满意吗？',
    controls: questions.map(controlOf),
    template: questions.map(div).join(''),
    displayMode: DisplayMode.Quest,
  }),
];

/** By the ID of the category. */
const partsOf: Record<string, string[]> = {
  [RepairCategoryKind.gq]: ['灯具', '水泵', '控制柜'],
  [RepairCategoryKind.zh]: ['压缩机', '风机', '控制面板'],
};

/** What the commands behind the data sources find. */
export const sourceRows: Record<string, (params: Record<string, unknown>) => object[]> = {
  // Category may be a number or a text, as String() makes the same key of both. The parts are
  // numbered from 11 in either category, so a PartID is unique just within one. An unknown
  // category gives an empty list.
  故障部位: ({ Category }) =>
    (partsOf[String(Category)] ?? []).map((PartName, index) => ({ PartID: 11 + index, PartName })),
};
