import { isMe } from '@/api/account/currentUser';
import type { RentalProject, RentalProjectDetail, RentalProjectStatus, Track } from '@/api/projects/records';
import { rentalProjectService } from '@/api/projects/services';
import { askFirst } from '@/framework/http/failures';
import type { Id } from '@/framework/http/HttpService';
import { formatDate } from '@/framework/utils/dates';
import { rowsWith } from '@/framework/utils/lists';
import type { FollowUp, FollowUpThread } from '@/shared/followUps/followUps';
import type { ProjectDetailState } from './models/projectdetail';

const followUpOf = (record: Track): FollowUp<Track> => ({
  ID: record.ID,
  time: record.InputTime ?? '',
  author: record.Inputer,
  authorID: record.InputerID,
  text: record.Content,
  recording: record.Attachs?.[0]?.FilePath,
  parentID: record.ParentID,
  to: record.ChildParentID ? record.ToInputer : undefined,
  record,
});

export const threadsOf = ({ TrackList }: RentalProjectDetail): FollowUpThread<Track>[] =>
  rowsWith('Track', TrackList).map(({ Track: track, ChildTracks }) => ({
    ...followUpOf(track),
    author: track.Tracker || track.Inputer,
    method: track.TrackMethod,
    replies: (ChildTracks ?? []).map(reply => ({
      ...followUpOf(reply),
      parentID: reply.ParentID || track.ID,
    })),
  }));

/**
 * What the form of a follow-up begins with. A new one begins as the last one was. Of one that was tapped, whoever is in
 * charge changes the text, and a manager says something to it.
 */
export function formOf(project: RentalProject, latest?: Track, tapped?: Track): Partial<ProjectDetailState> {
  const { TrackMethod, TrackMethodCode } = tapped ?? latest ?? {};
  const isInstruction = !!tapped && !isMe(project.ProjectManagerID);
  return {
    editeTrackingProject: project,
    editeTrackingName: project.ProjectName,
    editeTrackingItem: tapped,
    isInstruction,
    TrackMethod,
    TrackMethodCode,
    ...(!isInstruction && {
      editeTrackingDate: tapped?.TrackDate,
      editeTrackingCotent: tapped?.Content,
    }),
  };
}

/**
 * The project right before something is sent that says where it stands: its page may have been open for long. What
 * moves it on names the status that it was seen with.
 */
export async function projectNow(id: Id, seen?: RentalProjectStatus): Promise<RentalProject> {
  const { RentalProject: project } = await askFirst(rentalProjectService.getById(id));
  if (seen !== undefined && project.Status !== seen) throw { errmsg: '项目状态已变更，请查看后再试' };
  return project;
}

/** A follow-up of a project. */
export const trackOf = (project: RentalProject, track: Partial<Track>): Partial<Track> => ({
  ProjectID: project.ID,
  ProjectName: project.ProjectName,
  ParkID: project.ParkID,
  ParkName: project.ParkName,
  TrackDate: formatDate(new Date(), 'yyyy-MM-dd hh:mm'),
  Attachs: [],
  ...track,
});
