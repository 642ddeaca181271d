export interface Person {
  ID: number;
  /** Empty for those who don't use the client. */
  LoginName: string;
  Password: string;
  RealName: string;
  Mobile: string;
  DeptName: string;
  Position: string;
  /** Group codes of the address book: the client's role checks read them, and the server's rights follow them. */
  GroupCodes: string[];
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
};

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
  ['许文博', '工程部', '暖通技工'],
  ['范立军', '秩序维护部', '秩序维护员'],
  ['葛小军', '秩序维护部', '监控值班员'],
  ['孟雪', '客服部', '前台接待'],
  ['彭桂香', '保洁部', '保洁员'],
  ['邹明辉', '招商部', '招商专员'],
  ['曾雅琴', '财务部', '出纳'],
  ['唐婉', '行政部', '人事专员'],
];

export const people = (): Person[] =>
  staff.map(([RealName, DeptName, Position, LoginName = '', ...GroupCodes], index) => ({
    ID: 1001 + index,
    LoginName,
    Password: LoginName && 'Gongdan2026',
    RealName,
    Mobile: `138001380${String(index * 7 + 1).padStart(2, '0')}`,
    DeptName,
    Position,
    GroupCodes,
  }));
