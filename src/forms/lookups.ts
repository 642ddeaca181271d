import {
  DataType,
  type FlowNode,
  type FormControl,
  TaskFlag,
  type WorkflowRecord,
} from '@/api/flowstate/records';
import type { FormTable } from './OpenForm';

interface Coded {
  ControlCode: string;
}

type List<T> = readonly T[] | null | undefined;

export const findControl = <T extends Coded>(list: readonly T[], code: string): T | undefined =>
  list.find(({ ControlCode }) => ControlCode === code);

/** A cell is also found by the code of its column. */
export const findControlByCodePart = <T extends Coded>(list: readonly T[], code: string): T | undefined =>
  list.find(({ ControlCode }) => code.includes(ControlCode));

/** The kind of value that a control holds. Some servers write its number as a text. */
export const dataTypeOf = (control?: Pick<FormControl, 'DataType'>): DataType => Number(control?.DataType);

export const holdsFiles = (control: FormControl): boolean =>
  [DataType.File, DataType.Picture].includes(dataTypeOf(control));

/** The position of the last control with this code. */
export const indexOfControl = (list: readonly Coded[], code: string): number =>
  list.map(({ ControlCode }) => ControlCode).lastIndexOf(code);

export const removeAt = <T>(list: readonly T[], index: number): T[] => list.filter((_, at) => at !== index);

export const findTableRows = (list: List<FormTable>, code?: string): FormTable | undefined =>
  list?.find(table => table.code === code);

export const findByName = <T extends { Name: string }>(list: List<T>, name?: string): T | undefined =>
  list?.find(({ Name }) => Name === name);

/** Compares as texts: IDs come as numbers and as texts. Nothing has no value. */
export const findBy = <T extends object>(list: List<T>, field: string, value: unknown): T | undefined =>
  value ? list?.find(entry => String(entry[field as keyof T]) === String(value)) : undefined;

export const findNode = (nodes: List<FlowNode>, id?: number | string): FlowNode | undefined =>
  findBy(nodes, 'NodeID', id);

const join = <T>(list: readonly T[], read: (entry: T) => unknown): string => list.map(read).join();

export const joinNames = (list: readonly { Name?: string }[]): string => join(list, ({ Name }) => Name);
export const joinIds = (list: readonly { ID: number }[]): string => join(list, ({ ID }) => ID);
export const joinUserIds = (list: readonly { ID: number; UserID?: number }[]): string =>
  join(list, ({ ID, UserID }) => UserID ?? ID);
export const joinDeptNames = (list: readonly { DeptName: string }[]): string =>
  join(list, ({ DeptName }) => DeptName);

/** The record is only shown: others handle it now. */
export const isNotCurrentHandler = (record?: WorkflowRecord | null): boolean =>
  !!record && !record.CurrentUserList?.some(({ ID }) => ID === record.CurrentUser.ID);

export const importanceLabel = (level?: number): string => ['', '急', '紧急'][level ?? 0] ?? '';

export const taskFlagLabel = (flag: TaskFlag): string =>
  flag === TaskFlag.CY ? '阅' : flag === TaskFlag.HQJD ? '会签' : '办';

const logStatuses: Record<number, string> = {
  [-40]: '退回',
  [-10]: '已办结',
  20: '待处理',
  [-30]: '错发回收',
};

export const taskLogStatusLabel = (status: number): string | undefined => logStatuses[status];
