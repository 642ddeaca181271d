/*
 * Takes work orders from submission to rating, together with the equipment, patrol points, logs
 * and comments that hang on them. A stored order is a small row that points to a flow state;
 * status and form are joined in by showOrder, so rules about status run on shown orders while
 * writes go to the stored data. Most requests for a single order pass through findOrder, which
 * refuses those who may not see it. Submitting needs a flow state that exists already, moves it
 * on, and then adds the order. The handlers stand in two tables, one of them for requests without
 * an account.
 */
import type { FlowForm } from '../../../src/api/flowstate/records.ts';
import {
  InspectionStatus,
  type Order,
  ProcessItemType,
  QuestionCategoryKind,
  type RecordQuestionSheet,
  RepairCategoryKind,
  type TopicRecord,
  type WorkOrderCount,
  type WorkOrderDetailData,
  WorkOrderTrigger,
  workOrderCatalogueIds,
} from '../../../src/api/workorder/records.ts';
import { type Call, type Controllers, Refusal, requireToken } from '../backend.ts';
import { askForCoupons, changePlate, findCoupon, vehiclesOf } from '../coupons.ts';
import { type FlowPlan, findPlan, flowPlans, valueOf } from '../data/flows.ts';
import { orderNo } from '../data/orders.ts';
import { departments, groups, nameOf, type Person } from '../data/people.ts';
import { inHours, now } from '../data/times.ts';
import { isPropertyStaff, type OrderData, orderRow, showOrder, stateRecord } from '../flow.ts';
import { asked, entered, found, newID, paged, requireFixed, requireRow } from '../lists.ts';
import { answerAsTenant, sendingMarks, tellAbout, transit } from './flowstate.ts';

const { wbgd, xjgd, xggd } = ProcessItemType;

/**
 * FormXML holds JSON in spite of its name: an object from the labels of the form to their texts.
 * It must be present, or the parse fails.
 */
const formOf = ({ FormXML }: Order): Record<string, string> => JSON.parse(FormXML!);

/**
 * A cancelled order is not among these, so the overview counts it neither as done nor as being
 * worked on.
 */
const over = ['已完成', '已关闭'];
/**
 * Any kind other than gq is read as a tenant's repair.
 */
const repairOf = (kind: RepairCategoryKind) => (order: Order) =>
  formOf(order).报修类别 === (kind === RepairCategoryKind.gq ? '公区报修' : '租户报修');

/** The counters of the overview; each can also be asked for as a status to show. */
const overview: Record<string, (order: Order) => boolean> = {
  // The groups overlap, so their counts do not add up to this total: a tenant's repair that waits
  // for dispatch counts here, under 待派单 and under 租户报修.
  累计提交: () => true,
  待派单: ({ FlowStateStatus }) => FlowStateStatus === '待派单',
  // This is whatever the other statuses leave over, so a status newly added to a flow counts here
  // without further change.
  处理中: ({ FlowStateStatus }) => ![...over, '待派单', '已取消'].includes(FlowStateStatus),
  已完成: ({ FlowStateStatus }) => over.includes(FlowStateStatus),
  公区报修: repairOf(RepairCategoryKind.gq),
  租户报修: repairOf(RepairCategoryKind.zh),
};

