/*
 * Holds the places of the sample data: the firm, its parks and the tenant companies. tenants
 * builds its records anew at each call from the rows, and companyOf links a person to one of them
 * by name, falling back to the firm.
 */
import { CustomerType } from '../../../src/api/customers/records.ts';
import { isTenant, type Person } from './people.ts';

export const firm = '澜湾物业服务有限公司';

/** The third has no buildings yet. */
export const parks = () => [
  { ID: 1, ParkName: '澜湾商务园' },
  { ID: 2, ParkName: '云栖科技园' },
  { ID: 3, ParkName: '湖畔文创园' },
];

export interface Tenant {
  ID: number;
  CustomerName: string;
  CustomerType: CustomerType;
  IndustryCategory: string;
  Address: string;
  Contact: string;
  Mobile: string;
}

/**
 * The position gives the ID, from 501, and the last digits of the phone number, from 11 in steps
 * of 6. Up to 15 rows these stay two digits; a sixteenth would make the number longer. The last
 * column must equal a tenant person's RealName for companyOf to find the company, as with the
 * eighth row, customer 508.
 */
const rows = [
  ['澄明数据科技有限公司', '软件信息', 'A座12层1206室', '周雅'],
  ['远禾供应链管理有限公司', '商贸物流', 'A座8层801室', '郭子航'],
  ['启帆建筑设计事务所', '建筑设计', 'A座15层1502室', '韩悦'],
  ['青柚文化传媒有限公司', '文化传媒', 'A座6层603室', '叶知秋'],
  ['衡信会计师事务所', '专业服务', 'A座18层整层', '邵国栋'],
  ['拓原智能装备有限公司', '智能制造', 'B座3层305室', '贺鹏'],
  ['安禾医疗器械有限公司', '医疗健康', 'B座5层501室', '苏晴'],
  ['云麓律师事务所', '专业服务', 'B座11层1101室', '江一帆'],
  ['木棉餐饮管理有限公司', '餐饮服务', 'C座1层103室', '黎淑仪'],
  ['简舍家居设计有限公司', '零售', 'C座2层208室', '蒋南'],
  ['博睿职业培训学校', '教育培训', 'C座4层402室', '余思远'],
  ['知行环保工程有限公司', '节能环保', 'B座9层906室', '魏然'],
];

/** Where somebody works: at a tenant, or with the firm itself, which is customer 1. */
export const companyOf = (person: Person, companies: Tenant[]): Pick<Tenant, 'ID' | 'CustomerName'> =>
  (isTenant(person) && companies.find(({ Contact }) => Contact === person.RealName)) || {
    ID: 1,
    CustomerName: firm,
  };

/** The companies in the park: customers of the firm. */
export const tenants = (): Tenant[] =>
  rows.map(([CustomerName, IndustryCategory, Address, Contact], index) => ({
    ID: 501 + index,
    CustomerName,
    CustomerType: CustomerType.Enterprise,
    IndustryCategory,
    Address,
    Contact,
    Mobile: `139571200${String(index * 6 + 11)}`,
  }));
