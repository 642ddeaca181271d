// No page uses this; the contact persons of a clue are listed by `clueDetail.ts`.
import { ClueNamespace } from '@/api/clues/records';
import { defineModel } from '@/framework/defineModel';
import { getContactDetail } from './clueDetail';

export const clueContactList = defineModel(ClueNamespace.clueContactList)({ getContactDetail });
