/*
 * Calls the backend's handler directly, without a socket: a request is a readable stream with a
 * method, a URL and headers, and a small object catches the answer. Each test gets a new Backend,
 * so what it changes in the sample data does not reach the next, and after each test the backend
 * must have noted no mistakes. The helper `ask` carries nearly all requests; `visit`, `take` with
 * `transit`, and `pass` build the larger bodies for visits, work orders and requests sent to
 * people by name. Many tests read `backend.data` as well, to pick a sample or to compare it with
 * what the answers say.
 */
import type { IncomingMessage, ServerResponse } from 'node:http';
import { Readable } from 'node:stream';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { FlowForm, StateRecord } from '../../src/api/flowstate/records.ts';
import type { ProcessItem } from '../../src/api/home/records.ts';
import { MaterialAuditStatus } from '../../src/api/stock/records.ts';
import {
  type OrderRow,
  ProcessItemType,
  workOrderCatalogueIdsText as workOrders,
} from '../../src/api/workorder/records.ts';
import { formatDate } from '../../src/framework/utils/dates.ts';
import { Backend } from './backend.ts';
import { controllers } from './controllers/index.ts';
import { valueOf } from './data/flows.ts';
import { leaseStatus } from './data/leasingRooms.ts';
import { groups, type Person } from './data/people.ts';
import { dayNumber, inDays, now } from './data/times.ts';
import { followPhone, usesOf } from './plugin.ts';

let backend: Backend;
beforeEach(() => {
  backend = new Backend();
});
// A test that provokes a mistake on purpose has to clear the set itself, or it fails here.
afterEach(() => expect([...backend.mistakes]).toEqual([]));

/** Sends a request as a person, and answers the JSON; a refusal rejects with its message. */
async function ask(name: string, request: string, body?: unknown): Promise<any> {
  // Splitting at spaces leaves room for just a method and a URL, so a request must not contain a
  // space anywhere else.
  const [method, url] = request.split(' ');
  // A name that nobody has, such as '', gives no user: the tests use that to ask as a visitor who
  // is not signed in.
  const user = backend.data.people.find(({ RealName }) => RealName === name);
  const text = `Bearer ${name}`;
  // The token is put straight into the backend's map, which spares a sign-in. It is the same for
  // each request of a person and is renewed here for a minute.
  backend.tokens.set(text, { text, user, refresh: '', expires: Date.now() + 60_000 });
  // Without a body the stream is empty, which differs from sending the JSON `null`.
  const incoming = Readable.from(body === undefined ? [] : [Buffer.from(JSON.stringify(body))]);
  const answer = { status: 0, text: '' };
  const response = {
    req: { headers: {} },
    // Returns the response, as Node's does, so that `end` can be chained to it.
    writeHead(status: number) {
      answer.status = status;
      return response;
    },
    // An answer without content counts as 'null', which keeps the `JSON.parse` below from failing
    // on an empty text.
    end(content = 'null') {
      answer.text = content;
    },
  };
  // `encodeURI` turns the Chinese values of a query into escapes but leaves `?`, `&` and `=` as
  // they are. A value that holds one of these would therefore be split.
  const sent = Object.assign(incoming, {
    method,
    url: `/${encodeURI(url)}`,
    headers: { authorization: text },
  });
  await backend.handle(sent as unknown as IncomingMessage, response as unknown as ServerResponse);
  const content = JSON.parse(answer.text);
  // Turning the refusal into a rejection lets a test match the message with `rejects.toThrow`.
  if (answer.status >= 400) throw new Error(content.errmsg);
  return content;
}

test('a request that breaks off leaves the server running', async () => {
  const upload = Readable.from(
    (async function* () {
      // One chunk arrives before the stream fails, so the break comes in the middle of reading the
      // body.
      yield Buffer.from('--');
      throw new Error('aborted');
    })(),
  );
  const request = Object.assign(upload, { method: 'POST', url: '/File/Index/UploadChunk/1', headers: {} });
  // The response has no methods at all: any attempt to write an answer to the closed connection
  // would throw and show up as a rejection.
  const gone = { destroyed: true } as ServerResponse;
  await expect(backend.handle(request as unknown as IncomingMessage, gone)).resolves.toBeUndefined();
});

test('what no handler reads refuses nothing that is done by then, and is told as a mistake', async () => {
  const told = vi.spyOn(console, 'error').mockReturnValue();
  // `Colour` is the field that no handler reads. The goods are stored all the same, and the field
  // is told in `mistakes` and on the console.
  const ID = await ask('吴海峰', 'POST Q7415Goods/Q7415Goods/Post', { GoodsName: '球阀', Colour: '红' });
  expect(backend.data.goods.at(-1)).toMatchObject({ GoodsID: ID, GoodsName: '球阀' });
  expect([...backend.mistakes]).toEqual(['POST Q7415Goods/Q7415Goods/Post 不认识：Colour']);
  expect(told.mock.lastCall![0]).toContain('不认识：Colour');
  // Emptied because the check after each test expects no mistakes.
  backend.mistakes.clear();
  told.mockRestore();
});

/** A visit as its page sends it, with the catalogue that the server has named. */
async function visit(by: string, code: string, values: Record<string, [Value: string, HidValue?: string]>) {
  // The steps depend on one another: the catalogue names the flow, the flow gives a state, and the
  // state carries the form as JSON inside the JSON answer.
  const { FlowID, Catalog } = await ask(by, `GET WorkOrder/Index/GetCatalogDTO?catalogueCode=${code}`);
  const { State } = await ask(by, 'POST StateFlow/FlowProcess/CreateState', { FlowID });
  const form: FlowForm = JSON.parse(State.FormData);
  for (const control of form.Controls) {
    // Values are given by control name, as the shown value and, where there is one, the hidden
    // value behind it. A control that is not named keeps what the form came with.
    const [Value, HidValue] = values[control.ControlName] ?? [];
    if (Value) Object.assign(control, { Value, HidValue });
  }
  const step = { StateID: State.ID, RouteID: 1, FormData: JSON.stringify(form) };
  const marks = { IsDefault: true, ViewAsCreator: true, IsFavorite: false };
  return {
    Order: { CatalogueID: Catalog.ID, CatalogueName: Catalog.CatalogName },
    State: { ...step, ...marks },
  };
}

