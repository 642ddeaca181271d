/*
 * Shows a single follow-up thread of a clue and lets the user answer it in writing or by voice.
 * The whole clue is loaded, and `getThreads` cuts the one thread out of it by the ID in the
 * address; body and footer both build on that result. `write` and `say` only build the model's
 * action for an answer, with the addressee worked out by `addressOf`.
 */
import type { ReactNode } from 'react';
import { ClueStatus, type ClueTrace } from '@/api/clues/records';
import { connectPage } from '@/framework/connectPage';
import { NoData } from '@/framework/frame/NoData';
import { formatToday } from '@/framework/utils/dates';
import { addressOf, type FollowUp, type FollowUpThread } from '@/shared/followUps/followUps';
import { Replies } from '@/shared/followUps/Replies';
import { TalkPage } from '@/shared/followUps/TalkPage';
import { threadsOf } from '../clueTalk';
import { type ClueDetailState, clueDetail } from '../models/clueDetail';

/** A follow-up with all that was said to it. The newest can be answered, as long as the clue is followed up. */
export class ClueTrackDetailPage extends TalkPage<ClueDetailState, ClueTrace> {
  static override namespace = clueDetail.namespace;
  override headerContent = '跟进详情';
  override needs = ['clueDetail'] as const;
  /**
   * Comes from the `:clueID` of the enclosing clue route, so this page has to be nested below that
   * route.
   */
  override id: string = this.props.match!.params.clueID;
  private readonly traceID = Number(this.props.match!.params.trackingdetailsID);
  /**
   * The caller passes the place in the list; 0 is the newest follow-up, the only one that gets a
   * footer.
   */
  private readonly isNewest = Number(this.props.match!.params.indexNumber) === 0;

  protected override readonly talkTexts = {
    add: '',
    answer: '请输入回复',
    answerTo: '',
    none: '',
    nothingToAnswer: '',
    nobodyToAnswer: '',
  };

  override componentDidMount(): void {
    this.reload();
  }

  protected override reload = (): void => {
    void this.dispatch(clueDetail.getClueDetail(this.id));
  };

  /**
   * Gives an empty list while the clue is not loaded or has no such thread; the body then shows
   * `NoData` and the footer stays away.
   */
  protected override getThreads(): FollowUpThread<ClueTrace>[] {
    const detail = this.getState('clueDetail');
    return detail ? threadsOf(detail).filter(({ ID }) => ID === this.traceID) : [];
  }

  protected override write(Summary: string, to: FollowUp) {
    const { ParentID } = addressOf(to);
    const TraceDate = formatToday('yyyy-MM-dd hh:mm');
    return clueDetail.quickAddTrack({ ClueID: Number(this.id), Summary, Layer: 2, ParentID, TraceDate });
  }

  protected override say(recording: File, to?: FollowUp) {
    const fields = { ClueID: this.id, Layer: 2, ...addressOf(to!) };
    return clueDetail.startRecord({ recording, fields });
  }

  override renderBody(): ReactNode {
    const [thread] = this.getThreads();
    return thread ? <Replies thread={thread} /> : <NoData />;
  }

  override renderFooter(): ReactNode {
    const status = this.getState('clueDetail')?.Clue.Status;
    // Either source is enough to close the talk: the status of the loaded clue or the one given in
    // the address.
    const isOver = [status, Number(this.getSearchParam('Status'))].some(
      each => each === ClueStatus.INVALIDATED || each === ClueStatus.CONVERTED,
    );
    return this.isNewest && !isOver && this.getThreads().length > 0 && this.renderTalk();
  }
}

export const Page = connectPage(ClueTrackDetailPage);
