/*
 * Answers the calls by which approval requests are created, filled in, sent on, returned,
 * recalled, circulated and listed. A handler fetches its project through findProject, or through
 * findOwn when the user must hold an open task, then checks the operation, the form and the people
 * it was sent. Changes are not rolled back, so what can refuse a call has to come before the first
 * write. Moving a project between steps is left to the helpers of projects.ts, which work on the
 * same stored objects that the lists read.
 */
import {
  type FlowForm,
  OperateKind,
  type OpinionItem,
  TaskFlag,
} from '../../../src/api/flowstate/records.ts';
import { type Call, type Controllers, Refusal } from '../backend.ts';
import { type ApprovalPlan, approvalPlans, approvalRows, catalogues } from '../data/approvalPlans.ts';
import { emptyForm, flowOf } from '../data/flows.ts';
import { asPickedUser, type Person } from '../data/people.ts';
import { now } from '../data/times.ts';
import { visitForms } from '../data/visits.ts';
import { asked, entered, found, newID, paged } from '../lists.ts';
import {
  asHtml,
  circulate,
  earlierTasks,
  formOf,
  handledBy,
  logsOf,
  madeBy,
  mayDo,
  namedIn,
  newProject,
  openReading,
  openTask,
  projectRecord,
  recall,
  recallable,
  routeRecord,
  type StoredProject,
  sendBack,
  sendOn,
  sign,
  stepOf,
  titleOf,
  waitingFor,
  waysOf,
} from '../projects.ts';
import { variablesFor } from './flowstate.ts';
import { checkVisit } from './visits.ts';

/**
 * Shared by findOwn and GetProject, for a user whose turn has passed or who had none.
 */
const gone = '您已不是当前表单的处理人';

/**
 * Tasks count whatever their state. People are compared as objects, so `user` has to be the very
 * object that the project refers to, not a copy.
 */
const concerns = ({ maker, tasks, readings }: StoredProject, user: Person): boolean =>
  maker === user || [...tasks, ...readings].some(each => each.user === user);

/** Whoever may see a request may see those that belong to it. */
function findProject({ data, user }: Call, id: unknown): StoredProject {
  // IDs come as text from an address and as numbers from a body; Number accepts both.
  const project = data.projects.find(({ ID }) => ID === Number(id));
  if (!project) throw new Refusal('流程不存在');
  // This reaches one level: if the user is concerned with A, and A lists B, then B opens. What B
  // lists in turn does not open through A.
  const isRelated = data.projects.some(
    ({ related, ...other }) => related.includes(project.ID) && concerns({ related, ...other }, user),
  );
  // Projects of a plan with isRecord are open to everybody who is signed in.
  if (!concerns(project, user) && !isRelated && !project.plan.isRecord)
    throw new Refusal('您没有权限查看此流程');
  return project;
}

/** The request that waits for the user's decision. */
function findOwn(call: Call, id: unknown, flags?: TaskFlag[]): StoredProject {
  const project = findProject(call, id);
  const task = openTask(project, call.user);
  // With flags the open task must also be of one of these kinds; without them any open task will
  // do, as for TempProject and the routes.
  if (!task || (flags && !flags.includes(task.flag))) throw new Refusal(gone);
  return project;
}

/**
 * The tasks whose holder may send a request on or back. Countersigning asks for HQJD instead, so
 * neither can be done with the other's task.
 */
const deciding = [TaskFlag.YBJD, TaskFlag.YBDRWJD];

/**
 * Looks at the project alone, not at who asks; callers settle that first with findProject or
 * findOwn.
 */
function requireOperation(project: StoredProject, operation: OperateKind): void {
  if (!mayDo(project, operation)) throw new Refusal('您没有权限执行此操作');
}

// ---- What comes in ----

/** The form has to come whole: what it lacks would be gone for good. */
function readForm({ plan }: StoredProject, FormData: string): FlowForm {
  // Text that is no JSON throws a SyntaxError here, which the backend answers with a 500 rather
  // than a refusal.
  const form: FlowForm = JSON.parse(FormData);
  const codes = new Set(form.Controls.map(({ ControlCode }) => ControlCode));
  // Compares with an empty form of the same plan: each of its controls has to be there, while
  // additional ones do no harm.
  const isWhole = emptyForm(plan).Controls.every(({ ControlCode }) => codes.has(ControlCode));
  // Commands have to come back word for word under the name of their source.
  const hasCommands = (plan.own?.sources ?? []).every(({ Name, CommandText }) =>
    form.DataSource.some(source => source.Name === Name && source.CommandText === CommandText),
  );
  if (!isWhole || !hasCommands) throw new Refusal('表单数据不完整');
  return form;
}

