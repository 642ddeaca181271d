/*
 * Lets a person clock in and out with a name and a group, and shows both clocks of the day as
 * cards. The phone's position, name and group go into a query for the class set, which says how
 * far away the phone is and which clock is next. That answer holds for one person and one day
 * only, so it is asked for again when either changes, after a clock, and when the page comes back
 * into view. The last name and group are kept in local storage for the next visit.
 */
import alert from '@tabler/icons/outline/alert-circle.svg?raw';
import mapPin from '@tabler/icons/outline/map-pin.svg?raw';
import mapPin2 from '@tabler/icons/outline/map-pin-2.svg?raw';
import type { ReactNode } from 'react';
import type { AttendanceClassSet, ClassSetQuery, ClockForm } from '@/api/attendance/records';
import { type GeoPosition, getGeoPosition } from '@/components/device';
import { connectPage } from '@/framework/connectPage';
import { Icon } from '@/framework/frame/Icon';
import { NoData } from '@/framework/frame/NoData';
import { hasMapService } from '@/framework/mapService';
import { toast } from '@/framework/toast';
import { onBackInView } from '@/framework/utils/backInView';
import { formatTime, formatToday } from '@/framework/utils/dates';
import { keepIfRoom } from '@/framework/utils/storage';
import { FormPage } from '@/shared/pages/FormPage';
import type { FormEntry } from '@/shared/pages/formFields';
import { type AttendanceH5State, attendanceH5 } from '../models/attendanceH5';
import { groupField } from './groupField';
import './ClockInPage.css';

/** Leaving the name may be the start of a tap on the button, so the button changes only when that tap is over. */
const tapTime = 300;

/** Who clocked in on this phone last, with his group. */
const storageKey = 'attendanceTempData';

/**
 * Unreadable JSON or a storage that throws ends in undefined, and so does a stored null. The page
 * then starts with an empty form.
 */
function readLastForm(): Partial<ClockForm> | undefined {
  try {
    return JSON.parse(localStorage.getItem(storageKey) ?? '') ?? undefined;
  } catch {
    return undefined;
  }
}

interface Card {
  title: string;
  time: ReactNode;
  isActive: boolean;
  /** There is a clock: it was made here. */
  place?: string;
  button?: string;
  note?: string;
}

/** Clocks in and out near the place of work. It is opened by its address, in a web view or a browser. */
export class ClockInPage extends FormPage<AttendanceH5State> {
  static override namespace = attendanceH5.namespace;
  override showheader = false;
  override showFooter = false;
  private formerTitle = document.title;
  private lastForm = readLastForm();
  /**
   * Field initializers run from top to bottom, so `lastForm` must stay above this line. The copy
   * keeps later input out of `lastForm`.
   */
  override postData: Partial<ClockForm> = { ...this.lastForm };
  /** The person and the day that `classSet` was loaded for. */
  private foundFor?: string;
  private dayTimer?: ReturnType<typeof setInterval>;
  private nameTimer?: ReturnType<typeof setTimeout>;
  private stopLooking?: () => void;

  override componentDidMount(): void {
    document.title = '考勤登记';
    void this.getPostion();
    // A change of day is noticed within a minute. On other ticks nothing is requested, unless the
    // name has changed.
    this.dayTimer = setInterval(this.renewClassSet, 60_000);
    // Whoever has left the page open may be at home by now.
    this.stopLooking = onBackInView(() => void this.reLocation());
  }

  override componentWillUnmount(): void {
    super.componentWillUnmount();
    this.stopLooking?.();
    clearInterval(this.dayTimer);
    // A name left just before the page closes would otherwise still start a request.
    clearTimeout(this.nameTimer);
    document.title = this.formerTitle;
  }

  /** The page may stay open over midnight. */
  private get today(): string {
    return formatToday();
  }

  /**
   * The group is not part of this key, because choosing a group loads its class set directly.
   */
  private get wanted(): string {
    return `${this.postData.Inputer} ${this.today}`;
  }

  private get isLocated(): boolean {
    // A longitude of 0 is a position too, so only undefined counts as not located.
    return this.getState('position')?.lng !== undefined;
  }

