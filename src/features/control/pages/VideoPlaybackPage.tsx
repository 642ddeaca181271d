/*
 * Plays back a chosen span of a camera's recording. The "播放" button fetches the recording's
 * address and starts the player; an interval then moves the slider along, as the page counts the
 * time itself. Dragging halts that count, and letting go seeks and resumes it. The chosen dates
 * live in the model's state, but slider and seeking go by span, which is fixed when playback
 * starts. Each wait may outlast the page, so playLookBack looks at isOnTop before it touches the
 * player or the timer.
 */
import { Slider } from 'antd-mobile';
import type { ReactNode } from 'react';
import { cameraService } from '@/api/control/services';
import { DateRangePicker } from '@/components/DateRangePicker';
import { Foot } from '@/components/Foot';
import { connectPage } from '@/framework/connectPage';
import { toast } from '@/framework/toast';
import { toastError } from '@/framework/toastError';
import { formatDate, formatDateTime } from '@/framework/utils/dates';
import { quiet } from '@/framework/utils/quiet';
import { ModelPage } from '@/shared/pages/ModelPage';
import { type CameraPlayer, createPlayer } from '../cameraKit';
import { type SecurityVideoState, securityVideo } from '../models/securityVideo';
import './video.css';

/**
 * Given to createPlayer and to the video's div in renderBody; the two must match.
 */
const playerID = 'playWind2';
/**
 * In seconds: both how often the slider moves and how far it moves each time.
 */
const tick = 2;
const minute = 60_000;

/** What a camera has recorded. It opens in a web view of its own. */
export class VideoPlaybackPage extends ModelPage<SecurityVideoState> {
  static override namespace = securityVideo.namespace;
  static ownState = [];
  override showheader = false;
  override showloading = false;
  override scrollable = false;
  override bodyClass = 'container-no-white';
  OriginalDeviceID = this.getSearchParam('OriginalDeviceID') ?? '';
  EquipmentName = this.getSearchParam('EquipmentName') ?? '';
  private player?: Promise<CameraPlayer>;
  private timer?: ReturnType<typeof setInterval>;
  /** What the slider stands for. Another span can be chosen while this one plays. */
  private span?: { start: Date; end: Date };
  /**
   * Read when the page is constructed, before componentDidMount replaces the title.
   */
  private formerTitle = document.title;

  override componentDidMount(): void {
    document.title = '视频回放';
    // Asks for the kit ahead of the first "播放", which then finds it loaded or under way.
    void quiet(this.initOPlugin());
  }

  override componentWillUnmount(): void {
    super.componentWillUnmount();
    document.title = this.formerTitle;
    this.clearCurDurationTimer();
    // Goes through the promise, so a player that is still being created is stopped once it is
    // there. A kit that failed has nothing to stop.
    this.player?.then(player => player.stop()).catch(() => {});
    toast.hide();
  }

  /** A kit that did not arrive is asked for again with the next "播放". */
  initOPlugin(): Promise<CameraPlayer> {
    // The promise is kept, not the player, so calls that overlap share one creation. A failure
    // empties the field before it is passed on, otherwise each later call would get the same
    // rejection.
    this.player ??= createPlayer(playerID).catch(failure => {
      this.player = undefined;
      throw failure;
    });
    return this.player;
  }

  dateChange = (start?: Date, end?: Date): void => this.inputData({ start, end });

  playLookBack = async (): Promise<void> => {
    // Taken before the first wait, so dates chosen while the recording loads don't mix with the
    // ones it was asked for.
    const { start, end } = { start: this.getState('start'), end: this.getState('end') };
    if (!start || !end) {
      toast.fail('请选择开始时间和结束时间', 1);
      return;
    }
    const hide = toast.loading('加载中', 0);
    try {
      const player = await this.initOPlugin();
      const answer = await cameraService.getHikCameraRealPlay({
        CameraIndexCode: this.OriginalDeviceID,
        StartDate: formatDateTime(start),
        EndDate: formatDateTime(end),
      });
      // Thrown as an object with errmsg, to end in the same toast as other failures; the finally
      // block takes the loading toast down.
      if (answer.Code !== 200) throw { errmsg: answer.Message ?? '没有找到录像' };
      // The page may have been left while the answer was on its way. Nothing has been started yet,
      // so returning is enough.
      if (!this.isOnTop()) return;
      const { Url, StartDate, EndDate } = answer.Data;
      // The former count and playback end before the new span is set; an old interval would go on
      // adding to the new curDuration.
      this.clearCurDurationTimer();
      player.stop();
      this.span = { start, end };
      // Whole seconds, as the slider counts them: 8:00 to 9:00 gives 3600.
      this.inputData({
        totalDuration: Math.floor((end.getTime() - start.getTime()) / 1000),
        curDuration: 0,
      });
      await player.play(Url, { playURL: Url, mode: 0 }, 0, StartDate, EndDate).catch(() => {
        throw { errmsg: '录像无法播放，请稍后再试' };
      });
      // Playback may have begun after the page was left, when componentWillUnmount has already
      // run, so the player is stopped here.
      if (this.isOnTop()) this.startCurDurationTimer();
      else player.stop();
    } catch (failure) {
      toastError(failure);
    } finally {
      hide();
    }
  };

