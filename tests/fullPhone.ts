import { onTestFinished } from 'vitest';

/** Until the test ends the phone has no room for anything that is to outlast this run. */
export function fillPhone(): void {
  const roomy = localStorage;
  const refuse = () => {
    throw new DOMException('The quota has been exceeded.', 'QuotaExceededError');
  };
  const change = (value: Storage) => Object.defineProperty(globalThis, 'localStorage', { value });
  change(new Proxy(roomy, { get: (_, name) => (name === 'setItem' ? refuse : Reflect.get(roomy, name)) }));
  onTestFinished(() => void change(roomy));
}