/** What each field of an order query asks of an order. */
const tests: Record<string, (order: Order, value: string, call: Call) => boolean> = {
  // '0' asks for all catalogues. It needs this test because findOrders drops empty values, but '0'
  // is a text that counts as true.
  CatalogueID: (order, value) => value === '0' || String(order.CatalogueID) === value,
  OrderTypeID: (order, value) => value === '0' || String(order.CatalogueID) === value,
  CatalogueIDs: (order, value) => value.split(',').includes(String(order.CatalogueID)),
  // Codes are turned into catalogue IDs by way of the flow plans, so plans that share a catalogue
  // cannot be told apart here.
  Codes: (order, value) =>
    flowPlans.some(
      ({ code, catalogueID }) => value.split(',').includes(code) && catalogueID === order.CatalogueID,
    ),
  FlowStateStatus: (order, value) => order.FlowStateStatus === value,
  FlowStateStatuses: (order, value) => value.split(',').includes(order.FlowStateStatus),
  // A counter's name takes precedence over a status of the same name: 已完成 also finds orders that
  // are 已关闭, while 已关闭, being no counter, finds just itself. It has to be ??, since with || a
  // false from the counter would go on to the second test.
  DisplayStatus: (order, value) => overview[value]?.(order) ?? order.FlowStateStatus === value,
  // '1' asks for orders waiting for dispatch and finds none for a user who is no dispatcher; '2'
  // asks for those the user is in charge of. Any other value lets all orders pass.
  QueryType: (order, value, { user }) =>
    value === '1'
      ? order.FlowStateStatus === '待派单' && user.GroupCodes.includes(groups.dispatcher)
      : value !== '2' || order.PrincipalUserID === user.ID,
  // The value is not looked at, because findOrders has already dropped a filter that is empty or
  // 'false'.
  IsDue: order => Boolean(order.OverStatus),
  IsGrab: (order, _, { user }) => order.FlowStateStatus === '待派单' && isPropertyStaff(user),
  InputerID: (order, value) => String(order.InputerID) === value,
  PrincipalUserID: (order, value) => String(order.PrincipalUserID) === value,
  // The form is searched as raw JSON, so a key can match a label of the form as well as what was
  // filled in.
  CustomKey: (order, value) => `${order.OrderNo}${order.Inputer}${order.FormXML}`.includes(value),
  Key: (order, value) => `${order.OrderNo}${order.Inputer}${order.FormXML}`.includes(value),
  RepairType: (order, value) => formOf(order).报修类型 === value,
  RepairCategory: (order, value) => repairOf(Number(value))(order),
  RepairDeptID: (order, value, { data }) => {
    // The department is found through the person in charge and compared by name. An order with
    // nobody in charge belongs to no department.
    const principal = data.people.find(({ ID }) => ID === order.PrincipalUserID);
    return departments.some(({ ID, DeptName }) => String(ID) === value && DeptName === principal?.DeptName);
  },
  CustomerName: (order, value) => formOf(order).租户名称 === value,
  HouseID: (order, value, { data }) =>
    data.wareHouses.find(({ ID }) => String(ID) === value)?.HouseName === formOf(order).所属仓库,
  // The start is included and the end is not, so two adjoining ranges share no order. Times are
  // compared as text, which works while the value is written in the same form as InputTime.
  InputTimeStart: (order, value) => order.InputTime >= value,
  InputTimeEnd: (order, value) => order.InputTime < value,
  StartDate: (order, value) => order.InputTime >= value,
  EndDate: (order, value) => order.InputTime < value,
  Year: (order, value) => order.InputTime.slice(0, 4) === value,
  // Both sides become numbers, so '5' in the query finds the '05' in InputTime.
  Month: (order, value) => Number(order.InputTime.slice(5, 7)) === Number(value),
};

/** Outside workers register equipment without an account: whoever has the address of such an order may open it. */
const isOpenWork = ({ CatalogueID }: Order) =>
  [wbgd, xjgd, xggd].includes(CatalogueID) ||
  flowPlans.some(({ prefix, catalogueID }) => prefix === 'SB' && catalogueID === CatalogueID);

/**
 * This needs an order from showOrder, since it reads the status. A draft (暂存) stays hidden from
 * property staff unless they entered it or are in charge of it. The rule for open work holds just
 * for requests without a user; one who is logged in needs one of the three grounds above it.
 */
const maySee = (order: Order, user?: Person) =>
  user
    ? order.InputerID === user.ID ||
      order.PrincipalUserID === user.ID ||
      (isPropertyStaff(user) && order.FlowStateStatus !== '暂存')
    : isOpenWork(order);

/** The orders that a query asks for, newest first; those that must be done soon, most urgent first. */
function findOrders(call: Call): Order[] {
  const { data, query, token } = call;
  const user = token?.user;
  const filters = Object.keys(tests)
    .map(name => [name, asked(query, name)])
    .filter(([, value]) => value && value !== 'false');
  const field = asked(query, 'IsDue') ? 'due' : 'InputTime';
  // With 1 the smaller text comes first, so the earliest due time leads. With -1 the order is
  // turned round and the latest InputTime leads.
  const direction = field === 'due' ? 1 : -1;
  // The copy is needed because sort works in place and would rearrange the stored orders. Sorting
  // uses the stored rows, while maySee and the tests need the shown ones.
  return [...data.orders]
    .sort((a, b) => (String(a[field]) < String(b[field]) ? -direction : direction))
    .map(order => showOrder(order, user, data))
    .filter(
      order => maySee(order, user) && filters.every(([name, value]) => tests[name](order, value, call)),
    );
}