test('what the client sends besides is known', async () => {
  const { data } = backend;
  const [application] = (
    await ask('陈志远', 'GET WorkOrder/Index/GetPaged?Codes=FKYY_fk&FlowStateStatus=处理中')
  ).Items;
  const { FlowStateID } = application.Order;
  const track = data.projectTracks.find(({ Layer, Inputer }) => Layer === 2 && Inputer === '顾晨')!;
  const contact = data.contacts.find(({ Inputer }) => Inputer === '顾晨')!;
  const [removed, kept] = data.files.filter(({ BindTableName }) => BindTableName === 'GalleryRecord');
  // The ID of a shift is made of the person and the day: 1001 times 100000, plus the full days
  // since 1970 in UTC. Day 20000 gives 100120000. Five digits are left for the day, so people do
  // not run into each other.
  const shift = Math.floor(Date.now() / 86_400_000) + 1001 * 100_000;
  const goods = { GoodsName: '球阀', Supplier: '净源清洁用品有限公司', SupplierID: 64 };
  const counted = data.documents.find(({ record }) => record.TakeTime)!.record;
  const recording = { ID: 1, FileName: 'said.wav', FilePath: '~/said.wav' };
  const unsigned = await visit('', 'FKYY_fk', { 受访人: [contact.FullName!, String(contact.ID)] });
  // Each entry is a person, a request and its body. The bodies hold fields besides those that
  // decide the outcome, because a field that the backend does not know would end up in `mistakes`.
  const sent: [by: string, request: string, body?: object][] = [
    [
      '陈志远',
      `PUT Q7415PersonnelManage/Q7415Visitor/Audit/${FlowStateID}`,
      { FlowStateID, AuditStatus: 1, CarNumber: '' },
    ],
    [
      '吴海峰',
      'POST Q7415Purchase/Q7415Purchase/Post',
      { HouseID: 1301, AuditStatus: 0, GoodsDetails: [{ ...goods, ID: 1101, PurchaseNum: 5 }] },
    ],
    ['吴海峰', 'POST Q7415Goods/Q7415Goods/Post', { ...goods, MaxStock: '50' }],
    [
      '吴海峰',
      'POST File/Index/Post',
      {
        BindTableName: 'GalleryRecord',
        BindTableID: 1,
        CustomType: 1,
        UploadID: 'a',
        IsChunk: true,
        AddIDs: [],
        DeleteIDs: [removed.ID],
        FileUsage: [{ AttachID: kept.ID, FileUsage: '' }],
      },
    ],
    [
      '陈志远',
      `PUT Q7415SheduleSet/Q7415SheduleSet/ModifySheduleRecord/${shift}`,
      { ID: shift, ClassID: 61, ClassName: '早班', Remark: '与同事对调' },
    ],
    ['陈志远', `GET Q7415TakeStock/Q7415TakeStock/GetDetailPaged?TakeStockID=${counted.ID}&HouseID=1301`],
    ['顾晨', 'GET Contract/Index/GetPaged?MainContractType=1&MinArea=9999&MaxArea=99999&MinTotalAmount=1'],
    [
      '',
      'POST WorkOrder/Index/Post',
      { ...unsigned, State: { ...unsigned.State, DefaultApprovers: [{ ID: 1, Name: 'System' }] } },
    ],
    ['顾晨', `PUT RentalProject/Index/PutTrack/${track.ID}`, { ...track, Attachs: [recording] }],
    ['顾晨', `PUT Personal/Index/Put/${contact.ID}`, { ID: contact.ID, IsShare: true }],
  ];
  for (const [by, request, body] of sent) {
    await ask(by, request, body);
    // Checked after each request and not just at the end, so that a failure names the request that
    // caused it.
    expect([...backend.mistakes], request).toEqual([]);
  }
  // `track` is the row in the sample data itself, so this shows that the PUT has stored the
  // recording there.
  expect(track.Attachs).toEqual([recording]);
});

test('an invitation asks for the parking coupons, and a tenant lets his visitors in', async () => {
  // Just `setTimeout` is held back; the clock and promises go on, so requests can still be awaited
  // while delayed work of the backend stays pending.
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  const invitation = await visit('陈志远', 'FKYY_sfz', {
    访客需求: ['停车券'],
    车牌号码: ['浙A12345,浙A67890'],
  });
  const { ID } = await ask('陈志远', 'POST WorkOrder/Index/Post', invitation);
  // The two plates came as one text with a comma between them and have to become two vehicles.
  expect(await ask('陈志远', `GET WorkOrder/Index/GetVehicles?OrderID=${ID}`)).toHaveLength(2);

  const tenant = backend.data.tenants[0];
  const companies = await ask('', `GET WorkOrder/Index/GetRenantList?Key=${tenant.CustomerName}`);
  // The company is found first because its ID and `IsUnit` are what the search for its people is
  // asked with.
  const { RenantID, IsUnit } = companies.Items[0];
  const query = `RenantID=${RenantID}&IsUnit=${IsUnit}&AbsoluteMatch=true`;
  const [host] = (await ask('', `GET WorkOrder/Index/GetRenantUserList?${query}`)).Items;
  const application = await visit('', 'FKYY_fk', { 受访人: [host.RealName, String(host.ID)] });
  const asked = await ask('', 'POST WorkOrder/Index/Post', application);
  // Nobody in this test passes the application, so the step to 待来访 has to come from the delayed
  // work that runs here. Without this call the order would not have moved on.
  vi.runAllTimers();
  vi.useRealTimers();
  const { Order } = await ask('陈志远', `GET WorkOrder/Index/Get/${asked.ID}`);
  expect(Order.FlowStateStatus).toBe('待来访');
});

