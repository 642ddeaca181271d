/*
 * Keeps approval requests moving between people and answers what the client asks about them. A
 * StoredProject has a current step and a growing list of tasks. sendOn, sign and sendBack finish
 * the user's open task, set the new step and have ask open tasks for the next people, while recall
 * reopens a finished one. Tasks stay in the order in which they were asked for, and the searches
 * for somebody's last task depend on that. The records, rows and logs further down are derived
 * from this list on each call.
 */
import type {
  ApprovalListItem,
  ProjectRecord,
  TaskLogs,
  TaskReadLog,
} from '../../src/api/approvals/records.ts';
import {
  type FlowForm,
  type FlowRoute,
  type OperateKind,
  TaskFlag,
} from '../../src/api/flowstate/records.ts';
import {
  type ApprovalPlan,
  type ApprovalStep,
  type ApprovalWay,
  allOperations,
} from './data/approvalPlans.ts';
import { emptyForm, flowOf, valueOf } from './data/flows.ts';
import { asPickedUser, initials, type Person } from './data/people.ts';
import { now } from './data/times.ts';

/* How requests go from one person to the next. Who may do what is checked before. */

export const taskStatus = { open: 20, done: -10, returned: -40, recalled: -30 };

/** What one person has to do, or has done, at one step. */
export interface ProjectTask {
  ID: number;
  user: Person;
  /**
   * The step at which the task was given; it stays the same when the project moves on, so the logs
   * and earlierTasks can rely on it.
   */
  step: number;
  flag: TaskFlag;
  /**
   * One of the values in taskStatus. At most the open ones still hold up the request.
   */
  status: number;
  from: Person;
  conveyed: string;
  /**
   * Missing as long as the task is open; recall clears it again.
   */
  finished?: string;
  isRead?: boolean;
  /** What was written or signed, as HTML. */
  opinion?: string;
  /** Why it came back. */
  remark?: string;
}

/** A copy to read. */
interface Reading {
  user: Person;
  from: Person;
  conveyed: string;
  read?: string;
}

export interface StoredProject {
  ID: number;
  plan: ApprovalPlan;
  step: number;
  maker: Person;
  started: string;
  /** As it came in; a new request has none. */
  formData?: string;
  /** Nobody has sent it yet. It shows in the lists once it has been kept. */
  isNew: boolean;
  /**
   * Matters only while isNew is set: waitingFor leaves out a new request until this is true.
   */
  isKept?: boolean;
  importance: number;
  /**
   * Never empty: newProject puts in the maker's task, and release runs only after a task has been
   * finished. rowOf relies on this when it reads the last one.
   */
  tasks: ProjectTask[];
  readings: Reading[];
  /** Requests that belong to it. */
  related: number[];
}

/**
 * Parses afresh on each call, so changes to the returned form are lost unless they are written
 * back to formData.
 */
export const formOf = ({ plan, formData }: StoredProject): FlowForm =>
  formData ? JSON.parse(formData) : emptyForm(plan);

export const stepOf = ({ plan, step }: StoredProject): ApprovalStep =>
  plan.nodes.find(({ id }) => id === step)!;

/**
 * The end is the last entry of plan.nodes, so the order of that list matters, not the size of the
 * ids.
 */
const isLast = ({ plan, step }: StoredProject) => plan.nodes.at(-1)!.id === step;

/**
 * Compares people as objects, not by ID: a copy of a person would find no task.
 */
export const openTask = (project: StoredProject, user: Person): ProjectTask | undefined =>
  project.tasks.find(task => task.user === user && task.status === taskStatus.open);

export const openReading = ({ readings }: StoredProject, user: Person): Reading | undefined =>
  readings.find(reading => reading.user === user && !reading.read);

/**
 * A step that lists no operations allows all of them, whereas an empty list allows none.
 */
export const mayDo = (project: StoredProject, operation: OperateKind): boolean =>
  (stepOf(project).operations ?? allOperations).includes(operation);

/** The ways that a form can take from where it is. */
export const waysOf = ({ plan, step }: StoredProject, form: FlowForm): ApprovalWay[] =>
  plan.routes.filter(({ from, when }) => from.includes(step) && (!when || when(form)));

/**
 * Follows the order of the names, drops those that nobody bears and takes the first person where
 * several share one.
 */
