import { config } from '../config';
import { eventBus } from '../utils/eventBus';
import { RequestFailure, type ServerError, unreadable } from './failures';
import { withoutNulls } from './withoutNulls';

export interface HttpRequest {
  url: string;
  init: RequestInit & { headers: Headers };
}

export interface SendOptions {
  /** Milliseconds to wait for an answer. */
  timeout?: number;
  disableTimeout?: boolean;
}

export const defaultHeaders = {
  Accept: 'application/json, text/plain, */*',
  'Content-Type': 'application/json; charset=utf-8',
};

const patience = 90_000;
const patienceByNetwork: Record<string, number> = { '2g': 18_000, '3g': 12_000 };
const { timeout: configured = patience, disableTimeout: isPatient = false } = config.client.http ?? {};
let currentTimeout = configured;

const { connection } = navigator as { connection?: { effectiveType?: string; onchange: unknown } };
if (connection) {
  connection.onchange = () => {
    currentTimeout = patienceByNetwork[connection.effectiveType ?? ''] ?? patience;
  };
}

const messages: Record<number, string> = {
  401: '会话超时，请重新登录。',
  403: '无权限。',
  404: '网络不稳定，请稍后再试。',
};

function parse(text: string): any {
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
}

async function readAnswer(response: Response, isHead: boolean): Promise<unknown> {
  const { ok, status, statusText } = response;
  const type = response.headers.get('Content-Type')?.toLowerCase() ?? '';
  if (ok) {
    if (status === 204) return undefined;
    // A page instead of data comes from whatever stands between the phone and the server.
    if (type.includes('text/html')) throw new RequestFailure(status, unreadable);
    if (!type.includes('json') || isHead) return response;
    const answer = parse(await response.text());
    if (answer === undefined) throw new RequestFailure(status, unreadable);
    return withoutNulls(answer);
  }
  const errmsg = messages[status] ?? '远程服务异常,请稍后重试';
  const reference = messages[status] ? undefined : `服务状态：${statusText || status}`;
  const body = status === 400 ? parse(await response.text()) : undefined;
  if (!body) throw new RequestFailure(status, errmsg, { reference });
  const data: ServerError = typeof body === 'object' ? body : { errmsg: String(body) };
  if (!data.errmsg) Object.assign(data, { errmsg, reference });
  throw new RequestFailure(status, data.errmsg, { data });
}

/**
 * Sends one request and reads its answer. Every failure is told as the event "networkError" and ends
 * as a `RequestFailure`, or as what the server said with status 400.
 */
export async function fetchWithTimeout({ url, init }: HttpRequest, options: SendOptions = {}): Promise<any> {
  // The slower the network, the longer a picture is on its way.
  const isUpload = init.body instanceof FormData;
  const { timeout = isUpload ? Math.max(patience, currentTimeout) : currentTimeout } = options;
  const { disableTimeout = isPatient } = options;
  const controller = new AbortController();
  let isLate = false;
  let timer: ReturnType<typeof setTimeout> | undefined;
  const waitAtMost = (time: number) => {
    clearTimeout(timer);
    if (disableTimeout) return;
    timer = setTimeout(() => {
      isLate = true;
      controller.abort();
    }, time);
  };

  try {
    if (navigator.onLine === false) throw new RequestFailure(-1, '网络无法连接，请检查网络连接是否正常。');
    if (init.signal?.aborted) controller.abort();
    init.signal?.addEventListener('abort', () => controller.abort());
    waitAtMost(timeout);
    const response = await fetch(url, { ...init, signal: controller.signal });
    // The body of a long list may take its time on a slow network, but not for ever.
    waitAtMost(patience);
    return await readAnswer(response, init.method === 'HEAD');
  } catch (cause) {
    const failure =
      cause instanceof RequestFailure
        ? cause
        : isLate
          ? new RequestFailure(408, '服务器繁忙，请稍后重试。')
          : new RequestFailure(404, messages[404], { err: cause });
    Object.assign(failure, { input: url.split('?')[0], options });
    eventBus.emit('networkError', failure);
    throw failure.data ?? failure;
  } finally {
    clearTimeout(timer);
  }
}
