/* Numbers as texts: as people type them, and as the server reads them. */

/** A typed or pasted number in plain digits: "１２。５" is 12.5, "1,200" 1200. A text that is no number stays as it is. */
export function plainNumber(text: string): string {
  const typed = text.normalize('NFKC').trim().replace('。', '.').replace('−', '-');
  return /^-?\d{1,3}(,\d{3})+(\.\d*)?$/.test(typed) ? typed.replace(/,/g, '') : typed;
}

export const isPlainNumber = (text: string): boolean => /^\d+(\.\d+)?$/.test(text);

/** Also one below zero, or with nothing on one side of its point. */
export const isAnyNumber = (text: string): boolean => /^-?(\d+\.?\d*|\.\d+)$/.test(text);

/**
 * A number in its shortest form: 007 is 7, ".5" 0.5 and "2." still 2. However long it is, no digit is lost. A text that
 * is no number stays as it is.
 */
export function shortNumber(text: string): string {
  if (!isAnyNumber(text)) return text;
  const [, sign, whole, fraction] = /^(-?)0*(\d*)\.?(\d*?)0*$/.exec(text)!;
  return sign + (whole || '0') + (fraction && `.${fraction}`);
}

/** Phone numbers that the phone fills in, or that are copied from a contact, come with blanks and the code of the country. */
export const digitsOf = (text: string): string => text.normalize('NFKC').replace(/^\s*\+86|\D/g, '');
