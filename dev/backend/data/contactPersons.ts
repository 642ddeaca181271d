import type { BindTable, PersonalContact } from '../../../src/api/contactPersons/records.ts';
import type { RentalProject } from '../../../src/api/projects/records.ts';
import type { Person } from './people.ts';
import { parks, tenants } from './places.ts';

type Owner = [BindTableName: BindTable, BindTableID: number, BindTableValue: string];

/** What the persons belong to who are not a tenant's. */
const contract: Owner = ['TQContract', 620_001, '远禾供应链租赁合同'];
const project: Owner = ['TQRentalProject', 630_001, '澄明数据扩租项目'];
const clue: Owner = ['TQClue', 640_001, '陆文斌'];

interface Row extends Omit<PersonalContact, 'ID'> {
  owner: Owner;
  /** Who entered the person. */
  by: string;
}

/** The firm's colleagues take turns in entering people. */
const inputers = ['顾晨', '邹明辉', '沈嘉宁'];

function rows(): Row[] {
  const [first, ...others] = tenants();
  const [firstPark, secondPark] = parks();
  const ofTenants = [first, ...others].map(({ ID, Contact, CustomerName, Mobile }, index): Row => {
    const tag = index % 4 ? '普通' : '重要';
    return {
      owner: ['TQCustomer', ID, CustomerName],
      by: inputers[index % inputers.length],
      FullName: Contact,
      Mobile,
      Email: `contact${ID}@example.com`,
      CompanyName: CustomerName,
      DeptName: index % 3 ? '行政部' : '总经办',
      Position: index % 3 ? '行政经理' : '总经理',
      TagIDs: tag,
      TagNames: tag,
      IsShare: index % 5 === 3,
      ParkID: firstPark.ID,
    };
  });
  const company = first.CustomerName;
  return [
    ...ofTenants,
    // Has left the name that counts empty, and a tag that is no longer given.
    {
      owner: ['TQCustomer', first.ID, company],
      by: '顾晨',
      ContactName: '安娜',
      Tel: '0571-88160320,6',
      CompanyName: company,
      Position: '财务负责人',
      TagIDs: '重要,老客户',
      TagNames: '重要,老客户',
    },
    {
      owner: contract,
      by: '邹明辉',
      FullName: '高岚',
      Mobile: '13957120301',
      Position: '法务',
      IsShare: true,
    },
    { owner: contract, by: '顾晨', FullName: '方予安', Tel: '0571-88160311', Position: '财务' },
    { owner: project, by: '顾晨', FullName: '徐婉清', Mobile: '13957120302', Position: '行政经理' },
    { owner: project, by: '邹明辉', FullName: '程立', Mobile: '13957120303', Position: '财务顾问' },
    { owner: project, by: '沈嘉宁', FullName: '骆天成', Mobile: '13957120304', Position: '实验室主任' },
    { owner: project, by: '沈嘉宁', FullName: '8号楼前台' },
    // The only one of the clue.
    { owner: clue, by: '顾晨', FullName: '陆文斌', Mobile: '13957120305', Position: '总经理' },
    // The only customer in two parks has somebody in each.
    {
      owner: ['TQCustomer', others[8].ID, others[8].CustomerName],
      by: '顾晨',
      FullName: '童安',
      Mobile: '13957120306',
      CompanyName: others[8].CustomerName,
      Position: '店长',
      ParkID: secondPark.ID,
    },
  ];
}

/** Whom the tenants of the other projects send. */
const ofProjects = (projects: RentalProject[]): Row[] =>
  projects
    .filter(({ ID }) => ID !== project[1])
    .map(({ ID, ProjectName, Inputer, ContactPerson, Position, Mobile }) => ({
      owner: ['TQRentalProject', ID, ProjectName],
      by: Inputer!,
      FullName: ContactPerson,
      Position,
      Mobile,
    }));

/** The people whom the leasing staff know at tenants, clues, projects and contracts. */
export const contactPersons = (staff: Person[], projects: RentalProject[]): PersonalContact[] =>
  [...rows(), ...ofProjects(projects)].map(
    ({ owner: [BindTableName, BindTableID, BindTableValue], by, ...person }, index) => {
      const { ID, RealName, Mobile } = staff.find(({ RealName }) => RealName === by)!;
      return {
        ID: 3001 + index,
        BindTableName,
        BindTableID,
        BindTableValue,
        IsShare: false,
        ...person,
        InputerID: ID,
        Inputer: RealName,
        InputerMobile: Mobile,
      };
    },
  );
