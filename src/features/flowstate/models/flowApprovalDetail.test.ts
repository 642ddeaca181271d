/*
 * Checks when `getWorkFlowDetail` may use a request that was loaded ahead and when it must ask the
 * server again. The effect runs both ways in the real store, and the value of the field `note`
 * tells which answer was used.
 */
import { expect, test, vi } from 'vitest';
import { openStateAhead } from '@/api/flowstate/openState';
import type { StateRecord } from '@/api/flowstate/records';
import { stateFlowProcessService } from '@/api/flowstate/services';
import { store } from '@/framework/application';
import { smallForm } from '../../../../tests/smallForm';
import { flowApprovalDetail } from './flowApprovalDetail';

test('what is sent along a route is the newest form; one that is only shown may have come ahead', async () => {
  const getState = vi.spyOn(stateFlowProcessService, 'getState');
  vi.spyOn(stateFlowProcessService, 'getStateVariables').mockResolvedValue([]);
  const holds = (Value: string) => {
    const { record } = smallForm({ note: { Value } });
    getState.mockResolvedValue(record as StateRecord);
  };
  const opened = async (way: object) => {
    const form = await store.dispatch(flowApprovalDetail.getWorkFlowDetail({ StateID: 88 }, way));
    return form?.control('note')?.Value;
  };
  holds('as it came');
  // This has to ask while `getState` still gives the first answer; the next line replaces it, as a
  // change on the server would.
  openStateAhead(88);
  holds('as the server has changed it');
  expect(await opened({ RouteID: 5, isModalInput: true })).toBe('as the server has changed it');
  expect(await opened({ readOnly: true })).toBe('as it came');
});
