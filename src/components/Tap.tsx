import type { ComponentProps, KeyboardEvent } from 'react';

const keys = ['Enter', ' '];

function tapByKey(event: KeyboardEvent<HTMLElement>): void {
  // Keys pressed in something that stands inside are for that.
  if (event.target !== event.currentTarget || !keys.includes(event.key)) return;
  event.preventDefault();
  event.currentTarget.click();
}

/**
 * Whatever is tapped without looking like a button: a row, a card, a link without an address. Keyboard and screen
 * reader reach it as a button. Without `onClick` it only shows what stands in it.
 */
export const Tap = (props: ComponentProps<'a'>) => (
  <a {...(props.onClick && { role: 'button', tabIndex: 0, onKeyDown: tapByKey })} {...props} />
);
