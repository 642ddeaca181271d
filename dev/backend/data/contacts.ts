import type { FirmAddressBookEntry } from '../../../src/api/contacts/records.ts';
import { deptIDOf, isTenant, type Person } from './people.ts';

/** The firm's own address book: tenants and people of other firms don't stand in it. */
export const addressBook = (people: Person[]): FirmAddressBookEntry[] =>
  people
    .filter(person => person.RealName && !isTenant(person))
    .map(({ ID, RealName, DeptName, Position, Mobile }, index) => ({
      ID,
      Name: RealName,
      DeptID: deptIDOf({ DeptName }),
      DeptName,
      Position,
      // Those who work outside have no desk, and a few no phone of their own.
      Mobile: RealName === '徐卫平' ? '' : Mobile,
      ...(!/班|维护|保洁/.test(DeptName) && { Tel: '0571-88160110', TelExtension: String(801 + index) }),
      SortWeight: index,
    }));
