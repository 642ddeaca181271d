/*
 * Loads one contact person with the tag list, and changes or deletes that person. `editShare`
 * sends the opposite of the `IsShare` it is handed and does not touch the state, so the caller has
 * to pass a current person and load again afterwards.
 */
import { contactTagClass, type PersonalContact } from '@/api/contactPersons/records';
import { personalService } from '@/api/contactPersons/services';
import type { TagItem } from '@/api/shared/records';
import { tagService } from '@/api/shared/services';
import { defineModel } from '@/framework/defineModel';
import { askFirst, requireDone } from '@/framework/http/failures';
import type { Id } from '@/framework/http/HttpService';
import { load } from '@/framework/load';
import { PersonalContactNamespace } from './namespaces';

export interface ContactDetailState {
  contactDetail?: PersonalContact;
  tags?: TagItem[];
}

/**
 * The count includes the person himself: 1 means he is the last, 2 means another remains. Somebody
 * bound to no record is not held back.
 */
async function isLastOfOwner({ BindTableID, BindTableName }: PersonalContact): Promise<boolean> {
  if (!BindTableID || !BindTableName) return false;
  return (await personalService.getAll({ BindTableID, BindTableName })).length <= 1;
}

export const contactDetail = defineModel<ContactDetailState>(PersonalContactNamespace.contactDetail)({
  getContactDetail: load('contactDetail', ({ data }: { data: Id }) => personalService.get(data)),
  getTag: load('tags', () => tagService.getTagByTagClass(contactTagClass)),

  /** Switches the sharing on or off. */
  editShare: async ({ data: { ID, IsShare } }: { data: PersonalContact }, { call }) =>
    requireDone(await call(() => personalService.editPersonal({ id: ID, data: { IsShare: !IsShare } }))),

  deleteContact: async ({ data: person }: { data: PersonalContact }, { call }) => {
    // Has to come before the deletion, so that the record keeps at least one contact person.
    if (await askFirst(call(isLastOfOwner, person))) {
      throw { errmsg: '无法删除，请确保该联系人的关联项目至少拥有一名联系人' };
    }
    requireDone(await call(() => personalService.delete(person.ID)));
  },
});
