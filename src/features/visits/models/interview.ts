// No page uses this.
import { type CustomerTagCount, shownTagCounts } from '@/api/customers/records';
import { enterpriseCustomerService } from '@/api/customers/services';
import {
  type CalendarDay,
  VisitButtonType,
  type VisitFrequency,
  VisitHandleType,
  VisitNamespace,
  type VisitPlan,
  VisitPlanStatus,
} from '@/api/visits/records';
import { visitDataService, visitPlanService } from '@/api/visits/services';
import { defineModel } from '@/framework/defineModel';
import type { Id, PagedQuery } from '@/framework/http/HttpService';
import { load } from '@/framework/load';
import type { EffectTools } from '@/framework/models';
import { type ListState, pagedList } from '@/framework/pagedList';
import { formatDate } from '@/framework/utils/dates';
import { getMonthRange, parseCompactDate } from '../visitDates';

/** Months are counted from 0. */
interface VisitDay {
  /**
   * The server's `CalendarDay` counts months from 1, so June is 5 here and 6 there.
   */
  year: number;
  month: number;
  day: number;
}

/**
 * The inherited list fields hold either customers or plans, whichever was asked for last; the
 * fields below serve the calendar and its page.
 */
export interface InterviewState extends ListState {
  buttonType: VisitButtonType;
  /** The days on which the user has visits, as the calendar marks them. */
  hasDaysData: { date: string; schedule: { text: string; dot: 1 }[] }[];
  visitFrequency: VisitFrequency | null;
  /** The day that the page was opened for. */
  setVal?: Date;
  /**
   * The range that is fetched for the month. It may reach into the neighbouring months, as for
   * June 2020, which runs from 31 May to 4 July.
   */
  selectedMonthDate?: ReturnType<typeof getMonthRange>;
  selectedDate?: VisitDay;
  /**
   * The days of the loaded range. `getCalendarVisits` looks a day up here and sends no request.
   */
  calendarVisitList?: CalendarDay[];
  myVisitPlans?: VisitPlan[];
  /** Those of colleagues to whom the user doesn't go himself that day. */
  otherVisitPlans?: VisitPlan[];
  isServiceDeptManager?: boolean;
  /**
   * The first entry has the value null and stands for all frequencies.
   */
  frequencys?: VisitFrequency[];
  customerTagNumber?: CustomerTagCount[];
}

/**
 * Only a day with a visit of the user's own is marked; plans of colleagues alone give no dot.
 * `Date` counts months from 0, so the server's 6 becomes 5 and is formatted as '2020-06-09' for
 * the ninth.
 */
const marksOf = (days: readonly CalendarDay[]): InterviewState['hasDaysData'] =>
  days
    .filter(({ Year, Month, Day, MyVisitPlans }) => Year && Month && Day && MyVisitPlans?.length)
    .map(({ Year, Month, Day }) => ({
      date: formatDate(new Date(Year, Month - 1, Day)),
      schedule: [{ text: '', dot: 1 }],
    }));

const { ChangeWillAudit, CancelWillAudit } = VisitPlanStatus;

/** Both lists stand in the same place: only the newest request of either counts. */
const lists = {
  customers: (query: PagedQuery) => visitDataService.getCustomerPage(query),
  // The query is spread last, so a `StatusList` of its own would replace these two states.
  plans: (query: PagedQuery) =>
    visitPlanService.getVisitPage({ StatusList: [ChangeWillAudit, CancelWillAudit], ...query }),
};

/**
 * `source` travels within the query and is taken out here, so that it chooses the request without
 * being sent to the server.
 */
const list = pagedList(({ source, ...query }) => lists[source as keyof typeof lists](query));

/**
 * Makes an effect that adds its source to the query and hands it to the one shared `list`. The
 * sharing matters: with a paged list for each source, a late answer for the plans could land on
 * top of customers that were asked for afterwards.
 */
const listOf =
  (source: keyof typeof lists) =>
  ({ data, ...action }: { data?: PagedQuery }, tools: EffectTools) =>
    list.load({ ...action, data: { ...data, source } }, tools);

