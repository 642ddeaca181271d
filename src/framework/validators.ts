// biome-ignore-all lint/suspicious/noTemplateCurlyInString: the messages are templates, filled when a check fails

export interface ValidationInput {
  /** A function is called for the value, once. */
  value?: unknown;
  /** The field's title in messages. */
  name?: string;
  /** Messages in place of the built-in ones, by error key. */
  errors?: Record<string, string>;
  /**
   * Further properties can be named in a template too, and win over a failure's fact of the same
   * name.
   */
  [more: string]: unknown;
}

/**
 * What one check found. `msg` is still the template here, and the other properties are the facts
 * that can fill it.
 */
interface Failure {
  msg: string;
  [fact: string]: unknown;
}

type Errors = Record<string, Failure>;
/**
 * Answers undefined for a value that passes, otherwise a record with the failure under its error
 * key.
 */
export type Check = (input: ValidationInput) => Errors | undefined;
type Missing = null | undefined;

/** The messages, and what each failed check found. */
export interface ValidationResult {
  /**
   * The filled texts, in the order in which their keys first failed.
   */
  msg: string[];
  /**
   * The failures by key, with their templates unfilled. `msg` is written last, so no check may use
   * it as its key.
   */
  [error: string]: Failure | string[];
}

const isMissing = (value: unknown): value is Missing => value === undefined || value === null;
/**
 * Undefined for numbers and other values without a length, so comparisons with it are false.
 */
const lengthOf = (value: unknown): number | undefined => (value as { length?: number } | Missing)?.length;
/**
 * Null, undefined, "" and [] are empty; 0, false and a single blank are not.
 */
const isEmpty = (value: unknown) => isMissing(value) || lengthOf(value) === 0;

/**
 * Takes numbers as well as texts: 13812345678 passes either way.
 */
export function isMobileNumber(value: unknown): boolean {
  return /^1[3-9]\d{9}$/.test(String(value));
}

/**
 * Each further run needs exactly one "_" or "." before it, so a text can be split in one way only
 * and a long one fails fast. This also refuses a separator at either end, two in a row, and a
 * hyphen.
 */
const words = '[A-Za-z0-9]+(?:[_.][A-Za-z0-9]+)*';
/**
 * The last part has two or three letters: "firm.cn" passes, "firm.info" does not.
 */
const mailAddress = new RegExp(`^${words}@${words}\\.[A-Za-z]{2,3}$`);

/** A check of what was typed; an empty value is a matter for `required` alone. */
const check =
  (key: string, msg: string, isRight: (value: any) => boolean, facts?: (value: any) => object): Check =>
  ({ value }) =>
    isEmpty(value) || isRight(value) ? undefined : { [key]: { ...facts?.(value), msg } };

const nullValidator: Check = () => undefined;

/**
 * A text must match the whole value, while a RegExp is used as it is and may match anywhere.
 * Without a pattern each value passes.
 */
function pattern(wanted: string | RegExp | Missing): Check {
  if (!wanted) return nullValidator;
  const isText = typeof wanted === 'string';
  // Also reported as a fact, so it is kept readable: "\d+" becomes "^\d+$", and anchors that are
  // there already are not doubled.
  const requiredPattern = isText
    ? `${wanted.startsWith('^') ? '' : '^'}${wanted}${wanted.endsWith('$') ? '' : '$'}`
    : String(wanted);
  // The group holds alternatives together. "a|b" becomes "^a|b$", which alone would accept "ac";
  // inside the group both sides must reach from start to end.
  const expression = isText ? new RegExp(`^(?:${requiredPattern})$`) : wanted;
  // `search` begins at the start whatever `lastIndex` says, so a RegExp with the flag g can be
  // used again and again.
  return check(
    'pattern',
    '${name}格式错误。',
    value => String(value).search(expression) >= 0,
    actualValue => ({ requiredPattern, actualValue }),
  );
}

/**
 * The names of the facts must be those in the templates, or their places stay blank. `required`
 * and `requiredTrue` share an error key, so a field that fails both has one message, the later
 * one's.
 */
