import type { ReactNode } from 'react';
import { createRoot } from 'react-dom/client';

const icons = {
  success: '<circle cx="12" cy="12" r="9"/><path d="M9 12l2 2l4 -4"/>',
  fail: '<circle cx="12" cy="12" r="9"/><path d="M12 8v4M12 16h.01"/>',
  loading: '<path d="M12 3a9 9 0 1 0 9 9"/>',
  offline:
    '<path d="M3 3l18 18M12 18h.01M9.2 15.2a4 4 0 0 1 5.6 0M6.3 12.3a8 8 0 0 1 3.4 -2.1M14.4 10.3a8 8 0 0 1 3.3 2"/>',
  info: '',
};

/**
 * `seconds` 0 leaves the toast until the next one or `hide`. With `mask` the page can't be used meanwhile: as long as
 * something loads, or is to follow.
 * Answers a function that hides this toast and no later one.
 */
type Show = (
  content: ReactNode | Node,
  seconds?: number,
  onClose?: (() => void) | null,
  mask?: boolean,
) => () => void;

let element: HTMLElement | undefined;
let timer: ReturnType<typeof setTimeout> | undefined;
let clear: (() => void) | undefined;
const waiting: (() => void)[] = [];

/** Draws a text, an element or React content into a block, and answers how to unmount it. */
function draw(content: ReactNode | Node, block: HTMLElement): (() => void) | undefined {
  if (typeof content === 'string' || content instanceof Node) {
    block.append(content);
    return undefined;
  }
  const root = createRoot(block.appendChild(document.createElement('div')));
  root.render(content);
  // React can't unmount a root while it renders.
  return () => queueMicrotask(() => root.unmount());
}

function hide(): void {
  clearTimeout(timer);
  element?.remove();
  clear?.();
  clear = undefined;
  element = undefined;
  for (const goOn of waiting.splice(0)) goOn();
}

/** Resolves once no toast shows: what can wait must not cover what people are reading. */
async function whenFree(): Promise<void> {
  while (element) await new Promise<void>(resolve => waiting.push(resolve));
}

/** One toast at a time. `onClose` runs when the time of its toast is up, even if another has taken its place. */
const show =
  (kind: keyof typeof icons): Show =>
  (content, seconds = 3, onClose, mask = !!onClose || kind === 'loading') => {
    hide();
    const current = document.createElement('div');
    current.className = `adm-toast-mask ${document.querySelector('.login') ? 'low' : ''}`;
    current.style.pointerEvents = mask ? 'auto' : 'none';
    current.setAttribute('role', 'status');
    const main = current.appendChild(document.createElement('div'));
    main.className = `adm-toast-main toast-${kind}`;
    if (icons[kind]) {
      main.innerHTML = `<div class="adm-toast-icon icon"><svg viewBox="0 0 24 24">${icons[kind]}</svg></div>`;
    }
    clear = draw(content, main);
    document.body.append(current);
    element = current;
    const hideThis = () => {
      if (element === current) hide();
    };
    if (seconds <= 0) return hideThis;
    const ends = setTimeout(() => {
      hideThis();
      onClose?.();
    }, seconds * 1000);
    timer = onClose ? undefined : ends;
    return hideThis;
  };

export const toast = {
  success: show('success'),
  fail: show('fail'),
  info: show('info'),
  loading: show('loading'),
  offline: show('offline'),
  show: show('info'),
  hide,
  whenFree,
};

/**
 * The toasts that a page hands to effects. `onClose` mostly leads to another page: it runs only if this one is on top.
 */
export function pageToasts(isOnTop: () => boolean) {
  const guarded =
    (showToast: Show): Show =>
    (content, seconds, onClose, mask) =>
      showToast(content, seconds, onClose && (() => isOnTop() && onClose()), mask);
  const fail = guarded(toast.fail);
  return {
    fail,
    success: guarded(toast.success),
    info: guarded(toast.info),
    loading: guarded(toast.loading),
    offline: guarded(toast.offline),
    show: guarded(toast.show),
    hide: toast.hide,
    /** Shows what a failure says, for a second; one that says nothing shows nothing. */
    error(failure: any, onClose?: (() => void) | null, mask?: boolean): void {
      const text = typeof failure === 'string' ? failure : failure?.errmsg;
      if (text) fail(text, 1, onClose, mask);
    },
  };
}

export type PageToasts = ReturnType<typeof pageToasts>;
