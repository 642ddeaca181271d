/*
 * Shows one follow-up of a project with its replies, and lets the user answer by text or voice.
 * The route names the project and the follow-up: the whole project is loaded, and `getThreads`
 * picks the one matching thread out of it. The body, the footer and both ways of answering build
 * on that loaded detail.
 */
import type { ReactNode } from 'react';
import type { Track } from '@/api/projects/records';
import { voiceForm } from '@/api/shared/uploads';
import { connectPage } from '@/framework/connectPage';
import { NoData } from '@/framework/frame/NoData';
import { formatDate } from '@/framework/utils/dates';
import { addressOf, type FollowUp, type FollowUpThread } from '@/shared/followUps/followUps';
import { Replies } from '@/shared/followUps/Replies';
import { TalkPage } from '@/shared/followUps/TalkPage';
import { threadsOf } from '../followUps';
import { type ProjectDetailState, projectdetail } from '../models/projectdetail';

/** All that was said to one follow-up of a project. */
export class ProjectTrackDetailPage extends TalkPage<ProjectDetailState, Track> {
  static override namespace = projectdetail.namespace;
  override headerContent = '跟进详情';
  override needs = ['projectDetailData'] as const;
  override id: string = this.props.match!.params.projectID;

  protected readonly talkTexts = {
    add: '请输入跟踪记录',
    answer: '请输入跟踪记录',
    answerTo: '请输入回复',
    none: '请输入跟踪记录',
    nothingToAnswer: '跟踪记录不存在',
    nobodyToAnswer: '跟踪记录不存在',
  };

  override componentDidMount(): void {
    this.reload();
  }

  protected reload = (): void => {
    void this.dispatch(projectdetail.projectDetail(this.id));
  };

  protected getThreads(): readonly FollowUpThread<Track>[] {
    const detail = this.getState('projectDetailData');
    // Route parameters are strings while thread IDs are compared strictly as numbers. Text that is
    // no number becomes NaN, matches no thread and ends in the notice of `renderBody`.
    const id = Number(this.props.match!.params.trackingdetailsID);
    return detail ? threadsOf(detail).filter(({ ID }) => ID === id) : [];
  }

  private answerTo(ParentID: number) {
    // The detail must be loaded here. The footer sees to that, as it offers the input only when a
    // thread was found.
    return { ProjectID: this.getState('projectDetailData')!.RentalProject.ID, Layer: 2, ParentID };
  }

  protected write(Content: string, to: FollowUp) {
    const TrackDate = formatDate(new Date(), 'yyyy-MM-dd hh:mm');
    return projectdetail.quickAddTrack({ Content, ...this.answerTo(to.ID), TrackDate });
  }

  protected say(recording: File, to: FollowUp) {
    // `ParentID` goes into the record through `answerTo`; the rest of the address is handed to
    // `voiceForm` separately.
    const { ParentID, ...answered } = addressOf(to);
    return projectdetail.speakTrack(voiceForm(recording, this.answerTo(ParentID), answered));
  }

  override renderBody(): ReactNode {
    const [thread] = this.getThreads();
    return thread ? <Replies thread={thread} /> : <NoData text="跟踪记录不存在" />;
  }

  override renderFooter(): ReactNode {
    return this.getThreads().length > 0 && this.renderTalk();
  }
}

export const Page = connectPage(ProjectTrackDetailPage);
