import { expect, test, vi } from 'vitest';
import { CustomControllerService } from '@/api/flowstate/services';
import { store } from '@/framework/application';
import { flowApprovalFrom } from './flowApprovalFrom';

const room = { ID: 3, RoomName: '配电间' };

test.each([
  ['a list', [room], [room]],
  ['a page', { Items: [room], CurrentPage: 1, TotalItems: 1 }, [room]],
  ['an empty page without its rows', { CurrentPage: 1, TotalItems: 0 }, []],
  ['one row', room, [room]],
  ['nothing', undefined, []],
])('the options of a field come from %s', async (_, answer, rows) => {
  vi.spyOn(CustomControllerService.prototype, 'getCustom').mockResolvedValue(answer);
  const ask = flowApprovalFrom.getCustom({}, { controlName: 'Park/Room', url: 'GetAll' });
  expect(await store.dispatch(ask)).toEqual(rows);
});
