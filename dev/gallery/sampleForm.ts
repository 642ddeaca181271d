/*
 * Builds sample form records in the shape the server returns, without a server. Fields are written
 * once as short tuples, and from these come the HTML template, the form controls and the
 * permissions, which all refer to a field by its code. recordOf joins them into one record;
 * sampleRecord uses the fields once, while largeRecord repeats the first group under numbered
 * codes. Field links, such as sums and conditional display, are written as attributes in the
 * template.
 */
import {
  ActionType,
  CommandType,
  type ControlPermission,
  type DataSource,
  DataType,
  EventType,
  type FlowRoute,
  type FormControl,
  OperationType,
  type StateRecord,
  type TriggerEvent,
  VariableTag,
} from '../../src/api/flowstate/records.ts';

/** A repair request with every kind of field that a form can have. */

const { CLICK, LOAD, CHANGE, BLUR } = EventType;
const { TAG, TIME, NUM, SCRIPT, USER, DEPT, API, CUSTOM, UnitedLevel } = ActionType;

/**
 * Shortens the trigger definitions below. The extra properties are spread last, so they could also
 * override the two types.
 */
const on = (
  EventType: EventType,
  ActionType: ActionType,
  more: Partial<TriggerEvent> = {},
): TriggerEvent => ({
  EventType,
  ActionType,
  ...more,
});

/**
 * The pattern asks for at least one character that is not white space, so a value of three spaces
 * does not match. The same array is shared by all required fields and must not be changed in
 * place.
 */
const required = [
  { ValidationType: 1, ValidationArgs: '\\S', ErrorMessage: '{0}不能为空', RuleName: '不允许为空' },
];

/**
 * The code is the key that ties template, control, permission and triggers together. The last
 * element is raw HTML, copied unescaped into the field's tag.
 */
type Field = [name: string, type: string, code: string, more?: Partial<FormControl>, attributes?: string];

/**
 * Ties the field reason to the value of total, with 1000 as the figure to compare against.
 * recordOf attaches it to the total control.
 */
const aboveThousand: TriggerEvent = on(CHANGE, SCRIPT, {
  DisplayField: [{ ControlCode: 'reason' }],
  Condition: {
    ParameterID: 'total',
    ParameterText: '费用总计',
    Operation: 0,
    OperationType: OperationType.Value,
    ValueText: '1000',
  },
});

/**
 * The group that largeRecord repeats. Here tenant depends on category twice: the category's change
 * trigger names it as subordinate, and its own attributes name the category value 租户报修.
 */
const information: Field[] = [
  [
    '单号',
    'input',
    'number',
    { TriggerEvent: [on(LOAD, NUM, { ActionArgs: 'WXSQ' })], ValidationRule: required },
  ],
  [
    '报修类别',
    'radio',
    'category',
    {
      ControlType: 'RadioControl',
      TriggerEvent: [
        on(CLICK, TAG, { ActionArgs: 'TICKET/baoxlb', ActionName: '选择报修类别' }),
        on(CHANGE, UnitedLevel, { SubordiLabel: 'tenant' }),
      ],
      ValidationRule: required,
    },
  ],
  [
    '租户名称',
    'input',
    'tenant',
    {
      TriggerEvent: [
        on(CLICK, API, {
          ActionName: '选择租户',
          ControllerName: 'Customer/Index',
          ActionApi: 'GetSimple',
          ShowField: 'CustomerName',
          BindField: 'ID',
        }),
      ],
      ValidationRule: required,
    },
    'showid="category" showvalue="租户报修"',
  ],
  [
    '涉及设施',
    'checkbox',
    'facilities',
    {
      ControlType: 'CheckboxControl',
      TriggerEvent: [
        on(CLICK, TAG, { ActionArgs: 'TICKET/sheslx', ActionName: '选择涉及设施', Multiple: true }),
      ],
      ValidationRule: required,
    },
  ],
  ['紧急程度', 'select', 'urgency', { ControlType: 'SelectControl' }, 'data-value="一般,紧急,非常紧急"'],
  [
    '故障部位',
    'select',
    'part',
    {
      TriggerEvent: [
        on(LOAD, CUSTOM, {
          Source: '故障部位',
          ShowField: 'PartName',
          BindField: 'PartID',
          SelectedValue: '[12]',
        }),
      ],
    },
  ],
  ['期望日期', 'date', 'day', { DataType: DataType.Date }],
  [
    '上门时间',
    'datetime',
    'visit',
    { DataType: DataType.Date, TriggerEvent: [on(CLICK, TIME, { ActionArgs: 'yyyy-MM-dd hh:mm' })] },
  ],
  [
    '营业结束',
    'time',
    'closing',
    { DataType: DataType.Time, TriggerEvent: [on(CLICK, TIME, { ActionArgs: 'hh:mm' })] },
  ],
  ['联系人', 'input', 'contact', { TriggerEvent: [on(CLICK, USER)], ValidationRule: required }],
  ['联系电话', 'input', 'mobile', { DefaultValue: '系统变量.当前用户手机', ValidationRule: required }],
  ['责任部门', 'input', 'department', { TriggerEvent: [on(CLICK, DEPT)] }],
  ['楼层', 'number', 'floor', { DataType: DataType.Number }],
];

