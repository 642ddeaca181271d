/*
 * Loads two pages of a picker from a mocked source and checks that rows with equal IDs all stay in
 * the list.
 */
import { expect, test, vi } from 'vitest';
import { flowProcessService } from '@/api/approvals/services';
import type { TriggerEvent } from '@/api/flowstate/records';
import { store } from '@/framework/application';
import { approvalSelectds } from './approvalSelectds';

test('rows that share the ID of their customer are all offered', async () => {
  // Rows 0 and 15 both get customer 0, so the second page repeats each customer ID of the first.
  const contracts = Array.from({ length: 30 }, (_, index) => ({
    Number: `HT-${index}`,
    CustomerID: index % 15,
  }));
  vi.spyOn(flowProcessService, 'execPageSql').mockImplementation(async ({ PageIndex = 1 }) => ({
    CurrentPage: PageIndex,
    TotalPages: 2,
    TotalItems: 30,
    ItemsPerPage: 15,
    Items: contracts.slice((PageIndex - 1) * 15, PageIndex * 15),
  }));
  const triggerEvent = { ShowField: 'Number', BindField: 'CustomerID' } as TriggerEvent;
  const request = { type: 'source', source: { Name: '合同' }, params: {} } as any;
  // The list takes its request from the state, so this comes before the first load.
  void store.dispatch(approvalSelectds.input({ request, triggerEvent }));
  await store.dispatch(approvalSelectds.getList({ PageIndex: 1 }));
  await store.dispatch(approvalSelectds.getList({ PageIndex: 2 }));
  // The keys differ by label, "0 HT-0" and "0 HT-15"; the ID alone would give only 15 distinct
  // keys.
  expect(approvalSelectds.state(store.getState()).get('Items')).toHaveLength(30);
});
