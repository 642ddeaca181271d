/** What the keypad and the clipboard give, as a number that the server can read. */
export function asNumber(text: string): string {
  const [whole, ...rest] = text
    .normalize('NFKC')
    .replace('。', '.')
    .replace(/[^\d.]/g, '')
    .split('.');
  return rest.length ? `${whole}.${rest.join('')}` : whole;
}

/** The same number as plain digits, when it is one: "１２。５" is 12.5, "1,200" 1200. Any other text stays as it is. */
export function plainNumber(text: string): string {
  const typed = text.normalize('NFKC').trim().replace('。', '.');
  return /^\d{1,3}(,\d{3})+(\.\d*)?$/.test(typed) ? typed.replaceAll(',', '') : typed;
}

export const isPlainNumber = (text: string): boolean => /^\d+(\.\d+)?$/.test(text);
