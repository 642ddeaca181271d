/*
 * Makes the forms for customer visits, the visits already made with them, and the visits still
 * planned. A visit is not a record of its own: it is a project whose form holds the findings, and
 * `visitsTo` reads it back from there for one customer. Past visits and plans are spread over the
 * customers by their place in the list, so the order of the clients decides who gets which.
 */
import type { PersonalContact } from '../../../src/api/contactPersons/records.ts';
import { type VisitPlan, VisitPlanStatus } from '../../../src/api/visits/records.ts';
import { formOf, newProject, type StoredProject } from '../projects.ts';
import type { ApprovalPlan } from './approvalPlans.ts';
import type { CustomerFile } from './customers.ts';
import { emptyForm, fill, valueOf } from './flows.ts';
import type { Person } from './people.ts';
import { inDays } from './times.ts';

/* Visits to customers: what is planned, and the forms in which people write what a visit has brought. */

export interface StoredVisitPlan extends Omit<VisitPlan, 'IsCreater' | 'CreateDeptName'> {
  maker: Person;
}

/** What the form learns from the address of its page. */
const facts = [
  { name: '走访企业', type: 'input', start: 'Url参数.CustomerName' },
  { name: '客户ID', start: 'Url参数.CustomerID' },
  { name: '走访计划', type: 'input', start: 'Url参数.VisitPlanText' },
  { name: '计划ID', start: 'Url参数.VisitPlanID' },
  { name: '走访人', type: 'input', start: 'Url参数.Operator' },
  { name: '走访人ID', start: 'Url参数.OperatorID' },
  { name: '同行人ID', start: 'Url参数.VisitMemberID' },
];

/**
 * The names are the link between writing and reading: `visits` fills these fields by name and
 * `visitOf` looks them up by name.
 */
const findings = [
  { name: '走访日期', type: 'date', start: '系统变量.当前日期', required: true },
  { name: '企业情况', type: 'textarea', required: true },
  { name: '企业意见和建议', type: 'textarea' },
  { name: '企业需求', type: 'textarea' },
  { name: '现场照片', type: 'file', region: 6 },
];

const fields: ApprovalPlan['fields'] = [...facts, ...findings];

export const visitForms = ['日常走访', '续租意向走访', '安全生产检查'].map((name, index): ApprovalPlan => {
  // The node's ID is derived from the form's: 6201 gives 62011. With a single node and no routes,
  // there is nothing to send on.
  const id = 6201 + index;
  return {
    id,
    name,
    code: `ZF_${index + 1}`,
    catalogue: '走访',
    picture: 'flow-contract',
    subject: '走访企业',
    isRecord: true,
    fields,
    nodes: [
      { id: id * 10 + 1, name: '走访登记', edits: fields.flatMap(({ type, name }) => (type ? name : [])) },
    ],
    routes: [],
  };
});

/** A visit that has been made, as its form tells it. */
const visitOf = (project: StoredProject) => {
  // The fields are looked up by name in the project's form. The two IDs are turned into numbers,
  // which `visitsTo` needs for its strict comparison with the customer's ID.
  const form = formOf(project);
  return {
    CustomerID: Number(valueOf(form, '客户ID')),
    planID: Number(valueOf(form, '计划ID')),
    maker: project.maker,
    VisitDate: valueOf(form, '走访日期'),
    DeptName: project.maker.DeptName,
    Operator: project.maker.RealName,
    CustomerSituation: valueOf(form, '企业情况'),
    CustomerSuggestion: valueOf(form, '企业意见和建议'),
    CustomerDemand: valueOf(form, '企业需求'),
    FlowProjectID: project.ID,
  };
};

/** Newest first. */
export const visitsTo = (projects: StoredProject[], customerID: number) =>
  projects
    .filter(({ plan, isKept }) => plan.isRecord && isKept)
    .map(visitOf)
    .filter(({ CustomerID }) => CustomerID === customerID)
    .sort((one, other) => other.VisitDate.localeCompare(one.VisitDate));

/**
 * The name must be among the staff: the `!` only quiets the type check.
 */
