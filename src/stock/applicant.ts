import { formatToday } from '@/framework/utils/dates';
import { currentUser } from '@/shared/currentUser';

/** The department of the person who is signed in. */
export const ownDept = () => ({
  DeptName: localStorage.getItem('DeptName') ?? '',
  ID: Number(localStorage.getItem('DeptID')) || undefined,
});

/** How a new application of the person who is signed in begins. */
export const newApplication = () => ({
  Applicant: currentUser.name,
  Dept: localStorage.getItem('DeptName') ?? '',
  DeptID: localStorage.getItem('DeptID'),
});

/** "2026年12月23日工程备件仓采购申请" */
export const applicationTitle = (kind: string, wareHouse = ''): string =>
  formatToday('yyyy年MM月dd日') + wareHouse + kind;
