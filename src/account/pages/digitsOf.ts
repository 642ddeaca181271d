/** Numbers that the phone fills in, or that are copied from a contact, come with blanks and the code of the country. */
export const digitsOf = (text: string): string => text.replace(/^\s*\+86|\D/g, '');
