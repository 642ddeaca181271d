/*
 * Runs the task lists of `flowApproval` in the real store, with spied services in place of the
 * server. Each test begins with `lists`, which returns the spies along with a reader for the rows
 * on show. The tests cover empty tabs, answers that come out of order and tasks that share an ID.
 */
import { expect, test, vi } from 'vitest';
import { ApprovalListStatus } from '@/api/flowstate/records';
import { stateWorkFlowIndexService } from '@/api/flowstate/services';
import { store } from '@/framework/application';

const page = (...names: string[]) => ({ Items: names.map(ID => ({ ID })), TotalItems: names.length }) as any;

/** The lists take their services when the file loads. */
async function lists() {
  const waiting = vi.spyOn(stateWorkFlowIndexService, 'getMyWaitTasks');
  const own = vi.spyOn(stateWorkFlowIndexService, 'getStates');
  const { flowApproval } = await import('./flowApproval');
  const shown = () => flowApproval.state(store.getState()).get('Items');
  return { flowApproval, waiting, own, shown };
}

test('a tab that is known to be empty asks for nothing, and the newest list is the one that shows', async () => {
  const { flowApproval, waiting, own, shown } = await lists();
  await store.dispatch(flowApproval.getMyWaitTasks());
  expect(shown()).toEqual([]);
  expect(waiting).not.toHaveBeenCalled();

  let answer = (_: any) => {};
  // This request is left hanging, so that the handled list, asked for later, answers first. When
  // `answer` delivers `to do` at last, that older answer must be dropped.
  waiting.mockReturnValue(new Promise(resolve => (answer = resolve)));
  own.mockResolvedValue(page('handled'));
  const late = store.dispatch(flowApproval.getMyWaitTasks(undefined, { allHaveData_TODO: true }));
  await store.dispatch(flowApproval.getStates({}, { allHaveData_MYHAND: true }));
  answer(page('to do'));
  await late;
  expect(waiting).toHaveBeenCalledWith(expect.objectContaining({ Flag: 1, PageIndex: 1 }));
  expect(shown()).toEqual([{ ID: 'handled' }]);

  const status = ApprovalListStatus.FINISH;
  // `FINISH` is looked up under `allHaveData_MYSTART2`, which is not set here. The flag that is
  // set belongs to `APPROVALING`, so this tab counts as empty.
  await store.dispatch(flowApproval.getStates({ status }, { allHaveData_MYSTART1: true }));
  expect(shown()).toEqual([]);
});

test('two tasks of one request are both there', async () => {
  const { flowApproval, waiting, shown } = await lists();
  // Both tasks have the ID 5 and differ only in `Flag`: joining the pages by ID alone would lose
  // one.
  const [decide, read] = [1, 0].map(Flag => ({ ID: 5, Flag, ConveyTime: '2026-03-02 09:00' }));
  for (const [index, task] of [decide, read].entries()) {
    const PageIndex = index + 1;
    waiting.mockResolvedValue({
      Items: [task],
      CurrentPage: PageIndex,
      TotalPages: 2,
      ItemsPerPage: 1,
    } as any);
    await store.dispatch(flowApproval.getMyWaitTasks({ PageIndex }, { allHaveData_TODO: true }));
  }
  expect(shown()).toEqual([decide, read]);
});
