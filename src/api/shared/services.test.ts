/*
 * Checks what the services of several features really send, against a fake server. Before each
 * test the client is started afresh, the modules are loaded and a unit and a user are stored. A
 * table of calls then compares method, address, body and headers of the first request. Two further
 * tests cover how long the signed-in member is remembered and how a failed common request ends.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { json, type Sent, serve, startClient } from '../../../tests/fakeServer';
import { toastText } from '../../../tests/toastText';

/**
 * Turns a union of modules into their intersection. For A | B the conditional type gives a
 * function taking A or a function taking B; inferring one parameter that suits both yields A & B,
 * so the merged object offers the exports of both.
 */
type Every<Modules> = (Modules extends unknown ? (module: Modules) => void : never) extends (
  all: infer All,
) => void
  ? All
  : never;

/**
 * Imports inside the function, so the modules are asked for when beforeEach calls it, after
 * startClient has finished. Static imports would load them earlier.
 */
async function allServices() {
  const features = [
    import('./services'),
    import('../contactPersons/services'),
    import('../customers/services'),
    import('@/api/home/services'),
    import('@/api/workorder/services'),
    import('@/api/contacts/services'),
  ] as const;
  // Merges the exports into one object. If two modules export the same name, the later one in the
  // list wins.
  return Object.assign({}, ...(await Promise.all(features))) as Every<Awaited<(typeof features)[number]>>;
}
type Services = Awaited<ReturnType<typeof allServices>>;

let services: Services;
let sent: Sent[];
beforeEach(async () => {
  Object.assign((globalThis as any).server, { apiVersion: 9 });
  await startClient({}, { stored: { Token: 'token' } });
  services = await allServices();
  // Paths containing '/Get/' are answered with a record and others with null: Personal/Index/Get/5
  // gives { ID: 5 }, Personal/Index/GetAll gives null.
  sent = serve(({ path }) => json(path.includes('/Get/') ? { ID: 5 } : null));
  localStorage.setItem('UnitID', '7');
  localStorage.setItem('userID', '1001');
});
// Takes back the changes to the globals, apiVersion included, so that they do not reach later
// tests.
afterEach(() => {
  vi.unstubAllGlobals();
  delete (globalThis as any).server.apiVersion;
});

// A row holds the call, the expected method and address, and optionally the body and the unit.
// Leaving out unit is a check too: the request must then carry no UnitID header.
test.each<[(services: Services) => Promise<unknown>, string, { body?: unknown; unit?: string }?]>([
  [
    s => s.tagService.getTagByTagClass('TICKET/baoxlb'),
    'GET Tag/Index/GetTagByTagClass?tagClass=TICKET/baoxlb',
  ],
  [s => s.personalService.getAll({ Key: '周' }), 'GET Personal/Index/GetAll?Key=周', { unit: '7' }],
  [s => s.personalService.get(5), 'GET Personal/Index/Get/5'],
  [
    s => s.personalService.editPersonal({ id: 5, data: {} }),
    'PUT Personal/Index/Put/5',
    { body: {}, unit: '7' },
  ],
  [s => s.linkmanService.put(5, {}), 'PUT Personal/Index/Put/5', { body: {}, unit: '7' }],
  [s => s.personalQueryService.getAll(), 'GET Personal/Index/GetAll'],
  [
    s => (s.enterpriseCustomerService.getReceivableSumByCustomerID as Function)({ CustomerID: 5 }),
    'GET Company/CompanyIndex/GetReceivableSumByCustomerID?CustomerID=5',
    { unit: '7' },
  ],
  [s => s.companyService.get(1), 'GET Company/CompanyIndex/Get/1'],
  [
    s => s.pictureCleanupService.deleteAll({ BindTableName: 'TQFlowState', BindTableID: 3, CustomType: -1 }),
    'DELETE File/Picture/DeleteAll?BindTableName=TQFlowState&BindTableID=3&CustomType=-1',
  ],
  [
    s => s.notificationService.readAllNotification({ notificationType: 7 }),
    'POST Notification/Index/ReadAll?notificationType=7&sceneID=',
    { body: null },
  ],
  [s => s.oaNotificationService.delete(8), 'GET OA/Notification/Delete?deliveryID=8'],
  [
    s => s.processCenterService.getProcessCountList({ AccountID: '1001' }),
    'GET ProcessCenter/ProcessCenter/GetProcessCountList?AccountID=1001',
  ],
  [
    s => s.workOrderService.remindAdmin({ orderID: 9 }),
    'POST WorkOrder/Index/ManagerAuditRemind?orderID=9',
    { body: null },
  ],
  [
    s => s.equipmentRepairService.sureRecordEquipmentResult(9),
    'PUT Q7415Equipment/Q7415EquipmentRepair/SureRecordEquipmentResult/9',
    { body: { WorkOrderID: 9 } },
  ],
  [s => s.firmAddressBookService.getByUserID(), 'GET Q7415AddressBook/Index/GetByUserID/1001'],
  [
    s => s.userListService.getAll({ OpenPlatform: [1], Flag: false, key: undefined }),
    'GET OA/UserAuth/GetAll?OpenPlatform=1&Flag=false',
  ],
])('%s', async (call, expected, { body, unit = null } = {}) => {
  await call(services);
  const [{ method, address, headers, body: sentBody }] = sent;
  // Decoding lets the rows spell addresses readably, such as Key=周, and the server's own prefix is
  // cut off before comparing.
  expect(`${method} ${decodeURIComponent(address).replace('http://server/api/', '')}`).toBe(expected);
  // A row without a body expects undefined, while { body: null } expects null to have been passed;
  // toEqual tells the two apart.
  expect(sentBody).toEqual(body);
  // Headers.get gives null for a missing header, which is why unit defaults to null and not to
  // undefined.
  expect(headers.get('UnitID')).toBe(unit);
  expect(headers.get('Authorization')).toBe('token');
});

test('the member who is signed in is asked for once, and forgotten at the sign-out', async () => {
  const { memberService } = services;
  const { application } = await import('@/framework/application');
  sent = serve(() => json({ ID: 1 }));
  await expect(memberService.getCurrentUser()).resolves.toEqual({ ID: 1 });
  await memberService.getCurrentUser();
  // Two calls have been made by now, so a single request proves that the second was answered from
  // memory.
  expect(sent).toHaveLength(1);

  memberService.clearCurrentUser();
  const late = memberService.getCurrentUser();
  // The session ends while the request is still on its way. Its answer { ID: 1 } must not be
  // remembered, or the last call would give 1 in place of 2.
  application.endSession();
  await late;
  serve(() => json({ ID: 2 }));
  await expect(memberService.getCurrentUser()).resolves.toEqual({ ID: 2 });
});

test('a failed common request says why and gives nothing', async () => {
  // Status 400 makes the request fail; the test expects the promise to resolve all the same, and
  // errmsg to be the text shown.
  serve(() => json({ errmsg: '没有这条记录' }, 400));
  await expect(services.commonService.commonGet('Customer/Index/GetSimple')).resolves.toBeUndefined();
  expect(toastText()).toBe('没有这条记录');
});