/** People come as they were picked; only their IDs count. */
function readUsers({ body, data }: Call, field: 'Approvers' | 'Circulators'): number[] {
  // A model row: the first person as the picker gives them, with the further fields that come
  // along, tells `entered` what a picked user may consist of.
  const user = { ...asPickedUser(data.people[0]), AvatarImg: '', Index: 0, Name: '', Code: '' };
  const list = entered(body, [{ [field]: [user] }])[field] ?? [];
  return list.map(({ ID }: { ID: number }) => ID);
}

const peopleOf = ({ data }: Call, ids: number[]): Person[] =>
  ids.map(id => {
    // The people keep the order of the IDs, and a single unknown ID refuses the whole call.
    const person = data.people.find(({ ID }) => ID === id);
    if (!person) throw new Refusal('人员不存在');
    return person;
  });

/**
 * The & after the ID matters: without it, user 1 would also match the signature of user 12.
 */
const ownSignature = ({ user }: Call) => `TQFlowSign&BindTableID=${user.ID}&CustomType=1"`;

/** What was written or signed for the fields of this step, by their code or their ID. */
function readOpinions(
  call: Call,
  { plan, ...project }: StoredProject,
  form: FlowForm,
  key: 'ControlCode' | 'ControlID',
) {
  const { edits = [] } = stepOf({ plan, ...project });
  // A field can take an opinion only if the present step edits it and its StorageRegion is 1 or 5.
  const wanted = form.Controls.filter(
    ({ ControlName, StorageRegion }) => [1, 5].includes(StorageRegion!) && edits.includes(ControlName),
  );
  // Copies the three fields by name, since reading them is what marks them as known; anything else
  // in an opinion is reported as a mistake.
  const given: OpinionItem[] = (call.body.Opinions ?? []).map(
    ({ OpinionControlID, SignContent, SignFlag }: OpinionItem) => ({
      OpinionControlID,
      SignContent,
      SignFlag,
    }),
  );
  // `key` says how the caller names fields: send uses ControlCode, countersign ControlID. One
  // opinion for a field outside this step refuses them all.
  if (given.some(({ OpinionControlID: id }) => !wanted.some(control => String(control[key]) === id)))
    throw new Refusal('意见框不存在');
  if (
    given.some(
      ({ SignFlag, SignContent }) => SignFlag && SignContent && !SignContent.includes(ownSignature(call)),
    )
  )
    throw new Refusal('签名与当前用户不符');
  // A signature is markup already and goes in as it came, while written text passes through asHtml
  // first. Items without content are dropped.
  return given
    .filter(({ SignContent }) => SignContent)
    .map(({ SignFlag, SignContent }) => (SignFlag ? SignContent : asHtml(SignContent)))
    .join('<br>');
}

/** Each number stands in one request only. */
function takeNumbers({ body, data }: Call, form: FlowForm): void {
  const numbers: string[] = (body.Numbers ?? []).map(
    ({ ControlCode, Key, Value }: { ControlCode: string; Key: string; Value: string }) => {
      const control = form.Controls.find(each => each.ControlCode === ControlCode);
      // The number must equal what the form shows in that control, so the two cannot drift apart.
      if (!Key || control?.Value !== Value) throw new Refusal('编号与表单不符');
      return Value;
    },
  );
  // The check from the other side: a control with an action of type 3 that has a value must have
  // it among the numbers sent.
  const drawn = form.Controls.filter(({ TriggerEvent }) =>
    TriggerEvent?.some(({ ActionType }) => ActionType === 3),
  );
  if (drawn.some(({ Value }) => Value && !numbers.includes(String(Value)))) throw new Refusal('编号未登记');
  // Comes before the loop that adds, so that a refused call leaves no number taken.
  if (numbers.some(value => data.takenNumbers.has(value))) throw new Refusal('编号已存在');
  for (const value of numbers) data.takenNumbers.add(value);
}

// ---- Deciding ----

