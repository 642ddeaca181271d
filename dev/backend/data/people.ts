export interface Person {
  ID: number;
  LoginName: string;
  Password: string;
  RealName: string;
  Mobile: string;
  DeptName: string;
  Position: string;
  /** Group codes of the address book, which the client's role checks read. */
  GroupCodes: string[];
}

export const people = (): Person[] => [
  {
    ID: 1001,
    LoginName: 'chenzhiyuan',
    Password: 'Gongdan2026',
    RealName: '陈志远',
    Mobile: '13800138001',
    DeptName: '工程部',
    Position: '维修技工',
    GroupCodes: ['wuyglb-weixiu'],
  },
];
