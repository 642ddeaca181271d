import { isMe } from '@/api/account/currentUser';
import { type Clue, type ClueDetail, ClueNamespace, ClueStatus, type ClueTrace } from '@/api/clues/records';
import {
  type ClueStatusChange,
  clueDiscernService,
  clueService,
  clueTraceService,
} from '@/api/clues/services';
import type { PersonalContact } from '@/api/contactPersons/records';
import { personalService } from '@/api/contactPersons/services';
import { voiceForm } from '@/api/shared/uploads';
import { defineModel } from '@/framework/defineModel';
import type { Id } from '@/framework/http/HttpService';
import { load } from '@/framework/load';
import type { EffectTools } from '@/framework/models';
import { IsMerchantsStaff } from '@/shared/leasingRoles';

export interface ClueDetailState {
  clueDetail?: ClueDetail;
  contacts?: PersonalContact[];
  isMerchantsStaff?: boolean;
  isPublishClue?: boolean;
  /** The tab that is open. */
  tabnumber: number;
  /** The status for which a reason is being asked for. */
  remarkType?: ClueStatus;
  /** The follow-up or reply whose text is being changed. */
  editTrackData?: ClueTrace;
  editmodel?: boolean;
  showAllot?: boolean;
}

/** A recording, and what the follow-up or reply that comes of it belongs to. */
interface Spoken {
  recording: File;
  fields: object;
}

/** Asks anew: who may call may have changed since the list was loaded. */
export const getContactDetail = ({ data }: { data: Id }, { call }: EffectTools): Promise<PersonalContact> =>
  call(() => personalService.get(data));

export const clueDetail = defineModel<ClueDetailState>(ClueNamespace.clueDetail, { tabnumber: 0 })({
  getClueDetail: load('clueDetail', ({ data }: { data: Id }) => clueService.get(data)),

  getContact: load('contacts', ({ data: BindTableID }: { data: Id }) =>
    personalService.getAll({ BindTableID, BindTableName: 'TQClue' }),
  ),

  getContactDetail,

  IsMerchantsStaff,

  /** After a lost answer: the clue, if the user has grabbed it. */
  findGrabbed: async ({ data }: { data: Id }, { call }): Promise<Clue | undefined> => {
    const { Clue: clue } = await call(() => clueService.get(data));
    return isMe(Number(clue.OperatorID)) ? clue : undefined;
  },

  getClueConfig: load('isPublishClue', async () => !!(await clueService.getClueConfig())?.IsPublishClue),

  quickAddTrack: ({ data }: { data: Partial<ClueTrace> }, { call }) =>
    call(() => clueTraceService.quickAddTrack(data)),

  startRecord: ({ data: { recording, fields } }: { data: Spoken }, { call }) =>
    call(() => clueDiscernService.discernVoiceAddTrack(voiceForm(recording, fields as {}))),

  editrackByID: ({ data }: { data: ClueTrace }, { call }) =>
    call(() => clueTraceService.editTrackByID({ ID: data.ID, data })),

  handelClue: ({ data }: { data: ClueStatusChange }, { call }) =>
    call(() =>
      data.AfterClueStatus === ClueStatus.INVALIDATED
        ? clueService.cancelClue(data)
        : clueService.recoverClue(data),
    ),
});
