import { type Clue, ClueNamespace, ClueStatus, type RoleUser } from '@/api/clues/records';
import { clueService, roleConfigService, type SavedAnswer } from '@/api/clues/services';
import type { PersonalContact } from '@/api/contactPersons/records';
import { personalService } from '@/api/contactPersons/services';
import { defineModel } from '@/framework/defineModel';
import { askFirst } from '@/framework/http/failures';
import type { Id } from '@/framework/http/HttpService';
import { load } from '@/framework/load';
import type { ModelState } from '@/framework/models';
import { leasingParks, leasingRoles } from '@/shared/choosers/AllotPersonPicker';

interface Option {
  label: string;
  value: Id;
}

export interface ClueAddState
  extends Partial<
    Pick<
      Clue,
      'FullName' | 'Mobile' | 'CompanyName' | 'Referee' | 'Remark' | 'ParkID' | 'ParkName' | 'Operator'
    >
  > {
  OperatorID?: Id;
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

/** The leasing staff of a park, or of all that the user may use. */
export const principalsOf = async (park?: Id): Promise<RoleUser[]> => {
  const { Items } = await roleConfigService.getProjectManager({
    NeedNullValue: false,
    CatalogBindTableName: 'TQClue',
    RoleCodes: leasingRoles,
    ParkIDList: park ? [park] : [],
  });
  return Items;
};

/** The ID of what has been saved. Where the person is known already, nothing has. */
export function savedID(answer: SavedAnswer): Id {
  const { ID, ErrorMsg }: { ID?: Id; ErrorMsg?: string } =
    typeof answer === 'object' ? answer : { ID: answer };
  if (ErrorMsg || !ID) throw { errmsg: ErrorMsg ?? '服务器没有接受', ID };
  return ID;
}

const clueOf = (state: ModelState<ClueAddState>, now?: Clue): Partial<Clue> => ({
  ...(!now && { IsShare: state.get('linkManByIDData')?.IsShare === true }),
  ParkName: state.get('ParkName'),
  ParkID: state.get('ParkID'),
  CompanyName: state.get('CompanyName'),
  SourceValue: state.get('clueOriginValue'),
  Source: state.get('clueOriginLabel'),
  Remark: state.get('Remark'),
  FullName: state.get('FullName'),
  Mobile: state.get('Mobile'),
  Status: now ? now.Status : ClueStatus.FOLLOWIN,
  IsAllot: !!state.get('OperatorID'),
  Operator: state.get('Operator') ?? '',
  OperatorID: (state.get('OperatorID') as number) || '',
  IndustryCategory: state.get('industryLabel'),
  IndustryCategoryValue: state.get('industryValue'),
  Referee: state.get('Referee'),
});

/** A clue that is being written down by hand. */
export const clueAdd = defineModel<ClueAddState>(ClueNamespace.clueAdd)({
  getAllParkAreaList: load('areaParkData', async () =>
    (await leasingParks('TQClue')).map(({ ID, ParkName }) => ({ label: ParkName, value: ID })),
  ),

  getClueAllotList: load('clueAllot', async ({ data: park }: { data?: Id }) =>
    (await principalsOf(park)).map(({ ID, UserName }) => ({ label: UserName, value: ID })),
  ),

  /** The form works on the clue's own fields. */
  getEditClueDetail: load(['status'], async ({ data }: { data: Id }): Promise<ClueAddState> => {
    const { Clue: clue } = await clueService.get(data);
    const { FullName, Mobile, Remark, CompanyName, ParkName, ParkID, Operator, OperatorID, Referee } = clue;
    return {
      ...{ FullName, Mobile, Remark, CompanyName, ParkName, ParkID, Operator, OperatorID, Referee },
      clueOriginValue: clue.SourceValue,
      clueOriginLabel: clue.Source,
      industryLabel: clue.IndustryCategory,
      industryValue: clue.IndustryCategoryValue,
      status: clue.Status,
    };
  }),

  getLinkManByID: load(['linkManByIDData'], async ({ data }: { data: Id }): Promise<ClueAddState> => {
    const person = await personalService.get(data);
    const { FullName = person.ContactName, Mobile, CompanyName } = person;
    return { linkManByIDData: person, FullName, Mobile, CompanyName };
  }),

  /** Answers the ID of the clue. One that is changed stays what it has become by now. */
  editClues: async ({ data: ID }: { data?: Id }, { call, getState }): Promise<Id> => {
    const now = ID ? (await call(() => askFirst(clueService.get(ID)))).Clue : undefined;
    const param = clueOf(getState(), now);
    return savedID(
      await call(() => (ID ? clueService.editClues({ ID, param }) : clueService.postClues(param))),
    );
  },
});
