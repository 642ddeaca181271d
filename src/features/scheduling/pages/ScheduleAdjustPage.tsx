/*
 * Lets the user give one day of one employee another shift. The page shares the scheduling model
 * with the calendar and reads the day, the records and the shifts from it. It keeps the record and
 * the choice in fields of its own, and submit joins them with the form's data into one change.
 */
import type { ReactNode } from 'react';
import type { ClassSet, SheduleRecord } from '@/api/scheduling/records';
import { ChoiceRow } from '@/components/ChoiceRow';
import { Foot } from '@/components/Foot';
import { connectPage } from '@/framework/connectPage';
import { NoData } from '@/framework/frame/NoData';
import { toast } from '@/framework/toast';
import { joinNonEmpty } from '@/framework/utils/texts';
import { FormPage } from '@/shared/pages/FormPage';
import type { FormEntry } from '@/shared/pages/formFields';
import { dayText } from '../calendarEntries';
import { classRecordOf, type SchedulingState, scheduling } from '../models/scheduling';

/**
 * A shift from 08:00 to 17:00 reads "早班 08:00 - 17:00"; the day off has no times and reads "休息".
 */
const classText = ({ ClassName, OnWorkTime, OffWorkTime }: ClassSet): string =>
  joinNonEmpty([ClassName, joinNonEmpty([OnWorkTime, OffWorkTime], ' - ')], ' ');

/** Gives the day that is selected in the calendar below another shift. */
export class ScheduleAdjustPage extends FormPage<SchedulingState> {
  static override namespace = scheduling.namespace;
  /** It works on the calendar below. */
  static override ownState = undefined;
  override headerContent = '移动调班';
  override needs = ['accounts'] as const;
  private shown?: SheduleRecord;
  /**
   * A plain field and not part of the model's state, so whoever sets it has to call refresh() for
   * the choice to show.
   */
  private newClassSet?: ClassSet;

  /** The person and the day that the page was opened for, whatever the calendar shows by now. */
  private get record(): SheduleRecord | undefined {
    // Looked up again until a record is found, then kept. Without that, the reload after a change
    // would put the new shift in place of the old one while the page is still open.
    this.shown ??= classRecordOf({
      records: this.getState('records'),
      selectDate: this.getState('selectDate'),
    });
    return this.shown;
  }

  private renderClasses(record: SheduleRecord): ReactNode {
    // Leaves out the shift that the day has already. A record without a ClassSet compares with
    // undefined, and then the whole list is offered.
    const classes = (this.getState('classes') ?? []).filter(({ ID }) => ID !== record.ClassSet?.ID);
    return (
      <section key="classes" className="adm-list">
        <h2 className="adm-list-header">请选择调整后班次</h2>
        {this.renderMissing('classes')}
        {classes.map(option => (
          <ChoiceRow
            key={option.ID}
            type="radio"
            isChosen={option.ID === this.newClassSet?.ID}
            onChoose={() => {
              this.newClassSet = option;
              this.refresh();
            }}
          >
            {classText(option)}
          </ChoiceRow>
        ))}
      </section>
    );
  }

  override getFields(): FormEntry[] {
    const { record } = this;
    if (!record) return [];
    const { RealName, DutyDate, ClassName, ClassSet } = record;
    // The list of shifts is a ready node among the field descriptions, hence the cast.
    return [
      { type: 'readonly', title: '姓名', value: RealName },
      { type: 'readonly', title: '调班日期', value: dayText(DutyDate) },
      { type: 'readonly', title: '原班次', value: ClassSet?.ClassName ? classText(ClassSet) : ClassName },
      this.renderClasses(record) as FormEntry,
      { type: 'textarea', title: '调班备注', attr: 'Remark' },
    ];
  }

  override renderBody(): ReactNode {
    if (this.record) return super.renderBody();
    // With an employee but no record, the state of the request is shown, and NoData once the
    // records are there without the selected day. With no employee there is no request to wait
    // for.
    return this.getState('UserID') ? this.renderPart('records', () => <NoData />) : <NoData />;
  }

  override async submit(): Promise<void> {
    const { record, newClassSet } = this;
    // Tests the chosen object and not its ID, because the day off has ID 0 and is a valid choice.
    if (!record || !newClassSet) {
      toast.fail('请选择调班班次', 1);
      return;
    }
    const { ID: ClassID, ClassName } = newClassSet;
    // postData brings the remark. It is spread last, so a form field named ID or ClassID would
    // replace the one set here.
    const change = { ID: record.ID, ClassID, ClassName, ...this.postData };
    await this.send(scheduling.modifySheduleRecord(change), { question: '确认调班？', done: '调班成功' });
  }

  override renderFooter(): ReactNode {
    return this.record && <Foot buttons={[{ text: '确认调班', onTap: this.beforeSubmit, primary: true }]} />;
  }
}

export const Page = connectPage(ScheduleAdjustPage);