test('the day of the samples is that of the first phone, wherever the server runs', () => {
  // The server's own zone differs from those of both phones, so an hour taken from the server's
  // clock would not match.
  vi.stubEnv('TZ', 'UTC');
  const follow = followPhone(backend);
  const ask = (zone: string) =>
    follow({ headers: { cookie: `a=1; timeZone=${zone}` } } as any, {} as any, () => {});
  // Takes the two hour digits out of a time text: '2026-03-05 09:30:00' gives 9.
  const hourNow = () => Number(now().slice(11, 13));
  const hourIn = (timeZone: string) =>
    Number(new Date().toLocaleString('en', { timeZone, hour: 'numeric', hourCycle: 'h23' }));
  const { data } = backend;
  ask('Pacific/Auckland');
  expect(hourNow()).toBe(hourIn('Pacific/Auckland'));
  // The first phone makes the backend build its data anew, so a reference taken before that is
  // stale.
  expect(backend.data).not.toBe(data);
  ask('Asia/Shanghai');
  // The second phone names another zone, yet the hour stays that of the first.
  expect(hourNow()).toBe(hourIn('Pacific/Auckland'));
  vi.unstubAllEnvs();
});

test('what a row has not set is null in every answer, also in one that other rows came to have later', async () => {
  const notice = (id: number) => ask('陈志远', `GET Q7415SystemManage/Q7415NoticeAnnouncement/Get/${id}`);
  expect((await notice(801)).Images).toHaveLength(1);
  expect((await notice(804)).Images).toBeNull();
  // One row gets a field that others lack, after answers have already been given. Notice 804 must
  // then show the field as null, so the known fields cannot be settled once at the first answer.
  Object.assign(backend.data.notices[0], { TopUntil: '2026-12-31' });
  expect((await notice(804)).TopUntil).toBeNull();
});

/**
 * The list comes from the controllers themselves, so a new paged action is tested without being
 * added here. Under the path `WorkOrder/Index`, the key `GET GetPaged` becomes `GET
 * WorkOrder/Index/GetPaged`.
 */
const pagedActions = Object.entries(controllers).flatMap(([path, actions]) =>
  Object.keys(actions)
    .filter(action => /Paged$|GetProcessList|GetSimple|GetAllTopicPage/.test(action))
    .map(action => action.replace('GET ', `GET ${path}/`)),
);

/** What some lists have to be asked with. */
const needed = {
  TakeStock: 'HouseID=1301&',
  'Notification/Index': 'OwnerID=1001&Mailbox=2&',
  'Attence/Index': 'UserID=1001&IsReissue=true&',
  Favorites: 'UserID=1001&UnitID=1&',
  GetSheduleRecordPaged: 'IsSchedule=true&',
  GetRenantUserList: 'RenantID=1&IsUnit=true&AbsoluteMatch=true&',
  'Clue/Clue/': 'IsPublish=true&',
  'GoodsDetail/GetPaged': 'isDialog=true&BindTableName=Q7415WareHousing&ConfirmStatus=10&',
  GetStatisticPaged: 'isDialog=true&',
  GetSheduleRecordDetailPaged: 'SheduleSetID=900040&GroupID=31&',
};

test('every paged list gives each row once and counts them all', async () => {
  for (const action of pagedActions) {
    // The first name that occurs in the action wins, so the order of `needed` counts if two of
    // them match. Without a match the filter is empty.
    const [, filter = ''] = Object.entries(needed).find(([name]) => action.includes(name)) ?? [];
    // One large page serves as the reference for the small ones; it has to be larger than the
    // longest list.
    const whole = await ask('陈志远', `${action}?${filter}PageSize=1000`);
    const rows: unknown[] = [];
    for (let page = 1; ; page++) {
      const answer = await ask('陈志远', `${action}?${filter}PageSize=7&PageIndex=${page}`);
      rows.push(...answer.Items);
      expect(answer, action).toMatchObject({
        CurrentPage: page,
        ItemsPerPage: 7,
        TotalItems: whole.TotalItems,
        TotalPages: Math.ceil(whole.TotalItems / 7),
      });
      // An empty list has 0 pages and ends after the first request. With 15 rows the pages hold 7,
      // 7 and 1, and the loop ends after the third.
      if (page >= answer.TotalPages) break;
    }
    expect(rows, action).toEqual(whole.Items);
    // Comparing with `whole.Items` alone would not notice a list that is cut off at 1000 rows in
    // both; the total does.
    expect(rows.length, action).toBe(whole.TotalItems);
  }
  // Keeps the test from passing on next to nothing if the pattern no longer matches the names of
  // the actions.
  expect(pagedActions.length).toBeGreaterThan(15);
});

/**
 * The rows do not matter here, so a page of one is enough to get at the total.
 */
const total = async (name: string, query: string): Promise<number> =>
  (await ask(name, `GET WorkOrder/Index/GetPaged?PageSize=1&${query}`)).TotalItems;

