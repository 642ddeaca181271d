import type { IncomingMessage, ServerResponse } from 'node:http';
import { buffer } from 'node:stream/consumers';
import { setTimeout as sleep } from 'node:timers/promises';
import { gzipSync } from 'node:zlib';
import type { SentCode } from './controllers/account.ts';
import type { Upload } from './controllers/files.ts';
import { controllers } from './controllers/index.ts';
import { type SampleData, sampleData } from './data/index.ts';
import type { Person } from './data/people.ts';
import { toJson } from './json.ts';
import { Query, watched } from './reading.ts';

/** An answer with a status of its own: `throw new Refusal('库存不足')` is a 400 with that message. */
export class Refusal extends Error {
  constructor(
    message: string,
    readonly status = 400,
    readonly errcode = '',
  ) {
    super(message);
  }
}

/** Answers bytes instead of JSON. */
export class FileAnswer {
  constructor(
    readonly type: string,
    readonly bytes: Uint8Array | string,
  ) {}
}

export interface Call {
  /** What follows the action in the address: the 5 of "WorkOrder/Index/Get/5". */
  id: string;
  query: URLSearchParams;
  headers: IncomingMessage['headers'];
  body: any;
  /** The person who asks; a call without a sign-in ends here with a 401. */
  readonly user: Person;
  readonly token?: Token;
  data: SampleData;
  backend: Backend;
}

/**
 * Says what it knows by reading it: `asked(query, 'Key')`, `body.Title`. What comes in and is read by none is a
 * mistake, which fails the test that sent it. Rows are taken from a body with `entered(body, rows)`, which knows the
 * fields of their table.
 */
export type Handler = (call: Call) => unknown;

/** For what needs a token, be it an anonymous one. */
export function requireToken({ token }: Call): void {
  if (!token) throw new Refusal('请先登录', 401);
}

/** By controller path, then by method and action: `{ 'Tag/Index': { 'GET GetTagByTagClass': … } }`. */
export type Controllers = Record<string, Record<string, Handler>>;

export interface Token {
  text: string;
  /** Absent for an anonymous token. */
  user?: Person;
  refresh: string;
  expires: number;
}

interface Fault {
  match: string;
  times: number;
  delay?: number;
  status?: number;
  body?: unknown;
  /** Closes the connection without an answer. */
  drop?: boolean;
  /** Does what was asked for, but the answer gets lost on its way. */
  lose?: boolean;
  /** As when a browser sends a request again by itself: only the second answer arrives. */
  repeat?: boolean;
}

interface RequestRecord {
  method: string;
  /** Controller path, action and what follows: "WorkOrder/Index/Get/5". */
  path: string;
  query: URLSearchParams;
  /** Parsed JSON, a `FormData`, or any other text as it came. */
  body: any;
  headers: IncomingMessage['headers'];
}

async function readBody(request: IncomingMessage): Promise<unknown> {
  const bytes = await buffer(request);
  if (!bytes.length) return undefined;
  const type = request.headers['content-type'];
  if (type?.startsWith('multipart/')) {
    return new Response(new Uint8Array(bytes), { headers: { 'content-type': type } }).formData();
  }
  const text = bytes.toString();
  try {
    return JSON.parse(text);
  } catch {
    return text;
  }
}

async function readRequest(request: IncomingMessage): Promise<RequestRecord> {
  const { pathname, searchParams } = new URL(request.url!, 'http://backend');
  return {
    method: request.method!,
    path: decodeURIComponent(pathname).slice(1),
    query: searchParams,
    body: await readBody(request),
    headers: request.headers,
  };
}

/** Stands in for the server: the HTTP API over sample data that change as they are used. */
export class Backend {
  data = sampleData();
  tokens = new Map<string, Token>();
  /** By mobile number. */
  sentCodes = new Map<string, SentCode>();
  uploads = new Map<string, Upload>();
  /** The requests that came in, newest last, for tests to read. */
  requests: RequestRecord[] = [];
  /** What came in and no handler has read. Tests end with an error when there is any. */
  mistakes = new Set<string>();
  private faults: Fault[] = [];

  /** Disturbs the next answers to requests whose method and path contain `match`: "GET WorkOrder/Index". */
  disturb(match: string, fault: Omit<Fault, 'match' | 'times'> & { times?: number }): void {
    this.faults.push({ times: 1, ...fault, match });
  }

