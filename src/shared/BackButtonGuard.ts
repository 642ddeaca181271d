// No page uses this.

let guard: { owner: unknown; onBack: () => void } | undefined;

function release(): void {
  if (guard) window.removeEventListener('popstate', guard.onBack);
  guard = undefined;
}

const nextTurn = () => new Promise(resolve => setTimeout(resolve));

/** Catches the next "back" before the page is left. One guard at a time. */
export const BackButtonGuard = {
  popstateListener(callback: () => void, owner?: unknown): void {
    if (guard) return;
    const onBack = () => {
      release();
      callback();
    };
    guard = { owner, onBack };
    window.history.pushState(null, '', window.location.href);
    window.addEventListener('popstate', onBack);
  },

  /** Takes the guard away, if it is this owner's; without an owner, anyone's. */
  async removePopstateListener(owner?: unknown): Promise<void> {
    await nextTurn();
    if (!guard || (owner && guard.owner !== owner)) return;
    release();
    window.history.back();
    await nextTurn();
  },
};