test('counts agree with the lists that they stand for', async () => {
  const accepted = await ask('陈志远', 'GET WorkOrder/Index/GetWorkOrderCountList?QueryType=2');
  for (const { Count, QueryStatus } of accepted) {
    const query = `QueryType=2&CatalogueIDs=${workOrders}&FlowStateStatuses=${QueryStatus}`;
    // The status goes along as the message, so that a failure tells which count is off.
    expect(await total('陈志远', query), QueryStatus).toBe(Count);
  }
  const overview = await ask('沈嘉宁', 'GET WorkOrder/IndexExtension/GetWorkOrderCountListNew');
  for (const { Count, Status } of overview) {
    expect(await total('沈嘉宁', `CatalogueIDs=${workOrders}&DisplayStatus=${Status}`), Status).toBe(Count);
    // Beyond agreeing, no status may be empty: the samples have to fill the whole overview.
    expect(Count, Status).toBeGreaterThan(0);
  }
  for (const { Count, Status } of await ask(
    '陈志远',
    'GET ProcessCenter/ProcessCenter/GetProcessCountList?AccountID=1001',
  )) {
    // No page size is given, since `TotalItems` counts the whole list and not the page.
    const list = await ask('陈志远', `GET ProcessCenter/ProcessCenter/GetProcessList?Status=${Status}`);
    expect(list.TotalItems, Status).toBe(Count);
  }
});

test('what is named after a day tells its own', () => {
  const { documents, orders, states } = backend.data;
  // Titles that begin with a year sit in two places: on the records and their batches, and, for
  // work orders, in the form of the state behind the order.
  const named = [
    ...documents.flatMap(({ record }) => [record, ...(record.batches ?? [])]),
    ...orders.map(({ FlowStateID, InputTime }) => {
      return { Title: valueOf(states.get(FlowStateID)!.form, '领用名称'), InputTime };
    }),
  ].filter(({ Title }) => /^\d+年/.test(Title));
  // Without this the loop below would also pass with nothing to check.
  expect(named.length).toBeGreaterThan(40);
  for (const { Title, InputTime, HousingCode } of named) {
    // A day written like 2026年03月05日 has 11 characters, so the slice cuts the title right behind
    // it.
    expect(Title.slice(0, 11)).toBe(formatDate(InputTime, 'yyyy年MM月dd日'));
    // Not all of these records have a code; where there is one, it holds the same day without
    // separators, such as 20260305.
    if (HousingCode) expect(HousingCode).toContain(formatDate(InputTime, 'yyyyMMdd'));
  }
});

test('goods are asked for from the warehouse that holds them, and go back after they have come', () => {
  for (const { record } of backend.data.documents.filter(
    ({ record }) => record.HouseID && record.GoodsDetails,
  ))
    for (const { WareHouse } of record.GoodsDetails) expect(WareHouse).toBe(record.WareHouse);
  // A return names the receipt that its goods came with, in `PurchaseApplyNo`.
  const returned = backend.data.documents.filter(({ record }) => record.ReturnReason);
  expect(returned.length).toBeGreaterThan(0);
  // The numbers are compared as text. The bound ends in 999, so a receipt of the same day still
  // counts as earlier, while one of a later day does not.
  for (const { record } of returned)
    expect(record.PurchaseApplyNo <= `RK${dayNumber(record.InputTime)}999`).toBe(true);
});

test('what is told of a customer in several places agrees', async () => {
  const company = 'Company/CompanyIndex';
  const all = await ask('顾晨', `GET ${company}/GetPaged?PageSize=99`);
  const names = all.Items.map(({ TQCustomer }: any) => TQCustomer.CustomerName);
  // A set drops repeated names and keeps the order, so the two lists are equal just when no
  // customer is listed twice.
  expect(names).toEqual([...new Set(names)]);
  for (const { TagName, Count } of await ask('顾晨', `GET ${company}/GetCompanyTagsStatistics`)) {
    const list = await ask('顾晨', `GET ${company}/GetPaged?IsSelf=true&IdentifyingValue=${TagName}`);
    expect(list.TotalItems, TagName).toBe(Count);
  }
  const year = new Date().getFullYear();
  for (const { ID, CustomerName, years } of backend.data.customers.slice(0, 11)) {
    const owed = await ask('顾晨', `GET ${company}/GetReceivableSumByCustomerID?CustomerID=${ID}`);
    const { Items } = await ask('顾晨', `GET Bill/Bill/GetReceivableSumCustomerList?CustomerID=${ID}`);
    const { TotalActualReceivable, TotalActualAccount } = await ask(
      '顾晨',
      `GET Bill/Receivable/GetSum?CustomerID=${ID}`,
    );
    // Three answers have to give one sum: the arrears added up from the list, what is receivable
    // less what has come in, and the total for the customer.
    const listed = Items.reduce((sum: number, item: any) => sum + item.TotalArrearsAmount, 0);
    expect([listed, TotalActualReceivable - TotalActualAccount], CustomerName).toEqual([
      owed.TotalArrearsAmount,
      owed.TotalArrearsAmount,
    ]);
    const schooling = await ask(
      '顾晨',
      `GET ${company}/GetDataIndicatorDetail?CustomerID=${ID}&Index=2&Year=${year}`,
    );
    const people = schooling.ChildData.reduce((sum: number, { Value }: any) => sum + Value, 0);
    // The parts of the indicator have to add up to the head count in the customer's last year, so
    // a customer among these needs economic figures for that year.
    expect(people, CustomerName).toBe(years.at(-1)!.Econimic!.ResearchStaffCount);
  }
});

test('the process center holds items of every kind', async () => {
  // The page is large enough to hold all items, since what follows looks at the rows and not at
  // the total.
  const { Items } = await ask(
    '陈志远',
    'GET ProcessCenter/ProcessCenter/GetProcessList?Status=0&PageSize=999',
  );
  const kinds = new Set(Items.map(({ type }: ProcessItem) => type));
  const documents = [1, 10, 11, 12, 13, 14, 15, 16, 17, 18, 19, 20, 21, 2556061521281268, 1905027106996430];
  // Filtering for the kinds that are absent makes a failure list them by number.
  expect(documents.filter(kind => !kinds.has(kind))).toEqual([]);
  // An item keeps its record under a key that depends on its kind. With the common fields taken
  // away, the record is the first value left, and it must have an ID.
  const records = Items.map(({ type, overStatus, stateObj, ...record }: ProcessItem) =>
    Object.values(record),
  );
  expect(records.filter(([record]: any[]) => !record?.ID)).toEqual([]);
});

