/*
 * Embeds a visit's form in a page and gives it `save` as its `operation`. The form calls that with
 * the visit, which is then sent through the model of the subclass.
 */
import type { ReactNode } from 'react';
import type { ProjectRecord } from '@/api/approvals/records';
import type { PageComponent } from '@/framework/routing';
import { ModelPage } from '@/shared/pages/ModelPage';
import type { FileHolder } from '@/shared/pages/Sending';
import type { interviewdetails } from '../models/interviewdetails';

/** A page around the form of a visit, which it saves. */
export abstract class VisitFormPage<S extends object> extends ModelPage<S> {
  /**
   * Narrowed to two effects so that `interviewregister`, which has them too, fits as well.
   */
  protected abstract readonly model: Pick<typeof interviewdetails, 'tempProject' | 'findProject'>;
  private form?: FileHolder;
  protected leave?: () => unknown;

  private save = (visit: ProjectRecord) =>
    this.send(this.model.tempProject(visit), {
      creates: true,
      // Yields a visit only if the form data on the server equals the current form exactly.
      find: () => this.dispatch(this.model.findProject(visit)),
      content: visit.Flow.Form,
      files: this.form,
      step: { ID: visit.Project.ID },
      record: ({ Project }) => Project.ID,
      done: '保存成功',
      leave: this.leave,
    });

  protected renderForm(Form: PageComponent, properties: object): ReactNode {
    // Keeps the embedded form at hand, because `save` passes it on as `files`.
    const onRef = (form: FileHolder) => {
      this.form = form;
    };
    return this.renderFrame(
      <>
        {this.renderEmbeddedView(Form, { ...properties, onRef, operation: this.save })}
        {this.renderLoading()}
      </>,
    );
  }
}