  /** Where nobody can have a position, the server alone says who is near. */
  private get canClock(): boolean {
    const classSet = this.getState('classSet');
    if (!classSet || !(this.isLocated || !hasMapService())) return false;
    // A distance that the server hasn't measured keeps nobody out.
    const { NormalScope = 0, Distance = 0 } = classSet;
    // The edge of the range is still inside: with a scope of 200, distances of 150 and 200 may
    // clock and 201 may not. Without a scope only a distance of 0 passes.
    return Number(NormalScope) >= Number(Distance);
  }

  getPostion = async (): Promise<void> => {
    const position = await getGeoPosition();
    this.inputData({ position });
    // The fresh position is handed over directly, so the query doesn't depend on the state having
    // taken it in. Without a group there is no class set to ask for.
    if (this.postData.GroupID) void this.getClassSetData(position);
  };

  reLocation = async (): Promise<void> => {
    void this.dispatch('showLoading');
    // This waits for the position only; the class set may still be loading when the layer goes.
    await this.getPostion();
    void this.dispatch('hideLoading');
  };

  private classSetQuery({ lng, lat }: GeoPosition = this.getState('position') ?? {}): ClassSetQuery {
    const { GroupID: id, Inputer: name } = this.postData;
    return { id, name, longitude: lng, latitude: lat };
  }

  getClassSetData(position?: GeoPosition): Promise<AttendanceClassSet> {
    // Noted when the request starts, not when it is answered, so the minute timer doesn't send the
    // same request again while it runs.
    this.foundFor = this.wanted;
    return this.dispatch(attendanceH5.getClassSet(this.classSetQuery(position)));
  }

  /** The class set that is held no longer tells which clock is next, so it goes at once and not with the answer. */
  private replaceClassSet(): Promise<AttendanceClassSet> {
    // Without a class set `canClock` is false, so no clock can be sent until the new answer is
    // there.
    this.inputData({ classSet: undefined });
    return this.getClassSetData();
  }

  /** The clocks of somebody else, or of yesterday, don't count. */
  private get isOutdated(): boolean {
    // Before the first request there is nothing that could be outdated.
    return !!this.foundFor && this.foundFor !== this.wanted;
  }

  private renewClassSet = (): void => {
    if (this.isOutdated) void this.replaceClassSet();
  };

  private leaveName = (): void => {
    this.nameTimer = setTimeout(this.renewClassSet, tapTime);
  };

  override getFields(): FormEntry<keyof ClockForm>[] {
    const choose = ({ label, value }: { label: string; value: number }) => {
      this.inputPostData({ GroupName: label, GroupID: value });
      void this.getClassSetData();
    };
    return [
      { type: 'readonly', title: '考勤日期', value: this.today },
      { title: '姓名', attr: 'Inputer', required: true, onBlur: this.leaveName },
      groupField(choose),
    ];
  }

  clock = async (): Promise<void> => {
    if (!this.canClock || !this.check()) return;
    // Remembers which clock the button offered when it was tapped; the checks below compare with
    // this and not with the state of the moment.
    const isOffWork = !!this.getState('classSet')?.IsOnWork;
    if (this.isOutdated) {
      // Within the delay after leaving the name, the tap may still meet the class set of the
      // person before. It is loaded anew here, and a failure or a place out of range ends the
      // clock.
      const found = await this.replaceClassSet().catch(() => undefined);
      if (!found || !this.canClock) return;
      // For example, the button offered clocking out for one person, so `isOffWork` is true. The
      // name now belongs to somebody who hasn't clocked in, and `IsOnWork` comes back false. The
      // two differ, so nothing is sent and the person chooses again from the renewed cards.
      if (!!found.IsOnWork !== isOffWork) {
        toast.fail(`${this.postData.Inputer}的打卡记录已更新，请重新选择`);
        return;
      }
    }
    const form = { ...this.postData, WorkDate: this.today } as ClockForm;
    // The day is left out of what is stored, so a later visit doesn't begin with an old one.
    const { WorkDate: _, ...kept } = form;
    // Taken before sending, since `find` may run after the name or group on the page has changed.
    const query = this.classSetQuery();
    // The page may show by now that it has arrived, and ask for the next one.
    const isNext = () => !!this.getState('classSet')?.IsOnWork !== isOffWork;
    await this.send(attendanceH5.clock(form), {
      question: '确认打卡？',
      creates: true,
      // When the class set already offers a different clock, `find` answers undefined without
      // asking the server. Otherwise the model looks for today's clock of the remembered person.
      find: async () => (isNext() ? undefined : this.dispatch(attendanceH5.find(query, { isOffWork }))),
      content: kept,
      done: '打开成功',
      leave: false,
      // Stores the form for the next visit, then drops the class set, so that the button just used
      // goes and the new answer shows the clock that was made.
      after: () => {
        keepIfRoom(localStorage, storageKey, JSON.stringify(kept));
        this.replaceClassSet();
      },
    });
  };

