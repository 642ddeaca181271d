/** Keeps what people can do without. Answers whether the phone had room for it. */
export function keepIfRoom(storage: Storage, key: string, value: string): boolean {
  try {
    storage.setItem(key, value);
    return true;
  } catch {
    return false;
  }
}
