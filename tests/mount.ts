import { act, type ReactNode } from 'react';
import { createRoot } from 'react-dom/client';

Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });

/** Renders an element into a block of its own and waits for what follows from it. */
export async function mount(first: ReactNode) {
  const host = document.createElement('div');
  const root = createRoot(host);
  const render = (element: ReactNode) => act(async () => root.render(element));
  await render(first);
  const find = (selector: string) => host.querySelector<HTMLElement>(selector);
  return {
    host,
    render,
    find,
    click: (selector: string) => act(async () => find(selector)!.click()),
    unmount: () => act(async () => root.unmount()),
  };
}
