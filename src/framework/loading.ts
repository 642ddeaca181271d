import type { Action, Effect } from './models';
import { toast } from './toast';
import { quiet } from './utils/quiet';

interface LoadingOptions {
  /** Stands beneath the message of a failure, for those who help: the effect's name, as a rule. */
  message?: string;
  /**
   * The effect loads what the page shows: when it fails, the page says so and offers to run it again. What the page
   * itself needs of the answer goes to the action's `callback`: a promise would only tell of the first attempt.
   */
  isPage?: boolean;
}

/** What `PageBase` shows in place of a page that could not be loaded. */
export interface FailedLoad {
  errmsg?: string;
  action: Action;
}

/** What a failure says to the user. The platform's own errors speak to developers only. */
export const failureText = (failure: any): string =>
  failure?.errmsg ?? (typeof failure === 'string' ? failure : '操作没有完成，请稍后再试');

/**
 * Tells the user what went wrong; the page can be used meanwhile. What only helps those who look into it stands small
 * beneath: `reference`, an effect's name as a rule, and what the failure has of its own.
 */
export function toastError(failure: any, reference = ''): void {
  if (failure instanceof Error) console.error(failure);
  const references = [reference, failure?.reference].filter(Boolean);
  const content = document.createDocumentFragment();
  content.append(failureText(failure));
  if (references.length) content.appendChild(document.createElement('small')).append(references.join(' · '));
  toast.fail(content);
}

/**
 * Shows the model's loading layer for as long as the effect runs, and its failure.
 * Whoever awaits the effect still learns of the failure; for all others it is settled.
 */
export function loading<E extends Effect>(effect: E, { message, isPage = false }: LoadingOptions = {}): E {
  const load = async (action: Action, tools: Parameters<E>[1]): Promise<unknown> => {
    const { put } = tools;
    let failed: FailedLoad | undefined;
    put({ type: 'showLoading', data: isPage ? { failed } : undefined });
    try {
      return await effect(action, tools);
    } catch (failure) {
      if (isPage) failed = { errmsg: (failure as { errmsg?: string })?.errmsg, action };
      // The former person's failures are nothing to whoever signs in next.
      void tools.call(toastError, failure, message);
      throw failure;
    } finally {
      put({ type: 'hideLoading', data: isPage ? { failed } : undefined });
    }
  };
  return ((action, tools) => quiet(load(action, tools))) as E;
}
