/*
 * Answers department trees, people pickers and contact lists, and keeps a separate address book
 * that only editors may change. Departments form a tree through ParentID: isWithin climbs it to
 * test membership, below descends it to build nested nodes. Staff come from data.people through
 * one shared filter and are reshaped for each endpoint. Address book entries live in
 * data.addressBook and carry a DeptID of their own.
 */
import type {
  DeptTreeNode,
  FirmAddressBookEntry,
  FirmAddressBookItem,
  InnerContact,
  OaDeptEntry,
} from '../../../src/api/contacts/records.ts';
import { type Call, type Controllers, Refusal } from '../backend.ts';
import { asPickedUser, departments, deptIDOf, groups, initials, type Person } from '../data/people.ts';
import { firm } from '../data/places.ts';
import { asked, entered, found, newID, paged, requireFixed, requireRow } from '../lists.ts';

/**
 * Stands in wherever a request or an entry names no department, and is the parent of those
 * directly below the firm.
 */
const root = 1;

/** The department itself and all below it; the root is the whole firm. */
const isWithin = (deptID: number, wanted: number): boolean => {
  // With 7 under 3 and 3 under 1, isWithin(7, 1) visits 7, 3 and 1. An ID that departments does
  // not hold has no parent, which ends the climb with false. A circle of parents would never end,
  // here or in below.
  if (deptID === wanted) return true;
  const above = departments.find(({ ID }) => ID === deptID)?.ParentID;
  return above !== undefined && isWithin(above, wanted);
};

/**
 * A department with nothing under it gets an empty Childs, which is also how IsLeaf is found.
 */
const below = (parent: number): DeptTreeNode[] =>
  departments
    .filter(({ ParentID }) => ParentID === parent)
    .map(dept => ({ ...dept, Childs: below(dept.ID) }));

/** People are asked for by their unit, once the client knows it; the sample firm has one. */
function requireUnit({ query }: Call): void {
  if (asked(query, 'UnitID')) requireFixed(query, { UnitID: 1 });
}

function people(call: Call): Person[] {
  const { data, query } = call;
  requireUnit(call);
  // DirID wins over DeptID. Missing, zero or non-numeric values all fall back to the root and so
  // to the whole firm.
  const deptID = Number(asked(query, 'DirID') || asked(query, 'DeptID')) || root;
  const inDept = data.people.filter(person => isWithin(deptIDOf(person), deptID));
  return found(inDept, query, { search: { key: ['RealName', 'Mobile', 'Position'] } });
}

const asContact = (person: Person): InnerContact => ({
  ID: person.ID,
  FullName: person.RealName,
  Mobile: person.Mobile,
  Avatar: initials[person.RealName[0]],
  PositionName: person.Position,
  UnitName: firm,
  DeptName: person.DeptName,
  Position: { UserName: person.LoginName },
});

// ---- The firm's own address book, which some may edit ----

const isEditor = ({ user }: Call) => user.GroupCodes.includes(groups.addressBookEditor);

function checkEditor(call: Call): void {
  if (!isEditor(call)) throw new Refusal('您没有权限编辑通讯录');
}

/** Whoever has no department stands right below the firm. */
function enteredPerson({ body, data }: Call, held?: FirmAddressBookEntry): Partial<FirmAddressBookEntry> {
  // What the body brings lies over the held entry, so an update may name just a few fields; a new
  // entry has nothing held, and spreading undefined adds nothing. DeptID then becomes a number,
  // because the lookups compare it strictly: "4" turns into 4, a missing one into 1.
  const { DeptID, ...entry } = { ...held, ...entered(body, data.addressBook) };
  return { ...entry, DeptID: Number(DeptID) || root };
}

/**
 * Serves as the handler for reading an entry and as the lookup for changing and deleting one.
 */
const findEntry = ({ data, id }: Call) => requireRow(data.addressBook, id, '联系人不存在');

/** One level: the departments, then the people of the department itself. */
function level(call: Call): FirmAddressBookItem[] {
  const { data, query } = call;
  requireUnit(call);
  requireFixed(query, { IsValid: true, Flag: false });
  const deptID = Number(asked(query, 'DeptID')) || root;
  // filter makes a new array, so the sort below does not reorder the address book itself.
  const entries = data.addressBook.filter(entry => entry.DeptID === deptID);
  // AccountCount covers the whole branch, while the people listed are only the department's own:
  // two entries in a department and five in its child count as 7. An entry without SortWeight
  // sorts as 0, and equal weights keep the order of the table.
  return [
    ...departments
      .filter(({ ParentID }) => ParentID === deptID)
      .map(({ ID, DeptName }) => ({
        DataType: 'SYSDept',
        ID,
        Name: DeptName,
        AccountCount: data.addressBook.filter(entry => isWithin(entry.DeptID, ID)).length,
      })),
    ...entries
      .sort((a, b) => (a.SortWeight ?? 0) - (b.SortWeight ?? 0))
      .map(({ ID, Name, Mobile, Position }) => ({
        DataType: 'SYSAccount',
        ID,
        Name,
        Mobile,
        PositionName: Position,
      })),
  ];
}

