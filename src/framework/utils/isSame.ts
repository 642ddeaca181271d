import { is, isCollection } from 'immutable';
import { isValidElement } from 'react';

const isPlain = (value: unknown): value is Record<string, unknown> => {
  const prototype = value && typeof value === 'object' ? Object.getPrototypeOf(value) : undefined;
  return prototype === Object.prototype || prototype === null;
};

/** Equality by value, for plain and persistent data. Elements and everything with an identity of its own compare by that. */
export function isSame(one: unknown, other: unknown): boolean {
  if (is(one, other)) return true;
  if (isCollection(one) || isValidElement(one)) return false;
  if (Array.isArray(one) && Array.isArray(other)) {
    return one.length === other.length && one.every((item, index) => isSame(item, other[index]));
  }
  if (!isPlain(one) || !isPlain(other)) return false;
  const keys = Object.keys(one);
  return (
    keys.length === Object.keys(other).length &&
    keys.every(key => key in other && isSame(one[key], other[key]))
  );
}
