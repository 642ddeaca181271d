import { adviceOf, gone, logFailure, RequestFailure } from './http/failures';
import { toast } from './toast';

/** What a failure says to the user. The platform's own errors speak to developers only. */
export const failureText = (failure: any): string =>
  failure?.errmsg ??
  adviceOf(failure) ??
  (typeof failure === 'string' ? failure : '操作没有完成，请稍后再试');

/**
 * Tells the user what went wrong; the page can be used meanwhile. What only helps those who look into it stands small
 * beneath: `reference`, an effect's name as a rule, and what the failure has of its own. A reason needs neither: whoever
 * is told that a number is taken has nothing to look into.
 */
export function toastError(failure: any, reference = ''): void {
  logFailure(failure);
  const isReason = failure === gone || adviceOf(failure);
  const isFault = !isReason && (failure instanceof Error || failure instanceof RequestFailure);
  const references = [isFault && reference, failure?.reference].filter(Boolean);
  const content = document.createDocumentFragment();
  content.append(failureText(failure));
  if (references.length) content.appendChild(document.createElement('small')).append(references.join(' · '));
  toast.fail(content);
}
