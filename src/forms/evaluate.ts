/**
 * Works out small expressions without running them as code. The text is cut into tokens, which a
 * recursive descent then takes from the front of one shared array: each level of operators asks
 * the next, tighter one for its operands, down to single values, prefixes and brackets. Whatever
 * can't be read or calculated throws Unreadable from any depth, and evaluate turns that into
 * `undefined`.
 */
type Value = number | string | boolean;

class Unreadable extends Error {}

/**
 * Returns `never`, so it can stand after `??` wherever a value is needed.
 */
const fail = (text: string): never => {
  throw new Unreadable(text);
};

/**
 * The y flag makes each match begin where the last one ended, so an unknown character fails
 * instead of being skipped. "<=100" gives the sign "<=" and the number 100.
 */
const pattern =
  /\s*(?:((?:\d+\.?\d*|\.\d+)(?:e[+-]?\d+)?)|"((?:[^"\\]|\\.)*)"|'((?:[^'\\]|\\.)*)'|(true|false)\b|([=!]==?|[<>]=?|&&|\|\||[-+*/%!()]))/iy;

type Token = { value: Value } | { sign: string };

function tokensOf(text: string): Token[] {
  const tokens: Token[] = [];
  // Blanks at the end would otherwise call for one more token and fail.
  const end = text.trimEnd().length;
  // The pattern is shared and still points to the end of the text it read last.
  pattern.lastIndex = 0;
  while (pattern.lastIndex < end) {
    const found = pattern.exec(text);
    const [, number, double, single, word, sign] = found ?? fail(text);
    // `??` keeps an empty quoted text, which `||` would lose.
    const quoted = double ?? single;
    if (sign) tokens.push({ sign });
    else if (number) tokens.push({ value: Number(number) });
    else tokens.push({ value: quoted === undefined ? word === 'true' : quoted.replace(/\\(.)/g, '$1') });
  }
  return tokens;
}

function numberOf(value: Value): number {
  // Number('') is 0, but an empty text must not count as a number.
  const number = value === '' ? Number.NaN : Number(value);
  return Number.isNaN(number) ? fail(String(value)) : number;
}

/** A text that is no number equals none. */
const isEqual = (left: Value, right: Value): boolean =>
  typeof left === typeof right
    ? left === right
    : left !== '' && right !== '' && Number(left) === Number(right);

/** Two texts are compared as texts, all else as numbers. */
function compare(left: Value, right: Value): number {
  const areTexts = typeof left === 'string' && typeof right === 'string';
  // "10" comes before "9" as a text; the number 10 comes after "9".
  const [one, other] = areTexts ? [left, right] : [numberOf(left), numberOf(right)];
  return one === other ? 0 : one < other ? -1 : 1;
}

const calculate =
  (work: (left: number, right: number) => number) =>
  (left: Value, right: Value): number =>
    work(numberOf(left), numberOf(right));

type Operation = (left: Value, right: Value) => Value;

/** From the operators that bind least to those that bind most. */
const levels: Record<string, Operation>[] = [
  { '||': (left, right) => left || right },
  { '&&': (left, right) => left && right },
  {
    '==': isEqual,
    '!=': (left, right) => !isEqual(left, right),
    '===': (left, right) => left === right,
    '!==': (left, right) => left !== right,
  },
  {
    '<': (left, right) => compare(left, right) < 0,
    '<=': (left, right) => compare(left, right) <= 0,
    '>': (left, right) => compare(left, right) > 0,
    '>=': (left, right) => compare(left, right) >= 0,
  },
  {
    '+': (left, right) =>
      typeof left === 'string' || typeof right === 'string'
        ? `${left}${right}`
        : Number(left) + Number(right),
    '-': calculate((left, right) => left - right),
  },
  {
    '*': calculate((left, right) => left * right),
    '/': calculate((left, right) => left / right),
    '%': calculate((left, right) => left % right),
  },
];

const prefixes: Record<string, (value: Value) => Value> = {
  '-': value => -numberOf(value),
  '+': numberOf,
  '!': value => !value,
};

/**
 * Works out an expression that begins with a value, such as 5 with the rest "<=100". The rest has numbers, texts,
 * brackets and the signs of arithmetic, comparison and logic. The value is never read as a part of the expression.
 * What can't be worked out gives `undefined`.
 */
export function evaluate(value: string | number, rest: string): Value | undefined {
  // Blank texts stay texts, although Number would make 0 of them.
  const isNumber = String(value).trim() !== '' && !Number.isNaN(Number(value));
  try {
    // The value is a finished token, so a value of "1+1" stays that text and is not added up.
    const tokens: Token[] = [{ value: isNumber ? Number(value) : String(value) }, ...tokensOf(rest)];

    const operand = (): Value => {
      const token = tokens.shift() ?? fail(rest);
      if ('value' in token) return token.value;
      // A prefix takes just the next operand, so it binds tighter than any operator between two
      // values.
      if (token.sign !== '(') return (prefixes[token.sign] ?? fail)(operand());
      const inner = level(0);
      const end = tokens.shift();
      return end && 'sign' in end && end.sign === ')' ? inner : fail(rest);
    };

    const level = (depth: number): Value => {
      if (depth === levels.length) return operand();
      let left = level(depth + 1);
      // The right side comes from the tighter level, which groups from the left: 10 with "-3-2" is
      // 7, then 5. Both sides of && and || are worked out, so an unreadable right side fails the
      // whole even where the left one would decide.
      for (let [next] = tokens; next && 'sign' in next && levels[depth][next.sign]; [next] = tokens) {
        tokens.shift();
        left = levels[depth][next.sign](left, level(depth + 1));
      }
      return left;
    };

    const result = level(0);
    // Tokens left over, such as a closing bracket too many, make the whole unreadable.
    return tokens.length ? undefined : result;
  } catch (failure) {
    if (failure instanceof Unreadable) return undefined;
    throw failure;
  }
}
