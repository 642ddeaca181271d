import { clueService } from '@/api/clues/services';
import { contactName, type PersonalContact } from '@/api/contactPersons/records';
import {
  ProjectAuditStatus,
  type ProjectContact,
  ProjectNamespace,
  type RentalProject,
  type RentalProjectEntry,
  RentalProjectStatus,
} from '@/api/projects/records';
import { rentalProjectService } from '@/api/projects/services';
import { defineModel } from '@/framework/defineModel';
import type { Id } from '@/framework/http/HttpService';
import { load } from '@/framework/load';
import type { ModelState } from '@/framework/models';
import { parseDate } from '@/framework/utils/dates';
import { pick } from '@/framework/utils/pick';
import { leasingParks, principalsOf } from '@/shared/choosers/AllotPersonPicker';
import type { ContactFields } from '@/shared/contactFields';
import type { FieldOption } from '@/shared/pages/formFields';
import { projectNow } from '../followUps';

/** What the form takes over as it is. */
const ownFields = [
  'ProjectName',
  'DemandArea',
  'Referee',
  'Summary',
  'Remark',
  'FirstVisitDate',
  'Importance',
  'ImportanceValue',
  'ProjectSource',
  'ProjectSourceValue',
  'IntentionLevel',
  'IntentionLevelValue',
  'ProjectManager',
  'ProjectManagerID',
  'ContactPerson',
  'Position',
  'Mobile',
  'EMail',
] as const;
type OwnField = (typeof ownFields)[number];

/** What it holds in another way; `entryOf` translates it. */
interface TranslatedFields {
  ParkValue?: Id;
  ParkLabel?: string;
  industryValue?: string;
  industryLabel?: string;
  /** Values of the chosen tags, in the order of choosing, and their names. */
  EntryModelValue?: string[];
  EntryModel?: string[];
  NeedHelperValues?: string[];
  NeedHelper?: string[];
  /** The first contact, beside what the project itself says of it. */
  Tel?: string;
  CompanyName?: string;
}

/** A field of the form: nothing else is sent as it has been filled in. */
export type ProjectField = OwnField | keyof TranslatedFields;

export interface ProjectAddState extends Partial<Pick<RentalProject, OwnField>>, TranslatedFields {
  /** The project that is changed, or what the clue says of the new one. The form waits for it. */
  record?: Partial<RentalProject>;
  /** Tags of the first contact, where it comes from a clue or a card. */
  ContactTagIDs?: string;
  ContactTagNames?: string;
  /** The other people of the clue. */
  ClueContacts?: PersonalContact[];
  /** Who was read from a business card, for the page that makes a project of it. */
  scanned?: ContactFields;
  areaParkData?: FieldOption[];
  clueAllot?: FieldOption[];
}

export const businessTypes = 'MERCHANTS/ruzfs';
export const helpKinds = 'MERCHANTS/xuybz';

const split = (joined?: string) => joined?.split(',').filter(Boolean);

function stateOf(record: Partial<RentalProject>, contact?: Partial<PersonalContact>): ProjectAddState {
  return {
    ...pick(record, ownFields),
    record,
    ParkValue: record.ParkID,
    ParkLabel: record.ParkName,
    industryValue: record.IndustryCategoryValue,
    industryLabel: record.IndustryCategory,
    EntryModelValue: split(record.EntryModelValue),
    EntryModel: split(record.EntryModel),
    NeedHelperValues: split(record.NeedHelperValues),
    NeedHelper: split(record.NeedHelper),
    ContactPerson: record.ContactPerson || (contact && contactName(contact)),
    Position: record.Position || contact?.Position,
    Mobile: record.Mobile || contact?.Mobile,
    Tel: contact?.Tel,
    CompanyName: contact?.CompanyName,
  };
}

async function projectOfClue(id: Id): Promise<ProjectAddState> {
  const { Clue: clue, Personals } = await clueService.get(id);
  const [contact, ...ClueContacts] = Personals ?? [];
  const project = {
    ProjectName: clue.CompanyName,
    Summary: clue.Remark,
    ParkID: clue.ParkID,
    ParkName: clue.ParkName,
    Referee: clue.Referee,
    ProjectManager: clue.Operator,
    ProjectManagerID: clue.OperatorID || undefined,
    IndustryCategory: clue.IndustryCategory,
    IndustryCategoryValue: clue.IndustryCategoryValue,
    ProjectSource: clue.Source,
    ProjectSourceValue: clue.SourceValue,
  };
  return {
    ...stateOf(project, contact),
    EMail: contact?.Email,
    ContactTagIDs: contact?.TagIDs,
    ContactTagNames: contact?.TagNames,
    ClueContacts,
  };
}