export const namedIn = (people: Person[], names: string[] = []): Person[] =>
  names.flatMap(name => people.find(({ RealName }) => RealName === name) ?? []);

/**
 * Shared by all projects, so task IDs are unique across them; the first one given is 930001.
 */
let lastTask = 930_000;

/**
 * Reads the step and its signers from the project, so project.step must already be the new one.
 * Otherwise the tasks would be filed under the step just left.
 */
function ask(
  project: StoredProject,
  people: Person[],
  more: Pick<ProjectTask, 'from' | 'remark'>,
  time: string,
) {
  const { signed } = stepOf(project);
  // A step to be signed decides the flag even for a single person; only elsewhere does it matter
  // whether several people are asked.
  const flag = signed ? TaskFlag.HQJD : people.length > 1 ? TaskFlag.YBDRWJD : TaskFlag.YBJD;
  for (const user of people) {
    const { step } = project;
    const ID = ++lastTask;
    project.tasks.push({ ID, user, step, flag, status: taskStatus.open, conveyed: time, ...more });
  }
}

export function newProject(ID: number, plan: ApprovalPlan, maker: Person, time = now()): StoredProject {
  const step = plan.nodes[0].id;
  const project = { ID, plan, step, maker, started: time, isNew: true, importance: 0 };
  const stored: StoredProject = { ...project, tasks: [], readings: [], related: [] };
  // The maker gets the first task, so sending a new request works like any later decision.
  ask(stored, [maker], { from: maker }, time);
  stored.tasks[0].isRead = true;
  return stored;
}

/**
 * Overwrites the opinion even when none is given, and marks the task as read, since it has been
 * dealt with.
 */
const finish = (task: ProjectTask, status: number, finished: string, opinion?: string) =>
  Object.assign(task, { status, finished, opinion, isRead: true });

/** Whoever else was asked needs to decide no more. */
function release(project: StoredProject): void {
  // Removes the open tasks altogether, so they leave no trace in the logs. The user's own task has
  // to be finished before, or it would vanish too.
  project.tasks = project.tasks.filter(({ status }) => status !== taskStatus.open);
}

/** Sends a request along a way. Where all have to decide it stays until the last one has. */
export function sendOn(
  project: StoredProject,
  user: Person,
  way: ApprovalWay,
  people: Person[],
  opinion?: string,
  time = now(),
): void {
  // Needs an open task of this user; without one the call fails here, before anything has changed.
  finish(openTask(project, user)!, taskStatus.done, time, opinion);
  project.isNew = false;
  // With three people asked, the first two calls end here and their way and people are ignored;
  // the third call's choice decides where the request goes.
  if (stepOf(project).needsAll && project.tasks.some(({ status }) => status === taskStatus.open)) return;
  release(project);
  project.step = way.to;
  ask(project, people, { from: user }, time);
}

/** Signs beside others. After the last one the request goes on by itself. */
export function sign(
  project: StoredProject,
  user: Person,
  people: Person[],
  opinion?: string,
  time = now(),
): void {
  finish(openTask(project, user)!, taskStatus.done, time, opinion);
  // Nothing has to be released afterwards, because going on requires that no task is open.
  if (project.tasks.some(({ status }) => status === taskStatus.open)) return;
  const { to, people: next } = stepOf(project).signed!;
  project.step = to;
  ask(project, namedIn(people, next), { from: user }, time);
}

/** The earlier steps that a request can go back to, each with who decided there last. */
export function earlierTasks({ plan, tasks, step }: StoredProject): ProjectTask[] {
  // Earlier means further up in plan.nodes. At step 3 of 1, 2, 3, 4 only 1 and 2 are looked at,
  // and a step that nobody completed is left out.
  const steps = plan.nodes.map(({ id }) => id);
  const earlier = steps.slice(0, steps.indexOf(step));
  return earlier.flatMap(
    id => tasks.findLast(task => task.step === id && task.status === taskStatus.done) ?? [],
  );
}

export function sendBack(
  project: StoredProject,
  user: Person,
  to: ProjectTask,
  remark: string,
  time = now(),
): void {
  // The remark is kept twice: escaped as the opinion of the finished task, and as plain text on
  // the new task.
  finish(openTask(project, user)!, taskStatus.returned, time, asHtml(remark));
  release(project);
  project.step = to.step;
  ask(project, [to.user], { from: user, remark }, time);
}

