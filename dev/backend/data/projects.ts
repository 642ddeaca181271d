/*
 * Builds a set of approval requests and brings each to a chosen point by replaying decisions on
 * it. A sample names its form, maker, values and age, and holds its decisions as functions that
 * wait until the project exists. `projects` makes the project, writes the filled form into it as
 * JSON and then runs the decisions in turn, because the choice of a way reads that form. Times are
 * counted back from now, so the requests keep their age whenever the data is built.
 * `approvalFiles` then takes the finished requests and binds documents, form pictures and
 * signatures to their owners.
 */
import { DataType, type FlowForm } from '../../../src/api/flowstate/records.ts';
import { toChineseAmount } from '../../../src/forms/amounts.ts';
import { circulate, newProject, type StoredProject, sendBack, sendOn, sign, waysOf } from '../projects.ts';
import { approvalPlans } from './approvalPlans.ts';
import { bind, newFile, picture, type StoredFile } from './files.ts';
import { emptyForm, fill } from './flows.ts';
import type { Person } from './people.ts';
import { addRow } from './requests.ts';
import { dayNumber, inDays, inHours } from './times.ts';

/**
 * A decision is prepared with its people and texts, and run later with the project and the moment
 * at which it happened. It returns nothing: its effect lies in the project it is given.
 */
type Decision = (project: StoredProject, time: string) => void;

interface Sample {
  code: string;
  maker: string;
  values: Record<string, string | number>;
  /** Rows of the sub-table. */
  rows?: { table: string; cells: Record<string, string | number>[] };
  /**
   * Age of the request, which also sets the pace of its steps: each comes an eighth of this after
   * the one before.
   */
  hoursAgo: number;
  importance?: number;
  /** What has happened to it, in its order. */
  steps: Decision[];
}

const leaveDays = (kind: string, days: number): Sample['rows'] => ({
  table: 'leaves',
  cells: [{ leaveKind: kind, txtsc: days, sctitle: '天' }],
});

/**
 * The amount is worked out from count and price, as 20 × 260 = 5200; the sample has to state the
 * same figure as its 报销总额.
 */
const expense = (subject: string, count: number, price: number): Sample['rows'] => ({
  table: 'expenses',
  cells: [
    {
      expenseSubject: subject,
      expenseCount: count,
      expensePrice: price,
      expenseAmount: count * price,
    },
  ],
});

function filled({ code, values, rows }: Sample): FlowForm {
  const form = emptyForm(approvalPlans.find(plan => plan.code === code)!);
  const total = values.报销总额;
  // The amount in words is derived from the total, so the two can't disagree. Without a total, or
  // with 0, the values are filled in as they are.
  fill(form, total ? { ...values, 大写金额: toChineseAmount(total) } : values);
  rows?.cells.forEach((cells, index) => {
    const row = Object.entries(cells).map(([column, Value]) => [column, { Value }]);
    // The key is the last four characters, so the first row gets `owab` and the second `owac`.
    // There are letters for five rows; a sixth and a seventh would share one key.
    addRow(form, `rowa${'bcdef'[index]}`.slice(-4), Object.fromEntries(row), rows.table);
  });
  return form;
}