export const Validators = {
  required: (({ value }) => (isEmpty(value) ? { required: { msg: '${name}必填。' } } : undefined)) as Check,
  requiredTrue: (({ value }) =>
    value === true ? undefined : { required: { msg: '${name}必选。' } }) as Check,
  cellphone: check('cellPhone', '${name}格式错误。', isMobileNumber),
  email: check('email', '${name}格式错误。', value => mailAddress.test(String(value))),
  // The comparison is negated so that NaN passes: a text without a number is not refused here.
  // "9.5" against 10 fails with 9.5 as the actual value.
  min: (min: any) =>
    check(
      'min',
      '${name}最小值为${min}实际值为${actual}。',
      value => isEmpty(min) || !(Number.parseFloat(value) < min),
      actual => ({ min, actual }),
    ),
  // A limit of 0 counts, since only a missing or empty one switches the check off: 5 against 0
  // fails.
  max: (max: any) =>
    check(
      'max',
      '${name}最大值为${max}实际值为${actual}。',
      value => isEmpty(max) || !(Number.parseFloat(value) > max),
      actual => ({ max, actual }),
    ),
  // A number has no length, and undefined < 4 is false, so 12 passes. An empty text passes as well
  // and needs `required` beside this check.
  minLength: (requiredLength: number) =>
    check(
      'minlength',
      '${name}最小长度为${requiredLength}实际长度为${actualLength}。',
      value => !(lengthOf(value)! < requiredLength),
      value => ({ requiredLength, actualLength: lengthOf(value) }),
    ),
  maxLength: (requiredLength: number) =>
    check(
      'maxlength',
      '${name}最大长度为${requiredLength}实际长度为${actualLength}。',
      value => !(lengthOf(value)! > requiredLength),
      value => ({ requiredLength, actualLength: lengthOf(value) }),
    ),
  pattern,
  nullValidator,
};

/** Puts facts into a template: "${name}必填。" */
function fill(template: string, facts: object): string {
  // A path may have points and ends in an empty text where a step is missing, while 0 is still
  // written out. The replacement is a function, so a "$" in a value stays as it is.
  return template.replace(/\$\{\s*(\w+(?:\.\w+)*)\s*\}/g, (_, path: string) =>
    String(path.split('.').reduce<any>((value, word) => value?.[word], facts) ?? ''),
  );
}

function run(checks: Check[], input: ValidationInput): ValidationResult | undefined {
  const errors: Errors = {};
  for (const each of checks) {
    // Written back into the input, so the following checks and later runs with the same input see
    // this answer. A newer value needs a new input.
    if (typeof input.value === 'function') input.value = input.value();
    // A later check with the same key replaces the failure but keeps its place in the order.
    Object.assign(errors, each(input));
  }
  const found = Object.entries(errors);
  if (!found.length) return undefined;
  // The caller's text for the key goes before the built-in one, and both are filled alike. The
  // input is spread last and brings `name`.
  const msg = found.map(([key, failure]) =>
    fill(input.errors?.[key] ?? failure.msg, { ...failure, ...input }),
  );
  return { ...errors, msg };
}

/**
 * Takes out null and undefined only; false stays, and the form functions skip it themselves. An
 * empty rest gives undefined, so callers can tell that there is nothing to check.
 */
const present = <T>(entries: readonly (T | Missing)[] | Missing): T[] | undefined => {
  const left = entries?.filter((entry): entry is T => !isMissing(entry));
  return left?.length ? left : undefined;
};

/**
 * For checks that meet a different input at each call; `composeControl` ties them to one.
 */
export function compose(checks: readonly (Check | Missing)[] | Missing) {
  const given = present(checks);
  return given && ((input: ValidationInput) => run(given, input));
}

/** The checks of one field. */
export function composeControl(checks: (Check | Missing)[] | Missing, input: ValidationInput | Missing) {
  const given = present(checks);
  return given && input ? () => run(given, input) : undefined;
}

type Control = (() => ValidationResult | undefined) | false | Missing;

/** Checks a form's fields in order and answers the messages of the first that fails. A field given as false is left out. */
export function ValidatorControl(...controls: Control[]): (() => string[] | undefined) | undefined {
  const given = present(controls);
  return (
    given &&
    (() => {
      // The fields after the first failure are not run, so values given as functions are not asked
      // for there.
      for (const control of given) {
        const result = typeof control === 'function' ? control() : undefined;
        if (result) return result.msg;
      }
      return undefined;
    })
  );
}

/** Checks all fields and answers all messages. */
export function ValidatorControlAll(...controls: Control[]): (() => string[]) | undefined {
  const given = present(controls);
  // `flatMap` joins the lists of messages into one; a field that passes or is false adds nothing.
  return given && (() => given.flatMap(control => (typeof control === 'function' && control()?.msg) || []));
}
