import { By } from './By';
import type { FollowUpThread } from './followUps';

/** Stands for a colleague: the end of the name, without its first brackets. */
const shortName = (name = ''): string => [...name.replace('(', '').replace(')', '')].slice(-2).join('');

/** A follow-up, and below it all that was said to it: its author stands at the right. */
export const Replies = ({ thread }: { thread: FollowUpThread }) => (
  <>
    <section className="card">
      <By followUp={thread} isHead />
      <p className="follow-up-text">{thread.text}</p>
    </section>
    <ol className="talk-list">
      {thread.replies.map(reply => (
        <li key={reply.ID} className={reply.authorID === thread.authorID ? 'own' : undefined}>
          <span className="who-said" aria-hidden>
            {shortName(reply.author)}
          </span>
          <div className="card">
            <By followUp={reply} />
            <p className="follow-up-text">{reply.text}</p>
          </div>
        </li>
      ))}
    </ol>
  </>
);
