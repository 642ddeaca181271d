import { currentUser } from '@/api/account/currentUser';
import { ContactNamespace, type InnerContact, type OaDeptEntry } from '@/api/contacts/records';
import { addressBookService } from '@/api/contacts/services';
import { defineModel } from '@/framework/defineModel';
import { load } from '@/framework/load';
import { type ListState, pagedList, wholeList } from '@/framework/pagedList';
import { rowsWith } from '@/framework/utils/lists';

/** A contact that was picked, with the names that other records have for a person. */
export interface PickedContact extends InnerContact {
  Name?: string;
  Code?: string;
}

export interface ContactSelectState extends ListState<InnerContact> {
  Key: string;
  /** The company and the departments that were entered. */
  clickDepts: readonly OaDeptEntry[];
  /** The departments of the last one of them; the companies when there is none. */
  depts?: OaDeptEntry[];
  selected: readonly PickedContact[];
}

const unitID = () => currentUser.unitID;

const list = pagedList<InnerContact, ContactSelectState>(
  async ({ Key, DirID }) =>
    wholeList(
      await addressBookService.getInnerContactList({
        isValid: true,
        unitID: unitID(),
        // Without a department the server expects "false".
        DirID: DirID ?? false,
        key: Key || undefined,
      }),
    ),
  ['Key'],
);

export const contactSelect = defineModel<ContactSelectState>(ContactNamespace.contactSelect, {
  Key: '',
  clickDepts: [],
  selected: [],
})(
  {
    getDept: load('depts', async ({ data: ParentID }: { data?: number }) =>
      rowsWith('Dept', await addressBookService.getDept({ isValid: true, unitID: unitID(), ParentID })),
    ),
    getContacts: list.load,
  },
  list.reducers,
);
