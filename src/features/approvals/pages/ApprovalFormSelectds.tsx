/*
 * Shows a popup in which rows of a searchable list are ticked, and hands the ticked rows to
 * `confirmSelect`. Opening it passes the given choice (source, trigger and first ticks) to the
 * search of the list page. From then on the ticks are read from and written to `itemDatas` in the
 * model's state, so each tap goes through the state before the rows are drawn again.
 */
import type { ReactNode } from 'react';
import type { ControlOption, TriggerEvent } from '@/api/flowstate/records';
import { ChoiceRow } from '@/components/ChoiceRow';
import { rowsNamed } from '@/forms/choices';
import type { ListRequest } from '@/forms/triggers';
import { connectPage } from '@/framework/connectPage';
import { toast } from '@/framework/toast';
import { SearchListPage } from '@/shared/pages/SearchListPage';
import { PickerPopup } from '@/shared/pickers/PickerPopup';
import { type ApprovalSelectdsState, approvalSelectds, optionKey } from '../models/approvalSelectds';

export interface RowChoice {
  /** Where the rows come from, and how they are read. */
  request: ListRequest;
  triggerEvent: TriggerEvent;
  /** What is ticked when it opens. */
  itemDatas: ControlOption[];
}

interface SelectdsProps {
  isOpen: () => boolean;
  choice?: RowChoice;
  close: () => void;
  confirmSelect: (chosen: ControlOption[]) => void;
}

type ListProps = Omit<SelectdsProps, 'isOpen'> & { visible: boolean };

/**
 * Compares by key, not by reference, so a ticked row is still recognised when the list holds
 * another object for it.
 */
const isSameRow = (one: ControlOption, other: ControlOption) => optionKey(one) === optionKey(other);

class RowList extends SearchListPage<ApprovalSelectdsState, ListProps> {
  static override namespace = approvalSelectds.namespace;
  static ownState = [];

  /**
   * Nothing is loaded on mounting. The search is started by `onOpen` of the popup, with the choice
   * that is current then.
   */
  override componentDidMount(): void {}

  override getList(data?: object): Promise<unknown> {
    return this.dispatch(approvalSelectds.getList({ ...data }));
  }

  private get isMultiple(): boolean {
    return !!this.getState('triggerEvent')?.Multiple;
  }

  /**
   * Worked out anew from the ticks and the loaded rows at each read; `toggle`, `confirm` and the
   * drawn rows all go by it.
   */
  private get chosen(): ControlOption[] {
    return rowsNamed(this.getState('itemDatas') ?? [], this.getRows(), this.isMultiple);
  }

  private toggle(row: ControlOption): void {
    // With A and B ticked in a multiple choice, a tap on B leaves [A], which is shorter, so B is
    // not added again. A tap on C leaves both, so C is appended. In a single choice the row
    // replaces whatever was ticked, and tapping it again keeps it.
    const others = this.chosen.filter(each => !isSameRow(each, row));
    const isAdded = others.length === this.chosen.length;
    this.inputData({ itemDatas: this.isMultiple ? [...others, ...(isAdded ? [row] : [])] : [row] });
  }

  private confirm = (): void => {
    // Does not close the popup; that is left to whoever receives the rows.
    if (this.chosen.length) this.props.confirmSelect(this.chosen);
    else toast.fail('至少选择一项，否则无法操作！', 1);
  };

  override renderItemsContent(row: ControlOption): ReactNode {
    return (
      <ChoiceRow
        type={this.isMultiple ? 'checkbox' : 'radio'}
        isChosen={this.chosen.some(each => isSameRow(each, row))}
        onChoose={() => this.toggle(row)}
      >
        {row.label}
      </ChoiceRow>
    );
  }

  override render(): ReactNode {
    const { visible, close } = this.props;
    return (
      <PickerPopup
        title="选择数据"
        visible={visible}
        onClose={close}
        onOpen={() => void this.inputSearchWithCur({ ...this.props.choice })}
        buttons={[
          { text: '取消', onTap: close },
          { text: '确定', onTap: this.confirm, primary: true },
        ]}
        scroll={this.refScroll}
      >
        {this.getListView()}
      </PickerPopup>
    );
  }
}

const Rows = connectPage(RowList);

/** Picks rows of a long source, which come page by page. It is used like `ApprovalChoose`. */
export const ApprovalFormSelectds = ({ isOpen, ...props }: SelectdsProps) => (
  <Rows {...props} visible={isOpen()} />
);
