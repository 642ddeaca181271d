import { Tap } from '@/components/Tap';
import { By } from './By';
import type { FollowUp, FollowUpThread } from './followUps';

interface TimelineProps<M, R> {
  threads: readonly FollowUpThread<M, R>[];
  /** What a tap on a follow-up does, and whether it changes the user's own. Nothing for whom it does nothing. */
  open: (thread: FollowUpThread<M, R>) => { onTap: () => void; isEdit?: boolean } | undefined;
  /** Changes a reply, for whoever may. */
  edit: (reply: FollowUp<R>) => (() => void) | undefined;
  /** Whether the user can answer a reply. */
  canAnswer: (reply: FollowUp<R>) => boolean;
  /** The reply that is being answered. */
  answered?: number;
  /** Receives nothing when the answer is called off. */
  onAnswer: (reply?: FollowUp<R>) => void;
  /** Leads to all replies: "点击查看更多(3)>>". */
  moreText: (count: number) => string;
  onMore: (thread: FollowUpThread<M, R>, index: number) => void;
}

/** More replies stand on a page of their own. */
const shownReplies = 2;

/** What has been done about a clue or project, the newest first, with what was said to it. */
export function Timeline<M, R>(props: TimelineProps<M, R>) {
  const { threads, open, edit, canAnswer, answered, onAnswer, moreText, onMore } = props;
  const renderReply = (reply: FollowUp<R>) => {
    const isAnswered = answered === reply.ID;
    const onEdit = edit(reply);
    return (
      <div key={reply.ID} className="reply">
        <By followUp={reply} onEdit={onEdit} />
        <p>
          <Tap onClick={onEdit}>
            {reply.to && `[${reply.author}]回复[${reply.to}]:`}
            {reply.text}
          </Tap>
          {canAnswer(reply) && (
            <Tap className="link" onClick={() => onAnswer(isAnswered ? undefined : reply)}>
              {isAnswered ? '取消回复' : '回复'}
            </Tap>
          )}
        </p>
      </div>
    );
  };
  return (
    <section className="card">
      <ol className="follow-ups">
        {threads.map((thread, index) => {
          const { ID, text, replies } = thread;
          const { onTap, isEdit } = open(thread) ?? {};
          return (
            <li key={ID}>
              <By followUp={thread} onEdit={isEdit ? onTap : undefined} />
              <p>
                <Tap onClick={onTap}>{text}&nbsp;</Tap>
              </p>
              {replies.length > 0 && (
                <div className="replies">
                  {replies.slice(0, shownReplies).map(renderReply)}
                  {replies.length > shownReplies && (
                    <Tap className="link" onClick={() => onMore(thread, index)}>
                      {moreText(replies.length)}
                    </Tap>
                  )}
                </div>
              )}
            </li>
          );
        })}
      </ol>
    </section>
  );
}
