import { act, type ReactNode } from 'react';
import { createRoot } from 'react-dom/client';
import { onTestFinished } from 'vitest';

Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });

/** Taps what says so, or is named so for those who don't see it. Of several it is the last: that of the dialog on top. */
export const tap = (name: string) =>
  act(async () =>
    [...document.querySelectorAll<HTMLElement>('a, button, label')]
      .findLast(each => each.textContent!.trim() === name || each.getAttribute('aria-label') === name)!
      .click(),
  );

/** Fills a field in, as people do. */
export const write = (field: Element, text: string) =>
  act(async () => {
    // React overlooks what is set on the element itself.
    Object.getOwnPropertyDescriptor(Object.getPrototypeOf(field), 'value')!.set!.call(field, text);
    field.dispatchEvent(new Event('input', { bubbles: true }));
  });

/** Waits until all dialogs and pickers that have been closed are gone. */
export async function popupsGone(): Promise<void> {
  do await act(() => new Promise(resolve => setTimeout(resolve, 20)));
  while (document.querySelector('[data-leaving]'));
}

/** Renders an element into a block that leaves with the test, and waits for what follows from it. */
export async function mount(first: ReactNode) {
  const host = document.body.appendChild(document.createElement('div'));
  const root = createRoot(host);
  const render = (element: ReactNode) => act(async () => root.render(element));
  const unmount = () => act(async () => root.unmount());
  onTestFinished(async () => {
    await unmount();
    host.remove();
  });
  await render(first);
  const find = (selector: string) => host.querySelector<HTMLElement>(selector);
  return {
    host,
    render,
    find,
    click: (selector: string) => act(async () => find(selector)!.click()),
    unmount,
  };
}

export type Mounted = Awaited<ReturnType<typeof mount>>;
