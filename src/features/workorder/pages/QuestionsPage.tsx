/*
 * Builds the form for the questions about one equipment, together with the result, the person and
 * the date. The loaded sheet stays in the model's state, and answers are written into its question
 * objects, while the result fields live in postData. The fields and the checks are both derived
 * from these two places at each call, and the sheet getter joins them again for sending.
 * Subclasses supply the wording, the possible results and the view of the equipment.
 */
import { Fragment, type ReactElement } from 'react';
import {
  InspectionStatus,
  QuestionCategoryKind,
  type RecordQuestion,
  type RecordQuestionSheet,
} from '@/api/workorder/records';
import { formatDate, formatToday } from '@/framework/utils/dates';
import type { FormValues } from '@/shared/pages/FieldPage';
import { checksOf } from '@/shared/pages/formChecks';
import type { FieldOption, FormCheckItem, FormEntry, FormField } from '@/shared/pages/formFields';
import { h5Workorder } from '../models/h5Workorder';
import { RegisterPage } from './RegisterPage';

const { Normal, Skip } = InspectionStatus;
const { Text, Textarea, File } = QuestionCategoryKind;

/** Files are not asked for here, and nobody could answer a choice of nothing. */
const isAsked = ({ QuestionCategory, QuestionOptionList }: RecordQuestion): boolean =>
  [Text, Textarea].includes(QuestionCategory) || (QuestionCategory !== File && !!QuestionOptionList?.length);

/** The questions about one equipment, and what follows from the answers. */
export abstract class QuestionsPage extends RegisterPage {
  /** What is done at the equipment: "维保". */
  abstract subject: string;
  abstract results: FieldOption[];
  /** Which equipment it is. */
  abstract renderEquipment(): ReactElement | null;

  /**
   * The order comes from the route and the equipment from the id in the address.
   */
  protected get query() {
    return { WorkOrderID: this.orderID, EquipmentID: this.itemID };
  }

  override load(): void {
    const callback = (sheet: RecordQuestionSheet) => this.inputPostData(this.valuesOf(sheet));
    void this.dispatch(h5Workorder.getRecordQuestions(this.query, { callback }));
  }

  /**
   * The person and the time are stored with the questions, so the first one speaks for all;
   * without questions the person stays empty. A sheet without a status starts as normal. When
   * registering, the date is today's and not the stored one.
   */
  protected valuesOf({ QuestionList: [first], Status, ResultDesc }: RecordQuestionSheet): FormValues {
    return {
      Status: Status || Normal,
      ResultDesc,
      Inputer: first?.Inputer,
      InputTime: this.isDetail ? formatDate(first?.InputTime) : formatToday(),
    };
  }

  private get questions(): RecordQuestion[] {
    const { QuestionList = [] } = this.getState('questions') ?? {};
    return QuestionList.filter(isAsked);
  }

  /**
   * Leaves at most the options with the chosen value marked: with the values 1 and 2, choosing 2
   * removes the mark of 1 and sets that of 2. The mark is deleted, not set to false.
   */
  private choose(question: RecordQuestion, { value }: Partial<FieldOption>): void {
    for (const option of question.QuestionOptionList ?? []) {
      if (option.value === value) option.IsSelected = true;
      else delete option.IsSelected;
    }
    // Kept beside the marks because the field and the checks read the answer from here; the two
    // have to change together.
    question.selected = question.QuestionOptionList?.find(({ IsSelected }) => IsSelected);
    this.refresh();
  }

  /**
   * An answer is read from the question and written back to it, past postData. Since that is a
   * plain change of an object, refresh has to follow for the page to draw it. An arrow function
   * keeps its this when it is handed to map.
   */
  private questionField = (question: RecordQuestion): FormField => {
    const { QuestionTitle: title, QuestionCategory, AnswerValue: value, selected } = question;
    const common = { ...this.common, title };
    const onChange = (text: string) => {
      question.AnswerValue = text;
      this.refresh();
    };
    if (QuestionCategory === Text) return { ...common, value, onChange };
    if (QuestionCategory === Textarea) return { ...common, type: 'textarea', value, onChange };
    return {
      ...common,
      type: 'select',
      dataSource: question.QuestionOptionList as FieldOption[],
      value: selected?.value,
      label: selected?.label,
      onChange: option => this.choose(question, option),
    };
  };

  /**
   * Used for drawing and for checking, so a description that is hidden for a normal result isn't
   * demanded either.
   */
  private get resultFields(): FormEntry[] {
    const { subject, results, common } = this;
    const { Status } = this.postData;
    // A result other than normal needs a description, a skipped one included. The label has three
    // cases: normal, skipped, and abnormal for the rest.
    const isNormal = Status === Normal;
    return [
      {
        ...common,
        type: 'select',
        title: `${subject}结果`,
        dataSource: results,
        valueAttr: 'Status',
        label: Status && (isNormal ? '正常' : Status === Skip ? '跳过' : '异常'),
      },
      !isNormal && { ...common, type: 'textarea', title: '异常描述', attr: 'ResultDesc' },
      { ...common, title: `${subject}人员`, attr: 'Inputer' },
      { ...common, type: 'date', title: `${subject}日期`, attr: 'InputTime' },
    ];
  }

  override getFields(): FormEntry[] {
    return [
      this.renderEquipment(),
      `${this.subject}内容`,
      ...this.questions.map(this.questionField),
      <Fragment key="result" />,
      ...this.resultFields,
    ];
  }

  /**
   * A question counts as answered by a chosen option or by a text that isn't empty, and all
   * questions share one tip. They come before the result fields, in the order of the form.
   */
  override getCheckData(): FormCheckItem[] {
    const tip = `请填写所有${this.subject}内容`;
    const answers = this.questions.map(({ QuestionTitle: text, selected, AnswerValue }) => ({
      text,
      value: !!(selected || AnswerValue),
      tip,
    }));
    return [...answers, ...checksOf(this.resultFields, this)];
  }

  /** The sheet with its answers, as the server gave it. */
  protected get sheet(): RecordQuestionSheet {
    const { Status, ResultDesc, Inputer, InputTime } = this.postData;
    const sheet = this.getState('questions')!;
    // The whole list is copied, with the questions that isAsked leaves out, so none is missing
    // from the sheet. The person and the date are entered once and written into each question.
    const QuestionList = sheet.QuestionList.map(question => ({ ...question, Inputer, InputTime }));
    return { ...sheet, QuestionList, Status, ResultDesc };
  }
}
