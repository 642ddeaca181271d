const figures = '零壹贰叁肆伍陆柒捌玖';
/** What the places of an amount are called, from the last one on. */
const places = '分角元拾佰仟万拾佰仟亿拾佰仟万';

/** The amount in hundredths, its half a hundredth rounded up; `undefined` for what is no amount. */
function hundredths(amount: unknown): bigint | undefined {
  // A product may be so small that it is written with an exponent.
  const text = String(amount ?? '').replace(/^.*e-\d+$/, '0');
  const found = /^\s*[+-]?(\d*)(?:\.(\d*))?\s*$/.exec(text);
  const [whole = '', fraction = ''] = found?.slice(1) ?? [];
  if (!whole && !fraction) return undefined;
  const roundsUp = fraction.charAt(2) >= '5';
  return BigInt(whole + fraction.slice(0, 2).padEnd(2, '0')) + (roundsUp ? 1n : 0n);
}

/** An amount in the capital figures of cheques: 10.05 is 壹拾元零伍分. What is no amount gives an empty text. */
export function toChineseAmount(amount: unknown): string {
  if (Math.abs(Number(amount)) >= 1e13) return '溢出';
  const units = hundredths(amount);
  if (units === undefined) return '';
  if (units === 0n) return '零元整';
  const digits = String(units);
  if (digits.length > places.length) return '溢出';
  let text = '';
  let zeros = 0;
  for (let index = 0; index < digits.length; index++) {
    const digit = Number(digits[index]);
    const place = places[digits.length - 1 - index];
    if (digit) {
      text += (zeros ? figures[0] : '') + figures[digit] + place;
      zeros = 0;
    } else {
      if ('元亿'.includes(place) || (place === '万' && zeros < 3)) text += place;
      zeros++;
    }
  }
  return digits.endsWith('0') ? `${text}整` : text;
}
