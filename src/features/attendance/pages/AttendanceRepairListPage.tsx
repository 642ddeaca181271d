/*
 * Lists the current user's repairs for a chosen day, starting with today. `WorkDate` in the state
 * drives the date row, the picker and the query, and the model adds the user and the repair flag.
 * A tap on a row opens its detail, the button in the footer opens the form, and coming back
 * refreshes the list.
 */
import type { ReactNode } from 'react';
import type { AttendanceRecord } from '@/api/attendance/records';
import { DatePicker } from '@/components/DatePicker';
import { Foot } from '@/components/Foot';
import { FormRow } from '@/components/FormRow';
import { FirstCharacter } from '@/components/Letter';
import { RecordRow } from '@/components/RecordRow';
import { connectPage } from '@/framework/connectPage';
import { formatDate, formatToday, parseDate } from '@/framework/utils/dates';
import { joinNonEmpty } from '@/framework/utils/texts';
import { SearchListPage } from '@/shared/pages/SearchListPage';
import { type AttendanceRepairState, attendanceRepair } from '../models/attendanceRepair';

/** The user's own repairs of one day. */
export class AttendanceRepairListPage extends SearchListPage<AttendanceRepairState> {
  static override namespace = attendanceRepair.namespace;
  static ownState = [];
  override headerContent = '考勤补卡';
  override bodyClass = 'container-no-white';

  override componentDidMount(): void {
    // Each mounting starts from today, whatever day the model held before.
    void this.inputSearchWithCur({ WorkDate: formatToday() });
  }

  /** Whoever got no answer to what he sent looks here whether it came in. */
  protected override onReturn(): void {
    void this.backRefreshList();
  }

  override renderHeadBody(): ReactNode {
    // The row shows the stored text, while the picker needs a date, so the value is parsed on the
    // way in and formatted again when a day is confirmed. Confirming goes through the same search
    // call as mounting.
    const date = this.getState('WorkDate');
    return (
      <div className="adm-list">
        <DatePicker
          title="选择日期"
          value={parseDate(date)}
          onConfirm={chosen => void this.inputSearchWithCur({ WorkDate: formatDate(chosen) })}
        >
          <FormRow title="考勤日期">{date}</FormRow>
        </DatePicker>
      </div>
    );
  }

  /**
   * The ID of the record becomes the last part of the path: a record with ID 12 opens
   * `repairDetail/12`, and the detail page loads by that ID.
   */
  override renderItemsContent({ ID, Inputer, GroupName, ReissueReason }: AttendanceRecord): ReactNode {
    return (
      <RecordRow
        className="card"
        mark={<FirstCharacter name={Inputer} />}
        lines={[
          { value: joinNonEmpty([Inputer, GroupName], ' | '), look: 'strong' },
          { text: '补卡原因', value: ReissueReason },
        ]}
        onClick={() => this.goTo(`repairDetail/${ID}`)}
      />
    );
  }

  override renderFooter(): ReactNode {
    return <Foot buttons={[{ text: '添加考勤补卡', onTap: () => this.goTo('repairAdd'), primary: true }]} />;
  }
}

export const Page = connectPage(AttendanceRepairListPage);
