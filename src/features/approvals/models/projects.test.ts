/*
 * Runs findSent against made-up logs, as if the answer to a sent decision had been lost. Each case
 * gives the log entries, oldest first, and the decision that the user should be credited with. The
 * request is asked for again, no longer waits for the user, and so the log alone settles the
 * outcome: the fresh record comes back, or an error marked isGone is thrown.
 */
import { expect, test, vi } from 'vitest';
import { flowProcessService, workFlowIndexService } from '@/api/approvals/services';
import { openForm } from '@/forms/open';
import { projectDetail } from '@/forms/policies';
import type { EffectTools } from '@/framework/models';
import { smallProject } from '../../../../tests/smallForm';
import { findSent } from './projects';

const [done, returned, recalled, open] = [-10, -40, -30, 20];
type Step = [CurUser: string, CurNode: string, Status: number];
const began: Step = ['周敏', '提交申请', done];

// Where the decision is left out, both questions, sent on and sent back, have to fail.
test.each<[string, Step[], decision?: 'on' | 'back']>([
  ['the user has decided', [began, ['陈志远', '审核', done], ['沈嘉宁', '审批', open]], 'on'],
  ['the user has sent it back', [began, ['陈志远', '审核', returned], ['周敏', '提交申请', open]], 'back'],
  ['he was one of several', [began, ['陈志远', '审核', done], ['何桂兰', '审核', done]], 'on'],
  ['a colleague was faster', [began, ['何桂兰', '审核', done], ['沈嘉宁', '审批', open]]],
  ['its maker has recalled it', [began, ['陈志远', '审核', recalled]]],
  [
    'it was there before, and a colleague was faster now',
    [began, ['陈志远', '审核', returned], began, ['何桂兰', '审核', done]],
  ],
])('after a lost answer the log tells who has led a request on, and how: %s', async (_, steps, decision) => {
  localStorage.setItem('userName', '陈志远');
  const record = smallProject({ note: {} });
  // The log is searched for this node's name; entries at other nodes only mark where the last stay
  // there began.
  record.CurrentNode!.NodeName = '审核';
  record.CurrentUserList = [record.CurrentUser];
  const form = openForm(record, [], projectDetail, { saved: record.Flow.Form });
  const fresh = { ...record, CurrentUserList: [] };
  vi.spyOn(flowProcessService, 'getProject').mockResolvedValue(fresh);
  vi.spyOn(workFlowIndexService, 'getTaskLogs').mockResolvedValue({
    ProjectTaskWriteLogs: steps.map(([CurUser, CurNode, Status]) => ({ CurUser, CurNode, Status })),
  });
  const call = (work: (...values: unknown[]) => unknown, ...values: unknown[]) => work(...values);
  // In the first case "on" yields the fresh record, while asking for a return of the same log is
  // rejected.
  for (const isReturn of [false, true]) {
    const found = findSent({ data: form, isReturn }, { call } as unknown as EffectTools);
    if (decision === (isReturn ? 'back' : 'on')) expect(await found).toBe(fresh);
    else await expect(found).rejects.toMatchObject({ isGone: true });
  }
});