export const contacts: Controllers = {
  'OA/UserAuth': {
    'GET GetAll': call => {
      requireFixed(call.query, { OpenPlatform: 1, IsValid: true, Flag: false });
      return people(call).map(asPickedUser);
    },
  },
  'OA/Dept': {
    'GET GetDeptTree': (call): DeptTreeNode[] => {
      requireUnit(call);
      // The top node is made up here from the firm's name; its ParentID of -1 marks that nothing
      // lies above.
      return [{ ID: root, ParentID: -1, DeptName: firm, Childs: below(root) }];
    },
  },
  'AddressBook/Index': {
    'GET GetDeptUserCount': (call): OaDeptEntry[] => {
      const { query } = call;
      requireUnit(call);
      requireFixed(query, { IsValid: true });
      const parent = Number(asked(query, 'ParentID')) || root;
      const listed = departments.filter(({ ParentID }) => ParentID === parent);
      // Only departments count, so one that has people but no departments below it is still a
      // leaf.
      return listed.map(Dept => ({ Dept, IsLeaf: below(Dept.ID).length === 0 }));
    },
    'GET GetInnerContactList': call => {
      const [isValid, size] = ['IsValid', 'PageSize'].map(name => asked(call.query, name));
      if (isValid) requireFixed(call.query, { IsValid: true });
      // A missing or zero PageSize becomes undefined, with which slice runs to the end; 20 gives
      // the first twenty.
      return people(call)
        .slice(0, Number(size) || undefined)
        .map(asContact);
    },
    'GET GetContactDetail': call => {
      requireUnit(call);
      return asContact(requireRow(call.data.people, call.id, '联系人不存在'));
    },
  },
  'JIM/Index': {
    'GET GetAccounts': call =>
      paged(
        people(call).map(({ ID, LoginName }) => ({ ID, UserName: LoginName })),
        call.query,
      ),
  },
  'Q7415AddressBook/Index': {
    'GET IsInAddressbook': ({ data, user }) => data.addressBook.some(({ Mobile }) => Mobile === user.Mobile),
    'GET GetAddressBook': level,
    'GET GetByUserID': ({ data, id }) => {
      const person = data.people.find(({ ID }) => ID === Number(id));
      // An unknown ID gets an empty list, not an error.
      return (person?.GroupCodes ?? []).map(GroupCode => ({ GroupCode }));
    },
    'GET GetPaged': ({ data, query }) => {
      const deptID = Number(asked(query, 'DeptID')) || root;
      // Unlike level, this takes in the departments below as well. The renaming comes before the
      // search, because the search keys are the names used in the answer.
      const entries = data.addressBook
        .filter(entry => isWithin(entry.DeptID, deptID))
        .map(({ ID, Name, Position, Mobile }) => ({ ID, RealName: Name, PositionName: Position, Mobile }));
      return paged(found(entries, query, { search: { Key: ['RealName', 'PositionName', 'Mobile'] } }), query);
    },
  },
  'Q7415AddressBook/Q7415AddressBook': {
    'GET Get': findEntry,
    'POST Post': call => {
      // Has to stand first in each changing handler, since the lookup and the merge check no
      // rights.
      checkEditor(call);
      const { addressBook } = call.data;
      const entry = { ...enteredPerson(call), ID: newID(addressBook) } as FirmAddressBookEntry;
      addressBook.push(entry);
      return entry.ID;
    },
    'PUT Put': call => {
      checkEditor(call);
      const entry = findEntry(call);
      // The held ID is put back last, so a body cannot renumber the entry.
      Object.assign(entry, enteredPerson(call, entry), { ID: entry.ID });
      return entry.ID;
    },
    'DELETE Delete': call => {
      checkEditor(call);
      // findEntry throws for an unknown ID before splice runs, so indexOf does not get to look for
      // a missing entry.
      call.data.addressBook.splice(call.data.addressBook.indexOf(findEntry(call)), 1);
      return true;
    },
  },
};