/**
 * Gives back the stored row, not the shown one, so a caller who needs status or form must pass it
 * through showOrder. A missing order and a hidden one get the same answer, which does not tell
 * whether the ID exists.
 */
function findOrder(call: Call, id: unknown): OrderData {
  requireToken(call);
  const { data, token } = call;
  const order = data.orders.find(({ ID }) => ID === Number(id));
  if (!order || !maySee(showOrder(order, token!.user, data), token!.user))
    throw new Refusal('工单不存在或无权查看');
  return order;
}

/**
 * Going through findOrder means that logs can be read by those who may see the order. Each order
 * must have its flow state in data.states.
 */
const logsOf = (call: Call, id: unknown) => call.data.states.get(findOrder(call, id).FlowStateID)!.logs;

function orderDetail(call: Call): WorkOrderDetailData {
  const order = findOrder(call, call.id);
  const { data, token } = call;
  const user = token!.user;
  const state = data.states.get(order.FlowStateID)!;
  const { principal } = state;
  // Somebody can be in charge from the moment of submission, before he has agreed to it. The log
  // shows whether the order was accepted or grabbed, and until then no receiver is named.
  const isAccepted = state.logs.some(({ Description }) => Description === '接单' || Description === '抢单');
  return {
    Order: showOrder(order, user, data),
    StateVM: stateRecord(state, user, data),
    Receiver:
      principal && isAccepted
        ? {
            Avatar: `~/File/Picture/GetPicture?BindTableName=SysAccount&BindTableID=${principal.ID}`,
            RealName: principal.RealName,
            UserName: principal.LoginName,
            Mobile: principal.Mobile,
          }
        : undefined,
  };
}

/** What an order holds beside its form. */
const ownFields = [
  'CustomerID',
  'CustomerName',
  'ParkID',
  'ParkName',
  'Sources',
  'SourcesValue',
  'Inputer',
  'BindTableName',
  'BindTableID',
];

/** Who lets a visitor in: his host, or the office where nobody knows the host. Nobody here for a tenant's person. */
function hostOf({ data }: Call, { Controls }: FlowForm): Person | undefined {
  // The form must have a control named 受访人; without it this line throws a TypeError instead of a
  // Refusal.
  const { Value, HidValue } = Controls.find(({ ControlName }) => ControlName === '受访人')!;
  // An ID chosen in the form decides alone. The typed name is compared only where HidValue is
  // empty.
  const isHost = (ID: number, name?: string) => (HidValue ? ID === Number(HidValue) : name === Value);
  const host = data.people.find(({ ID, RealName }) => isHost(ID, RealName));
  // For a tenant's contact without an account host is undefined here, and that is returned on
  // purpose: submitOrder then answers in the tenant's name. Falling through to the next line would
  // hand the visit to a dispatcher.
  if (host || data.contacts.some(({ ID, FullName }) => isHost(ID, FullName))) return host;
  return data.people.find(({ GroupCodes }) => GroupCodes.includes(groups.dispatcher));
}

/** Who receives an order, where that is known from the start. */
function principalOf(call: Call, { code }: FlowPlan): Person | undefined {
  const { Order, State } = call.body;
  const { PrincipalUserID, PrincipalUser } = Order;
  // Without a named person just visits get one, worked out from the form; other orders start with
  // nobody in charge.
  if (!PrincipalUserID)
    return code.startsWith('FKYY_') ? hostOf(call, JSON.parse(State.FormData)) : undefined;
  const person = requireRow(call.data.people, PrincipalUserID, '受理人不存在');
  // ID and name are sent separately, so they have to mean the same person.
  if (PrincipalUser !== nameOf(person)) throw new Refusal('受理人不一致');
  return person;
}

