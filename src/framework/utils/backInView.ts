/** Milliseconds. Nobody needs longer to look something up in another app. */
const aWhile = 60_000;

/** Calls `renew` whenever the app comes back into view after a while. Answers how to end that. */
export function onBackInView(renew: () => void): () => void {
  let leftAt: number | undefined;
  const look = () => {
    if (document.hidden) leftAt = Date.now();
    else if (leftAt && Date.now() - leftAt > aWhile) renew();
  };
  document.addEventListener('visibilitychange', look);
  return () => document.removeEventListener('visibilitychange', look);
}
