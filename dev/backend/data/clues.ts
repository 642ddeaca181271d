/*
 * Turns a compact table of clues into stored clues and one flat list of traces. For each row it
 * numbers the clue, enters the follow-ups as traces and the replies as traces beneath them, and
 * then fills the clue up with defaults. People are written by name and looked up in the staff
 * passed in, so whoever enters a trace has to occur there. The traces of all rows share one list
 * and one numbering.
 */
import { type Clue, ClueStatus, type ClueTrace } from '../../../src/api/clues/records.ts';
import type { Person } from './people.ts';
import { parks } from './places.ts';
import { inHours, minutesAfter } from './times.ts';

const { TOBEALLOCATED, FOLLOWIN, INVALIDATED, CONVERTED } = ClueStatus;

export interface StoredClue extends Clue {
  /** Anybody of the leasing staff may grab it. */
  isPublished?: boolean;
  /** Why it was voided. */
  reason?: string;
}

/**
 * `to` names the person who is answered; such a reply is tied to the one just before it.
 */
type Said = [by: string, text: string, to?: string];
type FollowedUp = [by: string, hoursAgo: number, method: string, text: string, ...replies: Said[]];

interface Row extends Omit<Partial<StoredClue>, 'Operator' | 'Inputer'> {
  name: string;
  industry?: string;
  /** Who is in charge, and reported it. */
  by?: string;
  inputer?: string;
  traces?: FollowedUp[];
}

const rows: Row[] = [
  {
    name: '陆文斌',
    industry: '医疗健康',
    by: '顾晨',
    Mobile: '13957120305',
    CompanyName: '禾曜诊断技术（杭州）有限公司',
    Source: '中介推荐',
    Referee: '邹明辉',
    Remark: '体外诊断试剂研发，团队40人，现租约2月底到期。需600㎡左右实验室，带上下水和独立排风。',
    traces: [
      [
        '顾晨',
        4,
        '电话',
        '陆总这边明年二月要搬，需要六百平左右，一定要有上下水和独立排风，周四下午三点过来看A座九层，让我们提前留一部货梯。',
        ['程思远', '排风要走屋面，先请工程部确认A座9层有没有预留风井。'],
        ['顾晨', '已问过工程部，东侧风井可用，图纸今天下班前给到。', '程思远'],
        ['邹明辉', '货梯已经和物业约好，周四14:30起专用。'],
      ],
      ['顾晨', 90, '微信', '发送园区介绍和A座平面图，客户更看重交通和人才公寓名额。'],
      ['邹明辉', 170, '来访接待', '渠道转来：现在高新区孵化器，租约2月底到期。', ['程思远', '本周内约看。']],
    ],
  },
  {
    name: '沈亦舟',
    industry: '软件信息',
    by: '顾晨',
    Mobile: '13957120311',
    traces: [['顾晨', 28, '电话', '整层报价今天发给客户，租金可以谈到首年免两个月。']],
  },
  {
    name: '苏念慈',
    industry: '文化传媒',
    by: '邹明辉',
    traces: [['邹明辉', 75, '来访接待', '前台登记来访，只留了微信，约好下周一补电话。']],
  },
  { name: '韩立春', by: '邹明辉', Mobile: '13957120312' },
  {
    name: '周雨航',
    industry: '智能制造',
    by: '邹明辉',
    Mobile: '13957120313',
    traces: [['邹明辉', 190, '上门拜访', '参观样板层，对层高和楼板荷载满意，要求提供配电图纸。']],
  },
  {
    name: '秦朗',
    industry: '专业服务',
    by: '顾晨',
    Mobile: '13957120314',
    Status: INVALIDATED,
    reason: '预算未批，客户已在其他园区签约',
    traces: [['顾晨', 9000, '电话', '预算未批，春节后再联系。']],
  },
  {
    name: '徐婉清',
    industry: '智能制造',
    by: '顾晨',
    Mobile: '13957120302',
    Status: CONVERTED,
    ProjectObject: { ID: 630_001, ProjectName: '澄明数据扩租项目' },
    traces: [['顾晨', 17_700, '来访接待', '需求明确，转为投资项目。']],
  },
  { name: '唐若谷', industry: '医疗健康', Mobile: '13957120321' },
  { name: '林见深', industry: '软件信息', Mobile: '13957120322', ParkID: 2 },
  { name: '万女士' },
  { name: '方远舟', industry: '医疗健康', Mobile: '13957120331', isPublished: true },
  { name: '上官云起', industry: '软件信息', Mobile: '13957120332', isPublished: true },
  { name: '郑先生', Mobile: '13957120333', isPublished: true },
];

/** Who may become a tenant, and what has been done about it. */
export function clues(staff: Person[]): { clues: StoredClue[]; clueTraces: ClueTrace[] } {
  // Gives undefined for a missing or unknown name. That becomes OperatorID 0 for a clue without
  // anybody in charge, whereas `add` takes a match for granted.
  const idOf = (name?: string) => staff.find(({ RealName }) => RealName === name)?.ID;
  const clueTraces: ClueTrace[] = [];
  // IDs follow the length of the list, so nothing may be taken out while it is being filled. The
  // first clue gets 650001 for its first follow-up, 650002 to 650004 for the replies and 650005
  // for the next follow-up. As that one is older, a higher ID does not mean a later time.
  const add = (trace: Omit<ClueTrace, 'ID' | 'InputerID'>) => {
    const ID = 650_001 + clueTraces.length;
    clueTraces.push({ ...trace, ID, InputerID: idOf(trace.Inputer)! });
    return ID;
  };
  const stored = rows.map(({ name, industry, by, inputer = '邹明辉', traces = [], ...row }, index) => {
    const ID = 640_001 + index;
    for (const [Inputer, hoursAgo, TraceMode, Summary, ...replies] of traces) {
      const InputTime = inHours(-hoursAgo);
      const mode = { TraceMode, TraceModeValue: TraceMode, TraceDate: InputTime };
      const ParentID = add({ ClueID: ID, Summary, Inputer, InputTime, ...mode });
      let before = 0;
      replies.forEach(([by, text, ToInputer], place) => {
        // The order in the table matters here: the second reply to the first follow-up names
        // somebody and so gets ChildParentID 650002, the reply before it. ParentID stays that of
        // the follow-up. The replies come 25, 50 and 75 minutes after it.
        const answer = { ToInputer, ChildParentID: ToInputer ? before : undefined };
        before = add({
          ClueID: ID,
          Layer: 2,
          ParentID,
          Summary: text,
          Inputer: by,
          ...answer,
          InputTime: minutesAfter(InputTime, 25 * (place + 1)),
        });
      });
    }
    const park = parks().find(({ ID: id }) => id === (row.ParkID ?? 1))!;
    // The order of the keys decides. What stands before `...row` is a default that the row may
    // replace, as INVALIDATED replaces FOLLOWIN; what stands after it wins over the row.
    // SourceValue looks into the row itself, so that it stays equal to Source.
    return {
      Source: '自主来访',
      SourceValue: row.Source ?? '自主来访',
      IndustryCategory: industry,
      IndustryCategoryValue: industry,
      Status: by ? FOLLOWIN : TOBEALLOCATED,
      ParkID: park.ID,
      ParkName: park.ParkName,
      ...row,
      ID,
      FullName: name,
      IsAllot: !!by,
      Operator: by ?? '',
      OperatorID: idOf(by) ?? 0,
      Inputer: inputer,
      InputerID: idOf(inputer),
    };
  });
  return { clues: stored, clueTraces };
}
