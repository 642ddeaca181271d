/*
 * Checks the two process models in the real store, with the service's answers held back so that a
 * test decides when and in which order they arrive. A call for counts adds its pending answer to
 * `answers`, so the index is the number of the call. `settle` has to be awaited before the state
 * shows an answer.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { processCenterService } from '@/api/home/services';
import { store } from '@/framework/application';
import { toast } from '@/framework/toast';
import { pending, settle } from '../../../tests/pending';
import { toastText } from '../../../tests/toastText';
import './processCenter';
import './processWait';

const state = (namespace: string) => store.getState()[namespace].toJS() as any;

let answers: ReturnType<typeof pending<any>>[];
const counts = vi.spyOn(processCenterService, 'getProcessCountList');
beforeEach(() => {
  answers = [];
  counts.mockImplementation(() => {
    const answer = pending<any>();
    answers.push(answer);
    return answer.promise;
  });
});

test('only the days that were chosen last are counted, and only their failure is told', async () => {
  const fail = vi.spyOn(toast, 'fail');
  const count = (days: number) =>
    void store.dispatch({ type: 'processCenter/getWorkOrderCountList', data: days });
  // Three requests are open at once. The last, for 3, answers first; the older two come in late,
  // one empty and one failed, and neither may change the counts or raise a toast.
  for (const days of [1, 2, 3]) count(days);
  answers[2].resolve([{ Status: 0, StatusDesc: '待办理', Count: 12 }]);
  answers[0].resolve([]);
  answers[1].reject({ errmsg: '服务暂时不可用' });
  await settle();
  expect(state('processCenter')).toMatchObject({ countOption: { DateType: 3, counts: [{ Count: 12 }] } });
  expect(fail).not.toHaveBeenCalled();

  // This request is the newest, so its failure is told. The counts for 3 stay, as only
  // `failedDateType` moves to 1.
  count(1);
  answers[3].reject({ errmsg: '服务暂时不可用' });
  await settle();
  expect(state('processCenter')).toMatchObject({ failedDateType: 1, countOption: { DateType: 3 } });
  expect(toastText()).toContain('服务暂时不可用');
});

test('the list of what is due counts as missing only once it has failed', async () => {
  vi.spyOn(toast, 'fail');
  const requests = [pending<any>(), pending<any>(), pending<any>()];
  const list = vi.spyOn(processCenterService, 'getProcessList');
  for (const { promise } of requests) list.mockReturnValueOnce(promise);
  const load = () => void store.dispatch({ type: 'processCenter/getTimeoutOrder' });
  const due = () => state('processCenter').timeoutOrders;
  load();
  requests[0].reject({ errmsg: '服务暂时不可用' });
  await settle();
  expect(due()).toBeNull();
  load();
  // The `null` of the failure gives way as soon as a new attempt starts, before its answer.
  expect(due()).toBeUndefined();
  requests[1].resolve({ Items: [{ type: 1 }] });
  await settle();
  load();
  // A list that was loaded once survives a later failure instead of turning into `null`.
  requests[2].reject({ errmsg: '服务暂时不可用' });
  await settle();
  expect(due()).toEqual([{ type: 1 }]);
});

test('tabs are named by two characters and their count; what is overdue has none', async () => {
  void store.dispatch({ type: 'processWait/input', data: { CatalogueID: 20 } });
  void store.dispatch({ type: 'processWait/getTabs' });
  expect(counts.mock.lastCall?.[0]).toMatchObject({ OrderTypeID: 20 });
  answers[0].resolve([
    { Status: 0, StatusDesc: '待办理', Count: 12 },
    { Status: 3, StatusDesc: '超时', Count: 2 },
    { Status: 1, StatusDesc: '完', Count: 0 },
  ]);
  await settle();
  // Three counts make two tabs: '超时' is dropped, '待办理' is cut to '待办', and '完' is shorter than two
  // characters and stays whole.
  expect(state('processWait').tabs).toEqual([
    { title: '待办 (12)', value: 0 },
    { title: '完 (0)', value: 1 },
  ]);
});
