/*
 * Holds the searchable list of contact persons, the tags to filter it by and the actions for one
 * person or a scanned card. `list` supplies both the loading action and the reducers, and turns
 * the persons into rows with letter titles.
 */
import { contactTagClass, type PersonalContact } from '@/api/contactPersons/records';
import { personalService } from '@/api/contactPersons/services';
import type { TagItem } from '@/api/shared/records';
import { tagService } from '@/api/shared/services';
import { defineModel } from '@/framework/defineModel';
import type { Id } from '@/framework/http/HttpService';
import { load } from '@/framework/load';
import { type ListState, pagedList, wholeList } from '@/framework/pagedList';
import { type Titled, withTitles } from '@/framework/utils/lists';
import { groupContactsByInitial } from '@/shared/contactPersons';
import { scanCard } from '@/shared/scanCard';
import { PersonalContactNamespace } from './namespaces';

export interface ContactState extends ListState<Titled<PersonalContact>> {
  /** The value of the tag that the persons must have; empty for all. */
  searchTag: string;
  tags?: TagItem[];
}

/**
 * Places 0 to 25 give A to Z; place 26 and beyond give '#'.
 */
const letterAt = (place: number) => (place < 26 ? String.fromCharCode(65 + place) : '#');

/**
 * The letter comes from a group's place alone, so `groupContactsByInitial` has to keep a place for
 * letters that nobody has, or later titles would shift.
 */
const rowsOf = (persons: PersonalContact[]): Titled<PersonalContact>[] =>
  withTitles(groupContactsByInitial(persons).map((group, place) => [letterAt(place), group]));

/**
 * Spaces are taken out of the search text, so "138 0013" searches for "1380013". The service
 * returns everyone at once, hence `wholeList`.
 */
const list = pagedList<Titled<PersonalContact>, ContactState>(
  async ({ Key, searchTag }) =>
    wholeList(await personalService.getAll({ Key: Key?.replace(/\s/g, ''), TagID: searchTag })),
  ['Key', 'searchTag'],
  { rows: rowsOf },
);

/** The contact persons of all customers, projects, clues and contracts. */
export const contact = defineModel<ContactState>(PersonalContactNamespace.contact, { searchTag: '' })(
  {
    getList: list.load,
    getTag: load('tags', () => tagService.getTagByTagClass(contactTagClass)),
    /** Asks anew: who may call may have changed since the list was loaded. */
    getContactDetail: ({ data }: { data: Id }, { call }): Promise<PersonalContact> =>
      call(() => personalService.get(data)),
    scanclick: (_: {}, { call }): Promise<boolean> => call(scanCard),
  },
  list.reducers,
);
