/*
 * Shows the shifts of a group, one employee at a time, and offers to confirm them or send them
 * back. Opening the page loads the detail, which in turn starts the request for the people. The
 * picker writes curShedule to the state, the calendar draws that person's days, and the decisions
 * depend on the detail alone.
 */
import type { ReactNode } from 'react';
import { AuditLog } from '@/components/AuditLog';
import { SwipeCalendar } from '@/components/calendar/SwipeCalendar';
import { HeaderPicker } from '@/components/HeaderPicker';
import { Picker } from '@/components/Picker';
import { connectPage } from '@/framework/connectPage';
import { AuditDetailPage, type Decision } from '@/shared/pages/AuditDetailPage';
import { ReviewResult } from '@/shared/reviews';
import {
  type SchedulingConfirmState,
  type SheduleOption,
  schedulingConfirm,
} from '../models/schedulingConfirm';
import './SchedulingPage.css';

/** What a group is to work in a period: its shifts are confirmed or sent back. */
export class ScheduleConfirmPage extends AuditDetailPage<SchedulingConfirmState> {
  static override namespace = schedulingConfirm.namespace;
  override headerContent = '排班确认';
  override bodyClass = 'container-no-white';
  override needs = ['detail'] as const;

  override load(): void {
    void this.dispatch(schedulingConfirm.getDetail(this.id!));
  }

  private renderShedule(shedules: SheduleOption[]): ReactNode {
    const curShedule = this.getState('curShedule');
    // Looks the person up by value in the present list, so that a reload shows the new days and
    // not those kept in curShedule. Somebody who is no longer listed gives way to the first. An
    // empty list leaves chosen undefined, which the picker text and the calendar below allow for.
    const chosen = shedules.find(({ value }) => value === curShedule?.value) ?? shedules[0];
    return (
      <>
        <Picker
          title="选择员工"
          options={shedules}
          value={chosen?.value}
          onConfirm={(_, curShedule) => this.inputData({ curShedule })}
        >
          <HeaderPicker>
            <span className="soft">员工姓名</span>
            {chosen?.RealName ?? '选择员工'}
          </HeaderPicker>
        </Picker>
        <SwipeCalendar
          className="scheduling-calendar"
          defaultDate={this.getState('detail')?.StartDate}
          touch={false}
          schedule={chosen?.datas ?? []}
        />
      </>
    );
  }

  override renderBody(): ReactNode {
    // The detail is undefined until it has been loaded; the log is then drawn empty. The people
    // come by a request of their own and so have their own part.
    const { Logs = [] } = this.getState('detail') ?? {};
    return (
      <>
        {this.renderPart('shedules', shedules => this.renderShedule(shedules))}
        <AuditLog logs={Logs} />
      </>
    );
  }

  override getDecisions(): Decision[] {
    const { ID, CanAudit } = this.getState('detail') ?? {};
    // No buttons before the detail is there, nor for a set that the server does not let this user
    // decide on.
    if (!ID || !CanAudit) return [];
    return [
      {
        text: '驳回',
        asksWhy: '确认驳回？',
        // Sending back takes the reason along; passing needs a plain confirmation and sends none.
        action: Reason => schedulingConfirm.audit({ ID, AuditStatus: ReviewResult.Reject, Reason }),
        done: '驳回成功',
      },
      {
        text: '通过',
        question: '是否确认？',
        action: () => schedulingConfirm.audit({ ID, AuditStatus: ReviewResult.Pass }),
        done: '确认成功',
        primary: true,
      },
    ];
  }
}

export const Page = connectPage(ScheduleConfirmPage);