/** The calendar of visits, the plans of a day, and the lists of whom to visit and of what to audit. */
export const interview = defineModel<InterviewState>(VisitNamespace.interview, {
  buttonType: VisitButtonType.Calendar,
  hasDaysData: [],
  visitFrequency: null,
})(
  {
    // '20200609' selects { year: 2020, month: 5, day: 9 }. Without a date today is selected, and
    // `setVal` stays unset.
    initPage: ({ data: date }: { data?: string }, { put }) => {
      const asked = parseCompactDate(date);
      const day = asked ?? new Date();
      const selectedDate = { year: day.getFullYear(), month: day.getMonth(), day: day.getDate() };
      const selectedMonthDate = getMonthRange(selectedDate.year, selectedDate.month);
      const { monthStartDate: StartDate, monthEndDate: EndDate } = selectedMonthDate;
      // Has to come before the input and the loads, as it would otherwise wipe what they have put
      // into the state.
      void put(interview.init());
      void put(interview.input({ selectedDate, selectedMonthDate, ...(asked && { setVal: asked }) }));
      void put(interview.isServiceDeptManager());
      void put(interview.getVistFrequencys());
      void put(interview.getCustomerTagNumber());
      // The visits of the day are read from the loaded calendar, so this waits for that load as
      // its callback.
      const showDay = () => put(interview.getCalendarVisits(selectedDate));
      void put(interview.getCalendar({ StartDate, EndDate }, { callback: showDay }));
    },

    getCalendar: load(
      ['hasDaysData', 'calendarVisitList'],
      async ({ data }: { data: { StartDate: string; EndDate: string } }) => {
        const calendarVisitList = await visitPlanService.getCalendar({ NeedCheckRole: false, ...data });
        // Marks and days come from one answer and are stored together, so they belong to the same
        // range.
        return { hasDaysData: marksOf(calendarVisitList), calendarVisitList };
      },
    ),

    /** The visits of a day. The month that has loaded holds those of all its days. */
    getCalendarVisits: ({ data }: { data: VisitDay }, { getState, put }) => {
      // A day that isn't found, or that has no lists, yields two empty lists, which replace those
      // of the day shown before.
      const { MyVisitPlans: myVisitPlans = [], AllVisitPlans = [] } =
        getState()
          .get('calendarVisitList')
          ?.find(
            ({ Year, Month, Day }) => Year === data.year && Month === data.month + 1 && Day === data.day,
          ) ?? ({} as Partial<CalendarDay>);
      // Compared by customer and not by plan: if the user goes to customer 7, a colleague's plan
      // for customer 7 is left out too, and so is the user's own plan where `AllVisitPlans`
      // repeats it.
      const own = new Set(myVisitPlans.map(({ CustomerID }) => CustomerID));
      const otherVisitPlans = AllVisitPlans.filter(({ CustomerID }) => !own.has(CustomerID));
      void put(interview.input({ myVisitPlans, otherVisitPlans }));
    },

    isServiceDeptManager: load('isServiceDeptManager', () => visitPlanService.isServiceDeptManager()),

    getVistFrequencys: load('frequencys', async () => [
      { Value: null, Description: '全部' },
      ...(await visitDataService.getVistFrequencys()),
    ]),

    getCustomerTagNumber: load('customerTagNumber', async () =>
      shownTagCounts(await enterpriseCustomerService.getCustomerTagNumber()),
    ),

    getVisitCustomerList: listOf('customers'),
    getVisitPlanList: listOf('plans'),

    // Any handle type other than `Join` is sent as quitting.
    willHandleVisit: ({ data }: { data: { handleType: VisitHandleType; id: Id } }, { call }) =>
      call(() => visitPlanService[data.handleType === VisitHandleType.Join ? 'join' : 'quit'](data.id)),

    visitPlanAudit: ({ data }: { data: object }, { call }) =>
      call(() => visitPlanService.visitPlanAudit(data)),
  },
  list.reducers,
);
