// No page uses this; contact persons of clues show by `contactPersons/models/contactDetail.ts`.
import { ClueNamespace } from '@/api/clues/records';
import { contactTagClass, type PersonalContact } from '@/api/contactPersons/records';
import { personalService } from '@/api/contactPersons/services';
import type { TagItem } from '@/api/shared/records';
import { tagService } from '@/api/shared/services';
import { defineModel } from '@/framework/defineModel';
import { requireDone } from '@/framework/http/failures';
import type { Id } from '@/framework/http/HttpService';
import { load } from '@/framework/load';

/**
 * Filled by loading only. `editShare` and `deleteContact` put nothing into the state themselves,
 * so a page has to load again to show their outcome.
 */
export interface ClueContactDetailState {
  /**
   * `editShare` negates the `IsShare` of the record it is given, not of this one: passing an
   * outdated record sends the value that is already saved.
   */
  contactDetail?: PersonalContact;
  tags?: TagItem[];
}

/** One contact person of a clue. */
export const clueContactDetail = defineModel<ClueContactDetailState>(ClueNamespace.clueContactDetail)({
  getContactDetail: load('contactDetail', ({ data }: { data: Id }) => personalService.get(data)),
  getTag: load('tags', () => tagService.getTagByTagClass(contactTagClass)),

  /** Switches the sharing on or off. */
  editShare: async ({ data: { ID, IsShare } }: { data: PersonalContact }, { call }) =>
    requireDone(await call(() => personalService.editPersonal({ id: ID, data: { ID, IsShare: !IsShare } }))),

  // `requireDone` is what makes an answer of false reject; without it a refused deletion would
  // look like a success to whoever dispatched it.
  deleteContact: async ({ data: ID }: { data: Id }, { call }) =>
    requireDone(await call(() => personalService.delete(ID))),
});