/**
 * The columns of the parts table. The attributes form a chain: count and price both point to
 * amount, and amount points to partsTotal, which lies outside the table among the costs.
 */
const parts: Field[] = [
  ['配件名称', 'input', 'partName', { ValidationRule: required }],
  ['数量', 'number', 'count', { DataType: DataType.Number }, 'multiplyto="amount"'],
  ['单价', 'number', 'price', { DataType: DataType.Number }, 'multiplyto="amount"'],
  [
    '金额',
    'number',
    'amount',
    { DataType: DataType.Number, TriggerEvent: [on(CHANGE, SCRIPT, { ActionArgs: 'rowConvertMoney()' })] },
    'columnto="partsTotal"',
  ],
  ['金额大写', 'input', 'jedx'],
];

/**
 * Continues the chain: partsTotal and labour both point to total. Position matters, because
 * largeRecord takes labour as the second entry.
 */
const costs: Field[] = [
  ['配件合计', 'number', 'partsTotal', { DataType: DataType.Number }, 'totalto="total"'],
  ['人工费', 'number', 'labour', { DataType: DataType.Number }, 'totalto="total"'],
  ['费用总计', 'number', 'total', { DataType: DataType.Number }],
  [
    '总计大写',
    'input',
    'totalWords',
    { TriggerEvent: [on(BLUR, SCRIPT, { ActionArgs: "convertCurrency('total','totalWords')" })] },
  ],
];

/** What a work order shows in its own way. */
const maintenance: Field[] = [
  ['维保模板', 'input', 'templateName', { Value: '客梯半月保养' }],
  ['模板地址', 'input', 'templateAddress', { Value: 'https://example.com/templates/kett-halfmonth' }],
  ['维修项目', 'input', 'items', { Value: '更换灯管', HidValue: '含登高作业' }],
];

/**
 * These fields each get a card of their own through titled, instead of sharing one.
 */
const single: Field[] = [
  ['报修内容', 'textarea', 'content', { Placeholder: '请描述故障现象', ValidationRule: required }],
  ['超额说明', 'textarea', 'reason', { ValidationRule: required }],
  [
    '现场图片',
    'picture',
    'photos',
    { DataType: DataType.Picture, StorageRegion: 4 },
    'showid="category" showvalue="租户报修"',
  ],
  ['维修方案', 'file', 'plan', { DataType: DataType.File, StorageRegion: 4 }],
  ['处理意见', 'textarea', 'opinion', { StorageRegion: 1, ValidationRule: required }],
  ['回访意见', 'textarea', 'feedback', { StorageRegion: 2, ValidationRule: required }],
];

/**
 * The order sets the ControlIDs, since controlOf counts along this list.
 */
const fields = [...information, ...parts, ...costs, ...maintenance, ...single];

/**
 * The fourth element, the control's extra settings, is skipped, as it belongs to the control and
 * not to the markup. For floor this gives a div with id "floor", data-type "number" and the text
 * 楼层.
 */
const div = ([name, type, code, , attributes = '']: Field) =>
  `<div id="${code}" data-type="${type}" ${attributes}>${name}</div>`;

/** A field with a card of its own. */
const titled = ([name, type, code, , attributes = '']: Field) =>
  `<div id="${code}" data-type="${type}" title="${name}" ${attributes}></div>`;

/**
 * The information card must stay first, and its fields must stay joined without any space between
 * tags: largeRecord cuts that card off by looking for the first two closing div tags in a row.
 */
const template = `
  <div title="报修信息">${information.map(div).join('')}</div>
  <div title="更换配件" data-type="table" data-ctrl="parts">${parts.map(div).join('')}</div>
  <div title="费用">${costs.map(div).join('')}</div>
  <div title="维保">${maintenance.map(div).join('')}</div>
  ${single.map(titled).join('')}
  <div title="须知" data-type="text"><p>更换的配件由业主<b>自行承担</b>。</p></div>`;

/**
 * The extra settings come last and so replace the defaults; a field without a ControlType stays an
 * InputControl. IDs count from 7000 in list order, so in the plain sample price, at index 15, gets
 * 7015.
 */