/** The names of chosen tags, in the order in which they are offered. */
function namesOf(state: ModelState<ProjectAddState>, names: 'EntryModel' | 'NeedHelper', tagClass: string) {
  const options: FieldOption[] = (state as ModelState).get(tagClass) ?? [];
  const placeOf = (name: string) => options.findIndex(({ label }) => label === name);
  return [...(state.get(names) ?? [])].sort((one, other) => placeOf(one) - placeOf(other)).join();
}

/** A project that was sent back goes to the audit again. One that is changed stays where it stands by now. */
function entryOf(
  state: ModelState<ProjectAddState>,
  ClueID?: number,
  now?: RentalProject,
): RentalProjectEntry {
  const { Status, AuditStatus, ProjectStage, ProjectStageValue, TrackMethod, TrackMethodCode } = now ?? {
    Status: RentalProjectStatus.Reserve,
  };
  const { Back, Wait } = ProjectAuditStatus;
  const scanned = state.get('scanned');
  const contact: ProjectContact = {
    FullName: state.get('ContactPerson'),
    Mobile: state.get('Mobile'),
    EMail: state.get('EMail'),
    Position: state.get('Position'),
    Tel: state.get('Tel'),
    IsShare: scanned?.IsShare,
    CompanyName: state.get('CompanyName'),
    Attach: scanned?.Attach,
    TagNames: state.get('ContactTagNames'),
    TagIDs: state.get('ContactTagIDs'),
  };
  // They are made anew for the project.
  const others = (state.get('ClueContacts') ?? []).map(({ ID: _, ...person }) => person);
  return {
    RentalProject: {
      ...pick(state.toObject(), ownFields),
      ClueID,
      FirstVisitDate: parseDate(state.get('FirstVisitDate'))?.toISOString(),
      EntryModelValue: state.get('EntryModelValue')?.join(),
      EntryModel: namesOf(state, 'EntryModel', businessTypes),
      NeedHelperValues: state.get('NeedHelperValues')?.join(),
      NeedHelper: namesOf(state, 'NeedHelper', helpKinds),
      IndustryCategory: state.get('industryLabel'),
      IndustryCategoryValue: state.get('industryValue'),
      ParkName: state.get('ParkLabel'),
      ParkID: state.get('ParkValue') as number,
      Status,
      AuditStatus: AuditStatus === Back ? Wait : AuditStatus,
      ProjectStage,
      ProjectStageValue,
      TrackMethod,
      TrackMethodCode,
    },
    Contacts: [contact, ...others],
  };
}

/** A project that is reported, changed, or made of a clue or a business card. */
export const projectadd = defineModel<ProjectAddState>(ProjectNamespace.projectadd)({
  getAllParkAreaList: load('areaParkData', async () =>
    (await leasingParks('TQRentalProject')).map(({ ID, ParkName }) => ({ label: ParkName, value: ID })),
  ),

  getPrincipals: load('clueAllot', async ({ data: park }: { data?: Id }) =>
    (await principalsOf('TQRentalProject', park)).map(({ ID, UserName }) => ({ label: UserName, value: ID })),
  ),

  projectDetail: load(['record'], async ({ data }: { data: Id }) => {
    const { RentalProject: project, Contacts } = await rentalProjectService.getById(data);
    return stateOf(project, Contacts?.[0]);
  }),

  getClueDetail: load(['record'], ({ data }: { data: Id }) => projectOfClue(data)),

  /** Has the server make the project of a clue. */
  transformClue: ({ data }: { data: RentalProjectEntry }, { call }): Promise<Id> =>
    call(() => clueService.transformClue(data)),

  projectAdd: async (
    { data: { clueID, projectID } }: { data: { clueID?: Id; projectID?: Id } },
    { call, getState },
  ): Promise<unknown> => {
    const now = projectID ? await call(projectNow, projectID) : undefined;
    const entry = entryOf(getState(), clueID ? Number(clueID) : undefined, now);
    return call(() =>
      projectID
        ? rentalProjectService.putProjectDetail(entry, projectID)
        : rentalProjectService.postProject(entry),
    );
  },
});
