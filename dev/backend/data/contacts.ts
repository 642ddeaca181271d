import type { PersonalContact } from '../../../src/api/contactPersons/records.ts';
import type { FirmAddressBookEntry } from '../../../src/api/contacts/records.ts';
import { departments, type Person } from './people.ts';
import { tenants } from './places.ts';

/** The firm's own address book. */
export const addressBook = (people: Person[]): FirmAddressBookEntry[] =>
  people.map(({ ID, RealName, DeptName, Position, Mobile }, index) => ({
    ID,
    Name: RealName,
    DeptID: departments.find(dept => dept.DeptName === DeptName)!.ID,
    DeptName,
    Position,
    // Those who work outside have no desk, and a few no phone of their own.
    Mobile: RealName === '徐卫平' ? '' : Mobile,
    ...(!/班|维护|保洁/.test(DeptName) && { Tel: '0571-88160110', TelExtension: String(801 + index) }),
    SortWeight: index,
  }));

/** The people whom the firm knows at its tenants. */
export const contactPersons = (): PersonalContact[] =>
  tenants().map(({ ID, Contact, CustomerName, Mobile }, index) => ({
    ID: 3001 + index,
    BindTableName: 'TQCustomer',
    BindTableID: ID,
    BindTableValue: CustomerName,
    ContactName: Contact,
    Gender: index % 2 ? '女' : '男',
    Mobile,
    Position: index % 3 ? '行政经理' : '总经理',
    CompanyName: CustomerName,
    IsShare: false,
  }));
