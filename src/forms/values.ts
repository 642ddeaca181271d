import { parseDate } from '@/framework/utils/dates';

/** An amount without the errors of binary fractions: `units` of a tenth, a hundredth … */
interface Decimal {
  units: bigint;
  places: number;
}

/** The number that a value begins with. Anything else counts as 0. */
function readDecimal(value: unknown): Decimal {
  const [, sign, whole, fraction = '', power = '0'] =
    /^\s*([+-]?)(\d*)(?:\.(\d*))?(?:e([+-]?\d{1,2}))?/i.exec(String(value ?? ''))!;
  const units = BigInt(`${whole}${fraction}` || 0);
  return scale({ units: sign === '-' ? -units : units, places: fraction.length - Number(power) });
}

function scale({ units, places }: Decimal, to = Math.max(0, places)): Decimal {
  return { units: units * 10n ** BigInt(to - places), places: to };
}

const toNumber = ({ units, places }: Decimal): number => Number(`${units}e-${places}`);

export function sumOf(values: readonly unknown[]): number {
  const numbers = values.map(readDecimal);
  const places = Math.max(0, ...numbers.map(number => number.places));
  return toNumber({ units: numbers.reduce((sum, number) => sum + scale(number, places).units, 0n), places });
}

export function productOf(values: readonly unknown[]): number {
  const numbers = values.map(readDecimal);
  return toNumber(
    numbers.reduce(
      (product, { units, places }) => ({ units: product.units * units, places: product.places + places }),
      { units: 1n, places: 0 },
    ),
  );
}

/** The number that a value begins with, 0 for an empty one, else `NaN`. */
export const leadingNumber = (value: unknown): number => Number.parseFloat(String(value || 0));

/** Reads what forms store: days and times with "-" or "/", bare times as of today, and instants of a named zone. */
export function parseFormDate(value: unknown): Date | undefined {
  const text = String(value ?? '').trim();
  const time = /^(\d{1,2}):(\d{2})(?::(\d{2}))?$/.exec(text);
  const date = time
    ? new Date(new Date().setHours(Number(time[1]), Number(time[2]), Number(time[3] ?? 0), 0))
    : /T.*(Z|[+-]\d{2}:?\d{2})$/.test(text)
      ? new Date(text)
      : parseDate(text);
  return date && !Number.isNaN(date.getTime()) ? date : undefined;
}