function send(call: Call) {
  const { body, data, user } = call;
  const { ProjectID, FormData, RouteID, Importance, IsFavorite, LimitTime, UnitID } = body;
  const project = findOwn(call, ProjectID, deciding);
  requireOperation(project, OperateKind.SEND);
  const form = readForm(project, FormData);
  // The routes are worked out again from the form that was just sent, because they depend on it:
  // one that was chosen before an edit may no longer be open.
  const way = waysOf(project, form).find(each => routeRecord(project, each).RouteID === RouteID);
  if (!way) throw new Refusal('表单内容已变化，请重新选择审批路线');
  // Written as a negation so that a missing LimitTime is refused too: a comparison with undefined
  // is false.
  if (!(LimitTime > now()) || IsFavorite || !UnitID) throw new Refusal('提交的数据不正确');

  const ids = readUsers(call, 'Approvers');
  // With 3, 5 and 8 on offer, 3 alone passes, 3 and 5 pass only on a parallel way, and 9 is
  // refused.
  const offered = namedIn(data.people, way.people).map(({ ID }) => ID);
  // Whoever makes a request names the end as somebody; whoever handles one names nobody.
  const isRight = way.people
    ? ids.length > 0 && ids.every(id => offered.includes(id)) && (ids.length === 1 || way.isParallel)
    : ids.join() === (project.isNew ? '0' : '');
  if (!isRight) throw new Refusal('审批人不正确，请重新选择');
  const readers = peopleOf(call, readUsers(call, 'Circulators'));
  const opinion = readOpinions(call, project, form, 'ControlCode');
  // Only the first sending registers numbers; at a later step the form still carries them, and
  // they would be refused as taken.
  if (project.isNew) takeNumbers(call, form);

  // The project changes from here on. The approvers were all found among those on offer, so
  // looking them up below cannot fail any more.
  Object.assign(project, { formData: FormData, importance: Importance });
  sendOn(project, user, way, way.people ? peopleOf(call, ids) : [], opinion);
  circulate(project, user, readers);
  // Read after sendOn, so that the answer names the step at which the project then stands.
  return { Project: { ID: project.ID, CurNodeID: project.step } };
}

function countersign(call: Call): true {
  const { body, data, user } = call;
  const project = findOwn(call, body.ProjectID, [TaskFlag.HQJD]);
  const form = readForm(project, body.FormData);
  // A countersigner chooses nobody: Approvers may be absent or empty, or name the user alone.
  const isOwn = (body.Approvers ?? []).every(({ ID }: { ID: number }) => ID === user.ID);
  if (!isOwn || !body.UnitID) throw new Refusal('提交的数据不正确');
  const opinion = readOpinions(call, project, form, 'ControlID');
  project.formData = body.FormData;
  sign(project, user, data.people, opinion);
  return true;
}

function returnTo(call: Call): true {
  const { ProjectID, TaskID, Remarks, FormData } = call.body;
  const project = findOwn(call, ProjectID, deciding);
  requireOperation(project, OperateKind.RETURN);
  // The target has to be one of the project's own earlier tasks, so a TaskID from another request
  // is refused.
  const task = earlierTasks(project).find(({ ID }) => ID === TaskID);
  if (!task) throw new Refusal('退回节点不存在');
  // Called for its checks only; an incomplete form must not replace the stored one.
  readForm(project, FormData);
  project.formData = FormData;
  sendBack(project, call.user, task, Remarks);
  return true;
}

/**
 * One answer for two uses: IsCanRecover turns it into a boolean, and recover needs the task
 * itself.
 */
const canRecall = (project: StoredProject, user: Person) =>
  mayDo(project, OperateKind.RECYCLE) ? recallable(project, user) : undefined;

function recover(call: Call): true {
  // No open task is asked for here, as findOwn would do; canRecall decides whether the user has
  // something to take back.
  const project = findProject(call, call.body.ProjectID);
  const task = canRecall(project, call.user);
  if (!task) throw new Refusal('表单已被处理，不能回收');
  recall(project, task);
  return true;
}

// ---- Ways and lists ----

/** The routes that are open for a form as it is now, with those who can be asked. */
function routes(call: Call) {
  const { body, data } = call;
  // Accepts both spellings. The lower-case names fall back on the capitalised ones, which
  // therefore have to be taken out first; if both are sent, the lower-case one counts.
  const {
    ProjectID,
    FormData,
    PageSize = 15,
    UnitID,
    Key = '',
    projectID = ProjectID,
    formData = FormData,
    key = Key,
  } = body;
  const project = findOwn(call, projectID);
  if (!UnitID) throw new Refusal('没有指明单位');
  // Names are filtered before the list is cut, so a match beyond the first 15 people is still
  // found.
  return waysOf(project, readForm(project, formData)).map(way => ({
    Route: routeRecord(project, way),
    Approvers: {
      Items: namedIn(data.people, way.people)
        .filter(({ RealName }) => RealName.includes(key))
        .slice(0, PageSize)
        .map(asPickedUser),
    },
  }));
}

