/*
 * Checks that oweDetail turns the years it is sent into options, with 全部 first and rows without a
 * year left out.
 */
import { expect, test, vi } from 'vitest';
import { receivableService } from '@/api/fees/services';
import { store } from '@/framework/application';
import { oweDetail } from './oweDetail';

test('the years to choose from are those that there are', async () => {
  // Answers in place of the server; the empty row is the one that must not become an option.
  vi.spyOn(receivableService, 'httpPost').mockResolvedValue([{ Year: 2026 }, {}]);
  await store.dispatch(oweDetail.getReceivableStartYears({ CustomerID: '502', BindTableIDList: null }));
  expect(
    oweDetail
      .state(store.getState())
      .get('years')
      ?.map(({ label }) => label),
  ).toEqual(['全部', '2026']);
});
