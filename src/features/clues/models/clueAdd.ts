import { type Clue, ClueNamespace, ClueStatus } from '@/api/clues/records';
import { clueService, type SavedAnswer } from '@/api/clues/services';
import { contactName, type PersonalContact } from '@/api/contactPersons/records';
import { personalService } from '@/api/contactPersons/services';
import { defineModel } from '@/framework/defineModel';
import { askFirst } from '@/framework/http/failures';
import type { Id } from '@/framework/http/HttpService';
import { load } from '@/framework/load';
import { pick } from '@/framework/utils/pick';
import { leasingParks, principalsOf } from '@/shared/choosers/AllotPersonPicker';

interface Option {
  label: string;
  value: Id;
}

/** What the form takes over as it is. */
const ownFields = [
  'FullName',
  'Mobile',
  'CompanyName',
  'Referee',
  'Remark',
  'ParkID',
  'ParkName',
  'Operator',
  'OperatorID',
] as const;

/** What it holds under another name. */
const renamed = [
  ['clueOriginValue', 'SourceValue'],
  ['clueOriginLabel', 'Source'],
  ['industryValue', 'IndustryCategoryValue'],
  ['industryLabel', 'IndustryCategory'],
  ['status', 'Status'],
] as const;

type OwnField = (typeof ownFields)[number];

/** A field of the form: nothing else is sent as it has been filled in. */
export type ClueField = OwnField | (typeof renamed)[number][0];

export interface ClueAddState extends Partial<Pick<Clue, OwnField>> {
  industryValue?: string;
  industryLabel?: string;
  clueOriginValue?: string;
  clueOriginLabel?: string;
  /** Of the clue that is being changed. */
  status?: ClueStatus;
  areaParkData?: Option[];
  clueAllot?: Option[];
  /** The person of whom a clue is made. */
  linkManByIDData?: PersonalContact;
}

/** The ID of what has been saved. Where the person is known already, nothing has. */
export function savedID(answer: SavedAnswer): Id {
  const { ID, ErrorMsg }: { ID?: Id; ErrorMsg?: string } =
    typeof answer === 'object' ? answer : { ID: answer };
  if (ErrorMsg || !ID) throw { errmsg: ErrorMsg ?? '服务器没有接受', ID };
  return ID;
}

function clueOf(state: ClueAddState, now?: Clue): Partial<Clue> {
  const { Operator, OperatorID, linkManByIDData: person } = state;
  return {
    ...pick(state, ownFields),
    ...Object.fromEntries(renamed.map(([own, name]) => [name, state[own]])),
    ...(!now && { IsShare: person?.IsShare === true }),
    Status: now ? now.Status : ClueStatus.FOLLOWIN,
    IsAllot: !!OperatorID,
    Operator: Operator ?? '',
    OperatorID: OperatorID || '',
  };
}

/** A clue that is being written down by hand. */
export const clueAdd = defineModel<ClueAddState>(ClueNamespace.clueAdd)({
  getAllParkAreaList: load('areaParkData', async () =>
    (await leasingParks('TQClue')).map(({ ID, ParkName }) => ({ label: ParkName, value: ID })),
  ),

  getClueAllotList: load('clueAllot', async ({ data: park }: { data?: Id }) =>
    (await principalsOf('TQClue', park)).map(({ ID, UserName }) => ({ label: UserName, value: ID })),
  ),

  getEditClueDetail: load(['status'], async ({ data }: { data: Id }): Promise<ClueAddState> => {
    const { Clue: clue } = await clueService.get(data);
    return {
      ...pick(clue, ownFields),
      ...Object.fromEntries(renamed.map(([own, name]) => [own, clue[name]])),
    };
  }),

  getLinkManByID: load(['linkManByIDData'], async ({ data }: { data: Id }): Promise<ClueAddState> => {
    const person = await personalService.get(data);
    const { Mobile, CompanyName } = person;
    return { linkManByIDData: person, FullName: contactName(person), Mobile, CompanyName };
  }),

  /** Answers the ID of the clue. One that is changed stays what it has become by now. */
  editClues: async ({ data: ID }: { data?: Id }, { call, getState }): Promise<Id> => {
    const now = ID ? (await askFirst(call(() => clueService.get(ID)))).Clue : undefined;
    const param = clueOf(getState().toObject(), now);
    return savedID(
      await call(() => (ID ? clueService.editClues({ ID, param }) : clueService.postClues(param))),
    );
  },
});