function approvers(call: Call) {
  const { ProjectID, FormData, RouteID, IsDefault } = call.body;
  const project = findOwn(call, ProjectID);
  const way = waysOf(project, readForm(project, FormData)).find(
    each => routeRecord(project, each).RouteID === RouteID,
  );
  const people = namedIn(call.data.people, way?.people);
  // A default is proposed only where there is no choice: with IsDefault a single candidate comes
  // back, but two or more give an empty list.
  return { Items: (IsDefault && people.length > 1 ? [] : people).map(asPickedUser) };
}

/** Runs the command that a form has for a source. */
function runSource({ body }: Call): object[] {
  const { Name, IsPage, CommandType, Params: definitions } = body.DataSource;
  // The source is looked up by name among the plans, and its rows come from approvalRows; the
  // command text in the request is not run.
  const source = approvalPlans.flatMap(({ own }) => own?.sources ?? []).find(each => each.Name === Name);
  // The double negation treats a missing IsPage like false.
  const isSame = source?.CommandType === CommandType && !!source?.IsPage === !!IsPage;
  if (!source || !isSame || !approvalRows[Name]) throw new Refusal('数据源不存在');
  // VariableTag only has to be present, so a zero passes, while Field and Variable must not be
  // empty.
  for (const { VariableTag, Variable, Field } of definitions ?? [])
    if (!Field || !Variable || VariableTag === undefined) throw new Refusal('数据源参数不正确');
  // Takes only the parameters that the source itself declares, each as text, whatever else was
  // sent.
  const values = (source.Params ?? []).map(({ Field }) => [Field, String(body.Params?.[Field] ?? '')]);
  return approvalRows[Name](Object.fromEntries(values));
}

const listed = <T extends { FlowName: string }>({ query }: Call, rows: T[], fields: string[]) => {
  // '3,,7' becomes 3 and 7: the filter drops the gap, which Number would turn into 0. No IDs at
  // all means no restriction.
  const ids = asked(query, 'flowCatalogueIDs').split(',').filter(Boolean).map(Number);
  const names = catalogues.filter(({ ID }) => ids.includes(ID)).map(({ CatalogueName }) => CatalogueName);
  const wanted = rows.filter(
    ({ FlowName }) =>
      !ids.length || names.includes(approvalPlans.find(({ name }) => name === FlowName)!.catalogue),
  );
  // The search runs over all rows before paging, so a page is cut from the matches.
  return paged(found(wanted, query, { search: { key: fields } }), query);
};

function projectsOf(call: Call) {
  const { data, query, user } = call;
  // Flag 3 lists what the user has handled. Any other flag lists what they made, where status -10
  // asks for the finished ones.
  if (asked(query, 'flag') === '3')
    return listed(call, handledBy(data.projects, user), ['ID', 'Inputer', 'Title']);
  const isFinished = asked(query, 'status') === '-10';
  return listed(call, madeBy(data.projects, user, isFinished), ['ID', 'Title']);
}

/**
 * A catalogue stays in the list even when none of its flows matches the key; its Flows are then
 * empty.
 */
const offered = (key: string) =>
  catalogues.map(Catalogue => ({
    Catalogue,
    Flows: approvalPlans
      .filter(({ catalogue, name }) => catalogue === Catalogue.CatalogueName && name.includes(key))
      .map(({ id, name }) => ({ ID: id, FlowName: name })),
  }));

/**
 * Looks among the visit forms too, so CreateProject and the preview serve both kinds.
 */
function findPlan(id: unknown): ApprovalPlan {
  const plan = [...approvalPlans, ...visitForms].find(each => each.id === Number(id));
  if (!plan) throw new Refusal('流程不存在');
  return plan;
}

const phrases = ['同意', '同意，请尽快办理', '已阅', '请补充材料后重新提交', '不同意'];

