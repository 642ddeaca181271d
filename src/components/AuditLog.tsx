import type { MaterialLog } from '@/api/stock/records';
import { formatDate } from '@/framework/utils/dates';
import { joinNonEmpty } from '@/framework/utils/texts';
import { StepLog } from './StepLog';

/** Who has done what about a document, and why. */
export const AuditLog = ({ title = '审批信息', logs }: { title?: string; logs: readonly MaterialLog[] }) => (
  <StepLog
    title={title}
    steps={logs.map(({ InputTime, Inputer, OperateType, OperateContent }) => ({
      time: formatDate(InputTime, 'yyyy.MM.dd hh:mm:ss'),
      lines: [joinNonEmpty([Inputer, OperateType], '：'), OperateContent],
    }))}
  />
);
