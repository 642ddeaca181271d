/*
 * Builds the sample leasing projects and the records of their follow-up. rows() holds what is
 * particular to each project; rentalProjects() fills in the rest from the row's position, looks up
 * staff IDs by name and turns each said entry into a track with its replies. Both lists come back
 * side by side, linked by ProjectID. Project IDs follow from row order, track IDs from the shared
 * counter trackID, which is reset on each call.
 */
import {
  ProjectAuditStatus,
  type RentalProject,
  RentalProjectStatus,
  type Track,
} from '../../../src/api/projects/records.ts';
import { type StoredFile, sampleDocument, samplePicture } from './files.ts';
import type { Person } from './people.ts';
import { parks } from './places.ts';
import { inHours, minutesAfter } from './times.ts';

const { Reserve, Being, Success, Fail } = RentalProjectStatus;
/**
 * Success is renamed here, since the project status above already takes that name.
 */
const { Success: Passed, Wait, Back } = ProjectAuditStatus;

export interface StoredRentalProject extends RentalProject {
  /** Why the audit sent it back. */
  returned?: string;
  /** Why it was shelved, and where it stood before. */
  shelved?: { Description: string; BeforStatus?: RentalProjectStatus };
  /** The rooms that are reserved for it, unless it is shelved. */
  roomIDs?: number[];
}

/**
 * Replies are pairs of author and text, oldest first: each later one is dated after the one before
 * and answers it.
 */
type Said = [by: string, hoursAgo: number, method: string, Content: string, ...replies: [string, string][]];

/**
 * rentalProjects() takes out name, manager and said; whatever else a row sets goes into the
 * project as it is and replaces the default.
 */
interface Row extends Partial<StoredRentalProject> {
  name: string;
  manager?: string;
  said?: Said[];
}

/** What was done last about the projects of the second page. */
const lastSteps = [
  ['电话', '已报价，等客户内部讨论。'],
  ['上门拜访', '带客户看了A座5层，对朝向满意，嫌走廊偏窄。'],
  ['微信', '发送平面图和物业费标准，客户下周答复。'],
  ['来访接待', '法人来访，确认明年三月前搬入。'],
  ['电话', '客户还在比较两个园区，主要看停车位数量。'],
  ['上门拜访', '和对方行政核对了用电负荷，现有容量够用。'],
  ['微信', '免租期谈到二十天，客户希望再加十天。'],
  ['来访接待', '设计师到场量房，要求提供结构图。'],
  ['电话', '财务负责人询问付款周期，倾向季付。'],
  ['电话', '客户预算收紧，面积需求减少三分之一。'],
  ['上门拜访', '实地考察现办公室，员工多住在地铁沿线。'],
  ['微信', '合同范本已发，对方法务审核中。'],
  ['来访接待', '客户带合伙人复看样板层，当场留了定金意向。'],
  ['电话', '现租约延到年底，搬迁计划顺延。'],
  ['电话', '询问注册地址能否先行使用。'],
  ['上门拜访', '客户介绍了两家上下游企业，约下月一起来看。'],
  ['微信', '客户想要带露台的房源，已推荐C座顶层。'],
  ['来访接待', '技术总监来看机房条件，需要双路供电。'],
  ['电话', '三次未接通，改发短信。'],
  ['电话', '客户认可单价，等总部批复。'],
];

/**
 * A function rather than a constant, so that inHours() is evaluated anew on each call. The place
 * of a row fixes its ID, contact and default values, so new rows belong at the end.
 */