/** The task that its user can take back: nobody has decided since. */
export function recallable({ tasks, isNew }: StoredProject, user: Person): ProjectTask | undefined {
  // Goes by place in the list, passing over tasks that are open or were recalled. A returned task
  // does count, so what was sent back can't be taken back.
  const last = tasks.findLast(({ status }) => status !== taskStatus.open && status !== taskStatus.recalled);
  // Without an open task there is nobody to take the request back from.
  const isOpen = tasks.some(({ status }) => status === taskStatus.open);
  return !isNew && isOpen && last?.user === user && last.status === taskStatus.done ? last : undefined;
}

export function recall(project: StoredProject, task: ProjectTask, time = now()): void {
  // If the request has moved on, the tasks it opened there are closed as recalled and remain in
  // the logs. If it still waits at the same step for others, their tasks stay open.
  if (task.step !== project.step) {
    for (const open of project.tasks)
      if (open.status === taskStatus.open) finish(open, taskStatus.recalled, time);
  }
  project.step = task.step;
  Object.assign(task, { status: taskStatus.open, finished: undefined, opinion: undefined });
}

/**
 * Skips whoever still has an unread copy, which also covers a person named twice; after reading
 * it, somebody can be sent another.
 */
export function circulate(project: StoredProject, from: Person, people: Person[], time = now()): void {
  for (const user of people)
    if (!openReading(project, user)) project.readings.push({ user, from, conveyed: time });
}

/** What was written, without what could be read as markup. */
export const asHtml = (text: string): string => text.replace(/&/g, '&amp;').replace(/</g, '&lt;');

// ---- What the server answers ----

const letterOf = ({ RealName }: Person) => initials[RealName[0]];

/**
 * Falls back to the maker and the plan's name when the subject field is empty.
 */
export const titleOf = (project: StoredProject): string =>
  valueOf(formOf(project), project.plan.subject) || `${project.maker.RealName}的${project.plan.name}`;

/**
 * Plan 12 and way 3 give RouteID 123, which stays unambiguous while way ids are below 10.
 * FromNodeID is the current step, as a way can start from several.
 */
export const routeRecord = ({ plan, step }: StoredProject, way: ApprovalWay): FlowRoute => ({
  RouteID: plan.id * 10 + way.id,
  RouteName: way.name,
  FromNodeID: step,
  ToNodeID: way.to,
  AllowParallel: !!way.isParallel,
});

export function projectRecord(project: StoredProject, user: Person, people: Person[]): ProjectRecord {
  const { ID, plan, step, maker, formData, importance: Importance, tasks, readings } = project;
  const task = openTask(project, user);
  const reading = openReading(project, user);
  const flow = flowOf(plan, formOf(project));
  const Nodes = flow.Process.Nodes.map((node, index) => {
    // Pairs nodes by position, so flowOf must return them in the order of plan.nodes.
    const { operations = allOperations, meant, days } = plan.nodes[index];
    const isOwn = node.NodeID !== step || !!task;
    return {
      ...node,
      LimitDays: days,
      OperateCode: operations,
      OperateCodes: operations,
      DefaultApprover: meant && { Users: namedIn(people, meant).map(asPickedUser) },
      // Only whoever has to decide may change anything.
      Permissions: node.Permissions!.map(permission => ({
        ...permission,
        IsEditable: permission.IsEditable && isOwn,
      })),
    };
  });
  const of = { Inputer: maker.RealName, Bopomofo: letterOf(maker), Importance };
  // An open task comes first, then an unread copy, then the user's last task. Someone who was
  // never involved gets no Task.
  const own = task ?? (reading ? { flag: TaskFlag.CY } : tasks.findLast(each => each.user === user));
  // Readers count as current users too; a person with both a task and a copy is listed once below.
  const handlers = [
    ...tasks.filter(({ status }) => status === taskStatus.open),
    ...readings.filter(({ read }) => !read),
  ];
  return {
    Project: {
      ID,
      FormData: formData!,
      CurNodeID: step,
      Title: titleOf(project),
      InputerID: maker.ID,
      ...of,
    },
    Task: own && { Flag: own.flag, ...of },
    Flow: { ...flow, FlowCode: plan.code, Process: { Nodes } },
    CurrentNode: Nodes.find(({ NodeID }) => NodeID === step),
    PrimaryNode: Nodes[0],
    CurrentUser: { ID: user.ID },
    CurrentUserList: [...new Set(handlers.map(handler => handler.user.ID))].map(userID => ({ ID: userID })),
  };
}

