import { currentUser, isMe } from '@/api/account/currentUser';
import { CardScanOrigin, type Clue, ClueNamespace, ClueStatus, type ScannedClue } from '@/api/clues/records';
import { clueService, type SavedAnswer } from '@/api/clues/services';
import type { PersonalContact } from '@/api/contactPersons/records';
import { personalService } from '@/api/contactPersons/services';
import { defineModel } from '@/framework/defineModel';
import { askFirst, requireDone } from '@/framework/http/failures';
import type { Id } from '@/framework/http/HttpService';
import { load } from '@/framework/load';
import { pick } from '@/framework/utils/pick';
import { leasingParks, principalsOf } from '@/shared/choosers/AllotPersonPicker';
import type { Binding } from '@/shared/choosers/ContactLinkPage';
import { type ContactFields, contactContent } from '@/shared/contactFields';
import { type ReadCard, readCard } from '@/shared/scanCard';
import { savedID } from './clueAdd';

export interface ClueAddLinkmanState extends ContactFields {
  /** What was read on the card. */
  cardIdentify?: ReadCard;
  /** The clue that the person will belong to. */
  clue?: Clue;
  /** Where a clue made of a card goes, and whether the user can be in charge of it there. */
  place?: Pick<Clue, 'ParkID' | 'ParkName' | 'IsAllot'>;
  /** Who has just been added. */
  added?: Pick<PersonalContact, 'FullName' | 'Mobile'>;
}

async function placeOf() {
  const [park] = await leasingParks('TQClue');
  const staff = await principalsOf('TQClue', park?.ID);
  return { ParkID: park?.ID, ParkName: park?.ParkName, IsAllot: staff.some(({ ID }) => isMe(ID)) };
}

/** What is written again when a person comes to belong to a record. */
const linkedFields = [
  'FullName',
  'ContactName',
  'Mobile',
  'Email',
  'Position',
  'CompanyName',
  'TagIDs',
  'TagNames',
  'IsShare',
  'Attach',
] as const;

interface NewContact {
  /** Asks whether the person is known already. */
  NeedCheck?: true;
}

/** People who are met: read from a card, or typed. */
export const clueAddLinkman = defineModel<ClueAddLinkmanState>(ClueNamespace.clueAddLinkman, {
  IsShare: true,
})({
  cardIdentify: load('cardIdentify', () => readCard()),

  getPlace: load('place', placeOf),

  getClueDetail: load('clue', async ({ data }: { data: Id }) => (await clueService.get(data)).Clue),

  /** What is shown of a record that has just been made. */
  getAdded: load('added', async ({ data: { ID, type } }: { data: { ID: Id; type: CardScanOrigin } }) =>
    type === CardScanOrigin.FROMCLUES ? (await clueService.get(ID)).Clue : personalService.get(ID),
  ),

  addLinkMan: async ({ data }: { data?: NewContact }, { call, getState }): Promise<Id> => {
    const state = getState();
    const content = contactContent(state);
    const clue = state.get('clue');
    const contact = {
      ...data,
      ...(clue && { BindTableID: clue.ID, BindTableName: 'TQClue', BindTableValue: clue.FullName }),
      ...content,
      ContactName: content.FullName,
      Attach: state.get('cardIdentify')?.Attach,
    } as Partial<PersonalContact>;
    return savedID((await call(() => personalService.post(contact))) as SavedAnswer);
  },

  addScanClues: async (_: {}, { call, getState }): Promise<Id> => {
    const state = getState();
    const place = state.get('place') ?? (await askFirst(call(placeOf)));
    const clue = {
      ...contactContent(state),
      SourceValue: '6',
      Source: '其他',
      Status: ClueStatus.FOLLOWIN,
      ...place,
      Operator: place.IsAllot ? currentUser.name : '',
      OperatorID: place.IsAllot ? currentUser.id : 0,
      Attach: state.get('cardIdentify')?.Attach,
    } as ScannedClue;
    return savedID(await call(() => clueService.postClues(clue)));
  },

  /** Writes the person again as it is saved, with the record that it now belongs to. */
  linkContact: async ({ data: { ID, binding } }: { data: { ID: Id; binding: Binding } }, { call }) => {
    const person = await call(() => personalService.get(ID));
    const data = { ...binding, ContactName: person.FullName, ...pick(person, linkedFields) };
    requireDone(await call(() => personalService.editPersonal({ id: ID, data })));
  },
});
