/*
 * Tells who belongs to the leasing staff and which leasing roles the signed-in user has. All
 * answers rest on leasingRoleOf, which gives the role codes, parks and manager flag of a person.
 * Besides serving requests, isHead and isLeasingManager are exported as checks for other
 * controllers.
 */
import type { RoleUser } from '../../../src/api/clues/records.ts';
import { type Call, type Controllers, Refusal } from '../backend.ts';
import { leasingRoleOf, leasingRoles } from '../data/leasingTeam.ts';
import { asked, askedAll, found, paged } from '../lists.ts';

/** The leasing staff of some parks, or of all. */
function staffOf({ data, query }: Call) {
  const [codes, parks] = [asked(query, 'RoleCodes').split(','), askedAll(query, 'ParkIDList')];
  if (!/^TQ(Clue|RentalProject)$/.test(asked(query, 'CatalogBindTableName')))
    throw new Refusal('缺少参数 CatalogBindTableName');
  if (asked(query, 'NeedNullValue') !== 'false') throw new Refusal('缺少参数 NeedNullValue');
  // Whoever looks after all parks stands in the list of each anyway.
  asked(query, 'IsContainsAllParks');
  const rows = data.people.flatMap((person): RoleUser[] => {
    const role = leasingRoleOf(person);
    // One shared role code is enough, and so is one shared park, but both are needed. Without
    // parks in the query only the role counts.
    const isWanted =
      role.codes.some(code => codes.includes(code)) &&
      (!parks.length || role.parkIDs.some(id => parks.includes(String(id))));
    return isWanted ? [{ ID: person.ID, UserName: person.RealName }] : [];
  });
  return paged(found(rows, query, { search: { key: ['UserName'] } }), query);
}

/**
 * Head is a role code, whereas being a manager is a flag of its own, so neither check implies the
 * other here.
 */
export const isHead = ({ user }: Call): boolean => leasingRoleOf(user).codes.includes(leasingRoles.head);
export const isLeasingManager = ({ user }: Call): boolean => !!leasingRoleOf(user).isManager;

/** What clues and projects share. */
export const leasing: Controllers = {
  'SYSRoleConfig/Index': {
    'GET GetProjectManager': staffOf,
    'GET GetRoleUser': staffOf,
    'GET IsInMultiRoles': ({ query, user }) =>
      asked(query, 'RoleCodes')
        .split(',')
        .some(code => leasingRoleOf(user).codes.includes(code)),
  },
  'RentalProject/Index': {
    'GET IsMerchantsManager': isLeasingManager,
    'GET IsMerchantsStaff': ({ user }) => leasingRoleOf(user).codes.length > 0,
  },
  'RentalProject/RentalProjectWeekly': {
    'GET GetIsManager': call => ({ IsManager: isLeasingManager(call) }),
  },
};
