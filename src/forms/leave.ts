import type { OpenForm, Patch } from './OpenForm';
import { cellCode } from './OpenForm';
import { takesNumber } from './shown';
import { leadingNumber } from './values';

const duration = 'txtsc';
const unit = 'sctitle';
const annualBalance = 'txtRemindAnnuals';
const lieuBalance = 'txtRemindLieu';
const lieuUnit = 'txtLieuUseUnit';
const annual = '年假';
const lieu = '调休';

/** What somebody can still take, and how it is counted. */
export const balances = [annualBalance, lieuBalance, lieuUnit];

/** What a control holds, or begins with. */
function held(form: OpenForm, code: string): unknown {
  const control = form.control(code);
  return control?.Value || control?.Datas?.[0]?.value;
}

/** The durations of the rows with a kind of leave. */
const durationsOf = (form: OpenForm, kind: string): number[] =>
  form.tables.flatMap(({ code, columns, rows }) => {
    const read = (column: string, row: string) => form.control(cellCode(code, column, row))?.Value;
    return rows.flatMap(row =>
      columns.filter(column => read(column.code, row) === kind).map(() => leadingNumber(read(duration, row))),
    );
  });

const isWithin = (durations: number[], remaining: number): boolean =>
  !(durations.reduce((sum, next) => sum + next, 0) > remaining);

export const validNx = (form: OpenForm): boolean =>
  isWithin(durationsOf(form, annual), leadingNumber(held(form, annualBalance)));

export const validTx = (form: OpenForm): boolean =>
  isWithin(durationsOf(form, lieu), Math.max(0, leadingNumber(held(form, lieuBalance))));

/** Lieu time that is counted in hours is taken in whole ones. */
export const validTxNum = (form: OpenForm): boolean =>
  held(form, lieuUnit) !== '小时' || durationsOf(form, lieu).every(Number.isInteger);

const allDurations = (form: OpenForm): unknown[] =>
  (form.isColumn(duration) ? form.cellsOf(duration) : [])
    .map(code => form.control(code)?.Value)
    .filter(value => value !== '' && value !== undefined && value !== null);

export const validNum = (form: OpenForm): boolean =>
  allDurations(form).every(value => Number(value) % 0.5 === 0);

export const validPositive = (form: OpenForm): boolean =>
  !allDurations(form).some(value => leadingNumber(value) <= 0);

/** Lieu time has a unit of its own; any other leave is counted in days. */
export function setLeaveUnit(form: OpenForm, code: string, value: string): Patch[] {
  const target = form.cell(code) ? form.linked(code, unit) : duration;
  // New rows begin as their columns are, and where there are none the field may hold how long the leave is.
  if (!value || !form.control(target) || form.isColumn(target) || takesNumber(form, target)) return [];
  if (value !== lieu) return [{ code: target, Value: '天' }];
  return form.control(lieuUnit) ? [{ code: target, Value: String(held(form, lieuUnit) ?? '') }] : [];
}
