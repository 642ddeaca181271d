import type { PersonalContact } from '@/api/contactPersons/records';
import { personalService } from '@/api/contactPersons/services';
import type { CustomerTypeOption } from '@/api/customers/records';
import { customerService } from '@/api/customers/services';
import { type AttachFile, attachService } from '@/api/files/services';
import {
  CustomerType,
  type ProjectAuditStatus,
  ProjectNamespace,
  type RentalProject,
  type RentalProjectDetail,
  type RentalProjectEntry,
  type Track,
} from '@/api/projects/records';
import { rentalProjectDiscernService, rentalProjectService } from '@/api/projects/services';
import type { House } from '@/api/rooms/records';
import { defineModel } from '@/framework/defineModel';
import type { Id } from '@/framework/http/HttpService';
import { load } from '@/framework/load';
import type { EffectTools, ModelState } from '@/framework/models';
import { rowsWith } from '@/framework/utils/lists';
import type { FollowUpFormState } from '@/shared/followUps/FollowUpFormPage';
import type { FollowUp } from '@/shared/followUps/followUps';
import type { TalkState } from '@/shared/followUps/TalkPage';
import { IsMerchantsStaff, isInMultiRoles, type ManagerState } from '@/shared/leasingRoles';
import { scanCard } from '@/shared/scanCard';
import { formOf, projectNow } from '../followUps';

/** What a manager or the person in charge gives a reason for. */
export type ProjectMove = 'shelve' | 'recover' | 'return';

export interface ProjectDetailState extends TalkState, FollowUpFormState, ManagerState {
  projectDetailData?: RentalProjectDetail;
  files?: AttachFile[];
  ProjectStatusValue?: number;
  ProjectStageValue?: number;
  customerType?: CustomerTypeOption[];
  /** The tab that is open. */
  tab?: string;
  moving?: ProjectMove;
  showAllot?: boolean;
  /** The reply whose text is being changed. */
  editChildItem?: FollowUp<Track>;
  editmodel?: boolean;
  /** What is written about, for the page that adds a follow-up. */
  editeTrackingProject?: RentalProject;
  /** The follow-up that is changed, or that the instruction is for. */
  editeTrackingItem?: Track;
  isInstruction?: boolean;
  selectProjectOpen?: boolean;
  /** The rooms that were picked for the project. */
  currentSelectedRooms?: readonly House[];
}

/** Loads the options of a choice, and answers the one to begin with: the project's own, else the first. */
const standing =
  (ask: () => Promise<{ Value: number }[]>, own: 'Status' | 'ProjectStageValue') =>
  async (_: {}, { getState }: EffectTools): Promise<number | undefined> => {
    const entries = await ask();
    const held = (getState() as ModelState<ProjectDetailState>).get('projectDetailData')?.RentalProject[own];
    return (entries.find(({ Value }) => Value === held) ?? entries[0])?.Value;
  };

/** One investment project, and what is done about it. */
export const projectdetail = defineModel<ProjectDetailState>(ProjectNamespace.projectdetail)({
  IsMerchantsStaff,
  isInMultiRoles,

  projectDetail: load('projectDetailData', ({ data }: { data: Id }) => rentalProjectService.getById(data)),

  /** What the form of a follow-up begins with, where no page below has said it. */
  getFollowedUp: load(
    ['editeTrackingProject'],
    async ({ data: { projectID, trackID } }: { data: { projectID: Id; trackID?: Id | null } }) => {
      const { RentalProject: project, TrackList } = await rentalProjectService.getById(projectID);
      const tracks = rowsWith('Track', TrackList);
      const tapped = tracks.find(({ Track: { ID } }) => ID === Number(trackID))?.Track;
      if (trackID && !tapped) throw { errmsg: '跟踪记录不存在' };
      return formOf(project, tracks[0]?.Track, tapped);
    },
  ),

  getEnumRentalProjectStatus: load(
    'ProjectStatusValue',
    standing(() => rentalProjectService.getEnumRentalProjectStatus(), 'Status'),
  ),

  getEnumRentalProjectStage: load(
    'ProjectStageValue',
    standing(() => rentalProjectService.getEnumRentalProjectStage(), 'ProjectStageValue'),
  ),

  getFiles: load('files', ({ data: BindTableID }: { data: Id }) =>
    attachService.getAll({ BindTableName: 'TQRentalProject', BindTableID, customType: '0' }),
  ),

  /** Asks anew: who may call may have changed since the project was loaded. */
  getContactDetail: ({ data }: { data: Id }, { call }): Promise<PersonalContact> =>
    call(() => personalService.get(data)),

  scanclick: (_: {}, { call }): Promise<boolean> => call(scanCard),

  quickAddTrack: ({ data }: { data: Partial<Track> & { TraceDate?: string } }, { call }): Promise<unknown> =>
    call(() => rentalProjectService.quickAddTrack(data)),

  quickEditeTrack: ({ data }: { data: Track }, { call }): Promise<unknown> =>
    call(() => rentalProjectService.quickEditTrack(data, data.ID)),

  speakTrack: ({ data }: { data: FormData }, { call }): Promise<unknown> =>
    call(() => rentalProjectDiscernService.discernVoiceAddTrack(data)),

  /** It leaves the project where it stands by now, unless it says from where to where it moves. */
  postTrack: async ({ data }: { data: Partial<Track> }, { call }): Promise<unknown> => {
    const { Status, ProjectStageValue } = await call(projectNow, data.ProjectID!, data.BeforProjectStatus);
    const standing = {
      BeforProjectStatus: Status,
      AfterProjectStatus: Status,
      BeforeProjectStage: ProjectStageValue,
      AfterProjectStage: ProjectStageValue,
    };
    return call(() => rentalProjectService.postTrack({ ...standing, ...data }));
  },

  putTrack: ({ data, id }: { data: RentalProjectEntry; id: Id }, { call }): Promise<unknown> =>
    call(() => rentalProjectService.putProjectDetail(data, id)),

  /** Whom a deal can be made with. */
  getCustomerType: load('customerType', async () => {
    const types = await customerService.getCustomerType();
    return types.filter(({ Value }) => Number(Value) !== CustomerType.Other);
  }),

  deleteProject: ({ data }: { data: Id }, { call }): Promise<unknown> =>
    call(() => rentalProjectService.deleteProject(data)),

  transferProject: ({ data }: { data: { ProjectIDs: Id[]; UserId: Id } }, { call }): Promise<unknown> =>
    call(() => rentalProjectService.transfer(data)),

  projectAudit: (
    { data }: { data: { AfterAuditStatus: ProjectAuditStatus; ID: Id; Remark: string } },
    { call },
  ): Promise<unknown> => call(() => rentalProjectService.projectAudit(data)),

  checkRentalProjectRepeat: ({ data: RentalProjectID }: { data: Id }, { call }) =>
    call(() => rentalProjectService.checkRentalProjectRepeat({ RentalProjectID })),

  reportProject: ({ data: rentalProjectID }: { data: Id }, { call }): Promise<unknown> =>
    call(() => rentalProjectService.report({ rentalProjectID })),
});
