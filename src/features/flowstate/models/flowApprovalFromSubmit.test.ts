/*
 * Checks that `transitState` answers with a usable ID even when the server's answer holds none. In
 * each row, 9 can only come from the server, while 8 is the `StateID` that was sent.
 */
import { expect, test, vi } from 'vitest';
import type { StateTransitPayload } from '@/api/flowstate/records';
import { stateFlowProcessService } from '@/api/flowstate/services';
import { store } from '@/framework/application';
import { flowApprovalFromSubmit } from './flowApprovalFromSubmit';

test.each([
  ['its state', { State: { ID: 9 } }, 9],
  ['nothing', undefined, 8],
  ['an empty record', {}, 8],
  ['an empty state', { State: {} }, 8],
  ['yes', true, 8],
])('a request that has been led on is known by its ID when the server answers %s', async (_, answer, ID) => {
  vi.spyOn(stateFlowProcessService, 'transitState').mockResolvedValue(answer as never);
  const sent = await store.dispatch(
    flowApprovalFromSubmit.transitState({ StateID: 8 } as StateTransitPayload),
  );
  expect(sent.State.ID).toBe(ID);
});
