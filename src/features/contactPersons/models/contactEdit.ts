import type { PersonalContact } from '@/api/contactPersons/records';
import { personalService } from '@/api/contactPersons/services';
import { defineModel } from '@/framework/defineModel';
import { requireDone } from '@/framework/http/failures';
import type { Id } from '@/framework/http/HttpService';
import { load } from '@/framework/load';
import type { ModelState } from '@/framework/models';

export interface ContactEditState extends Partial<PersonalContact> {
  /** Values of the chosen tags, in the order of choosing, and their names. */
  linkmanChose?: string[];
  linkmanChoseLabel?: string[];
}

const listOf = (joined?: string): string[] => (joined ? joined.split(',') : []);

const contentOf = (state: ModelState<ContactEditState>): Partial<PersonalContact> => ({
  CompanyName: state.get('CompanyName'),
  Position: state.get('Position'),
  FullName: state.get('FullName'),
  Mobile: state.get('Mobile'),
  Email: state.get('Email'),
  TagIDs: state.get('linkmanChose')?.join(','),
  TagNames: state.get('linkmanChoseLabel')?.join(','),
  IsShare: state.get('IsShare'),
});

export const contactEdit = defineModel<ContactEditState>('contactEdit', { IsShare: false })({
  /** The form works on the person's own fields. */
  getContactDetail: load(['ID'], async ({ data }: { data: Id }) => {
    const person = await personalService.get(data);
    return {
      ...person,
      linkmanChose: listOf(person.TagIDs),
      linkmanChoseLabel: listOf(person.TagNames),
    };
  }),

  editContact: async ({ data: id }: { data: Id }, { call, getState }) => {
    const data = contentOf(getState());
    // Here the server may answer nothing when it has saved.
    requireDone((await call(() => personalService.editPersonal({ id, data }))) ?? true);
  },
});
