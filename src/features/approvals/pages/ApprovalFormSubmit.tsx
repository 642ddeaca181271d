/*
 * Sends a filled form as a second step, after a route and its approvers have been picked. The form
 * and the page that holds it must be in the model's state before this page is built. Mounting asks
 * for the routes that fit the form's data, `Approvers` writes the pick into the same state, and
 * `submit` reads it from there. Success leads back over both pages, while a failure is sorted by
 * its kind.
 */
import type { ReactNode } from 'react';
import { Foot } from '@/components/Foot';
import { hasMovedOn, isNumberTaken, isOutdated, requestIn } from '@/features/flowstate/models/sendStep';
import { awaitNumbers, redrawNumbers } from '@/forms/loads';
import { formDataOf } from '@/forms/send';
import { getFormData } from '@/forms/view/getFormData';
import { connectPage } from '@/framework/connectPage';
import { toast } from '@/framework/toast';
import { quiet } from '@/framework/utils/quiet';
import { renewCounts } from '@/shared/counters';
import { ModelPage } from '@/shared/pages/ModelPage';
import { Sending } from '@/shared/pages/Sending';
import { approvalFromSubmit, type SecondStep } from '../models/approvalFromSubmit';
import { Approvers } from './Approvers';
import { Opinions } from './Opinions';

/** Sends the form of the page below along a route that is chosen here. Opened by itself it has none, and leads back. */
export class ApprovalFormSubmit extends ModelPage<SecondStep> {
  static override namespace = approvalFromSubmit.namespace;
  static ownState = ['form', 'page', 'circulators'];
  override headerContent = '审批';
  override needs = ['form'] as const;
  /**
   * Reads the page below once, while this one is being built, so `page` has to be in the state by
   * then.
   */
  override readonly sending = new Sending(this, this.getState('page'));
  /**
   * The calls to the server go through this field, so a subclass can put another model with the
   * same three methods in its place.
   */
  protected readonly step: Pick<typeof approvalFromSubmit, 'getProjectRouter' | 'submit' | 'findSent'> =
    approvalFromSubmit;

  override componentDidMount(): void {
    const form = this.getState('form');
    if (!form) {
      this.goBack();
      return;
    }
    const query = { ProjectID: requestIn(form.record).ID, FormData: formDataOf(form) };
    void quiet(this.dispatch(this.step.getProjectRouter(query)));
  }

  /**
   * Two pages: this one and the form below it, which has been dealt with.
   */
  private leave = (): void => this.goBackOver(2);

  private movedOn = (): void => {
    void renewCounts();
    this.leave();
  };

  private submit = async (): Promise<void> => {
    const { form, page, route, approvals } = this.props.state!.toObject();
    if (!form || !page) return;
    // Numbers that are still being drawn belong to the form's values, so they are awaited before
    // the form is checked and read.
    await this.sending.cover(() => awaitNumbers(form, page));
    // The page may have been left during the wait; nothing is sent then.
    if (!this.isOnTop() || !getFormData(form, page, true)) return;
    if (!route || !approvals?.length) {
      const fault = '请选择审批人';
      toast.fail(fault, 1);
      this.inputData({ fault });
      this.showFault();
      return;
    }
    await this.send(this.step.submit(), {
      creates: true,
      find: () => this.dispatch(this.step.findSent(form)),
      isOwn: true,
      content: formDataOf(form),
      files: page,
      // Where several decide, a handled request may stay where it is.
      step: form.isNew ? requestIn(form.record) : { ID: requestIn(form.record).ID },
      // The ID comes from the answer, since the server may have made a request with another ID
      // than the form was opened with.
      record: ({ Project }) => Project.ID,
      after: () => void renewCounts(),
      done: '表单提交成功',
      leave: this.leave,
      failed: failure => {
        // A taken number is drawn again and the page stays, so the next tap can send the new one.
        if (isNumberTaken(failure)) void redrawNumbers(form, page);
        if (hasMovedOn(failure)) this.movedOn();
        if (!isOutdated(failure)) return;
        // An outdated form is loaded again where the page below can do so, and only this page is
        // left, so that the person sees the form anew.
        page.load?.();
        this.goBack();
      },
    });
  };

  override renderBody(): ReactNode {
    const { form, route, approvals, fault } = this.props.state!.toObject();
    if (!form) return null;
    return (
      <>
        <Approvers
          {...{ form, route, approvals, fault }}
          change={step => this.inputData({ ...step })}
          onMovedOn={this.movedOn}
        />
        <Opinions form={form} />
      </>
    );
  }

  override renderFooter(): ReactNode {
    return <Foot buttons={[{ text: '提交', onTap: this.submit, primary: true }]} />;
  }
}

export const Page = connectPage(ApprovalFormSubmit);