test('whoever has something to decide may open the process center, tenants too', async () => {
  const [tenant] = backend.data.people.filter(({ DeptName }) => DeptName === '租户');
  const { RealName, ID } = tenant;
  const visitor = await visit('', 'FKYY_fk', { 受访人: [RealName, String(ID)] });
  // Sent by nobody signed in; the tenant is its host and so gets something to decide.
  await ask('', 'POST WorkOrder/Index/Post', visitor);
  const [waiting] = await ask(
    RealName,
    `GET ProcessCenter/ProcessCenter/GetProcessCountList?AccountID=${ID}`,
  );
  // Exactly one item may wait: the visit that was just sent.
  expect(waiting.Count).toBe(1);
  const rights = await ask(RealName, 'GET ProcessCenter/ProcessCenter/GetControlMenuList');
  expect(rights).toContainEqual({ Key: 'ProcessCenter', Value: true });
  // The firm's goods are for all of its staff, and for nobody else.
  const ofStaff = await ask('顾晨', 'GET ProcessCenter/ProcessCenter/GetControlMenuList');
  const goods = [ofStaff, rights].map(list => list.find(({ Key }: any) => Key === 'GoodsApply').Value);
  expect(goods).toEqual([true, false]);
});

test('what an account is listed with waits for it', () => {
  const { documents, people, states } = backend.data;
  // Takes a flow code first and gives back a test for a person, so that the table below can hold
  // one function for each use.
  const handles = (code: string) => (person: Person) =>
    [...states.values()].some(
      ({ plan, node, principal }) => plan.code === code && node === 4 && principal === person,
    );
  // The keys are the words that `usesOf` lists for an account; each function looks in the data for
  // something that bears the word out.
  const waiting: Record<string, (person: Person) => boolean> = {
    巡检: handles('xunjgd'),
    巡更: handles('xunggd'),
    停车券: ({ ID }) =>
      documents.some(({ type, auditor }) => type === ProcessItemType.tcqsp && auditor === ID),
    租户报修: ({ ID }) => [...states.values()].some(({ submitter }) => submitter?.ID === ID),
  };
  for (const [use, has] of Object.entries(waiting)) {
    const listed = people.filter(person => person.LoginName && usesOf(person).includes(use));
    // Checks two things at once: somebody is listed with the use, and nobody is listed with it in
    // vain. The second list names the accounts at fault.
    expect([listed.length > 0, listed.filter(person => !has(person))], use).toEqual([true, []]);
  }
});

/** Takes the route of this name, as the page does: with the whole form. */
async function take(
  name: string,
  StateID: number,
  route: string,
  values: Partial<Record<string, string>> = {},
) {
  // The form is fetched anew for each step, so it carries what earlier steps have filled in.
  // Nothing is sent here, which lets a test prepare a step and send it later or twice.
  const { State }: StateRecord = await ask(name, `GET StateFlow/FlowProcess/GetState?StateID=${StateID}`);
  const form: FlowForm = JSON.parse(State.FormData);
  for (const control of form.Controls) {
    if (control.ControlName in values) control.Value = control.HidValue = values[control.ControlName];
  }
  // Also those that nobody offers him.
  const { plan, node } = backend.data.states.get(StateID)!;
  // One route can start at several nodes, and the ID tells which: a route 7 from the nodes 2 and 5
  // is sent as 7 at node 2 and as 107 at node 5. If no route of this name starts at the present
  // node, the destructuring throws.
  const { id, from } = plan.routes.find(({ name, from }) => name === route && from.includes(node))!;
  const way = { StateID, RouteID: id + from.indexOf(node) * 100, FormData: JSON.stringify(form) };
  return { ...way, IsDefault: true, ViewAsCreator: true, IsFavorite: false };
}

/**
 * The same arguments as for `take`, but the step is sent at once.
 */
const transit = async (...args: Parameters<typeof take>) =>
  ask(args[0], 'POST StateFlow/FlowProcess/TransitState', await take(...args));

test('a repair order goes from its report to the end, each step by whose turn it is', async () => {
  const { FlowID, Catalog } = await ask('周敏', 'GET WorkOrder/Index/GetCatalogDTO?catalogueCode=weixiu');
  const { State } = await ask('周敏', 'POST StateFlow/FlowProcess/CreateState', { FlowID });
  // The state exists before the order does; posting the order below takes this first step along
  // with it.
  const first = await take('周敏', State.ID, '提交', { 报修类型: '门锁故障', 报修类别: '公区报修' });
  const order = { CatalogueID: Catalog.ID, CatalogueName: Catalog.CatalogName, PrincipalUserID: '' };
  const { ID, FlowStateID } = await ask('周敏', 'POST WorkOrder/Index/Post', { Order: order, State: first });
  const status = async () => (await ask('陈志远', `GET WorkOrder/Index/Get/${ID}`)).Order.FlowStateStatus;
  expect(await status()).toBe('待派单');
  const waiting: { Items: OrderRow[] } = await ask(
    '陈志远',
    'GET WorkOrder/Index/GetPaged?QueryType=1&DisplayStatus=待派单',
  );
  // The new order has to come first in the list, and its subject is the repair type that the form
  // was filled in with.
  expect(waiting.Items[0].Order).toMatchObject({ ID, Subject: '门锁故障', Inputer: '周敏' });

  await expect(transit('吴海峰', FlowStateID, '派单', { 受理人: '1002' })).rejects.toThrow(
    '您没有权限执行此操作',
  );
  // 1002 is the ID of the person who accepts the order in the next steps. From here on the
  // dispatcher is no longer the one to act.
  await transit('陈志远', FlowStateID, '派单', { 受理人: '1002' });
  await expect(transit('陈志远', FlowStateID, '接单')).rejects.toThrow('您没有权限执行此操作');
  // Prepared once and sent twice, like a double click. The second time the state has left the
  // node, so the refusal speaks of the handler and not of a missing right.
  const accept = await take('吴海峰', FlowStateID, '接单');
  await ask('吴海峰', 'POST StateFlow/FlowProcess/TransitState', accept);
  await expect(ask('吴海峰', 'POST StateFlow/FlowProcess/TransitState', accept)).rejects.toThrow(
    '您已不是当前表单的处理人',
  );
  await transit('吴海峰', FlowStateID, '确认完成');
  await transit('陈志远', FlowStateID, '通过');
  expect(await status()).toBe('已完成');
  const logs = await ask('周敏', `GET WorkOrder/Index/GetServiceOrderLog/${ID}`);
  // The three refused tries in between have left no line in the log.
  expect(logs.map(({ Description }: { Description: string }) => Description)).toEqual([
    '提交',
    '派单给吴海峰',
    '接单',
    '确认完成',
    '通过',
  ]);
  // The order is hidden from a person who has no part in it, with one message for both a missing
  // order and a forbidden one.
  await expect(ask('顾晨', `GET WorkOrder/Index/Get/${ID}`)).rejects.toThrow('工单不存在或无权查看');
});