/** A new order: its flow state, which exists already, takes the first route. */
function submitOrder(call: Call): Pick<Order, 'ID' | 'FlowStateID'> {
  const { body, data, token } = call;
  if (!body?.State) throw new Refusal('缺少流程表单');
  const { StateID, DefaultApprovers } = body.State;
  const plan = data.states.get(Number(StateID))?.plan;
  if (!plan) throw new Refusal('流程不存在');
  // A visitor's own application (FKYY_fk) may come without an account and without these two
  // fields. Any other order without an account must name who reports it and who approves it.
  if (!token?.user && plan.code !== 'FKYY_fk') {
    if (!body.Order.Inputer) throw new Refusal('匿名提交缺少提交人');
    if (!DefaultApprovers) throw new Refusal('匿名提交缺少审批人');
  }
  if (DefaultApprovers) requireFixed(DefaultApprovers[0], { ID: 1, Name: 'System' });
  // A flow state belongs to one order at most. This is checked before transit, so a second
  // submission cannot move the flow again.
  if (data.orders.some(({ FlowStateID }) => FlowStateID === Number(StateID)))
    throw new Refusal('该工单已经提交');
  requireFixed(body.State, sendingMarks);
  requireFixed(body.Order, { CatalogueID: plan.catalogueID, CatalogueName: plan.name });
  // This can refuse the request, so it comes before transit, while the flow has not moved yet.
  const principal = principalOf(call, plan);
  const state = transit(call, body.State);
  // A person in charge whom the flow state already has is kept; the one found above fills the gap.
  state.principal ??= principal;
  const ID = newID(data.orders);
  // Just the fields named in ownFields are taken from the request, so an ID, number or time sent
  // along is not stored. OrderNo is built from the count of orders before this one is added.
  const order: OrderData = {
    ...Object.fromEntries(ownFields.map(field => [field, body.Order[field]])),
    ID,
    OrderNo: orderNo(plan, now(), data.orders.length),
    InputTime: now(),
    FlowStateID: state.ID,
    due: inHours(24),
  };
  data.orders.push(order);
  // An invitation asks for the coupons at once; for others the host does, when he lets them in.
  if (plan.code === 'FKYY_sfz' && valueOf(state.form, '访客需求') === '停车券')
    askForCoupons(call, ID, valueOf(state.form, '车牌号码'));
  // With nobody in charge, the host is a tenant's contact who has no account to answer with, or no
  // dispatcher was found. The visit is then passed at once under the name given in the form.
  if (plan.code === 'FKYY_fk' && !state.principal)
    answerAsTenant(state, call, WorkOrderTrigger.AuditPass, valueOf(state.form, '受访人'));
  // Comes last, so that it works with the state as the automatic answer has left it.
  tellAbout(state, call, token?.user);
  return { ID, FlowStateID: state.ID };
}

/** Counts cover the six kinds of work orders, as the lists beside them do. */
const countedOrders = (call: Call) =>
  findOrders(call).filter(({ CatalogueID }) => workOrderCatalogueIds.includes(CatalogueID));

/** How many of these orders stand in each status, in the order of the flow. */
function countByStatus(orders: Order[]): WorkOrderCount[] {
  // The statuses are the node names of the first flow plan; the Set drops repeated names and keeps
  // the order of first appearance. A status without orders is listed with 0, and an order whose
  // status is not among these names is counted nowhere.
  const statuses = [...new Set(flowPlans[0].nodes.map(({ name }) => name))];
  return statuses.map(name => ({
    Status: name,
    Count: orders.filter(({ FlowStateStatus }) => FlowStateStatus === name).length,
    QueryStatus: name,
  }));
}

const feeItems = [
  { ID: 1, ProjectName: '更换水龙头', Price: 60, FeeUnit: '个' },
  { ID: 2, ProjectName: '疏通下水管道', Price: 120, FeeUnit: '次' },
  { ID: 3, ProjectName: '更换门锁锁芯', Price: 85.5, FeeUnit: '把' },
  { ID: 4, ProjectName: '增设电源插座', Price: 19.9, FeeUnit: '个' },
];

// ---- Inspection, maintenance and patrol ----

function findEquipment(call: Call, id: unknown, orderID?: string) {
  // These are the records of equipment within an order, not the ledger in data.equipment that
  // repairRecords reads.
  const equipment = requireRow(call.data.equipments, id, '设备记录不存在');
  if (orderID && String(equipment.WorkOrderID) !== orderID) throw new Refusal('工单没有此设备');
  // The result is not used; the call is here for its refusal. Without it, the ID of an equipment
  // would be enough to reach a record of an order that the user may not see.
  findOrder(call, equipment.WorkOrderID);
  return equipment;
}

const askedEquipment = (call: Call) =>
  findEquipment(call, asked(call.query, 'EquipmentID'), asked(call.query, 'WorkOrderID'));

