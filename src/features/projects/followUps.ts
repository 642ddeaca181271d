import { isMe } from '@/api/account/currentUser';
import type { RentalProject, RentalProjectDetail, Track } from '@/api/projects/records';
import { formatDate } from '@/framework/utils/dates';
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
  (TrackList ?? []).map(({ Track: track, ChildTracks }) => ({
    ...followUpOf(track),
    author: track.Tracker ?? track.Inputer,
    method: track.TrackMethod,
    replies: (ChildTracks ?? []).map(followUpOf),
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

/** A follow-up of a project. It leaves the project where it stands, unless it says otherwise. */
export const trackOf = (project: RentalProject, track: Partial<Track>): Partial<Track> => ({
  BeforProjectStatus: project.Status,
  AfterProjectStatus: project.Status,
  BeforeProjectStage: project.ProjectStageValue,
  AfterProjectStage: project.ProjectStageValue,
  ProjectID: project.ID,
  ProjectName: project.ProjectName,
  ParkID: project.ParkID,
  ParkName: project.ParkName,
  TrackDate: formatDate(new Date(), 'yyyy-MM-dd hh:mm'),
  Attachs: [],
  ...track,
});
