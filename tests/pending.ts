/** A promise that the test settles. */
export function pending<T = void>() {
  let resolve!: (value: T) => void;
  let reject!: (failure: unknown) => void;
  const promise = new Promise<T>((...both) => {
    [resolve, reject] = both;
  });
  return { promise, resolve, reject };
}

/** Lets everything happen that waits for nothing else. */
export const settle = () => new Promise<void>(resolve => setTimeout(resolve));
