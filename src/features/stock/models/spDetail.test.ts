/*
 * Checks that the two loaders which put a document together from several answers store nothing
 * when just the right to confirm is known.
 */
import { expect, test, vi } from 'vitest';
import { goodsBorrowService, purchaseService, warehousingService } from '@/api/stock/services';
import { store } from '@/framework/application';
import { spDetail } from './spDetail';

test.each([
  ['an arrival', () => spDetail.getWarehousingDetail(7), 'warehousingDetail'],
  ['a return', () => spDetail.getBorrowRevertDetail(7), 'borrowRevertDetail'],
] as const)('%s of which the server knows only who may confirm it is none', async (_, get, key) => {
  // An object does come back here, so testing the header for presence alone would not be enough.
  vi.spyOn(purchaseService, 'getPurchaseHousing').mockResolvedValue({ CanConfirm: true });
  for (const service of [warehousingService, goodsBorrowService])
    vi.spyOn(service, 'httpGet').mockResolvedValue(undefined);
  await store.dispatch(get());
  const state = spDetail.state(store.getState());
  expect(state.get(key)).toBeUndefined();
  // An undefined document could also mean that loading goes on; this tells the two apart.
  expect(state.get('loads')).toMatchObject({ [key]: { isLoading: false } });
});
