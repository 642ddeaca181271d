export type ClassValue =
  string | number | boolean | null | undefined | Record<string, unknown> | ClassValue[];

/** Joins class names; a record gives the keys whose values are true. */
export function classnames(...values: ClassValue[]): string {
  return values
    .flatMap(value => {
      if (!value || value === true) return [];
      if (Array.isArray(value)) return classnames(...value) || [];
      return typeof value === 'object' ? Object.keys(value).filter(name => value[name]) : String(value);
    })
    .join(' ');
}