const rows = (): Row[] => [
  {
    name: '澄明数据扩租项目',
    manager: '顾晨',
    IndustryCategory: '软件信息',
    Mobile: '13957120302',
    Status: Success,
    DemandArea: 444,
    WholePlanRentalProjectID: 1201,
    // Its contract has been in force for almost two years.
    FirstVisitDate: inHours(-17_600),
    InputTime: inHours(-17_600),
    said: [
      ['顾晨', 16_300, '来访接待', '合同已签，1206至1208室本周交付。', ['程思远', '交付清单请抄送物业。']],
      ['顾晨', 17_200, '电话', '需要和现租的1206同层，1207下月到期，已约原租户谈退租。'],
    ],
  },
  {
    name: '云杉精密仪器研发中心',
    manager: '顾晨',
    IndustryCategory: '智能制造',
    DemandArea: 860,
    NeedHelper: '装修方案,合同条款',
    NeedHelperValues: '装修方案,合同条款',
    Summary: '光学测量仪器研发与小批量装配，研发团队60人，要求楼板荷载500kg/㎡以上。',
    Remark: '决策人每周五在杭州',
    Referee: '周敏',
    said: [
      [
        '顾晨',
        5,
        '上门拜访',
        '周总带了装修公司来量尺寸，九零一和九零二中间那道墙想打掉，问能不能免一个半月装修期，我说周五之前答复他。',
        ['程思远', '隔墙是非承重墙，可以拆，退租时恢复原状要写进合同。'],
        ['顾晨', '好的，条款今天发法务。'],
        ['程思远', '免租期最多一个月，超出部分请先报批。'],
        ['方雨桐', '装修方案模板已经放在共享盘里。'],
      ],
      ['顾晨', 120, '上门拜访', '看了A座9层和B座3层，倾向A座901、902，合计约860㎡。'],
      ['邹明辉', 310, '来访接待', '装备展上认识，研发团队60人，计划春节后搬迁。'],
    ],
  },
  {
    name: '海棠里选品中心',
    manager: '顾晨',
    IndustryCategory: '商贸物流',
    Status: Fail,
    shelved: { Description: '总部暂停华东扩张，预计明年二季度重启选址' },
    said: [
      ['顾晨', 50, '电话', '转为搁置项目，总部暂停华东扩张，预计明年二季度重启选址'],
      ['邹明辉', 140, '上门拜访', '对一楼展厅租金有异议，给出阶梯租金方案，等总部回复。'],
    ],
  },
  {
    name: '知微检测技术（杭州）有限公司实验室选址项目',
    manager: '邹明辉',
    IndustryCategory: '医疗健康',
    Status: Being,
    CompanyName: '知微检测技术（杭州）有限公司',
    said: [['邹明辉', 26, '微信', '排风井位置已确认。']],
  },
  {
    name: '远汀跨境直播基地',
    manager: '邹明辉',
    IndustryCategory: '文化传媒',
    AuditStatus: Wait,
    said: [['邹明辉', 8, '电话', '客户要求层高6米，C座首层符合，周四带设备厂家来复核。']],
  },
  {
    name: '青屿影像摄影棚',
    manager: '顾晨',
    IndustryCategory: '文化传媒',
    AuditStatus: Back,
    returned: '租金低于底价，请重新测算后提交。',
  },
  { name: '南星储能联合实验室', IndustryCategory: '节能环保', ParkID: 2 },
  { name: '一舟财税江南门店', IndustryCategory: '专业服务' },
  {
    name: '见深算力运维中心',
    manager: '方雨桐',
    IndustryCategory: '软件信息',
    AuditStatus: Wait,
    ParkID: 2,
    said: [['方雨桐', 60, '来访接待', '参观完毕，希望争取人才公寓20套。']],
  },
  { name: '景行芯片设计与车规级测试认证联合中心', manager: '方雨桐', AuditStatus: Wait, ParkID: 2 },
  // Enough for a second page.
  ...lastSteps.map(
    ([method, text], index): Row => ({
      name: `${['禾曜', '拓界', '云帆', '贺启', '安朗'][index % 5]}${['研发办公', '展示门店', '区域总部', '备用办公'][index % 4]}${index + 1}期`,
      manager: index % 4 ? '顾晨' : '邹明辉',
      IndustryCategory: ['软件信息', '智能制造', '商贸物流'][index % 3],
      said: [[index % 4 ? '顾晨' : '邹明辉', 200 + index * 30, method, text]],
    }),
  ),
];

const surnames = '徐周蒋沈韩杨朱秦尤许何吕施张孔曹严华金魏陶姜戚谢邹喻柏水窦章';
/**
 * Seven given names against thirty surnames: as the lengths share no factor, a pair comes back
 * only after 210 projects.
 */
const givenNames = ['婉清', '启明', '思敏', '立群', '嘉懿', '文博', '海宁'];

