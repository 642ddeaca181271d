/*
 * Holds the state of a visit that is being planned and sends it to the server. The customer, his
 * parks and his contact persons are loaded into the state, and `addVisit` builds its request from
 * the customer, park, contact and date that are chosen there. Related plans before and after today
 * are kept under two keys, one for each month type. The option helpers turn server records into
 * entries to choose from and also serve the model that adds a contact person.
 */
import { currentUser } from '@/api/account/currentUser';
import { contactName, type PersonalContact } from '@/api/contactPersons/records';
import type { Settlement, SimpleCustomer } from '@/api/customers/records';
import { customerService, enterpriseCustomerService } from '@/api/customers/services';
import { PlanMonthType, VisitNamespace, type VisitPlan, VisitPlanStatus } from '@/api/visits/records';
import { visitPlanService } from '@/api/visits/services';
import { defineModel } from '@/framework/defineModel';
import type { Id, PagedResult } from '@/framework/http/HttpService';
import { load } from '@/framework/load';
import { dateAfter } from '@/framework/utils/dateSteps';
import { formatToday, parseDate } from '@/framework/utils/dates';

export interface ParkOption {
  value: number;
  label: string;
}

/**
 * The bare name is kept beside the label because `addVisit` sends both, as `ContactName` and as
 * `Text`.
 */
export interface ContactOption extends ParkOption {
  name: string;
}

export interface InterviewAddState {
  /** Which of the lists of related plans is on show. */
  planMonthType: PlanMonthType;
  selectedCustomer?: SimpleCustomer;
  showCustomers?: boolean;
  planDate?: string;
  /** Where the customer is, and whom the firm knows there. */
  parks?: ParkOption[];
  personals?: PersonalContact[];
  /**
   * Set without the user's doing if the customer is in one park only, or by the model that adds a
   * contact person.
   */
  selectedPark?: ParkOption;
  selectedContact?: ContactOption;
  lastVisitPlans?: PagedResult<VisitPlan>;
  nextVisitPlans?: PagedResult<VisitPlan>;
}

/**
 * Missing settlements give an empty list, and a park without a name gets an empty label.
 */
export const parkOptions = (settlements: readonly Settlement[] = []): ParkOption[] =>
  settlements.map(({ ParkID, ParkName = '' }) => ({ value: ParkID, label: ParkName }));

/**
 * With a position the label reads '经理-周敏-139', without one '童安-138'. The dash before the mobile
 * number is there in either case.
 */
export const contactOption = (person: PersonalContact) => {
  const { ID, Position, Mobile = '' } = person;
  const name = contactName(person) ?? '';
  return { value: ID, label: `${Position ? `${Position}-` : ''}${name}-${Mobile}`, name };
};

/** The persons of a park, or of all parks as long as none is chosen. */
export const contactOptions = (personals: readonly PersonalContact[] = [], parkID?: number) =>
  personals.filter(({ ParkID }) => ParkID && (!parkID || ParkID === parkID)).map(contactOption);

/** Each month has thirty days, and both have today. */
const months = {
  [PlanMonthType.Last]: { key: 'lastVisitPlans', from: -30, to: 0 },
  [PlanMonthType.Next]: { key: 'nextVisitPlans', from: 0, to: 30 },
} as const;

/**
 * Names the state key that `getVisitPlans` fills for a month, so that a reader needn't repeat the
 * mapping.
 */
export const plansKey = (month: PlanMonthType) => months[month].key;

/**
 * `monthType` stands beside `data` and not in it: it picks the dates and the state key but isn't
 * sent.
 */
interface PlansQuery {
  data: { CustomerID: number; ParkID?: number };
  monthType: PlanMonthType;
}

/** A visit that somebody is going to make. */
export const interviewadd = defineModel<InterviewAddState>(VisitNamespace.interviewadd, {
  planMonthType: PlanMonthType.Next,
})({
  /** The customer whom the page was opened for. */
  getCustomers: load('selectedCustomer', async ({ data }: { data: { CustomerIDs: Id } }) => {
    const { Items } = await customerService.getSimple(data);
    // Only the first match counts; an empty answer leaves no customer selected.
    return Items[0];
  }),

  /** Who is in one park only is visited there. */
  getCustomerDetail: load(['parks', 'personals'], async ({ data: id }: { data: Id }) => {
    const { Settleds, Personals: personals = [] } = await enterpriseCustomerService.get(id);
    const parks = parkOptions(Settleds);
    // With no park or with several, the key is left out altogether, so this load doesn't write a
    // choice.
    return { parks, personals, ...(parks.length === 1 && { selectedPark: parks[0] }) };
  }),

  getVisitPlans: load(
    ({ monthType }: PlansQuery) => [months[monthType].key],
    async ({ data, monthType }) => {
      // On 15 June, `Last` asks for 16 May to 15 June and `Next` for 15 June to 15 July. The dates
      // stand after `data` in the query, so a caller can replace the other conditions but not the
      // range.
      const { key, from, to } = months[monthType];
      const plans = await visitPlanService.getVisitPage({
        NotOperatorID: currentUser.id,
        NotStatus: VisitPlanStatus.Canceled,
        NeedCheckRole: false,
        MemberNeedCheckRole: false,
        PageSize: 999,
        ...data,
        StartDate: dateAfter(formatToday(), from),
        EndDate: dateAfter(formatToday(), to),
      });
      return { [key]: plans };
    },
  ),

  joinVisit: ({ data: id }: { data: Id }, { call }) => call(() => visitPlanService.join(id)),

  /** After a lost answer: the user's plan for that customer and that minute. */
  findVisit: async ({ data }: { data: Pick<VisitPlan, 'CustomerID' | 'PlanDate'> }, { call }) => {
    const { CustomerID, PlanDate } = data;
    const query = { CustomerID, OperatorID: currentUser.id, IsRegisterVisitSearch: true };
    const plans = await call(() => visitPlanService.getAll(query));
    // Compared as points in time, because the same minute may be written differently in the two
    // texts. Without a match the result is undefined.
    return plans.find(plan => +parseDate(plan.PlanDate)! === +parseDate(PlanDate)!);
  },

  // Customer, park and contact must have been chosen: the assertions check nothing at run time,
  // and a missing one throws before the request is sent. `DayNumber` is the weekday counted from
  // Sunday as 0, so a plan for 2020-06-12, a Friday, sends 5.
  addVisit: (_: {}, { call, getState }) => {
    const { selectedCustomer, selectedPark, selectedContact, planDate = '' } = getState().toObject();
    const { value: ID, name: ContactName, label: Text } = selectedContact!;
    return call(() =>
      visitPlanService.post({
        Contact: { ContactName, ID, Text },
        CustomerID: selectedCustomer!.ID,
        CustomerName: selectedCustomer!.CustomerName,
        DayNumber: parseDate(planDate).getDay(),
        ParkID: selectedPark!.value,
        ParkName: selectedPark!.label,
        PlanDate: planDate,
      }),
    );
  },
});
