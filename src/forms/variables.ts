import type { FlowVariable } from '@/api/flowstate/records';
import { formatToday } from '@/framework/utils/dates';
import { parseUrlQuery } from '@/framework/utils/texts';

export function addUrlVariable(variables: FlowVariable[], name: string, Value: unknown): FlowVariable[] {
  variables.push({ Text: `Url参数.${name}`, Value });
  return variables;
}

/**
 * Adds the parameters of the page's address, then those that name the request. Shells and chats put some before the
 * "#", maybe under a name that the page uses itself.
 */
export function addUrlVariables(variables: FlowVariable[], address: string, ids: object): FlowVariable[] {
  const queries = address.split('#').map(part => parseUrlQuery(part));
  const given = Object.entries(Object.assign({}, ...queries)).filter(([, value]) => value);
  for (const [name, value] of [...given, ...Object.entries(ids)]) addUrlVariable(variables, name, value);
  return variables;
}

const systemValues: Record<string, () => string | null> = {
  '系统变量.当前公司名称': () => localStorage.getItem('CompanyName'),
  '单元格.公司名称': () => localStorage.getItem('CompanyName'),
  '系统变量.当前公司ID': () => localStorage.getItem('CompanyID'),
  '系统变量.当前日期': () => formatToday('yyyy-MM-dd hh:mm:ss'),
};

/** The device knows these better than the server. */
export function fillSystemVariables(variables: readonly FlowVariable[]): void {
  for (const variable of variables) {
    const read = Object.entries(systemValues).find(([name]) => name === variable.Text)?.[1];
    if (read) variable.Value = read() ?? '';
  }
}
