/*
 * Checks how a request is sent back to an earlier step: what is sent, which step is taken and how
 * the steps are listed. The form is put into the store before the page is mounted, since the page
 * reads it from there, and the service calls are replaced with spies.
 */
import { act } from 'react';
import { expect, test, vi } from 'vitest';
import type { ParentTask } from '@/api/approvals/records';
import { flowProcessService } from '@/api/approvals/services';
import { openForm } from '@/forms/open';
import { projectDetail } from '@/forms/policies';
import { store } from '@/framework/application';
import { noFiles } from '@/shared/pages/Sending';
import { mount, write } from '../../../../tests/mount';
import { pending } from '../../../../tests/pending';
import { smallProject } from '../../../../tests/smallForm';
import { approvalReturn } from '../models/approvalReturn';
import { Page } from './ApprovalReturn';
import { ApprovalReturnChoose } from './ApprovalReturnChoose';

const task = (ID: number): ParentTask => ({ ID, CurNode: `节点${ID}`, CurUser: '周敏' });

/**
 * The form's data as the server keeps it: a JSON string with one control, the note.
 */
const formData = (Value: string) => JSON.stringify({ Controls: [{ ControlCode: 'note', Value }] });

// The form is opened with one note and another is typed over it. If the server's note has changed
// since, that newer one is sent; if it is still the old one, the typed one goes out.
test.each([
  ['others have changed', '二次走访', '二次走访'],
  ['was typed', '首次走访', '约好复访'],
])(
  'a request goes back with the files that were chosen in its form, and with what %s in it',
  async (_, now, sent) => {
    vi.spyOn(flowProcessService, 'getParentTasks').mockResolvedValue([task(7)]);
    const record = smallProject({ note: { Value: '首次走访' }, reason: {} });
    record.Project.FormData = formData('首次走访');
    // Differs from the opened record only in its stored data, which is what the page compares
    // before sending.
    const fresh = { ...record, Project: { ...record.Project, FormData: formData(now) } };
    vi.spyOn(flowProcessService, 'getProject').mockResolvedValue(fresh);
    const send = vi.spyOn(flowProcessService, 'returnProject').mockResolvedValue(true);
    const saveAttach = vi.fn(async () => {});
    const form = openForm(record, [], projectDetail);
    form.write({ code: 'note', Value: '约好复访' });
    // Nobody else has touched this control, so the typed reason has to arrive in both cases.
    form.write({ code: 'reason', Value: '客户要求' });
    void store.dispatch(approvalReturn.input({ form, page: { ...noFiles, saveAttach } }));
    const { click, find } = await mount(<Page />);
    await write(find('textarea')!, '请写明页数');
    await click('.foot button');
    const [{ FormData, ...more }] = send.mock.lastCall!;
    // Task 7 was not tapped: the only step on offer is taken by itself.
    expect(more).toEqual({ ProjectID: 1, TaskID: 7, Remarks: '请写明页数' });
    expect(JSON.parse(FormData).Controls).toMatchObject([{ Value: sent }, { Value: '客户要求' }]);
    // A return makes no new request, so the files go to the ID that is already known.
    expect(saveAttach).toHaveBeenCalledWith(1);
  },
);

test('a step that is chosen while they are still loading stays chosen', async () => {
  const answer = pending<ParentTask[]>();
  vi.spyOn(flowProcessService, 'getParentTasks').mockReturnValue(answer.promise);
  const loading = store.dispatch(approvalReturn.getParentTasks({ ProjectID: 1 }));
  const chosen = task(8);
  // Falls between the question and its answer, as when somebody is quicker than the network.
  void store.dispatch(approvalReturn.input({ parentTask: chosen }));
  await act(async () => answer.resolve([task(7), chosen]));
  await loading;
  // The answer lists step 7 first, yet it must not replace step 8, which was chosen.
  expect(approvalReturn.state(store.getState()).get('parentTask')).toBe(chosen);
});

test('several people who have decided at one step are told apart', async () => {
  const tasks = ['周敏', '何桂兰'].map((CurUser, index) => ({
    ...task(index + 1),
    CurNode: '会签',
    CurUser,
  }));
  vi.spyOn(flowProcessService, 'getParentTasks').mockResolvedValue(tasks);
  await mount(<ApprovalReturnChoose isOpen={() => true} ProjectID={1} close={vi.fn()} confirm={vi.fn()} />);
  const rows = [...document.querySelectorAll('.choice')].map(({ textContent }) => textContent);
  // The step's name is the same in both rows, so only the person's name tells which decision is
  // meant.
  expect(rows).toEqual(['会签 周敏', '会签 何桂兰']);
});
