/*
 * Loads all contacts of the user's unit in one request and turns them into rows grouped by letter,
 * with a "#" group in front. A separate action fetches the messenger accounts and hands them to
 * the shell; it leaves the list alone.
 */
import { currentUser } from '@/api/account/currentUser';
import { ContactNamespace, type InnerContact } from '@/api/contacts/records';
import { addressBookService, imAccountService } from '@/api/contacts/services';
import { jMessageAddGroupList } from '@/framework/bridge';
import { defineModel } from '@/framework/defineModel';
import { type ListState, pagedList, wholeList } from '@/framework/pagedList';
import { byLetter, type Titled, withTitles } from '@/framework/utils/lists';

export type ContactListRow = Titled<InnerContact>;

const unitID = () => currentUser.unitID;

/** Whoever has no letter of the alphabet comes first. */
function rowsOf(contacts: InnerContact[]): ContactListRow[] {
  const letters = byLetter(contacts, ({ Avatar }) => Avatar?.toUpperCase() ?? '');
  // The last group holds whoever fits no letter. It has to be taken off before the map below, or
  // at index 26 it would be titled "[", the character after Z.
  const others = letters.pop()!;
  // 65 is the code of "A", so the group at index 2 is titled "C".
  const named = letters.map((group, index) => [String.fromCharCode(65 + index), group] as const);
  return withTitles([['#', others], ...named]);
}

const list = pagedList<ContactListRow>(
  async ({ Key }) =>
    wholeList(
      await addressBookService.getInnerContactList({
        pageSize: 999_999,
        isValid: true,
        unitID: unitID(),
        key: Key || undefined,
      }),
    ),
  ['Key'],
  { rows: contacts => rowsOf(contacts as InnerContact[]) },
);

/** Everybody in the unit's address book. */
export const oacontact = defineModel<ListState<ContactListRow>>(ContactNamespace.oacontact)(
  {
    getContactList: list.load,

    /** Tells the shell's messenger whom there is to write to. */
    getAccounts: async (_, { call }) => {
      const { Items } = await call(() => imAccountService.getAccounts({ UnitID: unitID(), PageSize: 9999 }));
      // Not awaited: the action is finished once the accounts are there, whatever the shell does
      // with them.
      void call(jMessageAddGroupList, Items);
    },
  },
  list.reducers,
);
