import type { ComponentProps, KeyboardEvent } from 'react';

const keys = ['Enter', ' '];

/** Enter and the space bar do what a tap does, on what is a button or switch by its role only. */
export function tapByKey(event: KeyboardEvent): void {
  const target = event.target as HTMLElement;
  if (event.defaultPrevented || !keys.includes(event.key) || !target.matches('[role]:not(button, input)'))
    return;
  event.preventDefault();
  target.click();
}

/** The props that let the keyboard reach an element which takes taps and can't be a `<button>`. */
export const byKey = { role: 'button', tabIndex: 0, onKeyDown: tapByKey } as const;

/**
 * Whatever is tapped without looking like a button: a row, a card, a link without an address. Keyboard and screen
 * reader reach it as a button. Without `onClick` it only shows what stands in it.
 */
export const Tap = (props: ComponentProps<'a'>) => <a {...(props.onClick && byKey)} {...props} />;
