/*
 * Keeps the plans for visiting customers: lists them, adds them, lets colleagues join, and checks
 * the form that reports a visit. A stored plan holds its maker as a whole person, which is taken
 * off before the plan is sent out. That a plan is finished is worked out from the visits found in
 * the projects, so code that depends on it must ask isVisited or shown and not trust the stored
 * Status.
 */
import type { FlowForm } from '../../../src/api/flowstate/records.ts';
import { type VisitPlan, VisitPlanStatus } from '../../../src/api/visits/records.ts';
import { formatDateTime, parseDate } from '../../../src/framework/utils/dates.ts';
import { type Call, type Controllers, Refusal } from '../backend.ts';
import { valueOf } from '../data/flows.ts';
import type { Person } from '../data/people.ts';
import { type StoredVisitPlan, visitForms, visitsTo } from '../data/visits.ts';
import { asked, found, newID, paged, requireRow } from '../lists.ts';

const { Canceled, Finish, WillVisit, ChangeWillAudit, CancelWillAudit } = VisitPlanStatus;

/**
 * join writes to the plan it gets from here, so this has to be the stored row and not a copy.
 */
const find = ({ data, id }: Call): StoredVisitPlan => requireRow(data.visitPlans, id, '走访计划不存在');

/**
 * The maker takes part without being listed in VisitMembers. That is why join refuses him, and why
 * plansToRegister offers him his own plans.
 */
const takesPart = ({ maker, VisitMembers = [] }: StoredVisitPlan, userID: number): boolean =>
  maker.ID === userID || VisitMembers.some(({ OperatorID }) => OperatorID === userID);

const isVisited = ({ data }: Call, { ID, CustomerID }: StoredVisitPlan): boolean =>
  visitsTo(data.projects, CustomerID).some(({ planID }) => planID === ID);

/** As the user who asks sees it. */
function shown(call: Call, plan: StoredVisitPlan): VisitPlan {
  // The maker is split off so that the person's record does not go out with the plan. IsCreater
  // compares objects, not IDs: maker and call.user must be the same object, and an equal copy
  // would give false. DayNumber runs from 0 for Sunday to 6 for Saturday.
  const { maker, ...record } = plan;
  return {
    ...record,
    Status: isVisited(call, plan) ? Finish : plan.Status,
    DayNumber: parseDate(plan.PlanDate).getDay(),
    IsCreater: maker === call.user,
    CreateDeptName: maker.DeptName,
  };
}

function plansOf(call: Call) {
  const { data, query } = call;
  for (const name of ['NeedCheckRole', 'MemberNeedCheckRole']) asked(query, name);
  const [start, end, notStatus, notBy] = ['StartDate', 'EndDate', 'NotStatus', 'NotOperatorID'].map(name =>
    asked(query, name),
  );
  const plans = found(data.visitPlans, query, { same: ['CustomerID', 'ParkID'] }).filter(
    ({ PlanDate, maker }) => {
      // Both ends are included, and the time is cut off first, so a plan for the afternoon of the
      // last day still counts. An empty start lets all days pass by itself, whereas an empty end
      // needs its own test, since no day is <= ''.
      const day = PlanDate.slice(0, 10);
      return day >= start && (!end || day <= end) && String(maker.ID) !== notBy;
    },
  );
  // The status is tested after shown, because a visited plan may turn to Finish only there. Tested
  // on the stored rows, it would slip through under its old status.
  const rows = plans.map(plan => shown(call, plan)).filter(({ Status }) => String(Status) !== notStatus);
  return paged(rows, query, 15, 'PlanDate');
}

/** Plans that a visit can belong to: those of the user, as long as nobody has written about them. */
function plansToRegister(call: Call) {
  const { data, query } = call;
  if (asked(query, 'IsRegisterVisitSearch') !== 'true') throw new Refusal('缺少参数IsRegisterVisitSearch');
  const userID = Number(asked(query, 'OperatorID'));
  return found(data.visitPlans, query, { same: ['CustomerID'] })
    .filter(plan => takesPart(plan, userID) && plan.Status !== Canceled && !isVisited(call, plan))
    .map(plan => shown(call, plan));
}

