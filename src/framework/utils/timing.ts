export const sleep = (milliseconds = 2000): Promise<void> =>
  new Promise(resolve => setTimeout(resolve, milliseconds));

/** Runs once for a burst of calls: after its end with the last call's arguments, or with `leading` at its start. */
export function debounce<A extends unknown[]>(
  run: (...args: A) => unknown,
  wait = 600,
  leading = false,
): (...args: A) => void {
  let timer: ReturnType<typeof setTimeout> | undefined;
  return function (this: unknown, ...args: A) {
    if (leading && timer === undefined) run.apply(this, args);
    clearTimeout(timer);
    timer = setTimeout(() => {
      timer = undefined;
      if (!leading) run.apply(this, args);
    }, wait);
  };
}
