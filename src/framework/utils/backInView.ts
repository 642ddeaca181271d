/** Milliseconds. Nobody needs longer to look something up in another app. */
const aWhile = 60_000;

/**
 * Calls `renew` whenever the app comes back into view after a while, or once it has a network then: a phone that has
 * just been woken looks for one first. Answers how to end that.
 */
export function onBackInView(renew: () => void, least = aWhile): () => void {
  let leftAt: number | undefined;
  const look = () => {
    if (document.hidden) leftAt = Date.now();
    else if (leftAt && Date.now() - leftAt > least) {
      if (navigator.onLine) renew();
      else window.addEventListener('online', renew, { once: true });
    }
  };
  document.addEventListener('visibilitychange', look);
  return () => {
    document.removeEventListener('visibilitychange', look);
    window.removeEventListener('online', renew);
  };
}
