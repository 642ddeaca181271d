import type { ReactNode } from 'react';
import type { ProjectAnswer, ProjectRecord } from '@/api/approvals/records';
import type { Action, Answering } from '@/framework/models';
import { PageContext } from '@/framework/PageContext';
import type { PageComponent } from '@/framework/routing';
import { ModelPage } from '@/shared/pages/ModelPage';
import type { FileHolder } from '@/shared/pages/Sending';

/** A page around the form of a visit, which it saves. */
export abstract class VisitFormPage<S extends object> extends ModelPage<S> {
  private form?: FileHolder;
  protected leave?: () => unknown;

  protected abstract keep(visit: ProjectRecord): Action & Answering<ProjectAnswer>;

  /** The request is there since the form was opened: sent again after a lost answer, it is still the same visit. */
  private save = (visit: ProjectRecord) =>
    this.send(this.keep(visit), {
      files: this.form,
      record: ({ Project }) => Project.ID,
      done: '保存成功',
      leave: this.leave,
    });

  protected renderForm(Form: PageComponent, properties: object): ReactNode {
    const onRef = (form: FileHolder) => {
      this.form = form;
    };
    return (
      <PageContext value={this.pageContext}>
        {this.renderEmbeddedView(Form, { ...properties, onRef, operation: this.save })}
        {this.renderLoading()}
      </PageContext>
    );
  }
}