const choices = (first: number, ...names: string[]) =>
  names.map((OptionName, index) => ({ ID: first + index, OptionName }));

/**
 * Option IDs are derived from the equipment's ID so that sheets do not share them: equipment 7 has
 * 71 and 72 for the first question, 73 and 74 for the second. The third question is answered in
 * text and has no options.
 */
const newSheet = (ID: number): RecordQuestionSheet => ({
  ID,
  Status: InspectionStatus.Unregistered,
  QuestionList: [
    {
      QuestionTitle: '外观是否完好',
      QuestionCategory: QuestionCategoryKind.Radio,
      QuestionOptionList: choices(ID * 10 + 1, '完好', '破损'),
    },
    {
      QuestionTitle: '运行声音',
      QuestionCategory: QuestionCategoryKind.Select,
      QuestionOptionList: choices(ID * 10 + 3, '正常', '异响'),
    },
    { QuestionTitle: '仪表读数', QuestionCategory: QuestionCategoryKind.Text },
  ],
});

/**
 * One sample serves both for the options in the list and for the selected one, so a field added
 * here is known in both places.
 */
const option = { ID: 0, OptionName: '', IsSelected: true, label: '', value: 0 };

/** A sheet with all that stands in it when it comes back, the client's own marks included. */
const answeredSheet = {
  ...newSheet(0),
  ResultDesc: '',
  QuestionList: [
    {
      QuestionTitle: '',
      QuestionCategory: 0,
      AnswerValue: '',
      Inputer: '',
      InputTime: '',
      QuestionOptionList: [option],
      selected: option,
    },
  ],
};

/**
 * Points have no list of their own, so the lines are searched one by one. The line is returned
 * too, because it names the order whose access must be checked and carries the progress.
 */
function findPoint({ data }: Call, id: unknown) {
  for (const line of data.patrolLines) {
    const point = line.PointResults.find(({ ID }) => ID === Number(id));
    if (point) return { line, point };
  }
  throw new Refusal('巡更点位不存在');
}

/**
 * An inspection goes step by step: read the equipment of an order, store an answered sheet for
 * each, which also sets its Status, then confirm the order. A patrol has lines and points instead,
 * and the state of a line follows from its points. Each handler reaches findOrder, directly or
 * through the equipment, before it reads out or changes a record.
 */
const equipmentRepair: Controllers[string] = {
  'GET GetRecordEquipments': call => {
    const { ID } = findOrder(call, call.query.get('WorkOrderID'));
    return call.data.equipments.filter(({ WorkOrderID }) => WorkOrderID === ID);
  },
  'GET GetRecordEquipment': askedEquipment,
  'PUT UpdateRecordEquipment': call => {
    const { ID, Status, FlowStateID, DeviceOrderID } = call.body;
    // All three fields are written each time, so one that is missing in the body is overwritten
    // with undefined.
    Object.assign(findEquipment(call, ID), { Status, FlowStateID, DeviceOrderID });
    return true;
  },
  'GET GetRecordQuestions': call => {
    const { ID } = askedEquipment(call);
    // A new sheet is not stored when it is read. It is built again on each request until answers
    // are saved.
    return call.data.questionSheets.get(ID) ?? newSheet(ID);
  },
  'POST UpdateRecordQuestion': call => {
    // The status goes to the equipment and the answers to questionSheets under the equipment's ID.
    // Both must be written, since confirming the order looks at the status alone.
    const equipment = findEquipment(call, call.body.ID);
    equipment.Status = call.body.Status;
    call.data.questionSheets.set(equipment.ID, entered(call.body, [answeredSheet]) as RecordQuestionSheet);
    return true;
  },
  'PUT SureRecordEquipmentResult': call => {
    const { ID } = findOrder(call, call.id);
    requireFixed(call.body, { WorkOrderID: ID });
    // A missing status counts as open, too. An order without any equipment passes, because some
    // gives false for an empty list.
    const open = call.data.equipments.some(({ WorkOrderID, Status }) => WorkOrderID === ID && !Status);
    if (open) throw new Refusal('还有设备未登记');
    call.data.confirmedOrders.add(ID);
    return true;
  },
  'GET GetRecordEquipmentsResult': call =>
    call.data.confirmedOrders.has(findOrder(call, call.query.get('WorkOrderID')).ID),
  'GET GetRecordLinePoints': call => {
    const { ID } = findOrder(call, call.query.get('WorkOrderID'));
    return call.data.patrolLines.filter(({ WorkOrderID }) => WorkOrderID === ID);
  },
  'GET GetRecordLinePoint': call => {
    const { line, point } = findPoint(call, call.query.get('PoinId'));
    findOrder(call, line.WorkOrderID);
    return point;
  },
  'PUT UpdateRecordLinePoint': call => {
    const { line, point } = findPoint(call, call.body.ID);
    // The order is checked before the point is changed, so a refusal leaves the point as it was.
    findOrder(call, line.WorkOrderID);
    Object.assign(point, entered(call.body, line.PointResults));
    // This must follow the assignment above to include the point just entered. On a line of three
    // points with two registered, registering the third completes it. While one is open,
    // ExecStatus alone changes and the line's Status stays as it is.
    const isDone = line.PointResults.every(({ Status }) => Status !== InspectionStatus.Unregistered);
    Object.assign(line, isDone ? { Status: 1, ExecStatus: '已完成' } : { ExecStatus: '执行中' });
    return true;
  },
};

