/*
 * Drives the visit models through the real store, with the HTTP methods of the services replaced
 * by spies, and checks both the resulting state and the requests that were sent. The spies
 * declared at the top are shared by the tests, and each test sets the answers that it needs before
 * it dispatches. Some effects are deliberately not awaited, so that the state can be looked at
 * while they are still running.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { companyService } from '@/api/customers/services';
import { VisitHandleType, type VisitPlan } from '@/api/visits/records';
import { visitDataService, visitPlanService } from '@/api/visits/services';
import { store } from '@/framework/application';
import { interview } from './interview';
import { interviewdetails } from './interviewdetails';
import { interviewplanAudit } from './interviewplanAudit';
import { interviewregisterchange } from './interviewregisterchange';

const plan = (ID: number, CustomerID: number) => ({ ID, CustomerID }) as VisitPlan;
const pageOf = (...Items: unknown[]) => ({ Items, CurrentPage: 1, TotalPages: 1, TotalItems: Items.length });
const state = () => interview.state(store.getState());

const get = vi.spyOn(visitPlanService, 'httpGet');
const put = vi.spyOn(visitPlanService, 'httpPut').mockResolvedValue(true);
const getData = vi.spyOn(visitDataService, 'httpGet');

// Clearing a spy forgets its calls but keeps its answer, so `put` goes on resolving to true in
// each test.
beforeEach(() => {
  store.dispatch(interview.init());
  for (const spy of [get, put, getData]) spy.mockClear();
});

test('the calendar marks the days of the user, and each customer stands once on a day', async () => {
  // One implementation serves each GET for visit plans: the calendar gets its days, and the
  // question whether the user is a department manager gets true.
  get.mockImplementation(async action =>
    action === 'GetCalendar'
      ? [
          {
            Year: 2020,
            Month: 6,
            Day: 9,
            MyVisitPlans: [plan(1, 7)],
            AllVisitPlans: [plan(1, 7), plan(2, 7), plan(3, 8)],
          },
          { Year: 2020, Month: 6, Day: 10, MyVisitPlans: [], AllVisitPlans: [plan(4, 9)] },
          { Year: 2020, Month: 6, Day: 11 },
        ]
      : true,
  );
  // With no frequencies from the server, the entry that the model adds itself is the only one
  // left.
  getData.mockResolvedValue(undefined);
  vi.spyOn(companyService, 'httpGet').mockResolvedValue([{ Count: 0 }, { Count: 5 }, { Count: 150 }]);
  // Not awaited, since the selected date has to be in the state before any answer arrives. Its
  // month counts from 0, so June is 5.
  void store.dispatch(interview.initPage('20200609'));
  expect(state().get('selectedDate')).toEqual({ year: 2020, month: 5, day: 9 });
  await vi.waitFor(() => expect(state().get('myVisitPlans')).toEqual([plan(1, 7)]));
  // Plan 2 is missing because the user himself goes to customer 7 that day; only customer 8 is
  // left to the colleagues.
  expect(state().get('otherVisitPlans')).toEqual([plan(3, 8)]);
  expect(state().get('hasDaysData')).toEqual([{ date: '2020-06-09', schedule: [{ text: '', dot: 1 }] }]);
  // The range covers whole weeks: 1 June 2020 is a Monday and 30 June a Tuesday, so it runs from
  // the Sunday before to the Saturday after.
  expect(get.mock.calls.find(([action]) => action === 'GetCalendar')![1]!.params).toEqual({
    NeedCheckRole: false,
    StartDate: '2020-05-31 00:00:00',
    EndDate: '2020-07-04 23:59:59',
  });
  // A count of 0 is dropped, and 150 is shown as '99+'.
  await vi.waitFor(() => expect(state().get('customerTagNumber')).toEqual([{ Count: 5 }, { Count: '99+' }]));
  expect(state().get('frequencys')).toEqual([{ Value: null, Description: '全部' }]);
  expect(state().get('isServiceDeptManager')).toBe(true);

  // The other days come out of the calendar that has already loaded: one with plans of colleagues
  // only, one without either list, and one that the answer lacks. None of them may cause a
  // request.
  const requests = get.mock.calls.length;
  for (const [day, others] of [
    [10, [plan(4, 9)]],
    [11, []],
    [30, []],
  ] as const) {
    void store.dispatch(interview.getCalendarVisits({ year: 2020, month: 5, day }));
    expect([state().get('myVisitPlans'), state().get('otherVisitPlans')]).toEqual([[], others]);
  }
  expect(get.mock.calls).toHaveLength(requests);
});

test('of the plans to audit and the customers to visit only the newest list counts', async () => {
  // Holds back the answer for the plans, so that the later request for customers can finish first.
  let answer!: (page: unknown) => void;
  get.mockReturnValue(new Promise(resolve => (answer = resolve)));
  getData.mockResolvedValue(pageOf({ ID: 1, CustomerName: '澄明数据' }));
  const plans = store.dispatch(interview.getVisitPlanList({ PageIndex: 1, ParkID: 3 }));
  expect(get.mock.lastCall![1]!.params).toMatchObject({ StatusList: [2, 3], ParkID: 3, PageIndex: 1 });
  await store.dispatch(interview.getVisitCustomerList({ PageIndex: 1 }));
  // The older request is answered last and must not replace the customers.
  answer(pageOf(plan(1, 7), plan(2, 8)));
  await plans;
  expect(state().get('Items')).toEqual([{ ID: 1, CustomerName: '澄明数据' }]);

  // What the other list holds is not taken for this one while it loads.
  get.mockResolvedValue(pageOf(plan(1, 7)));
  const again = store.dispatch(interview.getVisitPlanList({ PageIndex: 1 }));
  expect(state().get('Items')).toBeUndefined();
  await again;
  expect(state().get('Items')).toEqual([plan(1, 7)]);
});

test('a plan is joined, left, changed, cancelled and audited', async () => {
  const post = vi.spyOn(visitPlanService, 'httpPost').mockResolvedValue(true);
  await store.dispatch(interview.willHandleVisit({ handleType: VisitHandleType.Join, id: 5 }));
  await store.dispatch(interview.willHandleVisit({ handleType: VisitHandleType.Quit, id: 5 }));

  get.mockResolvedValue({ ...plan(5, 7), CustomerName: '澄明数据' });
  void store.dispatch(interviewregisterchange.initPage(5));
  const change = () => interviewregisterchange.state(store.getState());
  await vi.waitFor(() => expect(change().get('CustomerName')).toBe('澄明数据'));
  const entered = { ChangePlanDate: '2020-06-12 10:00', Description: '客户改期' };
  void store.dispatch(interviewregisterchange.input(entered));
  // With `isChange` the entered date is sent along as `PlanDate`; without it the plan is cancelled
  // and only the description goes out.
  await store.dispatch(interviewregisterchange.handleVisitPlan({ id: 5, isChange: true }));
  await store.dispatch(interviewregisterchange.handleVisitPlan({ id: 5 }));
  expect(put.mock.calls.map(([action, body]) => [action, body])).toEqual([
    ['Join/5', {}],
    ['Quit/5', {}],
    ['Put/5', { PlanDate: '2020-06-12 10:00', Description: '客户改期' }],
    ['CancelPlan/5', { Description: '客户改期' }],
  ]);

  void store.dispatch(interviewdetails.initDetailRecordPage(5));
  const record = () => interviewdetails.state(store.getState());
  expect(record().get('isReadOnly')).toBe(true);
  // Both pages share one model, so opening this one has to remove the read-only mark that the
  // other has set.
  void store.dispatch(interviewdetails.initRecordPage(5));
  await vi.waitFor(() => expect(record().get('recordDetail')?.ID).toBe(5));
  expect(record().has('isReadOnly')).toBe(false);

  void store.dispatch(interviewplanAudit.initPage(5));
  await vi.waitFor(() => expect(interviewplanAudit.state(store.getState()).get('planDetail')?.ID).toBe(5));
  await store.dispatch(interviewplanAudit.visitPlanAudit({ ID: 5 }));
  expect(post.mock.lastCall!.slice(0, 2)).toEqual(['VisitPlanAudit', { ID: 5 }]);
});