/**
 * What the client sends is compared with the stored customer and contact before anything is
 * written, so a refusal leaves visitPlans as it was.
 */
function add({ body, data, user }: Call): VisitPlan {
  const { CustomerID, CustomerName, DayNumber, ParkID, ParkName, PlanDate } = body;
  const { ID, ContactName, Text } = body.Contact ?? {};
  const customer = requireRow(data.customers, CustomerID, '客户不存在');
  const person = requireRow(data.contacts, ID, '联络人不存在');
  if (customer.CustomerName !== CustomerName) throw new Refusal('企业名称不正确');
  // ID and name must agree within one entry, as a customer can have settled in several parks.
  if (!customer.Settleds.some(park => park.ParkID === ParkID && park.ParkName === ParkName))
    throw new Refusal('该企业不在此园区');
  if (person.BindTableID !== CustomerID || person.ParkID !== ParkID)
    throw new Refusal('联络人不属于该企业或园区');
  // The comparison is strict: for a Wednesday DayNumber must be the number 3, and the text '3' is
  // refused.
  if (parseDate(PlanDate).getDay() !== DayNumber) throw new Refusal('走访日期不正确');
  const { Position } = person;
  const plan: StoredVisitPlan = {
    ID: newID(data.visitPlans),
    maker: user,
    CustomerID,
    CustomerName,
    ParkID,
    ParkName,
    PlanDate: formatDateTime(PlanDate),
    Status: WillVisit,
    Contact: { ID, ContactName, Text, Position },
  };
  data.visitPlans.push(plan);
  const { maker: _, ...record } = plan;
  return record;
}

function join(call: Call): boolean {
  const plan = find(call);
  const { user } = call;
  if (takesPart(plan, user.ID)) throw new Refusal('您已加入该走访计划');
  // shown is asked so that a plan already visited counts as finished, even if its stored Status
  // still says WillVisit.
  if (![WillVisit, ChangeWillAudit, CancelWillAudit].includes(shown(call, plan).Status))
    throw new Refusal('该走访计划已不能加入');
  // Member IDs are numbered across all plans, so the members of every plan are gathered before a
  // new ID is drawn.
  const members = call.data.visitPlans.flatMap(({ VisitMembers = [] }) => VisitMembers);
  plan.VisitMembers = [...(plan.VisitMembers ?? []), { ID: newID(members), OperatorID: user.ID }];
  return true;
}

/** A form can name anybody: who has made a visit is for the server to check. The names in it are but text. */
export function checkVisit({ data }: Call, maker: Person, form: FlowForm): void {
  // A value that is no number becomes NaN, which equals no ID, and is refused.
  if (Number(valueOf(form, '走访人ID')) !== maker.ID) throw new Refusal('走访人与登记人不符');
  requireRow(data.customers, valueOf(form, '客户ID'), '走访企业不存在');
}

export const visits: Controllers = {
  'Visit/Index': {
    'GET GetPaged': plansOf,
    'GET GetAll': plansToRegister,
    'GET Get': call => shown(call, find(call)),
    'POST Post': add,
    'PUT Join': join,
  },
  'Visit/Visit': {
    'GET GetAll': ({ data, query }) => {
      // An unknown customer is refused rather than answered with an empty list. Without an
      // OperatorID the visits of all makers are returned.
      const customer = requireRow(data.customers, asked(query, 'CustomerID'), '客户不存在');
      const by = asked(query, 'OperatorID');
      return visitsTo(data.projects, customer.ID)
        .filter(({ maker }) => !by || String(maker.ID) === by)
        .map(({ maker: _, planID: __, CustomerID: ___, ...visit }) => visit);
    },
    'GET GetAllTemplate': () => visitForms.map(({ id, name }) => ({ ID: id, Name: name })),
  },
};
