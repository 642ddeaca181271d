/** A typed or pasted number in plain digits: "１２。５" is 12.5, "1,200" 1200. A text that is no number stays as it is. */
export function plainNumber(text: string): string {
  const typed = text.normalize('NFKC').trim().replace('。', '.');
  return /^\d{1,3}(,\d{3})+(\.\d*)?$/.test(typed) ? typed.replaceAll(',', '') : typed;
}

export const isPlainNumber = (text: string): boolean => /^\d+(\.\d+)?$/.test(text);