const controlOf = ([ControlName, , ControlCode, more]: Field, index: number): FormControl => ({
  ControlID: 7000 + index,
  ControlCode,
  ControlName,
  ControlType: 'InputControl',
  DataType: DataType.String,
  StorageRegion: 0,
  Value: '',
  HidValue: '',
  TriggerEvent: [],
  ValidationRule: [],
  ...more,
});

/** What is worked out or set elsewhere. */
const fixed = [
  'number',
  'amount',
  'jedx',
  'partsTotal',
  'total',
  'totalWords',
  ...maintenance.map(([, , code]) => code),
];

/**
 * Every field is visible, and only the codes in fixed are locked: labour can be edited, total
 * cannot.
 */
const permissionsOf = (all: Field[]): ControlPermission[] =>
  all.map(([, , ControlCode]) => ({
    ControlCode,
    IsVisible: true,
    IsEditable: !fixed.includes(ControlCode),
  }));

/** What has to be said when more time is asked for. */
const delay: FlowRoute = {
  RouteID: 5,
  RouteName: '申请延时',
  FromNodeID: 1,
  ToNodeID: 2,
  Permissions: permissionsOf(fields.filter(([, , code]) => ['visit', 'content', 'photos'].includes(code))),
};

const sources: DataSource[] = [
  {
    Name: '故障部位',
    CommandType: CommandType.Sql,
    CommandText: 'SELECT PartID, PartName FROM Part WHERE Category = @Category',
    Params: [{ VariableTag: VariableTag.Table, Variable: '单元格.报修类别', Field: 'Category' }],
  },
];

/** A request as the server answers it, with the fields of both its interfaces. */
function recordOf(all: Field[], Template: string): StateRecord & { Project: { ID: number } } {
  // controlOf makes new objects on each call, so setting the trigger below changes this record
  // alone and not the field tuples.
  const controls = all.map(controlOf);
  // Must come before the form is serialised, or the JSON copies would lack the trigger. The list
  // passed in has to contain total, for the result of find is used unchecked.
  controls.find(({ ControlCode }) => ControlCode === 'total')!.TriggerEvent = [aboveThousand];
  // The same node object serves as current node, primary node and the flow's only node, so a
  // change to one shows in all three.
  const node = { NodeID: 1, NodeType: 1, NodeName: '填写', Permissions: permissionsOf(all) };
  // The form goes out three times: as an object in Flow.Form and as JSON text in FormData and
  // FormFormat.
  const form = { Controls: controls, Permissions: [], DataSource: sources };
  return {
    State: { ID: 88, FormData: JSON.stringify(form), CurNodeID: 1, CurNode: '填写' },
    Project: { ID: 88 },
    Flow: {
      FlowID: 7,
      FlowCode: 'WorkOrder_shebwx',
      FlowName: '设备维修申请',
      FormFormat: JSON.stringify(form),
      DisplayMode: 0,
      Template,
      Form: form,
      Process: { Nodes: [node], Routes: [delay] },
    },
    CurrentNode: node,
    PrimaryNode: node,
    CurrentUser: { ID: 3 },
  };
}

/**
 * A function and not a constant, so each caller gets a record with controls of its own.
 */
export const sampleRecord = () => recordOf(fields, template);

/** The sample form with 300 fields, the first of which decides whether others are shown. */
export function largeRecord() {
  // Each of the 21 sections holds the 13 information fields and labour, 14 in all, which makes
  // 294. The first section keeps the plain codes, because 0 is falsy, and the next ones get
  // category1 to category20. Attributes are copied unchanged, so every tenant field still points
  // to the category of the first section and every labour field to the one total.
  const sections = Array.from({ length: 21 }, (_, section) =>
    [...information, ...costs.slice(1, 2)].map(
      ([name, type, code, more, attributes]): Field => [
        name,
        type,
        `${code}${section || ''}`,
        more,
        attributes,
      ],
    ),
  );
  const groups = sections.map(
    (section, index) => `<div title="设备 ${index + 1}">${section.map(div).join('')}</div>`,
  );
  // Compares by identity, which works because fields holds the very tuples of the groups. What the
  // sections already contain is dropped, leaving 17 of the 31 fields, total among them.
  const others = fields.filter(field => !information.includes(field) && field !== costs[1]);
  // Removes everything up to the end of the first card, so the numbered groups take the place of
  // the information card. The s flag lets the dot match the line break with which the template
  // begins.
  return recordOf(
    [...sections.flat(), ...others],
    groups.join('') + template.replace(/^.*?<\/div><\/div>/s, ''),
  );
}

/**
 * The texts must match their uses in the form exactly: the first is the default value of mobile,
 * the second the variable of the data source. The second starts empty and names the control it
 * belongs to.
 */
export const sampleVariables = () => [
  { Text: '系统变量.当前用户手机', Value: '13800138021' },
  { Text: '单元格.报修类别', Value: '', ControlCode: 'category' },
];
