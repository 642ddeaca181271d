/*
 * Checks the models behind planning a visit and adding a contact person, using the real store and
 * spied services. It covers who is offered as a contact, how the labels are put together, which
 * dates the related plans are asked for, and how a saved person reaches the plan. The state of the
 * store lasts from one test to the next, so a test that needs an empty plan has to reset it.
 */
import { expect, test, vi } from 'vitest';
import { personalService } from '@/api/contactPersons/services';
import { companyService } from '@/api/customers/services';
import { PlanMonthType } from '@/api/visits/records';
import { visitPlanService } from '@/api/visits/services';
import { store } from '@/framework/application';
import { dateAfter } from '@/framework/utils/dateSteps';
import { formatToday } from '@/framework/utils/dates';
import { contactOptions, interviewadd } from './interviewadd';
import { contactTags, interviewaddcontact } from './interviewaddcontact';
import { interviewdetails } from './interviewdetails';

const plan = () => interviewadd.state(store.getState());
const [first, second] = [
  { ParkID: 1, ParkName: '澜湾' },
  { ParkID: 2, ParkName: '云栖' },
];
/**
 * Answers with a customer in the given parks who has no contact persons yet.
 */
const profile = (Settleds: object[]) =>
  vi.spyOn(companyService, 'get').mockResolvedValue({ Settleds, Personals: [] } as any);

test('who is offered for a visit belongs to the park', () => {
  const personals = [
    { ID: 1, ParkID: 1, FullName: '周敏', Mobile: '139', Position: '经理' },
    { ID: 2, ParkID: 2, FullName: '童安', Mobile: '138' },
    { ID: 3, FullName: '安娜' },
  ];
  // The third person has no park and is left out even when no park is asked for. Without a
  // position its dash goes as well.
  expect(contactOptions(personals).map(({ label }) => label)).toEqual(['经理-周敏-139', '童安-138']);
  expect(contactOptions(personals, 2)).toEqual([{ value: 2, label: '童安-138', name: '童安' }]);
});

test('whoever has no full name goes by the other one', async () => {
  // The full name is empty and not missing, so the fallback has to cover the empty string, too.
  const person = { ID: 4, ParkID: 1, FullName: '', ContactName: '安娜', Mobile: '137' };
  expect(contactOptions([person])).toEqual([{ value: 4, label: '安娜-137', name: '安娜' }]);
  vi.spyOn(companyService, 'get').mockResolvedValue({ Personals: [person] } as any);
  await store.dispatch(interviewdetails.getCustomerDetail(7));
  expect(interviewdetails.state(store.getState()).get('phones')![0].label).toBe('联系人：安娜  137');
});

test('a customer in one park is visited there, and today belongs to both months', async () => {
  // The model takes the user's ID from here; the query below is expected to hold it as the number
  // 9.
  localStorage.setItem('userID', '9');
  profile([first]);
  await store.dispatch(interviewadd.getCustomerDetail(7));
  expect(plan().get('selectedPark')).toEqual({ value: 1, label: '澜湾' });

  const get = vi.spyOn(visitPlanService, 'getVisitPage').mockResolvedValue({ Items: [] } as any);
  const query = { CustomerID: 7, ParkID: 1 };
  await store.dispatch(interviewadd.getVisitPlans(query, { monthType: PlanMonthType.Last }));
  await store.dispatch(interviewadd.getVisitPlans(query, { monthType: PlanMonthType.Next }));
  const today = formatToday();
  expect(get.mock.calls.map(([asked]) => [asked!.StartDate, asked!.EndDate])).toEqual([
    [dateAfter(today, -30), today],
    [today, dateAfter(today, 30)],
  ]);
  // The caller's query is sent together with the conditions that the model adds, which leave out
  // the user's own plans and the cancelled ones.
  expect(get.mock.lastCall![0]).toMatchObject({ ...query, NotOperatorID: 9, NotStatus: -999, PageSize: 999 });
});

test('a plan leads to a new contact person and his park once he is saved', async () => {
  profile([first, second]);
  // An earlier test has left a chosen park in the plan, which would blur what comes from the new
  // contact.
  void store.dispatch(interviewadd.reset({}));
  // With two parks none is chosen automatically, so the input below sets one.
  await store.dispatch(interviewaddcontact.getCustomerDetail(7));
  void store.dispatch(
    interviewaddcontact.input({
      BindTableID: 7,
      BindTableValue: '澄明数据',
      selectedPark: { value: 2, label: '云栖' },
      FullName: '白露',
      Mobile: '13957120777',
      chosenTags: ['财务', '决策人'],
      [contactTags]: ['决策人', '联系人', '财务'].map(name => ({ value: name, label: name })) as any,
    }),
  );
  // The error message makes this a failure although the answer carries an ID, and the plan must
  // then stay without a contact.
  const post = vi.spyOn(personalService, 'post').mockResolvedValue({ ErrorMsg: '该手机号已有联系人', ID: 3 });
  await expect(store.dispatch(interviewaddcontact.addContact())).rejects.toEqual({
    errmsg: '该手机号已有联系人',
  });
  expect(plan().get('selectedContact')).toBeUndefined();

  post.mockResolvedValue({ ID: 4 });
  await store.dispatch(interviewaddcontact.addContact());
  expect(plan().toObject()).toMatchObject({
    selectedContact: { value: 4, label: '白露-13957120777', name: '白露' },
    selectedPark: { value: 2 },
  });
  // The tag IDs keep the order in which they were chosen, while the names follow the order in
  // which the tags are offered.
  expect(post.mock.lastCall![0]).toMatchObject({
    BindTableName: 'TQCustomer',
    CompanyName: '澄明数据',
    ContactName: '白露',
    ParkID: 2,
    TagIDs: '财务,决策人',
    TagNames: '决策人,财务',
    customerID: 7,
  });
});
