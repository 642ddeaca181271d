/** The parameters of a request by name; callers don't agree on the case. */
export class Query extends URLSearchParams {
  constructor(
    text: string,
    private readonly unread: Set<string>,
  ) {
    super(text);
    for (const name of this.keys()) unread.add(name);
  }

  override get(wanted: string): string | null {
    const name = [...this.keys()].find(key => key.toLowerCase() === wanted.toLowerCase());
    if (name === undefined) return null;
    this.unread.delete(name);
    return super.get(name);
  }
}

const isRecord = (value: unknown): value is Record<string, unknown> =>
  Object.getPrototypeOf(value ?? '') === Object.prototype;

/** A body that notes which of its fields nobody has read by name: "Order.ParkID", "Lines.Count". */
export function watched(value: unknown, unread: Set<string>, path = ''): unknown {
  if (value instanceof FormData) return watched(Object.fromEntries(value), unread);
  if (Array.isArray(value)) return value.map(item => watched(item, unread, path));
  if (!isRecord(value)) return value;
  for (const name of Object.keys(value)) unread.add(path + name);
  const read = new Map<string | symbol, unknown>();
  return new Proxy(value, {
    get(_, name) {
      if (typeof name === 'symbol' || !Object.hasOwn(value, name)) return value[name as string];
      if (!read.has(name)) {
        unread.delete(path + name);
        read.set(name, watched(value[name], unread, `${path}${name}.`));
      }
      return read.get(name);
    },
    // Whoever takes the whole has looked at nothing.
    ownKeys() {
      unread.add(`${path}*`);
      return Reflect.ownKeys(value);
    },
  });
}