/** Whom the tenant sends. */
const contactOf = (index: number) => ({
  ContactPerson: surnames[index % surnames.length] + givenNames[index % givenNames.length],
  Position: ['行政经理', '总经理', '选址负责人'][index % 3],
  Mobile: `139571204${String(index).padStart(2, '0')}`,
});

let trackID = 0;

/** The investment projects, and what was done about them. */
export function rentalProjects(staff: Person[]) {
  // Starting over keeps the IDs equal from call to call; the first track is 690_001.
  trackID = 690_000;
  // Gives undefined for a project without a manager and for a name that isn't among the staff.
  const idOf = (name?: string) => staff.find(({ RealName }) => RealName === name)?.ID;
  const tracks: Track[] = [];
  const projects = rows().map(({ name, manager, said = [], ...given }, index): StoredRentalProject => {
    const ParkID = given.ParkID ?? 1;
    const method = ['自主来访', '中介推荐', '老客户介绍', '网络咨询'][index % 4];
    // Later entries win: defaults first, then what the row gives, then ParkID. The second row thus
    // keeps its own area of 860 instead of 120 + 20 = 140, and a row without a status stays in
    // Reserve. Without a manager, Inputer falls back to a fixed name while ProjectManager stays
    // undefined.
    const project: StoredRentalProject = {
      ID: 630_001 + index,
      ProjectName: name,
      FirstVisitDate: inHours(-900 - index * 24),
      Importance: ['高', '中', '低'][index % 3],
      ImportanceValue: ['高', '中', '低'][index % 3],
      ProjectSource: method,
      ProjectSourceValue: method,
      EntryModel: '办公租赁',
      EntryModelValue: '办公租赁',
      IntentionLevel: '60%至90%',
      IntentionLevelValue: '60%至90%',
      IndustryCategoryValue: given.IndustryCategory,
      DemandArea: 120 + index * 20,
      ...contactOf(index),
      ProjectManager: manager,
      ProjectManagerID: idOf(manager),
      Status: Reserve,
      AuditStatus: Passed,
      ParkName: parks().find(({ ID }) => ID === ParkID)!.ParkName,
      Inputer: manager ?? '邹明辉',
      InputerID: idOf(manager ?? '邹明辉'),
      InputTime: inHours(-900 - index * 24),
      ...given,
      ParkID,
    };
    for (const [by, hoursAgo, TrackMethod, Content, ...replies] of said) {
      const time = inHours(-hoursAgo);
      const own = { ProjectID: project.ID, ProjectName: name, ParkID, ParkName: project.ParkName };
      const wrote = (who: string) => ({ Inputer: who, InputerID: idOf(who) });
      // Held in a constant because the replies advance the counter while they still refer to this
      // track as their parent.
      const ID = ++trackID;
      // No track changes the project's status, so before and after are the same.
      tracks.push({
        ...own,
        ...wrote(by),
        ID,
        Layer: 1,
        Content,
        TrackMethod,
        TrackMethodCode: TrackMethod,
        Tracker: by,
        TrackerID: idOf(by),
        TrackDate: time,
        InputTime: time,
        BeforProjectStatus: project.Status,
        AfterProjectStatus: project.Status,
      });
      replies.forEach(([who, text], place) => {
        // trackID is read before it is advanced below, so it is still the ID of the previous
        // reply. For track 690_004 with four replies, 690_005 names no one it answers, 690_006
        // answers 690_005 and so on, and all have 690_004 as ParentID. They are dated 20, 40, 60
        // and 80 minutes after it.
        const [ToInputer, ChildParentID] = place ? [replies[place - 1][0], trackID] : [];
        tracks.push({
          ...own,
          ...wrote(who),
          ID: ++trackID,
          Layer: 2,
          ParentID: ID,
          ChildParentID,
          ToInputer,
          Content: text,
          InputTime: minutesAfter(time, 20 * (place + 1)),
        });
      });
    }
    return project;
  });
  return { rentalProjects: projects, projectTracks: tracks };
}

/**
 * Both belong to the second entry of rows(), whose ID is 630_001 + 1; a row put before it would
 * hand them to another project.
 */
export const projectFiles = (): StoredFile[] => [
  sampleDocument('云杉精密仪器租赁意向书', ['TQRentalProject', 630_002, 0]),
  samplePicture('A座9层平面图', ['TQRentalProject', 630_002, 0]),
];