const named = (staff: Person[], name: string) => staff.find(({ RealName }) => RealName === name)!;
const visitors = ['顾晨', '邹明辉', '欧阳兰'];

/**
 * Each row holds situation, suggestion and demand, in the order in which `visits` takes them
 * apart.
 */
const told = [
  ['团队扩招，现有工位已经坐满', '希望周末保留一部客梯运行', '同层若有房间腾退，请优先告知'],
  ['通过高新技术企业复审，经营平稳', '', '咨询人才公寓的申请名额'],
  ['新签两家制造业客户', '夏季空调外机有噪声', ''],
];

export function visits(staff: Person[], clients: CustomerFile[]): StoredProject[] {
  // Places 3, 7 and 11 and those past 11 get no visits. Of the rest, even places get three and odd
  // ones two, as `slice` drops the first. Place 1 with its visit 1 falls 9 + 70 + 1 = 80 days ago.
  // Visitor and texts are picked by the same remainder of 3, so a visitor keeps to the same texts.
  const made = clients.flatMap(({ ID, CustomerName }, index) =>
    // Nobody has been to some of them yet.
    index % 4 === 3 || index > 11
      ? []
      : [0, 1, 2].slice(index % 2).map(place => ({
          values: { 客户ID: ID, 走访企业: CustomerName },
          maker: named(staff, visitors[(index + place) % visitors.length]),
          day: inDays(-index * 9 - place * 70 - 1),
          texts: told[(index + place) % told.length],
        })),
  );
  return made.map(({ values, maker, day, texts }, index) => {
    // The three forms take turns over the whole list of visits, not per customer.
    const plan = visitForms[index % visitForms.length];
    const form = emptyForm(plan);
    const [企业情况, 企业意见和建议, 企业需求] = texts;
    fill(form, {
      ...values,
      走访人: maker.RealName,
      走访人ID: maker.ID,
      走访日期: `${day} 10:00:00`,
      企业情况,
      企业意见和建议,
      企业需求,
    });
    // The project begins at 17:20 on the day of the visit, after the visit itself at 10:00.
    const project = newProject(21_001 + index, plan, maker, `${day} 17:20:00`);
    // Without `isKept`, `visitsTo` would pass over the project.
    return Object.assign(project, { formData: JSON.stringify(form), isKept: true });
  });
}

const { WillVisit, ChangeWillAudit, Due } = VisitPlanStatus;

/** By the customer's place in the list: who will come, in how many days, to which of his parks. */
const planned: [customer: number, by: string, days: number, status?: VisitPlanStatus, park?: number][] = [
  [0, '邹明辉', 3],
  [0, '欧阳兰', 12, ChangeWillAudit],
  [0, '沈嘉宁', -10, Due],
  [0, '顾晨', -2, Due],
  [0, '顾晨', 20],
  [2, '邹明辉', 6],
  [9, '邹明辉', 4],
  [9, '欧阳兰', 5, WillVisit, 1],
  [9, '沈嘉宁', 9, WillVisit, 1],
];

export function visitPlans(
  staff: Person[],
  clients: CustomerFile[],
  persons: PersonalContact[],
): StoredVisitPlan[] {
  // A plan that names no status is still to be made, and one that names no park goes to the
  // customer's first.
  return planned.map(([customer, by, days, Status = WillVisit, park = 0], index) => {
    // The list reaches place 9, so at least ten clients are needed, and the one at 9 must have
    // settled in two parks.
    const { ID: CustomerID, CustomerName, Settleds } = clients[customer];
    const { ParkID, ParkName } = Settleds[park];
    const PlanDate = `${inDays(days)} 14:00:00`;
    const maker = named(staff, by);
    // The contact has to match both customer and park. If nobody does, taking `undefined` apart
    // throws here.
    const {
      FullName = '',
      Position,
      ...person
    } = persons.find(each => each.BindTableID === CustomerID && each.ParkID === ParkID)!;
    const Contact = { ID: person.ID, ContactName: FullName, Position };
    return {
      ID: 25_001 + index,
      maker,
      CustomerID,
      CustomerName,
      ParkID,
      ParkName,
      PlanDate,
      Status,
      Contact,
    };
  });
}