  startCurDurationTimer(): void {
    // Called again after each seek; without this the former interval would run on beside the new
    // one and the slider would move twice as fast.
    this.clearCurDurationTimer();
    this.timer = setInterval(() => {
      const total = this.getState('totalDuration') ?? 0;
      const played = (this.getState('curDuration') ?? 0) + tick;
      // With a total of 5 the slider goes 2, 4, and the next step, 6, ends the count and is cut to
      // 5.
      if (played > total) this.clearCurDurationTimer();
      this.inputData({ curDuration: Math.min(played, total) });
    }, tick * 1000);
  }

  clearCurDurationTimer(): void {
    clearInterval(this.timer);
    this.timer = undefined;
  }

  /**
   * Needs span, which playLookBack sets. Seconds count from its start: 600 in a span from 8:00 is
   * 8:10.
   */
  private timeAt = (seconds: number): Date => new Date(this.span!.start.getTime() + seconds * 1000);

  /** Local time, although the "Z" at its end stands for UTC: the kit wants it so. */
  getFormat = (date: Date): string => formatDate(date, 'yyyy-MM-ddThh:mm:ssZ');

  private drag = (seconds: number): void => {
    // A tick during the drag would pull the slider away from the finger.
    this.clearCurDurationTimer();
    this.inputData({
      showSliderTime: true,
      curDuration: seconds,
      sliderTime: formatDate(this.timeAt(seconds), 'yyyy.MM.dd hh:mm:ss'),
    });
  };

  /** The end of a recording, and what was recorded a moment ago, can't be played yet: there it begins earlier. */
  private seekTime(seconds: number): Date {
    let time = this.timeAt(seconds).getTime();
    // In a span from 8:00 to 9:00 the far end, 3600, becomes 8:59.
    if (seconds === this.getState('totalDuration')) time -= minute;
    // Comes on top of the minute above: at 9:02 that 8:59 is less than five minutes old and
    // becomes 8:54.
    if (time > Date.now() - 5 * minute) time -= 5 * minute;
    // The steps back must not leave the span: the end of one that lasts 40 seconds would fall
    // before its start, so it plays from the start.
    return new Date(Math.max(time, this.span!.start.getTime()));
  }

  /**
   * Runs when the slider is let go. The count resumes from the new position at once, without
   * waiting for the player.
   */
  postionPaly = async (seconds: number): Promise<void> => {
    this.inputData({ showSliderTime: false, curDuration: seconds });
    this.startCurDurationTimer();
    const hide = toast.loading('加载中...', 0);
    try {
      const player = await this.initOPlugin();
      // The end comes from span, not from the state, where another end may have been chosen
      // meanwhile.
      await player.seek(0, this.getFormat(this.seekTime(seconds)), this.getFormat(this.span!.end));
    } catch {
      toast.fail('没有跳转成功，请再试一次', 1);
    } finally {
      hide();
    }
  };

  renderSlider(): ReactNode {
    const total = this.getState('totalDuration');
    // No slider before something has been played, nor for a span of less than a second, whose
    // total is 0.
    if (!total) return null;
    return (
      <>
        <p className="video-time">{this.getState('showSliderTime') && this.getState('sliderTime')}</p>
        <Slider
          max={total}
          value={this.getState('curDuration') ?? 0}
          onChange={value => this.drag(value as number)}
          onAfterChange={value => void this.postionPaly(value as number)}
        />
      </>
    );
  }

  override renderBody(): ReactNode {
    return (
      <div className="playback">
        <h1 className="title">{this.EquipmentName}</h1>
        <DateRangePicker mode="datetime" maxDate={new Date()} onChange={this.dateChange} />
        <div id={playerID} className="video" />
        {this.renderSlider()}
      </div>
    );
  }

  override renderFooter(): ReactNode {
    return <Foot buttons={[{ text: '播放', onTap: this.playLookBack, primary: true }]} />;
  }
}

export const Page = connectPage(VideoPlaybackPage);