  renderAddress(): ReactNode {
    const { canClock, isLocated } = this;
    const { address, obstacle = '请打开手机定位并允许使用，再点“重新定位”' } =
      this.getState('position') ?? {};
    // In range this is the address of the place of work, out of range the address of the phone,
    // and without a position the obstacle, or a general hint when none was given.
    const where = canClock ? this.getState('classSet')?.Address : isLocated ? address : obstacle;
    return (
      <div className={`place ${canClock ? '' : 'outside'}`}>
        <Icon svg={canClock ? mapPin : alert} />
        <p>
          <span className="soft">
            {canClock ? '当前定位：' : isLocated ? '未进入考勤范围：' : '没有取得当前位置：'}
          </span>
          {where}
        </p>
        <button type="button" className="link" onClick={() => void this.reLocation()}>
          重新定位
        </button>
      </div>
    );
  }

  /**
   * The place and the button are drawn independently. The caller passes one of them or neither,
   * and a card with neither shows just its title and time.
   */
  private renderCard({ title, time, isActive, place, button, note }: Card): ReactNode {
    return (
      <section className={`card clock ${isActive ? 'active' : ''}`}>
        <h2>
          {title} <b>{time}</b>
        </h2>
        {place && (
          <p className="soft">
            <Icon svg={mapPin2} />
            {place}
          </p>
        )}
        {button && (
          <>
            <button
              type="button"
              className="clock-button"
              disabled={!this.canClock}
              onClick={() => void this.clock()}
            >
              {button}
            </button>
            <p className="soft">{note}</p>
          </>
        )}
      </section>
    );
  }

  /**
   * Before the first clock, the first card has the button and the second only the planned time.
   * After clocking in, the first shows its place and the second gets the button. Once
   * `TodayOffWorkTime` is set, both show a place and no button is left.
   */
  renderAttendant({ Address, IsOnWork, TodayOffWorkTime, ...times }: AttendanceClassSet): ReactNode {
    return (
      <>
        {this.renderCard({
          title: IsOnWork ? '上班打卡时间' : '上班时间',
          time: formatTime(IsOnWork ? times.TodayOnWorkTime : times.OnWorkTime),
          isActive: this.canClock,
          ...(IsOnWork ? { place: Address } : { button: '上班打卡', note: '新的一天，迎接新的挑战' }),
        })}
        {this.renderCard({
          title: TodayOffWorkTime ? '下班打卡时间' : '下班时间',
          time: formatTime(TodayOffWorkTime || times.OffWorkTime),
          isActive: !!IsOnWork && this.canClock,
          ...(IsOnWork &&
            (TodayOffWorkTime ? { place: Address } : { button: '下班打卡', note: '工作辛苦了，好好休息' })),
        })}
      </>
    );
  }

  /**
   * The cards need a group. When `renderPart` gives nothing for the class set, the text that the
   * group has no place to clock stands in for them.
   */
  override renderBody(): ReactNode {
    return (
      <>
        {super.renderBody()}
        {this.postData.GroupID &&
          (this.renderPart('classSet', classSet => (
            <>
              {this.renderAddress()}
              {this.renderAttendant(classSet)}
            </>
          )) ?? <NoData text="该班组没有设置考勤点，请联系管理员" />)}
      </>
    );
  }
}

export const Page = connectPage(ClockInPage);
