/** What the keypad and the clipboard give, as a number that the server can read. */
export function asNumber(text: string): string {
  const [whole, ...rest] = text
    .normalize('NFKC')
    .replace('。', '.')
    .replace(/[^\d.]/g, '')
    .split('.');
  return rest.length ? `${whole}.${rest.join('')}` : whole;
}
