import dayjs, { type ManipulateType } from 'dayjs';
import type { ReactNode } from 'react';
import { showAlert } from '@/framework/components/dialogs';
import { config } from '@/framework/config';
import { failureText, toastError } from '@/framework/loading';
import { type Action, type Effect, standardEffects } from '@/framework/models';
import { toast } from '@/framework/toast';
import { type DateValue, formatDate, parseDate } from '@/framework/utils/dates';

// ---- Toasts and dialogs ----

/** For what the shell may do without ever saying so: only its refusal is news. */
export const tellRefusal = (answer: Promise<unknown>): void => {
  answer.catch(refusal => refusal && toastError(refusal));
};

/** Blocks the screen with a text until the work has ended, one way or the other. */
export async function busy<T>(text: string, work: Promise<T>): Promise<T> {
  const hide = toast.loading(text, 0);
  try {
    return await work;
  } finally {
    hide();
  }
}

/** Asks before something is done; answers whether to go on. */
export function confirmDialog({ text, onOk }: { text: ReactNode; onOk?: () => unknown }): Promise<boolean> {
  return new Promise(answer => {
    const goOn = () => {
      answer(true);
      onOk?.();
    };
    showAlert('操作提示', text, [
      { text: '取消', onTap: () => answer(false) },
      { text: '确定', onTap: goOn },
    ]);
  });
}

/** Hands a number to the phone, after asking. It may hold "," before an extension. */
function openNumber(scheme: 'tel' | 'sms', title: string, question: string, number: string | number): void {
  const address = `${scheme}:${encodeURIComponent(number).replaceAll('%2B', '+').replaceAll('%2C', ',')}`;
  showAlert(title, `${question}：${number}？`, [
    { text: '取消' },
    { text: '确认', onTap: () => window.location.assign(address) },
  ]);
}

export function dialPhone(number?: string | number | null): void {
  if (number) openNumber('tel', '拨号提示', '您确定要拨打', number);
  else toast.fail('无电话可拨打');
}

export const confirmSms = (number: string | number): void =>
  openNumber('sms', '发送信息提示', '您确定要发送信息给', number);

// ---- Texts ----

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
  const values = Object.fromEntries(new URLSearchParams(pairs.join('&').replaceAll('+', '%2B')));
  return key === undefined ? values : values[key];
}

// ---- Dates ----

/** The day so many days after (or before) a date, as "yyyy-MM-dd". */
export function dateAfterDays(date: DateValue, days: number): string | undefined {
  const start = parseDate(date);
  return start && formatDate(new Date(start.getTime() + days * 86_400_000));
}

/** As `dateAfterDays`, in any unit of the date library: "M" are months, "m" minutes. Without a date it counts from today. */
export const dateAfter = (date: DateValue, amount: number, unit: ManipulateType = 'd'): string =>
  dayjs(date || undefined)
    .add(amount, unit)
    .format('YYYY-MM-DD');

// ---- Lists ----

export type TreeNode<T> = T & { children: TreeNode<T>[] };

/** Hangs the records of a flat list below their parents. The records themselves receive their `children`. */
export function buildTree<T extends { ID: number; ParentID: number }>(
  list: readonly T[],
  root = 0,
): TreeNode<T>[] {
  const byParent = new Map<number, T[]>();
  for (const record of list) {
    const siblings = byParent.get(record.ParentID);
    if (siblings) siblings.push(record);
    else byParent.set(record.ParentID, [record]);
  }
  const below = (parent: number): TreeNode<T>[] =>
    (byParent.get(parent) ?? []).map(record => Object.assign(record, { children: below(record.ID) }));
  return below(root);
}

export const chunkList = <T,>(list: readonly T[], size: number): T[][] =>
  Array.from({ length: Math.ceil(list.length / size) }, (_, index) =>
    list.slice(index * size, (index + 1) * size),
  );

// ---- Checks ----

export const digitsPattern = /^\d+$/;

export const idCardPattern =
  /^[1-9]\d{5}(18|19|20|3\d)\d{2}(0[1-9]|1[0-2])([0-2][1-9]|10|20|30|31)\d{3}[\dXx]$/;

export const isAndroid = (): boolean => /android|linux/i.test(navigator.userAgent);

export const isProductionEnv = (): boolean => config.client.envFlag === 1;

// ---- Time ----

export const sleep = (milliseconds = 2000): Promise<void> =>
  new Promise(resolve => setTimeout(resolve, milliseconds));

/** Runs once for a burst of calls: after its end with the last call's arguments, or with `leading` at its start. */
export function debounce<A extends unknown[]>(
  run: (...args: A) => unknown,
  wait = 600,
  leading = false,
): (...args: A) => void {
  let timer: ReturnType<typeof setTimeout> | undefined;
  return function (this: unknown, ...args: A) {
    if (leading && timer === undefined) run.apply(this, args);
    clearTimeout(timer);
    timer = setTimeout(() => {
      timer = undefined;
      if (!leading) run.apply(this, args);
    }, wait);
  };
}

// ---- Effects that models share ----

/** What a page loads when it opens. */
export interface CommonPageLoad {
  /** Effects of the model by name. */
  names?: readonly string[];
  /** Whole actions; they take the place of `names`. */
  actions?: readonly Action[];
  /** Runs after the loads, still under the loading layer. */
  callback?: () => unknown;
  /** Learns the message of the first failure. */
  fail?: (message: string) => void;
}

/** Starts the loads of a page side by side, and ends its loading layer after the last one. */
const initCommonPage: Effect = async ({ data }: { data: CommonPageLoad }, { put }) => {
  const { names = [], actions = names.map(type => ({ type })), callback, fail } = data;
  try {
    const loads = await Promise.allSettled(actions.map(put));
    for (const load of loads) if (load.status === 'rejected') throw load.reason;
    await callback?.();
  } catch (failure) {
    fail?.(failureText(failure));
  } finally {
    put({ type: 'hideLoading' });
  }
};

/**
 * An effect that tells its failure, after its name if it has one, and then gives nothing: what was started beside it
 * goes on. After a sign-out it is silent.
 */
export const telling =
  <S extends object>(effect: Effect<S>, name?: string): Effect<S> =>
  async (action, tools) => {
    try {
      return await effect(action, tools);
    } catch (failure) {
      void tools.call(toastError, failure, name);
    }
  };

/** What most models build their effects on. */
export const commonEffects = { ...standardEffects, initCommonPage };
