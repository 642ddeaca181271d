/*
 * Runs one scenario against both pages that make an order, with the services mocked. The flow's
 * first step has a route without any trigger, and the test follows it from the button to the
 * confirmation to see which request goes out.
 */
import { expect, test, vi } from 'vitest';
import type { FlowRoute, StateRecord } from '@/api/flowstate/records';
import { stateFlowProcessService } from '@/api/flowstate/services';
import { workOrderService } from '@/api/workorder/services';
import { mount, popupsGone, tap } from '../../../../tests/mount';
import { smallForm } from '../../../../tests/smallForm';
import { Page as H5WorkorderCreate } from './H5WorkorderCreate';
import { Page as WorkorderCreate } from './WorkorderCreate';

test.each([
  ['in the client', WorkorderCreate],
  ['in a plain browser', H5WorkorderCreate],
])('a new order is made also where the firm gives its first step no trigger: %s', async (code, Page) => {
  // The route leaves node 1 and names no trigger, which WorkorderCreate treats as the empty code
  // among those that make the order.
  const change = ({ Flow }: StateRecord) => {
    Flow.Process.Routes = [{ RouteID: 5, RouteName: '上报', FromNodeID: 1, ToNodeID: 2 } as FlowRoute];
  };
  const record = smallForm({ note: {} }, { change }).record as StateRecord;
  vi.spyOn(stateFlowProcessService, 'createState').mockResolvedValue(record);
  vi.spyOn(stateFlowProcessService, 'getStateVariables').mockResolvedValue([]);
  const transit = vi.spyOn(stateFlowProcessService, 'transitState').mockResolvedValue(record);
  const post = vi.spyOn(workOrderService, 'post').mockResolvedValue({ ID: 7, FlowStateID: 1 });
  const Catalog = { ID: 9, CatalogName: '保洁上报' };
  vi.spyOn(workOrderService, 'getCatalogDTO').mockResolvedValue({ FlowID: 1, Catalog });
  // The label of the case serves as the code too; the catalogue is mocked, so any text will do.
  await mount(<Page code={code} />);
  await tap('上报');
  await tap('确定');
  await popupsGone();
  // The order and its first step go out in one post. A transit would lead on the flow alone,
  // without an order.
  expect([post.mock.calls.length, transit.mock.calls.length]).toEqual([1, 0]);
});
