/*
 * Shows a popup with one radio row per step that a request can go back to, and hands the picked
 * step to the caller. Opening it puts the caller's step into the model's state and asks for the
 * list again. A tap on a row changes only that state; the caller hears of it when 确定 is tapped.
 * The wrapper at the end turns the `isOpen` function into the `visible` flag that the connected
 * list takes.
 */
import type { ReactNode } from 'react';
import type { ParentTask } from '@/api/approvals/records';
import { ChoiceRow } from '@/components/ChoiceRow';
import { connectPage } from '@/framework/connectPage';
import { NoData } from '@/framework/frame/NoData';
import { toast } from '@/framework/toast';
import { ModelPage } from '@/shared/pages/ModelPage';
import { PickerPopup } from '@/shared/pickers/PickerPopup';
import { type ApprovalReturnChooseState, approvalReturnChoose } from '../models/approvalReturnChoose';

interface ReturnChooseProps {
  isOpen: () => boolean;
  ProjectID: number;
  /** What is ticked when it opens. */
  parentTask?: ParentTask;
  close: () => void;
  confirm: (parentTask: ParentTask) => void;
}

type ListProps = Omit<ReturnChooseProps, 'isOpen'> & { visible: boolean };

class TaskList extends ModelPage<ApprovalReturnChooseState, ListProps> {
  static override namespace = approvalReturnChoose.namespace;
  static ownState = [];

  private open = (): void => {
    const { ProjectID, parentTask } = this.props;
    // Done at each opening rather than at mounting, because the popup stays mounted while it is
    // hidden.
    this.inputData({ parentTask });
    void this.dispatch(approvalReturnChoose.getParentTasks({ ProjectID }));
  };

  private confirm = (): void => {
    const parentTask = this.getState('parentTask');
    // Without a ticked step the popup stays open and the caller is not told. After a confirmation
    // nothing here calls `close`, so closing is up to the caller.
    if (parentTask) this.props.confirm(parentTask);
    else toast.fail('请选择退回节点', 1);
  };

  private renderTasks = (tasks: ParentTask[]): ReactNode => {
    if (!tasks.length) return <NoData text="没有可以退回的节点" />;
    // Steps are compared by ID, because the one from the props and the one in the loaded list may
    // be different objects.
    return tasks.map(task => (
      <ChoiceRow
        key={task.ID}
        type="radio"
        isChosen={task.ID === this.getState('parentTask')?.ID}
        onChoose={() => this.inputData({ parentTask: task })}
      >
        {task.CurNode} <span className="soft">{task.CurUser}</span>
      </ChoiceRow>
    ));
  };

  override render(): ReactNode {
    const { visible, close } = this.props;
    return (
      <PickerPopup
        title="退回节点"
        visible={visible}
        onClose={close}
        onOpen={this.open}
        buttons={[{ text: '确定', onTap: this.confirm, primary: true }]}
      >
        {this.renderPart('parentTasks', this.renderTasks)}
      </PickerPopup>
    );
  }
}

const Tasks = connectPage(TaskList);

/** Picks the earlier step that a request goes back to. It is used like `ApprovalChoose`. */
export const ApprovalReturnChoose = ({ isOpen, ...props }: ReturnChooseProps) => (
  <Tasks {...props} visible={isOpen()} />
);
