import type { IncomingMessage, ServerResponse } from 'node:http';
import { setTimeout as sleep } from 'node:timers/promises';
import { controllers } from './controllers/index.ts';
import { type SampleData, sampleData } from './data/index.ts';
import type { Person } from './data/people.ts';

/** An answer with a status of its own: `throw new Refusal('库存不足')` is a 400 with that message. */
export class Refusal extends Error {
  constructor(
    message: string,
    readonly errcode = '',
    readonly status = 400,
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
  /** A parsed JSON body. */
  body: any;
  form: FormData;
  /** The person who asks; a call without a sign-in ends here with a 401. */
  readonly user: Person;
  readonly token?: Token;
  data: SampleData;
  backend: Backend;
}

export type Handler = (call: Call) => unknown;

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
}

export interface RequestRecord {
  method: string;
  /** Controller path, action and what follows: "WorkOrder/Index/Get/5". */
  path: string;
  query: URLSearchParams;
  body: any;
  headers: IncomingMessage['headers'];
}

async function readBody(request: IncomingMessage): Promise<Buffer> {
  const parts: Buffer[] = [];
  for await (const part of request) parts.push(part as Buffer);
  return Buffer.concat(parts);
}

/** Stands in for the server: the HTTP API over sample data that change as they are used. */
export class Backend {
  data = sampleData();
  tokens = new Map<string, Token>();
  /** The requests that came in, newest last, for tests to read. */
  requests: RequestRecord[] = [];
  private faults: Fault[] = [];

  /** Disturbs the next answers to requests whose method and path contain `match`: "GET WorkOrder/Index". */
  disturb(match: string, fault: Omit<Fault, 'match' | 'times'> & { times?: number }): void {
    this.faults.push({ times: 1, ...fault, match });
  }

  calm(): void {
    this.faults = [];
  }

  received(match: string): RequestRecord[] {
    return this.requests.filter(({ method, path }) => `${method} ${path}`.includes(match));
  }

  handle = async (request: IncomingMessage, response: ServerResponse): Promise<void> => {
    const url = new URL(request.url ?? '/', 'http://backend');
    const path = decodeURIComponent(url.pathname).replace(/^\//, '');
    const method = request.method ?? 'GET';
    const bytes = await readBody(request);
    const isForm = request.headers['content-type']?.startsWith('multipart/');
    const form = isForm
      ? await new Response(new Uint8Array(bytes), {
          headers: { 'content-type': request.headers['content-type']! },
        }).formData()
      : new FormData();
    let body: any;
    try {
      body = isForm || bytes.length === 0 ? undefined : JSON.parse(bytes.toString());
    } catch {
      body = bytes.toString();
    }
    this.requests.push({
      method,
      path,
      query: url.searchParams,
      body: isForm ? form : body,
      headers: request.headers,
    });
    if (this.requests.length > 2000) this.requests.shift();

    const fault = this.faults.find(({ match, times }) => times > 0 && `${method} ${path}`.includes(match));
    if (fault) {
      fault.times--;
      if (fault.delay) await sleep(fault.delay);
      if (fault.drop) {
        request.socket.destroy();
        return;
      }
      if (fault.status) {
        this.answer(response, fault.status, fault.body ?? { errcode: '', errmsg: '服务暂时不可用' });
        return;
      }
    }
    try {
      const answer = await this.route(
        method,
        path,
        url.searchParams,
        body,
        form,
        request.headers.authorization,
      );
      this.answer(response, answer === undefined ? 204 : 200, answer);
    } catch (failure) {
      if (!(failure instanceof Refusal)) console.error(failure);
      const { status, errcode, message } =
        failure instanceof Refusal ? failure : { status: 500, errcode: '', message: String(failure) };
      this.answer(response, status, { errcode, errmsg: message });
    }
  };

  private route(
    method: string,
    path: string,
    query: URLSearchParams,
    body: any,
    form: FormData,
    header?: string,
  ): unknown {
    const [area, controller, action = '', ...rest] = path.split('/');
    const handler = controllers[`${area}/${controller}`]?.[`${method} ${action}`];
    if (!handler) throw new Refusal(`没有这个接口：${method} ${path}`, '', 404);
    const token = header ? this.tokens.get(header) : undefined;
    if (header && (!token || token.expires < Date.now())) throw new Refusal('会话已过期', '', 401);
    return handler({
      id: rest.join('/'),
      query,
      body,
      form,
      token,
      data: this.data,
      backend: this,
      get user() {
        if (!token?.user) throw new Refusal('请先登录', '', 401);
        return token.user;
      },
    });
  }

  private answer(response: ServerResponse, status: number, content: unknown): void {
    if (response.destroyed) return;
    if (content instanceof FileAnswer) {
      response.writeHead(status, { 'content-type': content.type }).end(content.bytes);
    } else if (status === 204) {
      response.writeHead(status).end();
    } else {
      response
        .writeHead(status, { 'content-type': 'application/json; charset=utf-8' })
        .end(JSON.stringify(content));
    }
  }
}
