import type { ReactNode } from 'react';
import { Foot, type FootButton } from '@/components/Foot';
import { ReasonModal } from '@/components/ReasonModal';
import type { Action, Answering } from '@/framework/models';
import { renewCounts } from '../counters';
import { mayOnlyLook } from '../currentUser';
import { CommonDetailPage } from './CommonDetailPage';

/** Something that can be decided about the record on show. */
export interface Decision {
  /** The text of its button. */
  text: string;
  primary?: boolean;
  /** Comes first: "确认审核通过？". */
  question?: string;
  /** The title of the dialog that asks for the reason: "确认驳回？". */
  asksWhy?: string;
  /** What carries it out. */
  action: (reason: string) => Action & Answering<unknown>;
  /** Said once it has been done; then the page closes. */
  done: string;
}

/** What a button does beside that: it opens a form, or a dialog of the page's own. */
export type Opening = Pick<FootButton, 'text' | 'primary' | 'onTap'>;

interface AuditState {
  /** The decision whose reason is asked for, by its place. */
  rejecting?: number;
}

/**
 * The detail of something to decide on. The page says what can be decided, if anything:
 *
 *     override getDecisions(): Decision[] {
 *       const { ID, Status } = this.getState('paper')!;
 *       if (Status !== PaperStatus.Waiting) return [];
 *       return [
 *         { text: '驳回', asksWhy: '确认驳回？', action: Reason => papers.reject({ ID, Reason }), done: '驳回成功' },
 *         { text: '通过', question: '确认通过？', action: () => papers.pass({ ID }), done: '审核成功', primary: true },
 *       ];
 *     }
 *
 * The buttons are there once the record is, for those who may do more than look. The page says in `load` how the
 * record comes: when it opens, when the user comes back to it, and when a decision could not be taken, as somebody else
 * may have been faster.
 */
export class AuditDetailPage<
  S extends object = Record<string, unknown>,
  P = {},
  O = {},
> extends CommonDetailPage<S & AuditState, P, O> {
  hideFooter = mayOnlyLook();

  load(): void {}

  override componentDidMount(): void {
    this.load();
  }

  protected override onReturn(): void {
    this.load();
  }

  getDecisions(): readonly (Decision | Opening)[] {
    return [];
  }

  protected decide({ question, action, done }: Omit<Decision, 'text'>, reason = ''): Promise<unknown> {
    const after = () => void renewCounts();
    const failed = () => {
      this.load();
      after();
    };
    return this.send(action(reason), { question, creates: true, done, after, failed });
  }

  override renderFooter(): ReactNode {
    return this.hideFooter ? null : this.renderFooter2();
  }

  renderFooter2(): ReactNode {
    const decisions = this.getDecisions();
    if (decisions.length === 0) return null;
    const asking = (rejecting?: number) => this.inputData({ rejecting } as Partial<S & AuditState>);
    const rejecting = this.getState('rejecting');
    const tap = (decision: Decision | Opening, index: number) => () => {
      if ('onTap' in decision) decision.onTap();
      else if (decision.asksWhy) asking(index);
      else void this.decide(decision);
    };
    return (
      <>
        <Foot
          buttons={decisions.map((decision, index) => ({
            text: decision.text,
            primary: decision.primary,
            onTap: tap(decision, index),
          }))}
        />
        {decisions.map(
          (decision, index) =>
            'asksWhy' in decision && (
              <ReasonModal
                key={decision.text}
                visible={rejecting === index}
                title={decision.asksWhy}
                onClose={() => asking()}
                onOk={reason => this.decide(decision, reason.trim())}
              />
            ),
        )}
      </>
    );
  }
}
