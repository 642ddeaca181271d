const digits = '零一二三四五六七八九';

function numeral(number: number): string {
  const [tens, ones] = [Math.floor(number / 10), number % 10];
  return (tens > 1 ? digits[tens] : '') + (tens ? '十' : '') + (ones || !tens ? digits[ones] : '');
}

/** Within how many months something comes that is so many days away: 一月内. */
export const monthsWithinText = (days: number): string => `${numeral(Math.floor(days / 30) + 1)}月内`;