test('whoever may only look sees what waits, and decides on nothing', async () => {
  // The group is added to a person who could otherwise decide, so the refusals below come from the
  // group alone.
  backend.data.people[0].GroupCodes.push(groups.viewer);
  const { Items }: { Items: ProcessItem[] } = await ask(
    '陈志远',
    'GET ProcessCenter/ProcessCenter/GetProcessList?Status=0&PageSize=999',
  );
  const purchase = Items.find(({ purchaseObj }) => purchaseObj)!.purchaseObj!;
  const decision = { ID: purchase.ID, AuditStatus: MaterialAuditStatus.PropertyPending };
  await expect(
    ask('陈志远', `PUT Q7415Purchase/Q7415Purchase/Audit/${purchase.ID}`, decision),
  ).rejects.toThrow('您只能查看流程，不能审批');
  const order = Items.find(({ orderObj }) => orderObj?.FlowStateStatus === '延时审核')!.orderObj!;
  // The same person is refused on a work order too, with the message for a missing right.
  await expect(transit('陈志远', order.FlowStateID, '通过')).rejects.toThrow('您没有权限执行此操作');
});

test('a visitor is passed by his host, with a coupon for each car', async () => {
  const { Items } = await ask('陈志远', 'GET WorkOrder/Index/GetPaged?Codes=FKYY_fk&FlowStateStatus=处理中');
  const { ID, FlowStateID } = Items[0].Order;
  const body = { FlowStateID, AuditStatus: 1, CarNumber: '浙A12345,浙A67890', Needs: '停车券' };
  const audit = (name: string) =>
    ask(name, `PUT Q7415PersonnelManage/Q7415Visitor/Audit/${FlowStateID}`, body);
  // Refused before the host decides, so the application is still waiting when the right person
  // passes it.
  await expect(audit('吴海峰')).rejects.toThrow('您已不是当前表单的处理人');
  await audit('陈志远');
  expect((await ask('陈志远', `GET WorkOrder/Index/Get/${ID}`)).Order.FlowStateStatus).toBe('待来访');
  const vehicles = async () => ask('陈志远', `GET WorkOrder/Index/GetVehicles?OrderID=${ID}`);
  expect(await vehicles()).toHaveLength(2);

  // Another car comes instead; whoever passes coupons decides on each.
  const { WorkOrderID } = (await vehicles())[1];
  await ask('陈志远', 'PUT WorkOrder/Index/ModifyOrder', { OrderID: WorkOrderID, PlateNumber: '浙B33333' });
  // Finding the coupon by the new plate shows that the change has reached the document that is
  // decided on.
  const { record } = backend.data.documents.find(document => document.record.PlateNumber === '浙B33333')!;
  const decision = { ID: record.ID, Status: -1, Reason: '车位已满' };
  await ask('沈嘉宁', `PUT Q7415VehicleManage/Q7415ParkingVehicleTicket/Put/${record.ID}`, decision);
  // Matching an array also fixes its length and order: still two cars, and turning one down leaves
  // the other undecided.
  expect(await vehicles()).toMatchObject([
    { PlateNumber: '浙A12345', StatusName: '待审核' },
    { PlateNumber: '浙B33333', StatusName: '已驳回', Reason: '车位已满' },
  ]);
});

test('a purchase is passed on two levels, and only by those who may', async () => {
  const GoodsDetails = [{ ID: 1101, GoodsName: '球阀', PurchaseNum: 5 }];
  const body = { Title: '采购申请', HouseID: 1301, GoodsDetails, AuditStatus: MaterialAuditStatus.Pending };
  const ID = await ask('吴海峰', 'POST Q7415Purchase/Q7415Purchase/Post', body);
  // The status sent is the one that the purchase shall get, so it has to fit the level that it
  // stands at.
  const audit = (name: string, AuditStatus: MaterialAuditStatus) =>
    ask(name, `PUT Q7415Purchase/Q7415Purchase/Audit/${ID}`, { ID, AuditStatus });
  const { PropertyPending, Pass } = MaterialAuditStatus;

  await expect(audit('罗秀珍', PropertyPending)).rejects.toThrow('您已不是当前单据的审批人');
  // The first approver may act now, but not skip the second level by asking for the final status.
  await expect(audit('陈志远', Pass)).rejects.toThrow('申请状态已变化');
  await audit('陈志远', PropertyPending);
  await audit('沈嘉宁', Pass);
  const shown = await ask('吴海峰', `GET Q7415Purchase/Q7415Purchase/Get/${ID}`);
  expect(shown).toMatchObject({ AuditStatus: Pass, CanAudit: false, InputerID: 1002 });
  // One line for the application and one for each level; the refused tries add none.
  expect(shown.Logs).toHaveLength(3);
});