  calm(): void {
    this.faults = [];
  }

  /** The newest code that went to a mobile number. */
  codeSentTo(mobile: string): string | undefined {
    return this.sentCodes.get(mobile)?.code;
  }

  /** Lets every token run out, as if the phone had lain in a drawer overnight. */
  expireTokens(): void {
    for (const token of this.tokens.values()) token.expires = 0;
  }

  /** Goes by the clock of a time zone: what the samples tell of today is made anew for the day that it is there. */
  moveTo(timeZone: string): void {
    process.env.TZ = timeZone;
    this.data = sampleData();
    this.tokens.clear();
  }

  received(match: string): RequestRecord[] {
    return this.requests.filter(({ method, path }) => `${method} ${path}`.includes(match));
  }

  handle = async (request: IncomingMessage, response: ServerResponse): Promise<void> => {
    try {
      const received = await readRequest(request);
      this.requests.push(received);
      if (this.requests.length > 2000) this.requests.shift();

      const { delay, drop, lose, repeat, status, body } = this.takeFault(received) ?? {};
      if (delay) await sleep(delay);
      if (drop) {
        request.socket.destroy();
      } else if (status) {
        this.send(response, status, body ?? { errcode: '', errmsg: '服务暂时不可用' });
      } else {
        if (repeat) await this.route(received);
        const answer = await this.route(received);
        if (lose) throw new Refusal('网关超时', 504);
        this.send(response, answer === undefined ? 204 : 200, answer);
      }
    } catch (failure) {
      // Whoever has hung up waits for no answer.
      if (response.destroyed) return;
      if (!(failure instanceof Refusal)) console.error(failure);
      const { status, errcode, message } =
        failure instanceof Refusal ? failure : new Refusal(String(failure), 500);
      this.send(response, status, { errcode, errmsg: message });
    }
  };

  private send(response: ServerResponse, status: number, content: unknown): void {
    if (content instanceof FileAnswer) {
      response.writeHead(status, { 'content-type': content.type }).end(content.bytes);
    } else if (status === 204) {
      response.writeHead(status).end();
    } else {
      const text = toJson(content, this.data);
      const type = { 'content-type': 'application/json; charset=utf-8' };
      // Forms come with their whole template, which shrinks to a twentieth.
      if (text.length > 1000 && /\bgzip\b/.test(String(response.req.headers['accept-encoding']))) {
        response.writeHead(status, { ...type, 'content-encoding': 'gzip' }).end(gzipSync(text));
      } else {
        response.writeHead(status, type).end(text);
      }
    }
  }

  private takeFault({ method, path }: RequestRecord): Fault | undefined {
    const fault = this.faults.find(({ match, times }) => times > 0 && `${method} ${path}`.includes(match));
    if (fault) fault.times--;
    return fault;
  }

  private async route({ method, path, query, body, headers }: RequestRecord): Promise<unknown> {
    const [area, controller, action = '', ...rest] = path.split('/');
    const handler = controllers[`${area}/${controller}`]?.[`${method} ${action}`];
    if (!handler) throw new Refusal(`没有这个接口：${method} ${path}`, 404);
    const header = headers.authorization;
    const token = header ? this.tokens.get(header) : undefined;
    if (header && (!token || token.expires < Date.now())) throw new Refusal('会话已过期', 401);
    const unread = new Set<string>();
    const asked = new Query(String(query), unread);
    // Goes with whatever a form asks for, and says nothing to the controllers.
    asked.get('ignoreNetError');
    const answer = await handler({
      id: rest.join('/'),
      query: asked,
      headers,
      body: watched(body, unread),
      token,
      data: this.data,
      backend: this,
      get user() {
        if (!token?.user) throw new Refusal('请先登录', 401);
        return token.user;
      },
    });
    // The work is done by now: a refusal would only have it done again.
    if (unread.size) {
      const mistake = `${method} ${area}/${controller}/${action} 不认识：${[...unread].join('、')}`;
      this.mistakes.add(mistake);
      console.error(`${mistake}\n  处理它的函数要读取这些字段，见 dev/backend/controllers/`);
    }
    return answer;
  }
}
