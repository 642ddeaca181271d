/*
 * Sends a request back to an earlier step, with a remark that has to be given. The form and the
 * page that holds its files must be in the model's state before this page is built. Mounting loads
 * the steps it can go back to, the fields and the popup write the remark and the step into that
 * state, and `submit` sends them. Success leads back over this page and the one below.
 */
import type { ReactNode } from 'react';
import { Foot } from '@/components/Foot';
import { PersonRow } from '@/components/PersonRow';
import { hasMovedOn, requestIn } from '@/features/flowstate/models/sendStep';
import { connectPage } from '@/framework/connectPage';
import { Validators } from '@/framework/validators';
import { renewCounts } from '@/shared/counters';
import { FormPage } from '@/shared/pages/FormPage';
import type { FormEntry } from '@/shared/pages/formFields';
import { Sending } from '@/shared/pages/Sending';
import { type ApprovalReturnState, approvalReturn } from '../models/approvalReturn';
import { ApprovalReturnChoose } from './ApprovalReturnChoose';

const { required } = Validators;

/** Sends the request of the page below back to an earlier step. Opened by itself it has none, and leads back. */
export class ApprovalReturn extends FormPage<ApprovalReturnState> {
  static override namespace = approvalReturn.namespace;
  static override ownState = ['form', 'page'];
  override headerContent = '退回';
  override inModel = true;
  /**
   * Takes the page below from the state once, at building time, so it has to be there already.
   */
  override readonly sending = new Sending(this, this.getState('page'));

  /**
   * Relies on a form in the state; both places that read it check for one first.
   */
  private get projectID(): number {
    return requestIn(this.getState('form')!.record).ID;
  }

  override componentDidMount(): void {
    if (this.getState('form'))
      void this.dispatch(approvalReturn.getParentTasks({ ProjectID: this.projectID }));
    else this.goBack();
  }

  override getFields(): FormEntry<keyof ApprovalReturnState>[] {
    // Undefined until a step is known; the field is then empty and the row with the person is left
    // out.
    const parentTask = this.getState('parentTask');
    return [
      {
        type: 'textarea',
        title: '退回意见',
        attr: 'remark',
        placeholder: '请填写您的退回意见(必填)',
        required: true,
        checks: [required],
      },
      {
        type: 'clickItem',
        title: '退回节点',
        valueAttr: 'parentTask',
        value: parentTask?.CurNode,
        openAttr: 'show',
        required: true,
        checks: [required],
      },
      parentTask && (
        <section className="adm-list">
          <PersonRow name={parentTask.CurUser} letter={parentTask.Bopomofo} />
        </section>
      ),
    ];
  }

  override submit(): unknown {
    const form = this.getState('form')!;
    const { ID } = requestIn(form.record);
    const leave = () => this.goBackOver(2);
    const after = () => void renewCounts();
    return this.send(approvalReturn.returnProject(), {
      creates: true,
      // Tells the look-up that a return is sought, not a request that was sent forward.
      find: () => this.dispatch(approvalReturn.findSent(form, { isReturn: true })),
      isOwn: true,
      content: [this.getState('remark'), this.getState('parentTask')?.ID],
      files: this.getState('page'),
      step: { ID },
      // The ID is known beforehand: the answer to a return names no request, unlike the answer to
      // a new one.
      record: () => ID,
      after,
      done: '退回成功',
      leave,
      failed: failure => {
        // If somebody else has already dealt with the request, there is nothing left to return, so
        // the counts are renewed and both pages are left as after a success. After any other
        // failure the page stays, with what was typed.
        if (!hasMovedOn(failure)) return;
        after();
        leave();
      },
    });
  }

  override renderBody(): ReactNode {
    // The popup below needs the request's ID, which cannot be read without a form.
    if (!this.getState('form')) return null;
    return (
      <>
        {super.renderBody()}
        <ApprovalReturnChoose
          isOpen={() => !!this.getState('show')}
          ProjectID={this.projectID}
          parentTask={this.getState('parentTask')}
          close={() => this.inputData({ show: false })}
          confirm={parentTask => this.inputData({ show: false, parentTask })}
        />
      </>
    );
  }

  override renderFooter(): ReactNode {
    // Goes through `beforeSubmit` of the base class, as `submit` does not check the fields itself.
    return <Foot buttons={[{ text: '退回', onTap: this.beforeSubmit, primary: true }]} />;
  }
}

export const Page = connectPage(ApprovalReturn);