function rowOf(project: StoredProject): ApprovalListItem {
  const { ID, plan, maker, tasks, started, importance: Importance } = project;
  // While tasks are open, CurUser names all their holders; otherwise it names whoever finished
  // last in the list.
  const open = tasks.filter(({ status }) => status === taskStatus.open);
  const last = tasks.findLast(({ finished }) => finished);
  return {
    ID,
    Title: titleOf(project),
    FlowName: plan.name,
    ProjectNumber: '',
    SerialNumber: String(ID),
    Flag: tasks.at(-1)!.flag,
    Inputer: maker.RealName,
    CurUser: open.map(({ user }) => user.RealName).join('、') || last?.user.RealName,
    LastCurUser: last?.user.RealName,
    Bopomofo: last && letterOf(last.user),
    StartTime: started,
    ConveyTime: open[0]?.conveyed,
    FinishTime: isLast(project) ? last?.finished : undefined,
    TaskRemark: '',
    Importance,
  };
}

/**
 * Sorts the given array in place, so callers pass a fresh one. Rows without a time go to the end.
 */
const newestFirst = (rows: ApprovalListItem[], time: 'ConveyTime' | 'StartTime') =>
  rows.sort((one, other) => (other[time] ?? '').localeCompare(one[time] ?? ''));

/** What waits for a person: tasks, and copies to read. */
export function waitingFor(projects: StoredProject[], user: Person): ApprovalListItem[] {
  const rows = projects.flatMap(project => {
    // Plans marked isRecord never show up as waiting.
    if (project.plan.isRecord || (project.isNew && !project.isKept)) return [];
    const task = openTask(project, user);
    // A project gives one row at most: the task wins over a copy. The fields after rowOf replace
    // its values, so the row shows who sent it rather than who decided last.
    const waits = task ?? openReading(project, user);
    if (!waits) return [];
    return {
      ...rowOf(project),
      Flag: task?.flag ?? TaskFlag.CY,
      IsRead: !!task?.isRead,
      PreUser: waits.from.RealName,
      Bopomofo: letterOf(waits.from),
      ConveyTime: waits.conveyed,
      TaskRemark: task?.remark,
    };
  });
  return newestFirst(rows, 'ConveyTime');
}

export const madeBy = (projects: StoredProject[], user: Person, isFinished: boolean): ApprovalListItem[] =>
  newestFirst(
    projects
      .filter(project => project.maker === user && !project.isNew && isLast(project) === isFinished)
      .map(rowOf),
    'StartTime',
  );

export const handledBy = (projects: StoredProject[], user: Person): ApprovalListItem[] =>
  newestFirst(
    projects.flatMap(project => {
      // Index 0 is the maker's own starting task, which doesn't count as handling. ConveyTime then
      // carries the time of finishing, so the list is sorted by that.
      const own = project.tasks.findLast((task, index) => index > 0 && task.user === user && task.finished);
      return own ? { ...rowOf(project), Flag: own.flag, ConveyTime: own.finished } : [];
    }),
    'ConveyTime',
  );

/**
 * The starting task of an unsent request is held back, while copies are listed in any case.
 */
export const logsOf = ({ plan, tasks, readings, isNew }: StoredProject): TaskLogs => ({
  ProjectTaskWriteLogs: isNew
    ? []
    : tasks.map(({ user, step, flag, status, conveyed, finished, opinion }) => ({
        Bopomofo: letterOf(user),
        CurUser: user.RealName,
        CurNode: plan.nodes.find(({ id }) => id === step)!.name,
        ConveyTime: conveyed,
        FinishTime: finished,
        Status: status,
        Flag: flag,
        SignContent: opinion,
      })),
  ProjectTaskReadLogs: readings.map(
    ({ user, conveyed, read }): TaskReadLog => ({
      Bopomofo: letterOf(user),
      CurUser: user.RealName,
      ConveyTime: conveyed,
      ReadedStatus: read ? -1 : 0,
      ReadTime: read,
    }),
  ),
});
