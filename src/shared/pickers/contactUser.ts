/*
 * Defines two models for picking people, both built by `listPeople` from one request to
 * `userListService`. A list depends on `Key` and `dept`, while `getDept` loads the departments
 * that can be chosen.
 */
import { currentUser } from '@/api/account/currentUser';
import {
  ContactNamespace,
  type DeptTreeNode,
  FirmContactNamespace,
  type PickedDept,
  type PickedUser,
} from '@/api/contacts/records';
import { userListService } from '@/api/contacts/services';
import { defineModel } from '@/framework/defineModel';
import { load } from '@/framework/load';
import { type ListState, pagedList, wholeList } from '@/framework/pagedList';
import { getDepts, getFirmDepts } from './depts';

export interface ContactUserState extends ListState<PickedUser> {
  /** What is searched for. */
  Key: string;
  /** Only the people of this department are listed. */
  dept?: PickedDept;
  /** The departments to choose from. */
  depts?: DeptTreeNode[];
  selected: readonly PickedUser[];
  showDept?: boolean;
  showSelected?: boolean;
}

/**
 * A function, so that the unit is read at each request and not once, when the module loads.
 */
const unitID = () => currentUser.unitID;

/**
 * A chosen department goes before `getAnyDept`. In unit 7 with none chosen, `contactUser` asks for
 * `DeptID` 7 and `contactUser2` for undefined, both with `UnitID` 7. An empty `Key` is sent as
 * undefined.
 */
const listPeople = (getAnyDept: () => string | null | undefined) =>
  pagedList<PickedUser, ContactUserState>(
    async ({ Key, dept }: { Key?: string; dept?: PickedDept }) =>
      wholeList(
        await userListService.getAll({
          OpenPlatform: [1],
          IsValid: true,
          Flag: false,
          UnitID: unitID(),
          DeptID: dept?.ID ?? getAnyDept(),
          key: Key || undefined,
        }),
      ),
    ['Key', 'dept'],
    { rows: users => users.map((user, Index) => ({ ...user, Index })) },
  );

/**
 * Both models are given this same object, so replace `selected` and never write into it.
 */
const initial = { Key: '', selected: [] };

const unitPeople = listPeople(unitID);

/** The people of the unit. */
export const contactUser = defineModel<ContactUserState>(ContactNamespace.contactUser, initial)(
  { getDept: load('depts', getDepts), getAllContacts: unitPeople.load },
  unitPeople.reducers,
);

const firmPeople = listPeople(() => undefined);

/** The people of the whole firm, by its departments. */
export const contactUser2 = defineModel<ContactUserState>(FirmContactNamespace.contactUser, initial)(
  { getDept: load('depts', getFirmDepts), getAllContacts: firmPeople.load },
  firmPeople.reducers,
);