/**
 * A category other than 1 or 3 gives undefined, which no order's CatalogueID equals, so the list
 * comes back empty.
 */
const planCategories: Record<string, ProcessItemType> = { 1: wbgd, 3: xjgd };

/** The orders that have looked after an equipment of the ledger. */
function repairRecords({ data, query, user }: Call) {
  const [kind, key, id] = ['EquipmentPlanCategory', 'Key', 'EquipmentID'].map(name => asked(query, name));
  // The ID belongs to the ledger (data.equipment), whereas the records within orders
  // (data.equipments) have IDs of their own. The EquipmentCode links the two. Without an ID the
  // code stays empty and that filter lets all orders pass.
  const code = id && requireRow(data.equipment, id, '没有这台设备').EquipmentCode;
  const isAbout = ({ ID }: Order) =>
    data.equipments.some(
      ({ WorkOrderID, EquipmentInfo }) => WorkOrderID === ID && EquipmentInfo?.EquipmentCode === code,
    );
  const orders = data.orders
    .map(order => showOrder(order, user, data))
    .filter(order => !kind || order.CatalogueID === planCategories[kind])
    .filter(order => order.Subject.includes(key) && (!code || isAbout(order)));
  return paged(
    orders.map(Order => ({ Order })),
    query,
  );
}

// ---- Evaluations and comments ----

const byRecord = ({ data, query }: Call) =>
  found(data.topics, query, { same: ['BindTableName', 'BindTableID'] });

/** Whoever has reported an order rates it once, when it is done. */
function requireUnrated(call: Call): void {
  const { body, data, user } = call;
  // The stored row has no status, so the order is shown first. It must be exactly 已完成: a closed
  // order cannot be rated, although the overview counts it as done.
  const order = showOrder(findOrder(call, body.BindTableID), user, data);
  if (order.InputerID !== user.ID || order.FlowStateStatus !== '已完成')
    throw new Refusal('只能评价自己提交的已完成工单');
  // Both IDs are turned into text, so 15 and '15' mean the same order. Plain comments do not
  // count, and any number of them may stand beside the one rating.
  const isRated = data.topics.some(
    ({ IsEvaluate, BindTableID }) => IsEvaluate && String(BindTableID) === String(body.BindTableID),
  );
  if (isRated) throw new Refusal('该工单已评价');
}

function addTopic(call: Call): TopicRecord {
  const { body, data, user } = call;
  // Comments, and ratings of other kinds of records, skip this check. It runs before the topic is
  // built, so a refused rating is not stored.
  if (body.IsEvaluate && body.BindTableName === 'TQWorkOrder') requireUnrated(call);
  // The order of the fields matters: ID, time and author come after the spread and so replace
  // whatever the request says about them.
  const topic = {
    ...(entered(body, data.topics) as TopicRecord),
    // Orders send their subject under another name than other records.
    BindTableValue: body.bindTableValue ?? body.BindTableValue,
    ID: newID(data.topics),
    InputTime: now(),
    Inputer: nameOf(user),
    InputerID: user.ID,
  };
  // New topics go to the front, so the list stands newest first without sorting.
  data.topics.unshift(topic);
  return topic;
}

