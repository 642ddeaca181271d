import type { LoginUser } from '@/api/account/records';
import { formatToday } from '@/framework/utils/dates';
import { currentUser } from '@/shared/currentUser';

/** How a new application of the person who is signed in begins. */
export const newApplication = () => ({
  Applicant: currentUser.name,
  Dept: localStorage.getItem('DeptName') ?? '',
  DeptID: localStorage.getItem('DeptID'),
});

/** The record of the person who is signed in. */
export const ownRecord = (): Partial<LoginUser> => JSON.parse(localStorage.getItem('UserData') || '{}');

/**
 * The name that is proposed for an application: "2026年12月23日工程备件仓采购申请". One that somebody has typed in its
 * place stays.
 */
export function applicationTitle(kind: string, wareHouse = '', held = ''): string {
  const isOwn = held && !(/^\d{4}年\d\d月\d\d日/.test(held) && held.endsWith(kind));
  return isOwn ? held : formatToday('yyyy年MM月dd日') + wareHouse + kind;
}