// ---- Requests that go to people by name ----

const project = 'WorkFlow/FlowProcess';

/** What the client sends with every request. */
const sending = { Importance: 0, IsFavorite: false, LimitTime: '2999-01-01 23:59:00', UnitID: '1' };

/** Chooses a way and people on it, by name, and sends the form that the request has. */
async function pass(
  by: string,
  ID: number,
  way: string,
  to: string[] | 'end',
  more: object = {},
  change = {},
) {
  const record = await ask(by, `GET ${project}/GetProject?ProjectID=${ID}&MarkAsRead=true`);
  // A request that has not been sent has no form data yet, so the empty form of its flow is filled
  // in instead.
  const form = JSON.parse(record.Project.FormData ?? JSON.stringify(record.Flow.Form));
  for (const control of form.Controls) control.Value = (change as any)[control.ControlName] ?? control.Value;
  const FormData = JSON.stringify(form);
  // The ways are asked for with the changed form, since the values in it decide which ones are
  // offered.
  const routes = await ask(by, `POST ${project}/GetProjectRoutes`, { ProjectID: ID, FormData, UnitID: '1' });
  const found = routes.find(({ Route }: any) => Route.RouteName === way);
  // The message lists the ways that are offered, and a test below relies on it to show what a form
  // allows.
  if (!found) throw new Error(`no way: ${routes.map(({ Route }: any) => Route.RouteName)}`);
  // Names are looked up among the approvers offered for this way. A name that is not offered is
  // silently left out.
  const Approvers =
    to === 'end' ? [] : found.Approvers.Items.filter(({ RealName }: any) => to.includes(RealName));
  // `more` comes last, so it can add fields or replace those sent by default.
  const body = { ProjectID: ID, FormData, RouteID: found.Route.RouteID, Approvers, ...sending, ...more };
  return ask(by, `POST ${project}/SendProject`, body);
}

const waiting = async (name: string) =>
  (await ask(name, 'GET WorkFlow/Index/GetMyWaitTasks?Flag=1&PageSize=100')).Items.map(({ ID }: any) => ID);

test('a request takes the way that its form allows, is signed by several, sent back and recalled', async () => {
  const {
    Project: { ID },
  } = await ask('吴海峰', `POST ${project}/CreateProject`, { FlowID: 6103 });
  const numbers = [{ ControlCode: 'expenseNumber', Key: 'BXD', Value: 'BXD1' }];
  const values = { 报销单号: 'BXD1', 报销总额: 2000, 报销事由: '水泵' };
  // With a total of 2000 the only way offered is the joint signing; further down, 900 opens the
  // way to the project manager.
  await expect(pass('吴海峰', ID, '送项目经理', ['沈嘉宁'], {}, values)).rejects.toThrow(
    'no way: 送部门会签',
  );
  const joint = ['周敏', '何桂兰'];
  // The number is marked as taken, so sending fails; once it is free again, the same sending goes
  // through. The refusal has therefore left the request with its maker.
  backend.data.takenNumbers.add('BXD1');
  const send = () => pass('吴海峰', ID, '送部门会签', joint, { Numbers: numbers }, values);
  await expect(send()).rejects.toThrow('编号已存在');
  backend.data.takenNumbers.clear();
  await send();
  expect([await waiting('周敏'), await waiting('林晓彤')]).toEqual([
    expect.arrayContaining([ID]),
    expect.not.arrayContaining([ID]),
  ]);

  const recover = () => ask('吴海峰', 'POST WorkFlow/Index/RecoverProject', { ProjectID: ID });
  await recover();
  // Recalling takes the task away from the signers again.
  expect(await waiting('周敏')).not.toContain(ID);
  // No values are given this time: the form still has those of the first sending.
  await pass('吴海峰', ID, '送部门会签', joint);

  const { Project, Flow } = await ask('周敏', `GET ${project}/GetProject?ProjectID=${ID}`);
  const { FormData } = Project;
  const { ControlID } = Flow.Form.Controls.find((control: any) => control.ControlName === '会签意见');
  const sign = (by: string, OpinionControlID: string) =>
    ask(by, `POST ${project}/CountersignConfirmProject`, {
      ProjectID: ID,
      FormData,
      UnitID: '1',
      Opinions: [{ OpinionControlID, SignContent: '属实', SignFlag: 0 }],
    });
  // The opinion box goes by the ID of its control; its code is not accepted.
  await expect(sign('周敏', 'expenseJointOpinion')).rejects.toThrow('意见框不存在');
  await sign('周敏', String(ControlID));
  await expect(sign('周敏', String(ControlID))).rejects.toThrow('您已不是当前表单的处理人');
  // One signature is enough to rule out a recall, even while the other signer has not acted.
  await expect(recover()).rejects.toThrow('表单已被处理');
  await sign('何桂兰', String(ControlID));

  // After both have signed, the request lies with the next person, who can see the earlier steps
  // to send it back to. The first is the one where it was filed.
  const [{ ID: TaskID, CurNode }] = await ask('沈嘉宁', `GET ${project}/GetParentTasks?ProjectID=${ID}`);
  expect(CurNode).toBe('提交申请');
  const back = { ProjectID: ID, TaskID, Remarks: '缺发票', FormData };
  await ask('沈嘉宁', `POST ${project}/ReturnProject`, back);
  await pass('吴海峰', ID, '送项目经理', ['沈嘉宁'], {}, { 报销总额: 900 });
  await pass('沈嘉宁', ID, '同意并结束', 'end');
  const logs = await ask('吴海峰', `GET WorkFlow/Index/GetTaskLogs?projectID=${ID}`);
  // The recalled signers appear with -30 and the return with -40. The maker has sent the request
  // three times but has two lines, because the sending that was recalled and its repeat share one.
  expect(logs.ProjectTaskWriteLogs.map(({ CurUser, Status }: any) => [CurUser, Status])).toEqual([
    ['吴海峰', -10],
    ['周敏', -30],
    ['何桂兰', -30],
    ['周敏', -10],
    ['何桂兰', -10],
    ['沈嘉宁', -40],
    ['吴海峰', -10],
    ['沈嘉宁', -10],
  ]);
  // Someone who had no part in the request may not open it, even after it has ended.
  await expect(ask('罗秀珍', `GET ${project}/GetProject?ProjectID=${ID}`)).rejects.toThrow('没有权限');
});