/** Requests of the last days, at every step. */
export function projects(staff: Person[]): StoredProject[] {
  const named = (name: string) => staff.find(({ RealName }) => RealName === name)!;
  const send =
    (from: string, wayID: number, to: string[] = [], opinion = ''): Decision =>
    (project, time) => {
      // The form is parsed when the step runs, not when it is prepared. `wayID` has to be among
      // the ways found for these values, or `way` is undefined in spite of the `!`.
      const way = waysOf(project, JSON.parse(project.formData!)).find(({ id }) => id === wayID)!;
      sendOn(project, named(from), way, to.map(named), opinion, time);
    };
  const signed =
    (by: string, opinion: string): Decision =>
    (project, time) =>
      sign(project, named(by), staff, opinion, time);
  // The target is the first task in the project's list, whatever step the request has reached.
  const returned =
    (by: string, remark: string): Decision =>
    (project, time) =>
      sendBack(project, named(by), project.tasks[0], remark, time);
  const copied =
    (from: string, ...to: string[]): Decision =>
    (project, time) =>
      circulate(project, named(from), to.map(named), time);

  // A higher index means an older and dearer request: 17 gives 808 hours ago and 375 yuan, 0 gives
  // 400 hours and 120. The number is built from the same hours as the age, so it carries the day
  // on which the request began.
  const printer = (index: number): Sample => ({
    code: 'SP_baox',
    maker: '陈志远',
    values: {
      报销单号: `BXD${dayNumber(inHours(-400 - index * 24))}0001`,
      报销事由: `第${index + 1}批维修耗材报销`,
      费用类别: '维修',
      报销总额: 120 + index * 15,
    },
    rows: expense('维修-灯具', 1, 120 + index * 15),
    hoursAgo: 400 + index * 24,
    steps: [send('陈志远', 1, ['沈嘉宁']), send('沈嘉宁', 3, [], '同意')],
  });

  // Oldest first, from 808 hours ago down to 3, since IDs are handed out by position.
  const samples: Sample[] = [
    ...Array.from({ length: 18 }, (_, index) => printer(17 - index)),
    {
      code: 'SP_qingj',
      maker: '周敏',
      values: { 请假事由: '回老家办理房产过户' },
      rows: leaveDays('年假', 2),
      hoursAgo: 120,
      steps: [
        send('周敏', 1, ['何桂兰']),
        send('何桂兰', 3, [], '同意，请交接好前台工作'),
        copied('何桂兰', '陈志远', '林晓彤'),
      ],
    },
    {
      code: 'SP_baox',
      maker: '吴海峰',
      values: {
        报销单号: `BXD${dayNumber(inHours(-90))}0001`,
        报销事由: '上一期电梯维保尾款',
        费用类别: '维修',
        报销总额: 860,
      },
      rows: expense('维修-人工', 1, 860),
      hoursAgo: 90,
      steps: [send('吴海峰', 1, ['沈嘉宁']), send('沈嘉宁', 3, [], '同意'), copied('沈嘉宁', '陈志远')],
    },
    {
      code: 'SP_yongz',
      maker: '陈志远',
      values: { 用章事由: '2027年度电梯维保合同盖章', 印章类型: '合同章', 用章日期: inDays(1) },
      hoursAgo: 50,
      steps: [send('陈志远', 1, ['林晓彤']), returned('林晓彤', '合同附件缺少报价单，请补充后重新提交')],
    },
    {
      code: 'SP_baox',
      maker: '吴海峰',
      values: {
        报销单号: `BXD${dayNumber(inHours(-30))}0001`,
        报销事由: 'B座屋面防水维修材料',
        费用类别: '维修',
        报销总额: 5200,
      },
      rows: expense('维修-涂料', 20, 260),
      hoursAgo: 30,
      importance: 1,
      steps: [send('吴海峰', 2, ['周敏', '何桂兰', '林晓彤']), signed('周敏', '材料已入库，数量相符')],
    },
    {
      code: 'SP_het',
      maker: '顾晨',
      values: {
        合同编号: `HT${dayNumber(inHours(-26))}0001`,
        档案号: `DA${dayNumber(inHours(-26))}0001`,
        合同名称: '澄明数据科技有限公司续租A座1206、1207、1208室，租期三年',
        客户名称: '澄明数据科技有限公司',
        客户ID: '501',
        合同金额: 1386000,
      },
      hoursAgo: 26,
      importance: 2,
      steps: [send('顾晨', 1, ['周敏']), send('周敏', 2, ['沈嘉宁', '林晓彤', '陈志远'], '租金与报价一致')],
    },
    {
      code: 'SP_qingj',
      maker: '吴海峰',
      values: { 请假事由: '参加孩子家长会' },
      rows: leaveDays('年假', 1),
      hoursAgo: 5,
      steps: [send('吴海峰', 1, ['周敏'])],
    },
    {
      code: 'SP_qingj',
      maker: '陈志远',
      values: { 请假事由: '春节返乡探亲' },
      rows: leaveDays('年假', 5),
      hoursAgo: 3,
      steps: [send('陈志远', 2, ['沈嘉宁'])],
    },
  ];

  return samples.map((sample, index) => {
    const { code, maker, hoursAgo, importance = 0, steps } = sample;
    const plan = approvalPlans.find(each => each.code === code)!;
    // The 18 small expenses take 20401 to 20418 and the others follow. The seal request gets 20421
    // and is linked to 20420, the entry just before it, so these two have to stay neighbours.
    const project = newProject(20_401 + index, plan, named(maker), inHours(-hoursAgo));
    // Has to precede the steps: `send` parses `formData` to find its way.
    Object.assign(project, { importance, formData: JSON.stringify(filled(sample)) });
    // A request of 120 hours has its steps 120, 105 and 90 hours ago. Up to eight steps stay in
    // the past this way.
    for (const [place, step] of steps.entries()) step(project, inHours(-hoursAgo + place * (hoursAgo / 8)));
    // The new contract follows the one that was paid before it.
    if (code === 'SP_yongz') project.related.push(20_401 + index - 1);
    return project;
  });
}

/** He who has none can't sign. */
const withoutSignature = '何桂兰';

/**
 * The name is drawn as text in a view box of 132 by 44, shown at twice that size.
 */
const signature = (
  name: string,
) => `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 132 44" width="264" height="88">
  <text x="8" y="33" font-size="30" font-style="italic" font-family="cursive" fill="#1a2233">${name}</text>
</svg>`;

/** What goes with the requests of a form. */
const documents: Record<string, string[]> = {
  SP_baox: ['材料发票', '送货单（含签收记录）'],
  SP_het: ['续租合同正文'],
  SP_yongz: ['电梯维保合同'],
};

/** The pictures of the forms, the documents of the requests, and how people sign. */
export const approvalFiles = (staff: Person[], requests: StoredProject[]): StoredFile[] => [
  ...requests.flatMap(({ ID, plan, maker, started }) => {
    // This lookup runs before `documents` is consulted, so the form of each request needs a file
    // control, even a leave, which brings no documents.
    const category = plan.own!.controls.find(({ DataType: type }) => type === DataType.File)!.StorageRegion;
    return (documents[plan.code] ?? []).map(title =>
      Object.assign(
        bind(newFile(`${title}.pdf`, 'application/pdf', title), ['TQFlowProject', ID, category]),
        {
          Inputer: maker.RealName,
          InputTime: started,
        },
      ),
    );
  }),
  ...approvalPlans.map(plan => bind(picture(plan.picture), ['TQFlow', plan.id, 3])),
  ...staff
    .filter(({ LoginName, RealName }) => LoginName && RealName !== withoutSignature)
    .map(({ ID, RealName }) =>
      bind(newFile('签名.svg', 'image/svg+xml', signature(RealName)), ['TQFlowSign', ID, 1]),
    ),
];
