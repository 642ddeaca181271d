/*
 * Renders the row of a finished request that has no title and no current handler, and compares its
 * whole text, so that neither `undefined` nor a dangling 提交给 can slip in. The time in the first
 * case comes from `FinishTime`.
 */
import { expect, test } from 'vitest';
import type { ApprovalListItem } from '@/api/approvals/records';
import { TaskTab } from '@/api/flowstate/records';
import { RecordRow } from '@/components/RecordRow';
import { mount } from '../../../../tests/mount';
import { approvalRows } from './approvalRows';

test.each([
  [TaskTab.MYSTART, '流水号：5于2026-12-20 10:00:00用章申请'],
  [TaskTab.MYHAND, '[办] 流水号：5发起人：周敏用章申请'],
])('a finished request without a subject says what is known of it: %s', async (tab, text) => {
  const item = { ID: 5, FlowName: '用章申请', Inputer: '周敏', FinishTime: '2026-12-20 10:00:00' };
  const { host } = await mount(<RecordRow {...approvalRows[tab](item as ApprovalListItem, item.ID)} />);
  expect(host.textContent).toBe(text);
});
