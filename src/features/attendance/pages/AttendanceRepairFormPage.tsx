/*
 * Collects the name, group, kind, reason and photo for a clock that was missed, and sends them as
 * a repair. Choosing a group starts loading its class set, which the model needs in its state for
 * sending. `submit` waits for that if necessary, builds the data once and uses the same data for
 * sending and for looking the repair up after a lost answer. Afterwards the list model is set to
 * the day of the repair and loaded again.
 */
import type { ReactNode } from 'react';
import type { ClockForm } from '@/api/attendance/records';
import { Foot } from '@/components/Foot';
import { Picker } from '@/components/Picker';
import { config } from '@/framework/config';
import { connectPage } from '@/framework/connectPage';
import { toastError } from '@/framework/toastError';
import { formatToday } from '@/framework/utils/dates';
import { FormPage } from '@/shared/pages/FormPage';
import type { FormEntry } from '@/shared/pages/formFields';
import { attendanceRepair } from '../models/attendanceRepair';
import { type AttendanceRepairAddState, attendanceRepairAdd } from '../models/attendanceRepairAdd';
import { attendanceTable } from './attendanceTable';
import { groupField } from './groupField';

/**
 * The same string is the code that the tags are asked for and the state field that they are read
 * from, so both uses must stay equal.
 */
const reasons = 'PROPERTYMANAGESCHEDULE/bukyy';

const reissueTypes = [
  { label: '上班补卡', value: 1 },
  { label: '下班补卡', value: 2 },
];

interface RepairState extends AttendanceRepairAddState {
  [reasons]?: { label: string; value: string }[];
}

/** Enters a clock that was missed today, with a photo of the person. */
export class AttendanceRepairFormPage extends FormPage<RepairState> {
  static override namespace = attendanceRepairAdd.namespace;
  override headerContent = '考勤补卡登记';
  /** What is begun before midnight is sent for the day that it shows. */
  private readonly day = formatToday();
  /**
   * The latest request for a class set. Its failure has already been caught, so waiting for it
   * doesn't throw.
   */
  private finding?: Promise<unknown>;

  override componentDidMount(): void {
    void this.getTags({ codes: reasons });
  }

  private chooseGroup = ({ label, value }: { label: string; value: number }): void => {
    this.inputPostData({ GroupName: label, GroupID: value });
    // The place comes from the configuration and not from the phone; without a configured site
    // both coordinates are undefined.
    const { longitude, latitude } = config.client.attendanceSite ?? {};
    const found = this.dispatch(attendanceRepairAdd.getClassSet({ id: value, longitude, latitude }));
    this.finding = found.catch(toastError);
  };

  /**
   * The picker fills the same `ReissueReason` that the text field edits, and it stores the label,
   * not the value. A reason can therefore be chosen and then changed by hand.
   */
  private renderReasons(): ReactNode {
    return (
      <Picker
        title="补卡原因"
        options={this.getState(reasons) ?? []}
        onConfirm={(_, { label }) => this.inputPostData({ ReissueReason: label })}
        empty={this.renderMissing(reasons)}
      >
        <button type="button" className="link">
          选择
        </button>
      </Picker>
    );
  }

  override getFields(): FormEntry[] {
    return [
      { type: 'readonly', title: '考勤日期', value: this.day },
      groupField(this.chooseGroup),
      { title: '姓名', attr: 'Inputer', required: true },
      {
        type: 'select',
        title: '补卡类型',
        required: true,
        dataSource: reissueTypes,
        valueAttr: 'reissueTypeValue',
        labelAttr: 'reissueType',
      },
      { title: '补卡原因', attr: 'ReissueReason', required: true, extra: this.renderReasons() },
      { type: 'textarea', title: '备注', attr: 'Remark' },
      { type: 'pic', title: '人员照片', required: true, tableName: attendanceTable, customType: 0 },
    ];
  }

  override async submit(): Promise<void> {
    // A slow network may bring the class set of the group later than the tap.
    const { finding } = this;
    // With a class set in the state there is nothing to wait for. If the request failed, the state
    // still has none after the wait, and `clock` rejects with a message to choose the group again.
    if (finding && !this.getState('classSet')) await this.sending.cover(() => finding);
    // The wait may have been long, so nothing is sent unless this page is still on top.
    if (!this.isOnTop()) return;
    const { reissueType: _, reissueTypeValue, ...form } = this.postData;
    // The choice of the picker becomes one flag: 1 gives `IsOnReissue`, 2 gives `IsOffReissue`.
    // For 2 `IsOnReissue` stays absent, and the model then sends `WorkType.OffWork`. The two
    // picker fields themselves are left out of the data.
    const kind = reissueTypeValue === 1 ? { IsOnReissue: true } : { IsOffReissue: true };
    const data = { ...form, WorkDate: this.day, ...kind } as ClockForm;
    await this.send(attendanceRepairAdd.clock(data), {
      question: '确认补卡？',
      creates: true,
      find: () => this.dispatch(attendanceRepairAdd.find(data)),
      content: this.postData,
      // `clock` already answers with the bare ID, so there is nothing to unpack.
      record: recordID => recordID,
      unsent: '补卡没有送到服务器，请重新填写。',
      done: '补卡成功',
      after: () => this.showDay(),
    });
  }

  /** The list below may show another day. */
  private showDay(): void {
    // The day has to be set before the list is loaded, because `WorkDate` is part of the list
    // query.
    void this.dispatch(attendanceRepair.input({ WorkDate: this.day }));
    void this.dispatch(attendanceRepair.getList({ PageIndex: 1 }));
  }

  override renderFooter(): ReactNode {
    return <Foot buttons={[{ text: '确认补卡', onTap: this.beforeSubmit, primary: true }]} />;
  }
}

export const Page = connectPage(AttendanceRepairFormPage);
