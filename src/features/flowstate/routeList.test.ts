/*
 * Runs getRouteList over small handmade records and compares the routes that come back, mostly by
 * their IDs. The record stands at node 4, and a route leaves from there without any condition
 * unless a test overrides it. Conditions are compared with the values in the saved FormData.
 */
import { expect, test } from 'vitest';
import type { FlowRoute, StateRecord } from '@/api/flowstate/records';
import { getRouteList, type RouteFilter } from './routeList';

const route = (RouteID: number, TriggerCode: string, more: Partial<FlowRoute> = {}): FlowRoute => ({
  RouteID,
  RouteName: `route ${RouteID}`,
  FromNodeID: 4,
  ToNodeID: 5,
  TriggerCode,
  Permissions: [],
  ...more,
});

/**
 * The second condition can never hold, so a route that is offered with it proves that it was
 * ignored.
 */
const when = (Operation: number, name = '报修数量', Values = '1') => ({
  Conditions: [
    { Parameter: `单元格.${name}`, Operation, Value: { Values } },
    // Only the first one counts.
    { Parameter: '单元格.报修数量', Operation: 2, Value: { Values: 'never' } },
  ],
});

/**
 * The cast allows a record with just the parts that these tests need. FormData is JSON text, in
 * which the number 1 stays a number.
 */
const recordWith = (...routes: FlowRoute[]): StateRecord =>
  ({
    State: {
      CurNodeID: 4,
      FormData: JSON.stringify({
        Controls: [
          { ControlName: '报修数量', Value: 1 },
          { ControlName: '报修类别', Value: '公区报修' },
          { ControlName: '备注', Value: '' },
          { ControlName: '回访', Value: null },
        ],
      }),
    },
    Flow: { Process: { Nodes: [], Routes: routes } },
  }) as unknown as StateRecord;

/**
 * Route 5 leaves node 3, so no filter may bring it back, not even one that names it.
 */
const flow = recordWith(
  route(1, 'Pass'),
  route(2, 'Return'),
  route(3, 'WorkOrderAcceptTrigger'),
  route(4, 'WorkOrderEditTrigger'),
  route(5, 'Pass', { FromNodeID: 3 }),
);

// Named triggers win over hidden ones, which is why 'Return' stays although it is in both lists.
// isDispatch hides the accept trigger only when hidTriggerCodes is given, so its row passes an
// empty list.
test.each<[string, RouteFilter, number[]]>([
  ['every route that leaves the node', {}, [1, 2, 3, 4]],
  ['those that the page names', { triggerCodes: ['Return'], hidTriggerCodes: ['Return'] }, [2]],
  ['all but the hidden ones', { triggerCodes: [], hidTriggerCodes: ['Pass'] }, [2, 3, 4]],
  ['nothing to accept for whoever dispatches', { hidTriggerCodes: [], isDispatch: true }, [1, 2, 4]],
  ['the one that is being edited for', { isReSubmit: true, routeID: 2 }, [2]],
  ['all of them when the address names none', { isReSubmit: true }, [1, 2, 3, 4]],
  ['none when the address names another', { isReSubmit: true, routeID: 5 }, []],
])('a page offers %s', (_, filter, ids) => {
  expect(getRouteList(flow, filter).map(({ RouteID }) => RouteID)).toEqual(ids);
});

// The new name goes on a copy. The tests share this flow, so a name written into the record would
// show up in the second call.
test('an edited order is saved, whatever the route is called, and the record keeps its name', () => {
  const [edit] = getRouteList(flow, { isReSubmit: true, routeID: 4 });
  expect(edit.RouteName).toBe('保存');
  expect(getRouteList(flow)[3].RouteName).toBe('route 4');
});

test('a way need not have a name', () => {
  const [way] = getRouteList(recordWith(route(1, '', { RouteName: undefined })));
  expect(way.RouteName).toBe('下一步');
});

// Routes is deleted rather than emptied, since a missing list has to work as well.
test('a request may have no way on', () => {
  const ended = recordWith();
  delete ended.Flow.Process.Routes;
  expect(getRouteList(ended)).toEqual([]);
});

test('the first condition of a route decides, by what was saved', () => {
  const routes = [
    route(1, '', when(2, '报修类别', '公区报修')),
    route(2, '', when(2, '报修类别', '租户报修')),
    // A number is no text.
    route(3, '', when(2)),
    route(4, '', when(8, '备注')),
    route(5, '', when(8)),
    route(6, '', when(9, '没有的控件')),
    route(7, '', when(9)),
    route(8, '', when(6)),
    route(9, '', when(8, '回访')),
    route(10, '', when(9, '回访')),
    route(11, '', { Conditions: [{ Operation: 6 }] }),
  ];
  // Route 3 drops out because the text '1' is not the number 1, route 5 because 1 is not empty,
  // and route 6 because a control that is not there counts as empty. Route 8 stays since operation
  // 6 is not one that is checked, route 11 since its condition names no cell.
  expect(getRouteList(recordWith(...routes)).map(({ RouteID }) => RouteID)).toEqual([1, 4, 7, 8, 9, 11]);
});
