import type { PatrolLineRecord } from '@/api/workorder/records';
import { formatDate, parseDate } from '@/framework/utils/dates';

/** "1小时5分钟", up to now where there is no end. */
export function getUseTime(start?: string, end?: string, now = Date.now()): string {
  if (!start) return '0分钟';
  const passed = (parseDate(end)?.getTime() ?? now) - parseDate(start).getTime();
  // The clock of the phone may be behind the server's.
  const minutes = Math.max(0, Math.round(passed / 60_000));
  const hours = Math.floor(minutes / 60);
  return hours > 0 ? `${hours}小时${minutes % 60}分钟` : `${minutes}分钟`;
}

/** What a line says about its time: how long it should take, and how long it does. */
export function timesOf(line: PatrolLineRecord): { text: string; value: string }[] {
  const { ExecStatus, StartExecTime, EstimateTime, FirstCheckTime, LastCheckTime } = line;
  const planned = { text: '计划用时：', value: EstimateTime };
  if (ExecStatus === '未开始')
    return [{ text: '计划开始时间：', value: formatDate(StartExecTime, 'yyyy.MM.dd hh:mm') }, planned];
  if (ExecStatus === '执行中') return [planned, { text: '已使用：', value: getUseTime(FirstCheckTime) }];
  return [planned, { text: '实际用时：', value: getUseTime(FirstCheckTime, LastCheckTime) }];
}
