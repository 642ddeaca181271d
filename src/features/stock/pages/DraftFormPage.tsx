/*
 * Gives a form two buttons, one to keep it and one to send it. Each sets isDraft and then starts
 * the same submission, which reads the flag for its wording and, in subclasses, for the status.
 */
import type { ReactNode } from 'react';
import { Foot } from '@/components/Foot';
import type { Action, Answering } from '@/framework/models';
import { FormPage } from '@/shared/pages/FormPage';
import type { Submission } from '@/shared/pages/Sending';

interface DraftFormProps {
  /** Called after the sending when another page holds the form. */
  onSent?: () => void;
}

/** A form that is sent, or kept for later. */
export class DraftFormPage<S extends object> extends FormPage<S, DraftFormProps> {
  protected isDraft = false;

  /**
   * The submission is spread last, so a caller can replace the question, the success text or
   * `leave`.
   */
  protected deliver<R>(action: Action & Answering<R>, submission: Submission<R>): Promise<unknown> {
    const word = this.isDraft ? '暂存' : '提交';
    return this.send(action, {
      question: `确认${word}？`,
      done: `${word}成功`,
      leave: this.props.onSent,
      ...submission,
    });
  }

  private submitAs(isDraft: boolean): void {
    // This must come before beforeSubmit, or the submission could use the choice of the previous
    // tap.
    this.isDraft = isDraft;
    this.beforeSubmit();
  }

  override renderFooter(): ReactNode {
    return (
      <Foot
        buttons={[
          { text: '暂存', onTap: () => this.submitAs(true) },
          { text: '提交', onTap: () => this.submitAs(false), primary: true },
        ]}
      />
    );
  }
}