export const approvals: Controllers = {
  'WorkFlow/Index': {
    'GET GetMyWaitTasks': call => {
      if (asked(call.query, 'Flag') !== '1') throw new Refusal('任务类型不正确');
      return listed(call, waitingFor(call.data.projects, call.user), ['ID', 'Inputer', 'Title']);
    },
    'GET GetProjects': projectsOf,
    'GET GetFlowCatalogues': ({ query }) => (asked(query, 'UnitID') ? catalogues : []),
    'GET GetCataloguesWithFlow': ({ query }) => (asked(query, 'UnitID') ? offered(asked(query, 'Key')) : []),
    'GET GetTaskLogs': call => logsOf(findProject(call, asked(call.query, 'projectID'))),
    'GET IsCanRecover': call => !!canRecall(findProject(call, call.id), call.user),
    'POST RecoverProject': recover,
  },
  'WorkFlow/FlowProcess': {
    'POST CreateProject': ({ body, data, user }) => {
      // An unknown FlowID throws before the push, so no half-made project is left behind.
      const project = newProject(newID(data.projects), findPlan(body.FlowID), user);
      data.projects.push(project);
      return projectRecord(project, user, data.people);
    },
    'GET GetProject': call => {
      const { data, query, user } = call;
      const project = findProject(call, asked(query, 'ProjectID'));
      if (asked(query, 'MarkAsRead') === 'true') {
        const task = openTask(project, user);
        // A circulated copy is enough to open the project, but it is not marked here;
        // CirculateConfirmProject does that.
        if (!task && !openReading(project, user)) throw new Refusal(gone);
        if (task) task.isRead = true;
      }
      return projectRecord(project, user, data.people);
    },
    'GET GetProjectForPreView': ({ id }) => {
      // Shows the plan with an empty form and stores no project.
      const { Template, Form } = flowOf(findPlan(id), emptyForm(findPlan(id)));
      return { Template, Form };
    },
    'GET GetProjectVariables': call => {
      const { query, user } = call;
      const form = formOf(findProject(call, asked(query, 'ProjectID')));
      return variablesFor(user, form).filter(({ Text }) => Text.includes(asked(query, 'Key')));
    },
    'GET IsMultiplyNode': call => !!findProject(call, asked(call.query, 'ProjectID')).plan.hasSecondStep,
    'GET GetParentTasks': call =>
      earlierTasks(findProject(call, asked(call.query, 'ProjectID'))).map(({ ID, step, user }) => ({
        ID,
        CurNode: approvalPlans.flatMap(({ nodes }) => nodes).find(({ id }) => id === step)!.name,
        CurUser: user.RealName,
        Bopomofo: asPickedUser(user).Avatar,
      })),
    'GET GetRelateFiles': call => {
      // What is listed here can also be opened by those concerned with this project, through the
      // isRelated test of findProject.
      const { related } = findProject(call, asked(call.query, 'ProjectID'));
      return call.data.projects
        .filter(({ ID }) => related.includes(ID))
        .map(project => ({
          BindTableID: project.ID,
          Title: titleOf(project),
          Inputer: project.maker.RealName,
          InputTime: project.started,
        }));
    },
    'POST GetProjectRoutes': routes,
    'POST GetProjectRouteApprover': approvers,
    'POST SendProject': send,
    'POST TempProject': call => {
      const { ProjectID, FormData, Device, Status } = call.body;
      const project = findOwn(call, ProjectID);
      if (Device !== 'APP' || Status !== 10) throw new Refusal('提交的数据不正确');
      const form = readForm(project, FormData);
      // A record has to pass checkVisit before it is stored; any other form only has to be whole.
      if (project.plan.isRecord) checkVisit(call, project.maker, form);
      Object.assign(project, { formData: FormData, isKept: true });
      return { Project: { ID: project.ID } };
    },
    'POST CountersignConfirmProject': countersign,
    'POST ReturnProject': returnTo,
    'POST CirculateProject': call => {
      // An open task is not required: whoever may see the project can circulate it, as long as the
      // operation is allowed.
      const project = findProject(call, call.body.ProjectID);
      requireOperation(project, OperateKind.CIRCULATE);
      const people = peopleOf(call, readUsers(call, 'Circulators'));
      if (!people.length || !call.body.UnitID) throw new Refusal('请选择传阅人员');
      circulate(project, call.user, people);
      return true;
    },
    'POST CirculateConfirmProject': call => {
      const reading = openReading(findProject(call, asked(call.query, 'ProjectID')), call.user);
      if (!reading) throw new Refusal('您已阅过此表单');
      reading.read = now();
      return true;
    },
    'POST ExecSql': runSource,
    'POST ExecPageSql': call =>
      paged(runSource(call), new URLSearchParams({ PageIndex: String(call.body.PageIndex ?? 1) })),
  },
  'MyDict/Index': {
    'GET GetAll': ({ query }) =>
      paged(
        phrases.map(Content => ({ Content })),
        query,
      ),
  },
};
