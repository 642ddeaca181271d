import type { BridgeRequest } from '@/framework/bridge';

/**
 * Puts a unit test into a native shell, which answers everything with "resolve" or with "reject", or not at all.
 * Gives the list of what it is asked.
 */
export function fakeShell(way?: 'resolve' | 'reject', said?: unknown): [action: string, data: unknown][] {
  const asked: [string, unknown][] = [];
  const postMessage = (request: BridgeRequest) => {
    asked.push([request.action, request.data]);
    if (way) (globalThis as any)[request[way]](said);
  };
  window.webkit = { messageHandlers: { bridgeMessage: { postMessage } } };
  return asked;
}
