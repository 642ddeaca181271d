/** Makes a line in which no more than `most` tasks run at a time, in the order in which they came. */
export function makeLine(most = 1) {
  let running = 0;
  const waiting: (() => void)[] = [];
  return async <R>(task: () => R | Promise<R>): Promise<R> => {
    if (running < most) running++;
    else await new Promise<void>(go => waiting.push(go));
    try {
      return await task();
    } finally {
      const next = waiting.shift();
      if (next) next();
      else running--;
    }
  };
}
