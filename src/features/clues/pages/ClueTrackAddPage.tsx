/*
 * Shows one form in two guises, decided by whether `instructItem` is in the state: without it the
 * user records a follow-up, with it an instruction on an existing one. A follow-up starts with the
 * clue's name from the address and the current time, and a `traceID` in the address also
 * dispatches `getInstructed`. The fields, the check and the submitted record each ask
 * `isInstruction` for themselves, so a new field has to be handled in all three. With `isShortcut`
 * in the address the user picks the clue in an embedded list.
 */
import type { ReactNode } from 'react';
import type { ClueListRow } from '@/api/clues/records';
import { connectPage } from '@/framework/connectPage';
import { formatDate, formatToday } from '@/framework/utils/dates';
import { FollowUpFormPage } from '@/shared/followUps/FollowUpFormPage';
import type { FormCheckItem, FormEntry } from '@/shared/pages/formFields';
import { type CluesChoseState, cluesChose } from '../models/cluesChose';
import { Page as ClueChoosePicker } from './ClueChoosePicker';

const now = () => formatToday('yyyy-MM-dd hh:mm');

/** Writes down how a clue was followed up, or as a manager what to do next. */
export class ClueTrackAddPage extends FollowUpFormPage<CluesChoseState> {
  static override namespace = cluesChose.namespace;
  static override ownState = ['instructItem', 'editeTrackingName'];
  private readonly isChosenHere = !!this.getSearchParam('isShortcut');
  /**
   * Has to stay above `needs`, because field initialisers run from top to bottom and `needs` reads
   * it.
   */
  private readonly traceID = this.getSearchParam('traceID');
  override needs = this.traceID ? (['editeTrackingName'] as const) : [];

  override componentDidMount(): void {
    // An instruction has neither method nor date, so it skips these start values and leaves the
    // name in the state untouched.
    if (this.isInstruction) return;
    this.inputData({ editeTrackingName: this.getSearchParam('clueFullName'), editeTrackingDate: now() });
    this.loadMethods();
    const [clueID, traceID] = [this.getSearchParam('clueID')!, this.traceID];
    if (traceID) void this.dispatch(cluesChose.getInstructed({ clueID, traceID }));
  }

  private get isInstruction(): boolean {
    return !!this.getState('instructItem');
  }

  override renderHeaderContent(): ReactNode {
    return this.isInstruction ? '我要批示' : '线索跟进';
  }

  /**
   * Labels the text field and is also its key in `getCheckData`, so the form and the check use the
   * same words.
   */
  private get textTitle(): string {
    return this.isInstruction ? '批示内容' : '洽谈纪要';
  }

  private renderClue(): FormEntry<keyof CluesChoseState> {
    const [title, attr] = ['线索名称', 'editeTrackingName'] as const;
    return this.isChosenHere
      ? {
          type: 'clickItem',
          title,
          required: true,
          valueAttr: attr,
          openAttr: 'selectProjectOpen',
          placeholder: '请选择线索',
        }
      : { type: 'row', title, required: true, attr, children: this.getState(attr) };
  }

  override getFields(): FormEntry<keyof CluesChoseState>[] {
    return [
      this.renderClue(),
      !this.isInstruction && this.methodField,
      !this.isInstruction && this.dateField,
      this.renderText(this.textTitle),
    ];
  }

  override getCheckData(): FormCheckItem[] {
    // The keys are the labels, the values the state fields to be filled. A follow-up whose clue
    // comes from the address checks three: text, method and date.
    return this.requires({
      // One that the address names need not have a name.
      ...(this.isChosenHere && { 线索名称: 'editeTrackingName' as const }),
      [this.textTitle]: 'editeTrackingCotent',
      ...(!this.isInstruction && { 跟踪方式: 'TrackMethodCode', 跟踪日期: 'editeTrackingDate' }),
    });
  }

  override submit(): unknown {
    const {
      TrackMethod,
      TrackMethodCode,
      editeTrackingDate,
      editeTrackingCotent,
      attach,
      clueID,
      instructItem,
    } = this.store;
    // A clue picked below wins over the one in the address. With `?clueID=5` and nothing picked,
    // `ClueID` is the number 5.
    const content = {
      ClueID: clueID ?? Number(this.getSearchParam('clueID')),
      Summary: editeTrackingCotent,
      Attach: attach,
    };
    const track = this.isInstruction
      ? {
          ...content,
          ParentID: instructItem!.ID,
          ToInputer: instructItem!.Inputer,
          ToInputerID: instructItem!.InputerID,
          Layer: 2,
        }
      : {
          ...content,
          Title: editeTrackingCotent,
          TraceMode: TrackMethod,
          TraceModeValue: TrackMethodCode,
          TraceDate: formatDate(editeTrackingDate, 'yyyy-MM-dd hh:mm'),
        };
    return this.send(cluesChose.postTrack(track), {
      creates: true,
      done: this.isInstruction ? '批示成功' : '跟进成功',
    });
  }

  override renderBody(): ReactNode {
    return (
      <>
        {super.renderBody()}
        {this.isChosenHere &&
          this.renderEmbeddedView(ClueChoosePicker, {
            isOpen: this.getState('selectProjectOpen'),
            close: () => this.inputData({ selectProjectOpen: false }),
            // Sets ID and name together, so that the clue shown is the one that is submitted.
            selected: ({ Clue: { ID, FullName } }: ClueListRow) =>
              this.inputData({ clueID: ID, editeTrackingName: FullName }),
          })}
      </>
    );
  }
}

export const Page = connectPage(ClueTrackAddPage);
