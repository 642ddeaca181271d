import type { PickedUser } from '../../../src/api/contacts/records.ts';

export interface Person {
  ID: number;
  /** Empty for those who don't use the client. */
  LoginName: string;
  Password: string;
  /** Empty for those who come from other firms. */
  RealName: string;
  Mobile: string;
  /** Empty for whoever leads the whole firm. */
  DeptName: string;
  Position: string;
  /** Group codes of the address book: the client's role checks read them, and the server's rights follow them. */
  GroupCodes: string[];
  NickName?: string;
  Email: string;
  /** 0 when not given. */
  Gender: 0 | 1 | 2;
  Birthday: string;
  /** The linked accounts at other platforms. */
  social: { OpenPlatformCode: string; OpenID: string }[];
}

export const groups = {
  dispatcher: 'wuyglb-paidan',
  /** Takes repair orders from the grab pool. */
  repair: 'wuyglb-weixiu',
  wareHouse: 'wuyglb-cangk',
  manager: 'wuyglb-xiangmfzr',
  addressBookEditor: 'wuyglb-txlbj',
  couponApprover: 'tingcqspjs',
  patrol: 'xungba',
  office: 'qichtz',
  /** Sees what others decide on, and decides on nothing. */
  viewer: 'wuyglb-chakan',
};

/** Whoever still has it is led to change it at the sign-in. */
export const defaultPassword = 'Chushi2026';

const office = 2614366373427197;

/** The firm's departments; those of the property office stand below it. */
export const departments = [
  { ID: office, ParentID: 1, DeptName: '物业管理处' },
  { ID: 11, ParentID: office, DeptName: '工程部' },
  { ID: 12, ParentID: office, DeptName: '秩序维护部' },
  { ID: 13, ParentID: office, DeptName: '保洁部' },
  { ID: 14, ParentID: office, DeptName: '客服部' },
  { ID: 15, ParentID: office, DeptName: '仓储组' },
  { ID: 111, ParentID: 11, DeptName: '强电班' },
  { ID: 112, ParentID: 11, DeptName: '暖通/给排水班' },
  { ID: 121, ParentID: 12, DeptName: '监控中心 24小时' },
  { ID: 21, ParentID: 1, DeptName: '行政部' },
  { ID: 22, ParentID: 1, DeptName: '招商部' },
  { ID: 23, ParentID: 1, DeptName: '财务部' },
  // Outside the firm.
  { ID: 91, ParentID: 0, DeptName: '租户' },
];

type Row = [
  RealName: string,
  DeptName: string,
  Position: string,
  LoginName?: string,
  ...GroupCodes: string[],
];

const staff: Row[] = [
  ['陈志远', '工程部', '工程主管', 'chenzhiyuan', groups.dispatcher, groups.repair, groups.addressBookEditor],
  ['吴海峰', '工程部', '维修技工', 'wuhaifeng', groups.repair],
  ['周敏', '客服部', '客服专员', 'zhoumin', groups.dispatcher],
  [
    '沈嘉宁',
    '物业管理处',
    '项目经理',
    'shenjianing',
    groups.manager,
    groups.dispatcher,
    groups.couponApprover,
  ],
  ['马东升', '秩序维护部', '巡逻班长', 'madongsheng', groups.patrol],
  ['罗秀珍', '保洁部', '保洁领班', 'luoxiuzhen'],
  ['何桂兰', '仓储组', '仓库管理员', 'heguilan', groups.wareHouse],
  ['林晓彤', '行政部', '行政专员', 'linxiaotong', groups.office],
  ['顾晨', '招商部', '招商经理', 'guchen'],
  ['丁建国', '工程部', '电工'],
  ['许文博', '工程部', '设备运行值班员', 'xuwenbo', groups.patrol],
  ['范立军', '秩序维护部', '秩序维护员'],
  ['葛小军', '秩序维护部', '监控值班员'],
  ['孟雪', '客服部', '前台接待', 'mengxue'],
  ['彭桂香', '保洁部', '保洁员'],
  ['邹明辉', '招商部', '招商专员', 'zouminghui'],
  ['曾雅琴', '财务部', '出纳'],
  ['唐婉', '行政部', '人事专员'],
  ['韩立冬', '强电班', '强电班班长'],
  ['孙建业', '强电班', '高压值班电工'],
  ['钱文博', '暖通/给排水班', '暖通工程师兼空调机房值班负责人'],
  ['赵铁军', '暖通/给排水班', '管道工'],
  ['张永强', '监控中心 24小时', '消防控制室值班员'],
  ['徐卫平', '监控中心 24小时', '消防控制室值班员'],
  ['林国栋', '物业管理处', '项目副经理'],
  ['丁晓明', '秩序维护部', '停车场收费员'],
  ['欧阳兰', '客服部', '客服主管'],
  ['程思远', '招商部', '招商主管', 'chengsiyuan'],
  ['方雨桐', '招商部', '招商专员', 'fangyutong'],
  ['江一帆', '租户', '云麓律师事务所行政', 'jiangyifan'],
  ['梁启航', '', '总经理', 'liangqihang', groups.manager],
  ['', '工程部', '外包维修工', 'waibao01', groups.repair],
];

export const people = (): Person[] =>
  staff.map(([RealName, DeptName, Position, LoginName = '', ...GroupCodes], index) => ({
    ID: 1001 + index,
    LoginName,
    Password: LoginName === 'mengxue' ? defaultPassword : LoginName && 'Gongdan2026',
    RealName,
    Mobile: String(13_800_138_001 + index * 7),
    DeptName,
    Position,
    GroupCodes,
    Email: LoginName && `${LoginName}@example.com`,
    Gender: 0,
    Birthday: '',
    social: [],
  }));

/** The ID of the department that somebody works for, or of the firm itself. */
export const deptIDOf = ({ DeptName }: { DeptName: string }): number =>
  departments.find(dept => dept.DeptName === DeptName)?.ID ?? 1;

export const nameOf = ({ RealName, LoginName = '' }: Pick<Person, 'RealName'> & Partial<Person>): string =>
  RealName || LoginName;

/** What opens the doors for somebody. */
export const cardOf = ({ ID }: Pick<Person, 'ID'>) => ({ number: `00088${ID}`, chip: `A3F0${ID}` });

export const isTenant = ({ DeptName }: Person): boolean => DeptName === '租户';

/** The initial of a surname in pinyin, which groups the contacts. */
export const initials: Record<string, string> = Object.fromEntries(
  'C陈程 D丁 F范方 G顾葛 H何韩 J江 L罗林梁 M马孟 O欧 P彭 Q钱 S沈孙 T唐 W吴 X许徐 Z曾周邹赵张'
    .split(' ')
    .flatMap(([letter, ...names]) => names.map(name => [name, letter])),
);

export const asPickedUser = (person: Person): PickedUser => ({
  ID: person.ID,
  UserID: person.ID,
  RealName: person.RealName,
  UserName: person.LoginName,
  Avatar: initials[person.RealName[0]],
  JoinUserDeptID: deptIDOf(person),
});
