/** The fields of a record that are named, as far as it has them. */
export const pick = <T extends object, K extends keyof T>(record: T, names: readonly K[]): Pick<T, K> =>
  Object.fromEntries(names.filter(name => name in record).map(name => [name, record[name]])) as Pick<T, K>;
