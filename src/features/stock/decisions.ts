import { MaterialAuditStatus, type ScrapRegister } from '@/api/stock/records';
import type { Decision } from '@/shared/pages/AuditDetailPage';

/** Sends a document back, with the reason. */
export const rejection = (action: Decision['action'], asksWhy = '确认驳回？'): Decision => ({
  text: '驳回',
  asksWhy,
  action,
  done: '驳回成功',
});

export const pass = (
  action: Decision['action'],
  { question = '确认审核通过？', done = '审核通过成功' } = {},
): Decision => ({ text: '通过', question, action, done, primary: true });

type Flags = Pick<ScrapRegister, 'CanConfirm' | 'CanReturn' | 'ConfirmStatus'>;

/** Whoever may confirm a register of goods does one of both; others may send back what has not been decided. */
export function registerDecisions(
  register: Flags | undefined,
  reject: Decision,
  confirm: Decision,
): Decision[] {
  const { CanConfirm, CanReturn, ConfirmStatus } = register ?? {};
  const isDecided =
    ConfirmStatus === MaterialAuditStatus.Reject || ConfirmStatus === MaterialAuditStatus.Pass;
  if (CanConfirm) return [reject, confirm];
  return CanReturn && !isDecided ? [{ ...reject, primary: true }] : [];
}