test('the balance of a leave shows to whoever asks for it, not to whoever decides', async () => {
  // Picks a sample by flow, maker and step; the test depends on the samples holding such a leave.
  const { ID } = backend.data.projects.find(({ plan, maker, step }) => {
    return plan.name === '请假申请' && maker.RealName === '陈志远' && step === 61013;
  })!;
  const record = await ask('沈嘉宁', `GET ${project}/GetProject?ProjectID=${ID}&MarkAsRead=true`);
  const isShown = ({ Permissions }: any) =>
    Permissions.find(({ ControlCode }: any) => ControlCode === 'txtRemindAnnuals').IsVisible;
  // One answer describes two nodes, and the same field is visible in the first and hidden in the
  // second.
  expect([record.PrimaryNode, record.CurrentNode].map(isShown)).toEqual([true, false]);
});

test('rooms are free again once their project is shelved, and taken as soon as it goes on', async () => {
  const { rentalProjects, leasingBuildings } = backend.data;
  const { ID: ProjectID } = rentalProjects.find(({ ProjectName }) => ProjectName.startsWith('云杉'))!;
  const [building] = leasingBuildings;
  // A floor may have no list of rooms, hence the empty default.
  const room = building.floors.flatMap(({ Rooms = [] }) => Rooms).find(({ RoomName }) => RoomName === '901')!;
  // Asks through the API, so it sees the status worked out for the answer and not a field in the
  // data.
  const status = async () => {
    const { Buildings } = await ask('顾晨', 'POST Cockpit/Room/GetRoomControl', { BuildingID: building.ID });
    const rooms = Buildings[0].Floors.flatMap(({ Rooms }: any) => Rooms);
    return rooms.find(({ ID }: any) => ID === room.ID).LeaseStatus;
  };
  const move = (AfterProjectStatus: number) =>
    ask('顾晨', 'POST RentalProject/Index/PostTrack', { ProjectID, Content: '客户来电', AfterProjectStatus });
  const projectTrackVM = { ProjectID, Content: '预订', IntentionalRoomIDs: String(room.ID) };
  const period = { StartDate: inDays(0), EndDate: inDays(30), Reason: '预订' };
  await ask('顾晨', 'POST RentalProject/Index/ProjectToIntention', { ...period, projectTrackVM });
  expect(await status()).toBe(leaseStatus.reserved);
  // The project is shelved with -999 and taken up again with 1. The rooms are not named again, so
  // the project has to remember them for the last check.
  await move(-999);
  expect(await status()).toBe(leaseStatus.free);
  await move(1);
  expect(await status()).toBe(leaseStatus.reserved);
});

test('who was met is one person, as a contact, of a clue and of its project', async () => {
  const [FullName, Mobile] = ['沈佳怡', '13905712468'];
  // A function and not a list, since the contacts have to be filtered anew after each request.
  const known = () => backend.data.contacts.filter(person => person.Mobile === Mobile);
  await ask('邹明辉', 'POST Personal/Index/Post', { FullName, Mobile, NeedCheck: true });
  const ClueID = await ask('邹明辉', 'POST Clue/Clue/Post', { FullName, Mobile, SourceValue: '自主来访' });
  // The array has one element, so the clue has not added a second person: the contact with this
  // number is now bound to the clue.
  expect(known()).toMatchObject([{ BindTableName: 'TQClue', BindTableID: ClueID }]);
  const RentalProject = { ClueID, ProjectName: '新租项目', ParkID: 1, ParkName: '澜湾商务园' };
  await ask('邹明辉', 'POST Clue/Clue/TransformClue', { RentalProject, Contacts: [{ FullName, Mobile }] });
  // The same contact moves on to the project, again without a copy.
  expect(known()).toMatchObject([{ BindTableName: 'TQRentalProject' }]);
  // The clue still shows its person, although the contact is bound to the project by now.
  expect((await ask('邹明辉', `GET Clue/Clue/Get/${ClueID}`)).Personals).toHaveLength(1);
});

test('a clue becomes a project once, by whichever controller', async () => {
  const { ID: ClueID, FullName } = backend.data.clues.find(({ Operator }) => Operator === '邹明辉')!;
  const project = { ClueID, ProjectName: '扩租项目', ParkID: 1, ParkName: '澜湾商务园' };
  const entry = { RentalProject: project, Contacts: [{ FullName, Mobile: '13957120313' }] };
  const projectID = await ask('邹明辉', 'POST Clue/Clue/TransformClue', entry);
  const { Clue } = await ask('邹明辉', `GET Clue/Clue/Get/${ClueID}`);
  // The clue points to its project, which is how a repeat can be told.
  expect(Clue.ProjectObject).toEqual({ ID: projectID, ProjectName: '扩租项目' });
  // Both controllers can make a project of a clue, so the refusal has to hold in each.
  for (const path of ['Clue/Clue/TransformClue', 'RentalProject/Index/Post']) {
    await expect(ask('邹明辉', `POST ${path}`, entry)).rejects.toThrow('线索已立项');
  }
});