function removeTopic({ data, id, user }: Call): boolean {
  // ID and author are looked for together, so a missing comment and somebody else's end in the
  // same refusal.
  const position = data.topics.findIndex(({ ID, InputerID }) => ID === Number(id) && InputerID === user.ID);
  if (position < 0) throw new Refusal('只能删除自己的评论');
  data.topics.splice(position, 1);
  return true;
}

/** What can be done without an account: apply for a visit, report, register equipment. */
export const openWork: Controllers = {
  'WorkOrder/Index': {
    'POST Post': submitOrder,
    'GET GetPaged': call => {
      // The page is cut first, so just the orders on it are turned into rows; the filters before
      // that need the full orders.
      const page = paged(findOrders(call), call.query);
      return { ...page, Items: page.Items.map(order => orderRow(order, call.data)) };
    },
    'GET Get': orderDetail,
    'GET GetServiceOrderLog': call => logsOf(call, call.id),
    'GET GetCatalogDTO': ({ query }) => {
      const plan = findPlan(asked(query, 'catalogueCode'));
      if (!plan) throw new Refusal('未找到该工单目录');
      return { FlowID: plan.id, Catalog: { ID: plan.catalogueID, CatalogName: plan.name } };
    },
  },
  'Q7415Equipment/Q7415EquipmentRepair': equipmentRepair,
  'Interactive/Topic': {
    'GET GetPaged': call => {
      // Without an account people read what was said about an order that is open to them.
      if (!call.token?.user) findOrder(call, call.query.get('BindTableID'));
      return paged(byRecord(call), call.query);
    },
  },
};

/**
 * Several controller names also occur in openWork with other actions. Putting one table over the
 * other with a plain spread would lose actions, so they have to be joined controller by
 * controller. Some entries call findOrder merely for its refusal and answer with a fixed value.
 */
export const workorder: Controllers = {
  'WorkOrder/Index': {
    'GET GetRepairCost': call => findOrder(call, call.query.get('OrderID')) && [],
    'POST ManagerAuditRemind': call => Boolean(findOrder(call, call.query.get('orderID'))),
    'GET GetIsViewPrincipal': ({ user }) => isPropertyStaff(user),
    'GET GetWorkOrderCountList': call => countByStatus(countedOrders(call)),
    'GET GetVehicles': call => vehiclesOf(call, findOrder(call, call.query.get('OrderID')).ID),
    'POST AddTicket': call => {
      askForCoupons(call, findOrder(call, call.body.OrderID).ID, call.body.PlateNumber);
      return true;
    },
    'PUT ModifyOrder': call => {
      const { OrderID, PlateNumber } = call.body;
      // OrderID is the coupon's here, not the visit's. The coupon's record names the visit order,
      // and whoever may see that one may change the plate.
      findOrder(call, findCoupon(call.data, OrderID).record.VisitWorkOrderID);
      changePlate(call, OrderID, PlateNumber);
      return true;
    },
  },
  'WorkOrder/IndexExtension': {
    'GET GetWorkOrderCountListNew': call => {
      // The query's filters apply before counting, so narrowing the list narrows these numbers as
      // well.
      const orders = countedOrders(call);
      return Object.entries(overview).map(([Status, test]) => ({
        Status,
        Count: orders.filter(test).length,
      }));
    },
  },
  'WorkOrder/Back': {
    'GET GetAll': call =>
      logsOf(call, call.query.get('OrderID')).filter(log => /退回|驳回/.test(log.Description)),
  },
  'WorkOrder/Log': {
    'PUT Put': ({ body, data, id, user }) => {
      // A log is asked for by its own ID without its order, so the logs of all flow states are
      // searched. Matching userID as well limits changes to the user's own entries, and the entry
      // found is changed in place.
      const logs = [...data.states.values()].flatMap(state => state.logs);
      const log = logs.find(({ ID, userID }) => ID === Number(id) && userID === user.ID);
      if (!log) throw new Refusal('只能修改自己的处理记录');
      log.Remarks = body.Remarks;
      return true;
    },
  },
  'Q7415PropertyManage/Q7415RepairFeeConfig': { 'GET GetAll': () => feeItems },
  'Q7415Equipment/Q7415EquipmentRepair': {
    'GET GetEquipmentRepairRecordPaged': repairRecords,
  },
  'Interactive/Topic': {
    'GET GetAllTopicPage': call => paged(byRecord(call), call.query),
    'POST Post': addTopic,
    'DELETE Delete': removeTopic,
  },
};
