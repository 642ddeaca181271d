export const joinNonEmpty = (list: readonly unknown[], separator = '、'): string =>
  list.filter(Boolean).join(separator);

export const withUnit = (value: unknown, unit: string): string => (value == null ? '' : `${value} ${unit}`);

export const yesNoText = (value: unknown): string => (value === true ? '是' : value === false ? '否' : '');

export const presenceText = (value: unknown): string => (value === true ? '有' : value === false ? '无' : '');

/** Hides the middle of a mobile number; other numbers stay as they are. */
export const maskMobile = (value?: string | null): string | undefined =>
  value?.replace(/^(\d{3})\d{4}(\d{4})$/, '$1****$2');

const jpegPrefix = 'data:image/jpg;base64,';

/** The server gives some photos as bare Base64 of a JPEG, which always begins with a "/". */
export const base64PhotoSrc = (value?: string): string | undefined =>
  value?.startsWith('/') ? jpegPrefix + value : value;

export const withBase64Prefix = (value?: string): string | undefined =>
  value && !value.includes('base64') ? jpegPrefix + value : value;

/**
 * The query of an address as a record, or the value of one key.
 * An address without a query gives an empty record in both cases.
 */
export function parseUrlQuery(address: string): Record<string, string>;
export function parseUrlQuery(address: string, key: string): string | Record<string, never> | undefined;
export function parseUrlQuery(address: string, key?: string): unknown {
  const query = address.split('?')[1]?.split('#')[0];
  if (!query) return {};
  const pairs = query.split('&').map(pair => pair.split('=', 2).join('='));
  const values = Object.fromEntries(new URLSearchParams(pairs.join('&').replace(/\+/g, '%2B')));
  return key === undefined ? values : values[key];
}

export const digitsPattern = /^\d+$/;

export const idCardPattern =
  /^[1-9]\d{5}(18|19|20|3\d)\d{2}(0[1-9]|1[0-2])([0-2][1-9]|10|20|30|31)\d{3}[\dXx]$/;
