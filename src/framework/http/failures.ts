/** Why a request has failed. What the server refuses with status 400 is thrown as it says it, as a `ServerError`. */
export class RequestFailure {
  /** The address without its query, which may hold a password or a code. */
  declare input?: string;
  declare options?: object;
  /** What the server called it, for those who look into it. */
  declare reference?: string;
  /** The platform's error, when no answer came. */
  declare err?: unknown;
  /** Why no token could be had, when nothing was sent. */
  declare error?: unknown;
  /** The server's own words, in events about an answer with status 400. */
  declare data?: ServerError;

  constructor(
    readonly status: number,
    readonly errmsg: string,
    details?: Partial<RequestFailure>,
  ) {
    Object.assign(this, details);
  }
}

/** Tells developers what the user's message leaves out. What the server itself refused says all there. */
export function logFailure(failure: unknown): void {
  if (failure instanceof Error) console.error(failure);
  else if (failure instanceof RequestFailure) {
    const { status, input, errmsg, err } = failure;
    // What fails before it is sent has no address.
    console.error([input, status, errmsg].filter(Boolean).join(' '), err ?? '');
  }
}

/** What came isn't what was asked for. */
export const unreadable = '服务器返回的内容无法识别，请检查网络后重试。';

/** What an error of the platform says to people, where they can do something about it. */
export const adviceOf = (failure: unknown): string | undefined =>
  (failure as Error | undefined)?.name === 'QuotaExceededError' ? '手机存储空间已满' : undefined;

/** There is no such record: an old notice can lead to one that is gone. */
export const gone = new RequestFailure(204, '记录已不存在');

/** The body of an answer with status 400, as the server sent it. */
export interface ServerError {
  errcode?: string;
  errmsg: string;
  /** Only when the server gave no message. */
  reference?: string;
  [field: string]: unknown;
}

export const errorCode = (failure: any): string => String(failure?.errcode ?? '').toLowerCase();

const silent = new Set([404, 408, 500, 502, 503, 504]);

/**
 * Whether a request may have done its work all the same: it went out, and what came back doesn't say what became of it.
 * A server can fail after it has stored the record.
 */
export const mayHaveArrived = (failure: unknown): boolean =>
  failure instanceof RequestFailure && (failure.status === 200 || silent.has(failure.status));

/** Whether the server itself said no, rather than being out of reach, busy or broken. */
export function isRefusal(failure: unknown): boolean {
  if (failure instanceof RequestFailure) return failure === gone || [401, 403].includes(failure.status);
  return !(failure instanceof Error);
}

/**
 * For a query right before a request: when it fails, the request was never sent. So nothing can have arrived, and what
 * the server refuses here says nothing of the request (`isUnsent`).
 */
export async function askFirst<R>(question: Promise<R>): Promise<R> {
  try {
    return await question;
  } catch (failure) {
    if (!mayHaveArrived(failure)) {
      // Whatever finds a record gone throws the same object.
      if (failure !== gone) Object.assign(failure as object, { isUnsent: true });
      throw failure;
    }
    const { errmsg, input, err } = failure as RequestFailure;
    throw new RequestFailure(0, errmsg, { input, err });
  }
}

/** Whether the server refused it before it was sent. */
export const isUnsent = (failure: unknown): boolean =>
  !!(failure as { isUnsent?: boolean } | undefined)?.isUnsent;

const notTaken = '服务器没有接受，请稍后再试';

/** Some actions refuse with status 200, and answer `false` or a text in `ErrorMsg`. */
export function requireTaken(answer: unknown): void {
  const { ErrorMsg } = (answer ?? {}) as { ErrorMsg?: string };
  if (answer === false || ErrorMsg) throw { errmsg: ErrorMsg || notTaken };
}

/** For actions that also refuse with an empty answer. */
export function requireDone(answer: unknown): void {
  requireTaken(answer);
  if (!answer) throw { errmsg: notTaken };
}
