/*
 * Loads a contact person into the flat state of the edit form and sends that state back as the
 * changed person.
 */
import { personalService } from '@/api/contactPersons/services';
import { defineModel } from '@/framework/defineModel';
import type { Id } from '@/framework/http/HttpService';
import { load } from '@/framework/load';
import { type ContactFields, contactContent } from '@/shared/contactFields';
import { PersonalContactNamespace } from './namespaces';

export interface ContactEditState extends ContactFields {
  /** The person is known by a landline alone. */
  hasNoMobile?: boolean;
}

/**
 * "1,2" gives ['1', '2']. Empty text needs its own case, since splitting it would give a list with
 * one empty entry.
 */
const listOf = (joined?: string): string[] => (joined ? joined.split(',') : []);

export const contactEdit = defineModel<ContactEditState>(PersonalContactNamespace.contactEdit, {
  IsShare: false,
})({
  /** The form works on the person's own fields. */
  getContactDetail: load(['ID'], async ({ data }: { data: Id }) => {
    const person = await personalService.get(data);
    // The derived fields follow the spread, so they win. A person with `Tel` but no `Mobile` gets
    // `hasNoMobile`; with neither, it stays false.
    return {
      ...person,
      linkmanChose: listOf(person.TagIDs),
      linkmanChoseLabel: listOf(person.TagNames),
      hasNoMobile: !person.Mobile && !!person.Tel,
    };
  }),

  editContact: ({ data: id }: { data: Id }, { call, getState }): Promise<unknown> =>
    call(() => personalService.editPersonal({ id, data: contactContent(getState()) })),
});
