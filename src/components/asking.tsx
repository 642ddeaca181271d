import type { ReactNode } from 'react';
import { toast } from '@/framework/toast';
import { toastError } from '@/framework/toastError';
import { showAlert } from './dialogs';

/** For calls that the shell may never answer: without an answer all is taken to be well, and only a refusal is told. */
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

interface Question {
  title?: string;
  text: ReactNode;
  /** The button that goes on. */
  ok?: string;
  onOk?: () => unknown;
}

/** Asks before something is done; answers whether to go on. */
export function confirmDialog({ title = '操作提示', text, ok = '确定', onOk }: Question): Promise<boolean> {
  return new Promise(answer => {
    const goOn = () => {
      answer(true);
      onOk?.();
    };
    showAlert(title, text, [
      { text: '取消', onTap: () => answer(false) },
      { text: ok, onTap: goOn },
    ]);
  });
}

/** Hands a number to the phone. It may hold "," before an extension. */
function openNumber(scheme: 'tel' | 'sms', number: string | number): void {
  const address = encodeURIComponent(number).replace(/%2B/g, '+').replace(/%2C/g, ',');
  window.location.assign(`${scheme}:${address}`);
}

function askToOpen(
  scheme: 'tel' | 'sms',
  title: string,
  question: string,
  number: string | number,
  after?: () => void,
): void {
  const open = () => {
    openNumber(scheme, number);
    after?.();
  };
  showAlert(title, question, [{ text: '取消' }, { text: '确认', onTap: open }]);
}

export const writeSms = (number: string | number): void => openNumber('sms', number);

export const askToCall = (
  title: string,
  question: string,
  number: string | number,
  after?: () => void,
): void => askToOpen('tel', title, question, number, after);

/** `after` runs once the call has been handed to the phone. */
export function dialPhone(number?: string | number | null, after?: () => void): void {
  if (number) askToCall('拨号提示', `您确定要拨打：${number}？`, number, after);
  else toast.fail('无电话可拨打');
}

/** Whoever looks after the records can add it. */
export const tellNoNumber = (): void => void toast.fail('号码未录入系统，请联系管理员');

export const confirmSms = (number: string | number): void =>
  askToOpen('sms', '发送信息提示', `您确定要发送信息给：${number}？`, number);
