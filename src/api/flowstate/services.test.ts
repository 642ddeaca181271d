/*
 * Checks which requests the workflow, approval and visitor services send, and what they make of
 * empty answers. Each test starts the client, imports the services, sets a fake answer with serve
 * and only then calls a method. The first test compares the recorded request with the expected
 * verb, path, query and body; the other two compare results. The services are imported inside the
 * tests so that their modules load after startClient has finished.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { json, serve, startClient } from '../../../tests/fakeServer';

afterEach(() => vi.unstubAllGlobals());

async function allServices() {
  const [flowstate, approvals, park] = await Promise.all([
    import('./services'),
    import('../approvals/services'),
    import('../visitors/services'),
  ]);
  // Later spreads win: a name exported by two of the modules would come from the one further
  // right.
  return { ...flowstate, ...approvals, ...park };
}
type Services = Awaited<ReturnType<typeof allServices>>;

// A row holds a call, the request it must cause and its body. Without a third element the body
// must be undefined, so a POST that sends null has to say null. The first row also shows that an
// undefined parameter is dropped: StateID 5 with FlowID undefined gives ?StateID=5.
test.each<[(services: Services) => Promise<unknown>, string, unknown?]>([
  [
    s => s.stateFlowProcessService.getState({ StateID: 5, FlowID: undefined }),
    'GET StateFlow/FlowProcess/GetState?StateID=5',
  ],
  [
    s => s.stateFlowProcessService.circulateConfirmState(5),
    'POST StateFlow/FlowProcess/CirculateConfirmState?StateID=5',
    null,
  ],
  [s => s.stateFlowProcessService.isMultiplyNode(), 'GET StateFlow/FlowProcess/IsMultiplyNode'],
  [s => s.stateWorkFlowIndexService.getTaskLogs(5), 'GET WorkFlow/Index/GetTaskLogs?stateID=5'],
  [
    s => s.stateWorkFlowIndexService.getCataloguesWithFlow({ Key: '' }),
    'GET WorkFlow/Index/GetCataloguesWithFlow?Key=',
  ],
  [
    s => s.flowProcessService.getProjectVariable({ ProjectID: 5 }),
    'GET WorkFlow/FlowProcess/GetProjectVariable?ProjectID=5',
  ],
  [s => s.workFlowIndexService.getTaskLogs(5), 'GET WorkFlow/Index/GetTaskLogs?projectID=5'],
  [
    s => s.flowProcessService.execPageSql({ DataSource: { Name: '故障部位' } as any, Params: {} }),
    'POST WorkFlow/FlowProcess/ExecPageSql',
    { DataSource: { Name: '故障部位' }, Params: {} },
  ],
  [s => s.myDictService.getAll(), 'GET MyDict/Index/GetAll?PageSize=1000'],
  [s => new s.CustomControllerService('Park/Index').getCustom('GetRooms'), 'GET Park/Index/GetRooms'],
  [
    s => new s.CustomControllerService('Park/Index').getCustom('GetRooms', { Floor: 3 }),
    'GET Park/Index/GetRooms?Floor=3&ignoreNetError=true',
  ],
  [
    s => s.visitorService.audit({ FlowStateID: 5, AuditStatus: 1 }),
    'PUT Q7415PersonnelManage/Q7415Visitor/Audit/5',
    { FlowStateID: 5, AuditStatus: 1 },
  ],
])('%s', async (call, request, body) => {
  await startClient({}, { stored: { Token: 'token' } });
  const services = await allServices();
  // Holds both parts that getState names to httpGetRecord. What a call returns is not compared
  // here.
  const sent = serve(() => json({ State: {}, Flow: {} }));
  await call(services);
  // Looks at the first request only; if none was sent, the destructuring throws and the row fails.
  const [{ method, path, query, body: received }] = sent;
  expect(`${method} ${path}${query.size ? `?${query}` : ''}`).toBe(request);
  expect(received).toEqual(body);
});

test.each([null, 0, '', false])(
  'a node that several handle is told from others, also by %j',
  async answer => {
    await startClient({}, { stored: { Token: 'token' } });
    const { flowProcessService } = await allServices();
    serve(() => json(answer));
    expect(await flowProcessService.isMultiplyNode({ ProjectID: 1 })).toBe(false);
    serve(() => json(true));
    expect(await flowProcessService.isMultiplyNode({ ProjectID: 1 })).toBe(true);
  },
);

test('a list for which the server answers nothing is empty', async () => {
  await startClient({}, { stored: { Token: 'token' } });
  const { stateFlowProcessService } = await allServices();
  const { deptTreeService, userListService } = await import('@/api/contacts/services');
  const { tagService } = await import('@/api/shared/services');
  const { wholeList } = await import('@/framework/pagedList');
  // The same null answers all four calls below; wholeList then turns the last result into a page.
  serve(() => json(null));
  expect(await stateFlowProcessService.getStateVariables({ StateID: 5 })).toEqual([]);
  expect(await deptTreeService.getDeptTree()).toEqual([]);
  expect(await tagService.getTagByTagClass('TICKET/baoxlx')).toEqual([]);
  expect(wholeList(await userListService.getAll())).toMatchObject({ Items: [], TotalItems: 0 });
});
