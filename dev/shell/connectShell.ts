export type ShellKind = 'ios' | 'android';

export interface ShellCall {
  action: string;
  data?: any;
  options: Record<string, unknown>;
}

/** What the shell makes of a call: it succeeds or refuses, saying something, or never answers. */
export type Answer = { succeed: unknown } | { refuse: unknown } | 'silent';

declare global {
  interface Window {
    /** The shell's own calls of the client: `shellCalls('openJpush', notice)`. */
    shellCalls: (hook: string, data?: unknown) => void;
    askShell: (call: ShellCall) => Promise<Answer>;
  }
}

/**
 * Makes the page believe that it runs in a native shell; `askShell` then decides on the answers.
 * Tests send this function to the page as text: it must not use anything from outside.
 */
export function connectShell(kind: ShellKind): void {
  const page = window as any;
  if (page !== page.top) return;
  const agents = {
    ios: 'Mozilla/5.0 (iPhone; CPU iPhone OS 17_5 like Mac OS X) AppleWebKit/605.1.15 (KHTML, like Gecko) Mobile/15E148',
    android: 'Mozilla/5.0 (Linux; Android 14; wv) AppleWebKit/537.36 (KHTML, like Gecko) Chrome/120.0 Mobile',
  };
  Object.defineProperty(navigator, 'userAgent', { value: agents[kind] });

  /** The shell gets a copy, and older browsers have no `structuredClone`. */
  const copyOf = (message: unknown) => JSON.parse(JSON.stringify(message));

  const handle = async (request: any, tell: (way: 'resolve' | 'reject', said: unknown) => void) => {
    const { action, data, options } = request;
    const answer = await page.askShell({ action, data, options });
    if (answer === 'silent') return;
    if ('refuse' in answer) tell('reject', answer.refuse);
    else tell('resolve', answer.succeed);
  };

  if (kind === 'ios') {
    const postMessage = (message: unknown) => {
      const request = copyOf(message);
      void handle(request, (way, said) => page[request[way]]?.(said));
    };
    page.webkit = { messageHandlers: { bridgeMessage: { postMessage } } };
    page.shellCalls = (hook: string, data: unknown) => page[hook]?.(data);
    return;
  }

  const handlers: Record<string, (data: unknown) => void> = {};
  const { name = 'nativeBridge', readyEvent = 'nativeBridgeReady' } = page.client?.androidBridge ?? {};
  page.shellCalls = (hook: string, data: unknown) => handlers[hook]?.(data);
  page[name] = {
    init() {},
    registerHandler(hook: string, handler: (data: unknown) => void) {
      handlers[hook] = handler;
    },
    callHandler(_: 'bridgeMessage', message: unknown) {
      const request = copyOf(message);
      void handle(request, (way, said) => {
        const callbackData = typeof said === 'string' && way === 'resolve' ? said : JSON.stringify(said);
        const handler = way === 'resolve' ? 'bridgeSuccessCallback' : 'bridgeFailCallback';
        handlers[handler](JSON.stringify({ [way]: request[way], callbackData }));
      });
    },
  };
  document.dispatchEvent(new Event(readyEvent));
}
